// A boss fight from the ship's arrival to the road behind it.
#include <gtest/gtest.h>

#include "boss/boss_run.h"
#include "characters/items/player_attribute_manager.h"
#include "data/config/run_tables.h"
#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/drawing/shader_values.h"
#include "engine/text/format.h"
#include "foundation/prefs/user_prefs.h"
#include "progression/levels/game_level_manager.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/rz_game_manager.h"
#include "runner/core/streaming/world_data.h"
#include "runner/track/prop.h"
#include "shell/states/game_states.h"

namespace game {
namespace {

bool WorldBends() { return engine::ShaderGlobals::Vector("_WorldCurvatureFactor") != engine::Vec4(0); }

TEST(BossFight, TheShipComesFromAfarAndSettlesTenAhead) {
  BossRun game;
  EXPECT_NEAR(game.Ahead(game.Ship()), 10 + 10 * game.hero->RunningSpeed / 12, 0.01f);
  EXPECT_EQ(Player::TextOf("Runner/lb_bossFightHealth"), "60/60");
  game.Run(10);
  EXPECT_NEAR(game.Ahead(game.Ship()), 10, 0.6f);
  EXPECT_FALSE(game.Sees("FeverButton"));
  EXPECT_FALSE(WorldBends());
}

// Only what is seen around him changes: the run goes on in its own world.
TEST(BossFight, ShowsTheYardUntilItIsOver) {
  BossRun game;
  const auto props = [&](bool ofYard) {
    int count = 0;
    for (auto* list : {&game.run->NearObstacles, &game.run->LowFarAwayObjects})
      for (auto& object : *list)
        count += object->Class().IsA(engine::ClassOf<Prop>()) && (object->Name() == "yard") == ofYard;
    return count;
  };
  WorldStreamingController& streaming = *game.run->worldStreamingController;
  EXPECT_TRUE(streaming.ShownWorld().IsBossWorld());
  EXPECT_EQ(streaming.CurrentWorldData->World, Worlds::World1);
  EXPECT_GT(props(true), 4);
  EXPECT_EQ(props(false), 0);
  const auto height = [] { return Camera().currentCameraFollowPlayerConfig.NormalConfig.PositionOffset.y; };
  const float low = height();
  game.run->OnSaveMe(game.hero->CurrentCrashMode);
  EXPECT_EQ(height(), low);
  game.fight.EndRun();
  EXPECT_GT(height(), low);
  EXPECT_EQ(&streaming.ShownWorld(), streaming.CurrentWorldData.Get());
  EXPECT_EQ(props(true), 0);
  EXPECT_GT(props(false), 4);
  EXPECT_EQ(game.Errors(), "");
}

TEST(BossFight, HealthStagesChangeAtThirds) {
  using enum BossFightAnimationStage;
  for (auto [percent, stage] : {std::pair{67.0f, Engine1}, {66.0f, Engine2}, {34.0f, Engine2}, {33.0f, Boss}})
    EXPECT_EQ(BossFightController::Calculate3Stages(percent).stage, stage) << percent;
}

TEST(BossFight, AHitFlashesTheHullButNotDuringACrash) {
  BossRun game;
  game.fight.DamageBoss(1, "KunaiProjectile");
  game.Frames(14);
  EXPECT_TRUE(game.Ship().IsFlashing());
  game.Frames(2);
  EXPECT_FALSE(game.Ship().IsFlashing());
  game.hero->MakeCharacterCrash(false);
  game.fight.DamageBoss(1, "KunaiProjectile");
  EXPECT_EQ(game.fight.GetBossHp(), 59);
}

TEST(BossFight, AFlashGoesWithItsShip) {
  BossRun game;
  game.fight.DamageBoss(1, "KunaiProjectile");
  game.Frames();
  game.fight.EndRun();
  game.run->worldStreamingController->GetCurrentStage()->bossData = game.boss;
  Player::MeetBoss();
  const engine::SceneObject& look = *game.Ship().Node().FindBelow("Look");
  EXPECT_EQ(look.Get<engine::Renderer>()->SharedMaterial()->Float("_FlashMult"), 0);
}

TEST(BossFight, EndsAfterItsWindowsAndTheNextOneWorksToo) {
  BossRun game("King");
  for (int kills = 1; kills <= 2; ++kills) {
    SCOPED_TRACE(kills);
    game.Run(2);
    game.Move(MoveActions::Left, 20);
    const PlaceableObject& crate = game.Place("crate", 20);
    game.fight.DamageBoss(1000, "");
    game.Frames(2);
    EXPECT_FALSE(crate.Node().ActiveSelf());
    EXPECT_FALSE(game.Sees("pg_bossHp"));
    EXPECT_EQ(game.hero->CurrentLane, 1);
    ASSERT_TRUE(game.RunUntil(3, [&] { return game.Sees("BossFightQTEClickSlider"); }));
    EXPECT_NEAR(game.hero->WorldSpacePosition.x, 0, 0.01f);
    ASSERT_TRUE(game.RunUntil(6, [&] { return game.Sees("BossFightQTESlice/Swipes"); }));
    const int64_t score = game.Data().Score;
    ASSERT_TRUE(game.RunUntilWon());
    game.Run(0.3f);
    EXPECT_EQ(game.Data().killBossCnt, kills);
    EXPECT_EQ(game.Data().BossBox.size(), size_t(kills)) << "to be opened after the run";
    EXPECT_TRUE(WorldBends());
    const int factor = 1 + Main::Instance().playerAttributeManager->ScoreAdd() / 100;
    EXPECT_GE(game.Data().Score - score, 1000 * factor);
    EXPECT_LT(game.Data().Score - score, 1500 * factor);
    game.player.Swipe("right");
    EXPECT_EQ(game.hero->CurrentLane, 2);
    EXPECT_FALSE(Main::Instance().cameraFollowPlayer->IsCameraInAnimation());
    game.Move(MoveActions::Left, 20);
    game.run->worldStreamingController->GetCurrentStage()->bossData = game.boss;
    Player::MeetBoss();
  }
  EXPECT_EQ(game.Errors(), "");
}

TEST(BossFight, AWindowWithoutATapBringsNoSum) {
  for (const int taps : {0, 1}) {
    BossRun game;
    game.boss.Qtedatas = {{.Qtetype = BossQTEType::hit, .QteTime = 0.5f, .QteGoldRewardPerSlice = 2}};
    game.fight.DamageBoss(60, "");
    ASSERT_TRUE(game.RunUntil(4, [&] { return game.Sees("BossFightQTEClickSlider"); }));
    if (taps) game.player.Swipe("left");
    EXPECT_EQ(game.RunUntil(5, [&] { return game.Sees("FXGoldCoinReward"); }), taps > 0);
  }
}

TEST(BossFight, ADeadlyWindowIsPlayedAgainAfterASaveMe) {
  BossRun game;
  game.boss.Qtedatas = {{.Qtetype = BossQTEType::hit, .QteTime = 0.5f, .QTEFailDeath = true}};
  game.fight.DamageBoss(60, "");
  for (int death = 0; death < 2; ++death) {
    ASSERT_TRUE(game.RunUntil(4, [&] { return game.Sees("BossFightQTEClickSlider"); }));
    ASSERT_TRUE(game.RunUntil(4, [] { return Player::State() == "SaveMe"; }));
    const float z = game.Ship().Node().Position().z;
    game.States().FireAction(GameAction::SaveMe, ObtainmentType::Free);
    EXPECT_NEAR(game.Ship().Node().Position().z, z + 10, 0.01f);
  }
  EXPECT_EQ(game.Data().killBossCnt, 0);
}

TEST(BossFight, ABossWithANextWorldLeadsOnWithoutCounting) {
  BossRun game;
  game.boss.nextWorld = engine::Resources::Load<WorldData>("track/worlds/boss_yard");
  game.fight.DamageBoss(60, "");
  ASSERT_TRUE(game.RunUntil(15, [&] { return game.fight.GetBossHp() == 75; }));
  EXPECT_EQ(game.Data().killBossCnt, 0);
  game.Run(2);
  EXPECT_GT(game.hero->WorldSpacePosition.z, 20);
  game.fight.DamageBoss(100, "");
  EXPECT_TRUE(game.RunUntilWon());
  EXPECT_EQ(game.Errors(), "");
}

TEST(BossFight, ALevelBeginsWithItsBossAndEndsWhenHeIsBeaten) {
  BossRun game;
  game.States().StateOf<RunnerState>().TryToEndGame(false);
  game.Frames(2);
  Main& root = Main::Instance();
  GameLevelData level = *GameLevelDataMgr::Find(5);
  level.stageName = "boss";
  root.gameLevelManager->currData = &level;
  game.States().FireAction(GameAction::Close);
  game.Frames(2);
  root.RZGameMgr->CurrentRunnerType = RunnerType::Level;
  game.States().ChangeState(GameStates::Runner, engine::Value::Of(RunnerEntryData{.FromHome = true}));
  game.run = Player::Run();
  game.hero = game.run->characterPathKinematics;
  BossFightController& fight = *game.run->bossFightController;
  game.Run(3);
  EXPECT_EQ(fight.GetBossHp(), 60);
  EXPECT_GT(game.hero->WorldSpacePosition.z, 20);
  EXPECT_FALSE(game.Sees("pg_bossHp"));

  game.States().FireAction(GameAction::Pause);
  game.Frames();
  EXPECT_GT(fight.BossFightDuration, 1);
  EXPECT_EQ(Player::TextOf("GameLevelPause/lb_desc[3]"),
            engine::Format("限时打败头目（{0}/45秒）", std::ceil(fight.BossFightDuration)));
  game.States().FireAction(GameAction::Yes);

  fight.DamageBoss(60, "");
  ASSERT_TRUE(game.RunUntil(15, [&] { return !fight.isBossShow(); }));
  EXPECT_FALSE(game.RunUntil(3.2f, [] { return Player::State() != "Runner"; }));
  EXPECT_TRUE(game.RunUntil(0.3f, [] { return Player::State() == "GameLevelEnd"; }));
  EXPECT_TRUE(root.gameLevelManager->IsVectory);
  root.gameLevelManager->currData = nullptr;
}

TEST(BossFight, TheOutroEndsByItself) {
  BossRun game;
  game.fight.EndRun();
  game.fight.PlayOutro();
  EXPECT_TRUE(game.Ship().Running());
  EXPECT_TRUE(game.RunUntil(3, [] { return !Main::Instance().bossCharacterManager->bossShipController; }));
}

TEST(BossFight, KeepsTheHealthOfAnUnbeatenBossOnly) {
  for (auto [damage, stored] :
       {std::pair{20.0f, R"({"Bosses":[{"BossName":"Scorch","CurrentHealth":40.0}]})"}, {60.0f, R"({"Bosses":[]})"}}) {
    BossRun game;
    game.fight.DamageBoss(damage, "");
    game.States().StateOf<RunnerState>().TryToEndGame(false);
    EXPECT_EQ(UserPrefs::GetJson("BossFightState").Write(), engine::Json::Parse(stored).Write());
  }
}

}  // namespace
}  // namespace game
