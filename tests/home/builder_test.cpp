#include "characters/skins/character_skin_group.h"
#include "engine/drawing/frame_record.h"
#include "engine/drawing/screen.h"
#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/ui_rect.h"
#include "home/builder/rz_builder_data.h"
#include "home/builder/rz_world_controller.h"
#include "home/town_game.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "shell/images/ui_graphics.h"
#include "shell/states/game_states.h"

namespace game {
namespace {

std::vector<RZWorldController*> Worlds(bool inactiveToo) {
  return Player::Find("Builder")->GetAllBelow<RZWorldController>(inactiveToo);
}

TEST(Builder, ShowsWhatARepairCostsAndHowFarItHasCome) {
  TownGame game(kSecondWorld);
  game.SetGold(479);
  game.OpenBuilder();
  const auto background = [](const std::string& button) {
    return Player::Find("Upgrades/" + button + "/CoinsBtnBg")->Get<engine::Image>()->GetSprite();
  };
  EXPECT_EQ(Player::TextOf("Upgrades/0/CoinsText"), "600");
  EXPECT_EQ(background("0"), engine::Resources::Load<engine::Sprite>("sprites/frames/small-off"));
  EXPECT_FALSE(Player::Find("Upgrades/0/CoinsRedPos"));
  EXPECT_NE(background("1"), background("0"));
  EXPECT_TRUE(Player::Find("Upgrades/1/CoinsRedPos"));
  EXPECT_FALSE(Player::Find("Upgrades/4"));
  game.SetGold(600);  // what he has bought may arrive late
  EXPECT_EQ(Player::TextOf("BuilderState/Gold/Amount"), "600");
  EXPECT_EQ(background("0"), background("1"));
  EXPECT_TRUE(Player::Find("Upgrades/0/CoinsRedPos"));

  EXPECT_FLOAT_EQ(Player::Find("Upgrades/0/FillImg")->Get<SkewedRectangle>()->FillAmount, 0.53f);
  EXPECT_NEAR(Player::Find("Upgrades/0/Mark[2]")->LocalPosition().x, 0, 0.01);
  EXPECT_TRUE(Player::Find("Upgrades/0/Mark[3]"));
  EXPECT_FALSE(Player::Find("Upgrades/0/Mark[4]"));
}

TEST(Builder, KeepsItsButtonsInANarrowWindow) {
  TownGame game(kSecondWorld);
  engine::Screen::Instance().ResizeWindow({540, 1200});
  game.Frames(1);  // the hub's camera takes the new shape
  game.OpenBuilder();
  engine::SceneObject& video = *Player::Find("Upgrades/1")->FindBelow("VideoBtn");  // the one furthest to the right
  const engine::Vec3 corner = video.Get<engine::UiRect>()->WorldCorners()[2];
  EXPECT_LT(engine::WorldToScreen(corner, engine::Canvas::Of(video)->GetCamera()).x, 540);
  engine::Screen::Instance().ResizeWindow({540, 960});
}

TEST(Builder, KeepsOnlyTheShownWorldAlive) {
  TownGame game(kSecondWorld);
  game.OpenBuilder();
  EXPECT_EQ(Worlds(false).size(), 1u);
  game.player.Swipe("up");
  EXPECT_EQ(Worlds(false).size(), 2u);
  game.Seconds(1);
  EXPECT_EQ(Worlds(false).size(), 1u);
  EXPECT_EQ(game.Builder().SelectedWorldIndex(), 0);

  game.player.Open("NoConnection", {});
  game.player.Press(engine::Key::Escape);
  EXPECT_EQ(Player::State(), "BuilderState");
  EXPECT_EQ(Worlds(true).size(), 5u);
  EXPECT_EQ(game.Errors(), "");
}

// What software drawing manages smoothly.
// A skin that arrives meanwhile is put on at once.
TEST(Builder, HidesAlsoAHeroWhoTakesTheOthersPlace) {
  TownGame game(kSecondWorld);
  game.OpenBuilder();
  Characters().SelectCharacter("Bodo", true);
  EXPECT_EQ(Hero().skinData->Id, "Bodo");
  EXPECT_FALSE(Hero().characterController->Running());
  game.player.Tap("BuilderState/CloseBtn");
  EXPECT_TRUE(Hero().characterController->Running());
}

TEST(Town, StaysWithinSixtyThousandTriangles) {
  TownGame game;
  RZBuilderLogic& logic = *game.Builder().BuilderLogic;
  logic.DebugUnAllWorld();
  for (int turn = 0; turn < 2 * game.Builder().WorldsCountMetaData(); ++turn) {  // each world torn, and then whole
    SCOPED_TRACE(turn);
    const int world = turn / 2;
    if (turn % 2 == 1) {
      for (const RZAttractionData* attraction : game.Builder().Data->GetAttractionDataByWorldIndex(world))
        logic.State.CurrentAttractionLevels[size_t(world)].Levels[size_t(attraction->AttractionIndex)] =
            attraction->LastLevel();
    }
    game.Builder().SetSelectedWorldIndex(world);
    for (GameStates state : {GameStates::BuilderState, GameStates::Home}) {
      game.States().ChangeState(state);
      game.Frames(2);
      EXPECT_GT(engine::FrameRecord::Last().Triangles(), 5'000);
      EXPECT_LT(engine::FrameRecord::Last().Triangles(), 60'000);
    }
  }
}

TEST(Builder, NamesALockedWorldThatHasNoTextOfItsOwn) {
  TownGame game(kSecondWorld);
  game.Builder().Data->WorldLock_Des[2].clear();
  game.OpenBuilder();
  game.player.Swipe("down");
  game.Seconds(1);
  EXPECT_EQ(Player::TextOf("LockWorldDes"), "修补丝绒夜市全部建筑\n进行跑酷和建筑场景解锁");
  game.player.Swipe("down");
  game.Seconds(1);
  EXPECT_EQ(Player::TextOf("LockWorldDes"), "修好丝绒夜市的全部景点\n就能来这里奔跑和修补");
  EXPECT_EQ(game.Builder().SelectedWorldIndex(), 1);
}

TEST(Builder, GoesOnWhenAnAttractionHasNoShow) {
  TownGame game(kSecondWorld);
  game.OpenBuilder();
  bool completed = false;
  RZWorldController* world = Worlds(false).at(0);
  world->UpgradeAttractionByAttractionIndex(1, 5, 1, {world, [&] { completed = true; }});
  EXPECT_TRUE(completed);
}

}  // namespace
}  // namespace game
