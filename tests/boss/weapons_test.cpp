// The hero's weapons, picked up while a boss's ship is there.
#include <gtest/gtest.h>

#include "animation/animation_state_machine.h"
#include "app/scripting/simulation.h"
#include "boss/boss_run.h"
#include "runner/character/character_instance.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/powers/weapons/super_jump_bullect.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "runner/track/raccoons/raccoon_obstacle.h"

namespace game {
namespace {

struct Armed : BossRun {
  Armed() { Run(6); }  // the ship has settled
  void PickUp(const std::string& weapon) { Run(0.5f, &Place(weapon, 5)); }
};

TEST(Weapons, EachHitsTheShipAndGivesTheControlsBack) {
  const struct {
    const char* weapon;
    float attacks;  // what it takes, in the hero's attacks
  } cases[] = {{"kunai", 3}, {"kunai_special", 5}, {"fire_ball", 8}, {"sword", 12}};
  for (auto& c : cases) {
    SCOPED_TRACE(c.weapon);
    Armed game;
    const float health = game.fight.GetBossHp();
    game.PickUp(c.weapon);
    game.Run(6);
    const float blows = (health - game.fight.GetBossHp()) / float(Main::Instance().runnerAttributeMgr->Attack());
    EXPECT_GE(blows, c.attacks);
    game.player.Swipe("left");
    game.Run(0.3f);
    EXPECT_EQ(game.hero->CurrentLane, 0);
    EXPECT_GT(game.hero->RunningSpeed, 10);
    EXPECT_EQ(game.Errors(), "");
  }
}

TEST(Weapons, TheHandSwordBeatsARaccoonThatHurtsOnTouch) {
  Armed game;
  game.PickUp("hand_sword");  // without a target nothing is thrown
  game.Run(1);
  EXPECT_FALSE(Player::Find("ThrownNeedle"));

  auto& blocks = game.run->worldStreamingController->GetCurrentStage()->BossLevelBlockNormalItems;
  std::erase_if(blocks.SelectionItems, [](auto& item) { return !item.ItemValue->Name().ends_with("guard"); });
  blocks.Reset();
  RaccoonObstacle* raccoon = nullptr;
  game.hero->GodMode = true;
  for (int i = 0; i < 1800 && !(raccoon && raccoon->Node().Active() && game.Ahead(*raccoon) < 30); ++i) {
    if (game.hero->BossQTETime) LetBotPlay();  // the block that is already laid may ask for a parry
    game.Frames();
    raccoon = game.run->ActiveLevelBlockBehaviour->getNearlyRaccoon();
  }
  ASSERT_TRUE(raccoon);
  game.run->pickUpsController->PickupBoost(BoostType::HandSword);
  EXPECT_TRUE(game.RunUntil(
      1.2f, [&] { return raccoon->Cleared; }, raccoon));
  EXPECT_GT(game.Ahead(*raccoon), 3) << "from afar";
  EXPECT_EQ(game.Errors(), "");
}

TEST(Weapons, WithoutAShipNothingIsThrown) {
  HeroRun game;
  game.run->pickUpsController->PickupBoost(BoostType::Kunai);
  game.Frames(12);
  EXPECT_FALSE(Player::Find("Pin"));
}

TEST(Weapons, AThrowEndsWithTheRun) {
  HeroRun game;
  game.run->pickUpsController->PickupBoost(BoostType::Kunai);
  AnimationStateMachine& figure = *game.Data().ActiveCharacter->animationStateMachine;
  const int throws = figure.FindParameterIndex("InKunaiAbility");
  EXPECT_TRUE(figure.GetBoolParameter(throws));
  game.States().StateOf<RunnerState>().TryToEndGame(false);
  game.Frames(3);
  EXPECT_FALSE(figure.GetBoolParameter(throws));
}

TEST(SuperJumpBullet, FliesToItsTargetBurstsAndIsGone) {
  HeroRun game;
  game.hero->GodMode = true;
  engine::Instantiate(*engine::Resources::Load<engine::SceneObject>("characters/weapons/super_jump_bullet"));
  game.Frames();
  ASSERT_TRUE(SuperJumpBullect::Instance());
  SuperJumpBullect::Instance()->setPos({0, 5, 0}, {0, 0, 20});
  game.Frames(40);
  ASSERT_TRUE(SuperJumpBullect::Instance());
  EXPECT_NEAR(SuperJumpBullect::Instance()->Node().Position().z, 20, 1);
  game.Frames(240);
  EXPECT_FALSE(SuperJumpBullect::Instance());
}

}  // namespace
}  // namespace game
