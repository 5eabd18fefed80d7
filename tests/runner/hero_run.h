#pragma once
// The hero in a real run, from the hub on.
#include "data/save/net_mgr.h"
#include "runner/box_obstacle.h"
#include "runner/character/character_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/placeable_data.h"
#include "runner/core/streaming/prefab_pool_manager.h"
#include "runner/core/streaming/stage_data.h"
#include "runner/core/streaming/universe_data.h"
#include "runner/core/streaming/world_data.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/powers/skills/runner_skill_view.h"
#include "shell/states/ui_controller.h"
#include "shell/test_game.h"

namespace game {

struct HeroRun : TestGame {
  explicit HeroRun(const std::string& character = {}) {
    EnterHub();
    if (!character.empty()) Main::Instance().characterManager->SelectCharacter(character, false);
    FinishMissions();
    StartRun();
  }
  void StartRun() {
    BeginWithAPlainRoad();
    LeaveHub();
    Frames(90);
    run = static_cast<RunnerController*>(States().StateOf<RunnerState>().sceneController.Get());
    hero = run->characterPathKinematics;
    Offer().Close();  // there is no pause while it is open
  }
  // Other openings carry him off by kite or springboard.
  static void BeginWithAPlainRoad() {
    auto& start = *engine::Resources::Load<LevelBlockData>("track/blocks/common/start");
    for (auto& world : Main::Instance().runnerManager->GetActiveUniverse().AllWorlds)
      for (auto& stage : world->Stages) stage->RunStartLevelBlockItems.SelectionItems = {{start}};
  }
  RunnerSkillView& Offer() {
    return *States().StateOf<RunnerState>().uiController->Node().FindBelow("SkillOffer")->Get<RunnerSkillView>();
  }
  void Move(MoveActions move, int frames = 1) {
    hero->QueueMoveAction(move, true);
    Frames(frames);
  }
  void ClearRoad() {
    for (auto* list : {&run->NearObstacles, &run->LowFarAwayObjects})
      for (auto& object : *list) run->RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(*object);
  }
  void FramesOnAClearRoad(int frames) {  // no kite or springboard of the blocks that were drawn carries him off
    for (int i = 0; i < frames; ++i) {
      ClearRoad();
      Frames();
    }
  }
  int Health() { return Main::Instance().runnerAttributeMgr->InGameHp(); }
  void Hit() { hero->HandleCharacterHit(hero->WorldSpacePosition, true, 1); }
  RunnerStateData& Data() { return *Main::Instance().runnerManager->runnerStateData; }

  // Something solid in a lane, so far ahead of him.
  template <class T = CollidableObject>
  T& Put(int lane, float ahead, engine::Vec3 size) {
    T& obstacle = MakeBoxObstacle<T>({1.25f * float(lane - 1), 0, hero->WorldSpacePosition.z + ahead}, size);
    run->NearObstacles.push_back(&obstacle);
    return obstacle;
  }

  // So far ahead of him in the middle of the road.
  PlaceableObject& Place(const std::string& thing, float distance) {
    PlaceableProxyData data;
    data.placeableData = engine::Resources::Load<PlaceableData>("track/things/" + thing);
    return *data.SpawnPlaceableObject(*run, *run->prefabPoolManager, {0, 0, hero->WorldSpacePosition.z + distance},
                                      hero->WorldSpacePosition, Worlds::World1);
  }

  engine::Ref<RunnerController> run;
  engine::Ref<CharacterPathKinematics> hero;
};

}  // namespace game
