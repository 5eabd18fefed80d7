// What pickups give the hero, from the touch to the icon that counts it down.
#include <gtest/gtest.h>

#include "characters/items/player_attribute_manager.h"
#include "data/config/run_tables.h"
#include "engine/interface/image.h"
#include "foundation/logging/bl_log.h"
#include "progression/levels/game_level_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/tunnel_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/rz_game_manager.h"
#include "runner/effects/effect_controller.h"
#include "runner/hero_run.h"
#include "runner/powers/buff_ui_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "runner/track/pickups/pickup.h"
#include "sequencing/plover_sequence.h"

int64_t AllocationsSoFar();  // counted by the test of the endless track

namespace game {
namespace {

using engine::Vec3;
using sequencing::PloverSequence;

// An empty road.
struct BoostRun : HeroRun {
  BoostRun() { ClearRoad(); }
  void Seconds(float seconds) {
    for (int i = 0; i < int(seconds * 60 + 0.5f); ++i) {
      ClearRoad();
      Frames();
    }
  }
  PickUpsController& Boosts() { return *run->pickUpsController; }
  void Take(BoostType boost) { Boosts().PickupBoost(boost); }
  static bool Sees(const std::string& icon) { return Player::Find("Runner/" + icon); }
  bool Shows(const std::string& part) { return run->characterController->VFXJoint->FindBelow(part)->Active(); }
  int Gold() { return Data().GoldBarsCollected; }
};

TEST(Boosts, LastTenSecondsFromTheLastPickup) {
  struct {
    BoostType type;
    bool PickUpsController::*on;
    const char *icon, *effect;
  } cases[] = {{BoostType::Shield, &PickUpsController::ShieldInProgress, "Shield", "Bubble"},
               {BoostType::Magnet, &PickUpsController::MagnetInProgress, "Magnet", "Horseshoe"},
               {BoostType::DoubleCoins, &PickUpsController::DoubleCoinsOn, "DoubleCoins", "Orbit"}};
  for (auto& c : cases) {
    SCOPED_TRACE(c.icon);
    BoostRun test;
    EXPECT_FALSE(test.Boosts().*c.on || test.Sees(c.icon) || test.Shows(c.effect));
    test.Take(c.type);
    test.Seconds(6);
    test.Take(c.type);
    test.Seconds(9.9f);
    EXPECT_TRUE(test.Boosts().*c.on && test.Sees(c.icon) && test.Shows(c.effect));
    test.Seconds(0.2f);
    EXPECT_FALSE(test.Boosts().*c.on || test.Sees(c.icon));
    test.Seconds(0.4f);  // it shrinks
    EXPECT_FALSE(test.Shows(c.effect));
    EXPECT_EQ(test.Data().PowerupsPickupCount[c.type], 2);
    EXPECT_EQ(test.Errors(), "");
  }
}

// Each end has its sound, and whatever stops him ends them all.
TEST(Boosts, OnlyThoseThatHeHasComeToTheirEnd) {
  BoostRun test;
  EffectController& magnet = *test.run->characterController->Magnet;
  const auto plays = [&] { return magnet.Get<PloverSequence>()->Playing(); };
  test.Boosts().OnMagnetEnd(false);
  EXPECT_FALSE(plays());
  test.Take(BoostType::Magnet);
  test.Seconds(1);
  test.Boosts().OnMagnetEnd(false);
  EXPECT_TRUE(plays());
  test.Seconds(0.5f);
  EXPECT_FALSE(plays() || test.Shows("Horseshoe"));
  test.Boosts().OnMagnetEnd(false);
  EXPECT_FALSE(plays());
}

TEST(Boosts, StandStillWhileHeIsCarriedAway) {
  BoostRun test;
  test.Take(BoostType::Shield);
  test.Take(BoostType::Magnet);
  test.Take(BoostType::DoubleCoins);
  test.Seconds(4);
  test.Boosts().PauseBoosts(true, false);
  test.Seconds(8);
  EXPECT_FALSE(test.Shows("Bubble") || test.Shows("Horseshoe"));
  EXPECT_TRUE(test.Sees("Shield") && test.Sees("Magnet") && test.Sees("DoubleCoins"));
  test.Boosts().PauseBoosts(false, true);
  test.Seconds(5.9f);
  EXPECT_TRUE(test.Shows("Bubble") && test.Shows("Horseshoe") && test.Boosts().DoubleCoinsOn);
  EXPECT_TRUE(test.Sees("Shield") && test.Sees("Magnet") && test.Sees("DoubleCoins"));
  test.Seconds(0.2f);
  EXPECT_FALSE(test.Boosts().ShieldInProgress || test.Boosts().MagnetInProgress || test.Boosts().DoubleCoinsOn);
  EXPECT_FALSE(test.Sees("Shield") || test.Sees("Magnet") || test.Sees("DoubleCoins"));
}

TEST(Boosts, LastTheirWholeTimeWhenTheyAreTakenMeanwhile) {
  for (bool visible : {false, true}) {
    SCOPED_TRACE(visible);
    BoostRun test;
    test.Take(BoostType::Magnet);
    test.Seconds(3);
    test.Boosts().PauseBoosts(true, visible);
    test.Take(BoostType::Shield);
    test.Take(BoostType::DoubleCoins);
    test.Seconds(4);
    EXPECT_FALSE(test.Shows("Bubble"));
    test.Boosts().PauseBoosts(false, true);
    test.Seconds(6.9f);
    EXPECT_TRUE(test.Sees("Magnet") && test.Shows("Bubble"));
    test.Seconds(0.2f);
    EXPECT_FALSE(test.Sees("Magnet"));
    test.Seconds(2.8f);
    EXPECT_TRUE(test.Sees("Shield") && test.Sees("DoubleCoins"));
    test.Seconds(0.2f);
    EXPECT_FALSE(test.Sees("Shield") || test.Sees("DoubleCoins"));
  }
}

TEST(Boosts, WaitForTheEndOfASnowballWhateverEndsInIt) {
  BoostRun test;
  test.hero->StartSnowball(8);
  test.Take(BoostType::Power);
  test.Seconds(6);
  EXPECT_TRUE(!test.run->InSuperpower && test.hero->InSnowball() && test.Boosts().BoostsPaused);
  test.Seconds(6);
  EXPECT_FALSE(test.hero->InSnowball() || test.Boosts().BoostsPaused);
}

TEST(Superpower, StandsStillInAPause) {
  BoostRun test;
  test.Take(BoostType::Power);
  test.Seconds(1);
  const auto& haze =
      *Main::Instance().cameraFollowPlayer->Tunnel->Node().FindBelow("TunnelSuperpowerSequence")->Get<PloverSequence>();
  test.States().FireAction(GameAction::Pause);
  test.Frames(2);
  const double before = haze.CurrentTime();
  EXPECT_GT(before, 0.5);
  test.Frames(60);
  EXPECT_EQ(haze.CurrentTime(), before);
}

TEST(Boosts, GoOnAfterThePauseScreen) {
  BoostRun test;
  test.Take(BoostType::Magnet);
  test.Seconds(5);
  auto ring = [] { return Player::Find("Runner/Magnet/Ring")->Get<engine::Image>()->FillAmount(); };
  EXPECT_NEAR(ring(), 0.5f, 0.01f);
  test.States().FireAction(GameAction::Pause);
  test.Frames(300);
  test.States().FireAction(GameAction::Yes);
  test.Frames(3);
  EXPECT_NEAR(ring(), 0.5f, 0.02f);
  test.Seconds(2);
  EXPECT_LT(ring(), 0.4f);
}

TEST(Shield, TakesOneCrash) {
  BoostRun test;
  test.Take(BoostType::Shield);
  test.Seconds(0.1f);
  test.Place("crate", 6);
  test.Frames(60);
  EXPECT_FALSE(test.hero->GameOver);
  EXPECT_FALSE(test.Boosts().ShieldInProgress || test.Sees("Shield") || test.Shows("Bubble"));
  EXPECT_TRUE(test.Shows("Break"));
  test.Seconds(0.1f);
  test.Place("crate", 6);
  test.Frames(60);
  EXPECT_TRUE(test.hero->GameOver);
}

TEST(Magnet, DrawsCoinsWithinTenUnits) {
  struct {
    bool magnet;
    float ahead;
    int gold;
  } cases[] = {{false, 8, 0}, {true, 8, 1}, {true, 14, 0}};
  for (auto& c : cases) {
    SCOPED_TRACE(testing::Message() << c.magnet << " " << c.ahead);
    BoostRun test;
    test.Seconds(0.1f);
    const int before = test.Gold();
    if (c.magnet) test.Take(BoostType::Magnet);
    PlaceableObject& coin = test.Place("coin", c.ahead);
    coin.Node().SetPosition(coin.Node().Position() + Vec3(1.25f, 0, 0));
    for (int i = 0; i < 20; ++i) {
      test.hero->CurrentSpeed = test.hero->RunningSpeed = 0;
      test.Frames();
    }
    EXPECT_EQ(test.Gold() - before, c.gold);
  }
}

// The power that clears the road can meet it in the frame in which he or his magnet does.
TEST(Gold, CountsOnceWhoeverTakesIt) {
  BoostRun test;
  for (const bool clearedFirst : {true, false}) {
    for (const char* thing : {"coin", "coin_box"}) {
      auto& gold = static_cast<Pickup&>(test.Place(thing, 20));
      const int before = test.Gold();
      if (clearedFirst) gold.HandleClear(ClearType::SuperpowerHit, Vec3(0));
      gold.OnCustomTriggerEnter();
      if (!clearedFirst) gold.HandleClear(ClearType::SuperpowerHit, Vec3(0));
      EXPECT_EQ(test.Gold() - before, gold.Boost == BoostType::Coin ? 1 : 10) << clearedFirst;
    }
  }
}

TEST(DoubleCoins, CountAllGoldTwice) {
  BoostRun test;
  RZGameManager& game = *Main::Instance().RZGameMgr;
  auto gain = [&](BoostType type) {
    const int gold = test.Gold(), reward = game.CurrentEndlessRewardExp;
    test.Take(type);
    EXPECT_EQ(game.CurrentEndlessRewardExp - reward, test.Gold() - gold);
    return test.Gold() - gold;
  };
  EXPECT_EQ(gain(BoostType::Coin), 1);
  EXPECT_EQ(gain(BoostType::CoinBox), 10);
  test.Take(BoostType::DoubleCoins);
  EXPECT_EQ(gain(BoostType::Coin), 2);
  EXPECT_EQ(gain(BoostType::CoinBox), 20);
  test.hero->GameOver = true;
  EXPECT_EQ(gain(BoostType::Coin), 0);
}

TEST(Healing, GivesPartOfHisOwnHealthUpToItsMaximum) {
  BoostRun test;
  RunnerAttributeMgr& health = *Main::Instance().runnerAttributeMgr;
  Main::Instance().playerAttributeManager->m_BaseHp = 150;
  struct {
    int missing, percent, healed;
  } cases[] = {{3, 100, 3}, {20, 1, 2}, {20, 10, 15}, {0, 50, 0}, {-5, 50, 0}};
  for (auto& c : cases) {
    health.m_hp = 150 - c.missing;
    test.Boosts().RecoverHp(c.percent);
    EXPECT_EQ(health.m_hp, 150 - c.missing + c.healed) << c.missing << " " << c.percent;
  }
  health.m_hp = 50;
  test.Boosts().PersistRecoverHp(3, 10);
  test.Seconds(5);
  EXPECT_EQ(health.m_hp, 95);
  test.Boosts().PersistRecoverHp(3, 10);
  test.Seconds(1.5f);
  test.Hit();  // ends it
  test.Seconds(3);
  EXPECT_EQ(health.m_hp, 109);

  test.Boosts().AddHpMax(20);
  EXPECT_EQ(health.MaxGameHp(), 170);
  EXPECT_EQ(health.m_hp, 129);
}

TEST(Boosts, DoNotReachTheNextRun) {
  BoostRun test;
  for (BoostType type : {BoostType::Shield, BoostType::Magnet, BoostType::DoubleCoins, BoostType::Power})
    test.Take(type);
  Main::Instance().playerAttributeManager->m_BaseHp = 100;
  test.Boosts().PersistRecoverHp(1000, 1);
  test.Seconds(0.5f);
  test.States().StateOf<RunnerState>().TryToEndGame(true);
  test.Frames(60);
  test.States().FireAction(GameAction::Restart);
  test.Frames(120);
  ASSERT_EQ(Player::State(), "Runner");
  test.run = static_cast<RunnerController*>(test.States().StateOf<RunnerState>().sceneController.Get());
  test.hero = test.run->characterPathKinematics;
  const PickUpsController& boosts = test.Boosts();
  EXPECT_FALSE(boosts.ShieldInProgress || boosts.MagnetInProgress || boosts.DoubleCoinsOn || boosts.PowerInProgress ||
               boosts.BoostsPaused);
  for (const char* icon : {"Shield", "Magnet", "DoubleCoins", "Heal"}) EXPECT_FALSE(test.Sees(icon)) << icon;
  Main::Instance().runnerAttributeMgr->m_hp = 50;
  test.Seconds(2);
  EXPECT_EQ(test.Health(), 50);
  test.Take(BoostType::Shield);
  EXPECT_TRUE(test.Shows("Bubble"));
  EXPECT_EQ(test.Errors(), "");
}

TEST(LevelEnd, WaitsForHisLanding) {
  BoostRun test;
  test.Take(BoostType::LevelEnd);
  EXPECT_FALSE(test.hero->GodMode);  // an endless run has no end to pick up
  const GameLevelData level;
  Main::Instance().gameLevelManager->currData = &level;
  Main::Instance().RZGameMgr->CurrentRunnerType = RunnerType::Level;
  test.Move(MoveActions::Up, 10);
  test.Take(BoostType::LevelEnd);
  EXPECT_FALSE(test.hero->GodMode);
  test.Seconds(1);
  EXPECT_TRUE(test.hero->GodMode);
}

TEST(Boosts, TakeNoMemoryInAStep) {
  BoostRun test;
  auto all = [&] {
    for (BoostType type : {BoostType::Shield, BoostType::Magnet, BoostType::DoubleCoins}) test.Take(type);
  };
  all();
  test.Seconds(11);
  all();
  BlLog::SetLevel(LogLevel::NONE);
  test.Seconds(1);
  const int64_t before = AllocationsSoFar();
  for (int i = 0; i < 60; ++i) {
    test.Take(BoostType::Coin);
    test.Boosts().CoinCollected();
    test.Boosts().OnUpdate(1 / 60.0f);
  }
  EXPECT_EQ(AllocationsSoFar() - before, 0);
}

}  // namespace
TEST(Boosts, OnlyAPausedIconGoesOnAfterAPause) {
  HeroRun test;
  BuffUIController& icons = *BuffUIController::Instance();
  icons.ShowBuffIcon(BUFFTYPE::MAGNET_BUFF, 0.5f);
  icons.ShowBuffIcon(BUFFTYPE::HEAL, 10);
  test.Frames(40);
  icons.PauseSingleSkill(BUFFTYPE::ALL);
  EXPECT_FALSE(icons.IsCounting(BUFFTYPE::HEAL));
  icons.RestartSingleSkill(BUFFTYPE::ALL);
  EXPECT_TRUE(icons.IsCounting(BUFFTYPE::HEAL));
  EXPECT_FALSE(icons.IsCounting(BUFFTYPE::MAGNET_BUFF));
}

}  // namespace game
