#pragma once
// A run in which a boss has just appeared.
#include "app/scripting/simulation.h"
#include "runner/boss/boss_character_manager.h"
#include "runner/boss/boss_data.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/boss/boss_ship_controller.h"
#include "runner/core/streaming/stage_data.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/hero_run.h"
#include "runner/hud/save_me_offer.h"

namespace game {

struct BossRun : HeroRun {
  // Loaded content ends with the game, so a test may change the boss that it is given.
  explicit BossRun(const std::string& name = "Scorch")
      : boss(*engine::Resources::Load<BossData>("bosses/" + name)), fight(*run->bossFightController) {
    StageData& stage = *run->worldStreamingController->GetCurrentStage();
    const StageData& own = *engine::Resources::Load<StageData>("track/stages/bosses/" + name);
    stage.bossData = boss;
    stage.BossLevelBlockNormalItems = own.BossLevelBlockNormalItems;
    stage.BossLevelBlockNormalItems.Reset();
    Player::MeetBoss();
    Frames();
  }

  static BossShipController& Ship() { return *Main::Instance().bossCharacterManager->bossShipController; }
  float Ahead(const engine::Component& thing) { return thing.Node().Position().z - hero->WorldSpacePosition.z; }
  static bool Sees(const std::string& node) { return Player::Find("Runner/" + node); }

  // Runs on a road without anything but `kept`, until the condition holds or the seconds are over.
  template <class Condition>
  bool RunUntil(float seconds, Condition holds, const PlaceableObject* kept = nullptr) {
    for (int frame = 0; frame < int(seconds * 60) && !holds(); ++frame) {
      if (Player::State() == "Runner")
        for (auto* list : {&run->NearObstacles, &run->LowFarAwayObjects})
          for (auto& object : *list)
            if (object.Get() != kept && object->Name() != "BossShot")
              run->RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(*object);
      Frames();
    }
    return holds();
  }
  void Run(float seconds, const PlaceableObject* kept = nullptr) {
    RunUntil(
        seconds, [] { return false; }, kept);
  }
  bool RunUntilWon(float seconds = 15) {
    return RunUntil(seconds, [&] { return !fight.isBossShow() && !hero->BossQTETime; });
  }

  BossData& boss;
  BossFightController& fight;
};

}  // namespace game
