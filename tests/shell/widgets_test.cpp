#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "characters/model_to_ui_mgr.h"
#include "engine/content/template_reader.h"
#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/interface/layout_group.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "foundation/events/common_events.h"
#include "foundation/threading/timer_manager.h"
#include "runner/character/rt_character_mgr.h"
#include "shell/fc_event_bus.h"
#include "shell/images/ui_graphics.h"
#include "shell/layout/ui_motion.h"
#include "shell/overlays/coin_fly_controller.h"
#include "shell/overlays/coins_prefab_pool_controller.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/overlays/currency_ui_controller.h"
#include "shell/overlays/dim_background_controller.h"
#include "shell/overlays/red_point_manager.h"
#include "shell/overlays/red_point_ui_controller.h"
#include "shell/test_game.h"
#include "shell/text/image_text_controller.h"

namespace game {
namespace {

using engine::SceneObject;
using engine::Vec2;
using engine::Vec3;
using ::testing::ElementsAre;

// Widgets in the middle of the hub.
class WidgetsTest : public ::testing::Test {
 protected:
  WidgetsTest() { game.EnterHub(); }
  ~WidgetsTest() override { EXPECT_EQ(game.Errors(), ""); }
  SceneObject& Make(const std::string& json) {
    templates_.push_back(engine::ReadTemplate(engine::Json::Parse(json), "test", owned_));
    SceneObject& made = engine::Instantiate(*templates_.back(), &Main::MainUI());
    game.Frames();
    return made;
  }
  static std::vector<std::string> Toasts() {  // those that can be read
    std::vector<std::string> texts;
    for (SceneObject* toast : Main::MainOverlayUI().Children()) {
      auto* group = toast->Get<engine::CanvasGroup>();
      if (toast->Name() == "ShowMsg" && group->Alpha() > 0) texts.push_back(toast->GetBelow<engine::Text>()->GetText());
    }
    return texts;
  }
  // The signs that a number shows, from left to right.
  static std::string Read(const SceneObject& number) {
    std::map<float, std::string> signs;
    for (auto* image : number.GetAllBelow<engine::Image>(false)) {
      signs[image->Node().Position().x] += image->GetSprite()->Name();
    }
    std::string all;
    for (auto& [x, sign] : signs) all += sign == "comma" ? "," : sign == "point" ? "." : sign;
    return all;
  }

  TestGame game;

 private:
  engine::OwnedAssets owned_;
  std::vector<std::unique_ptr<SceneObject>> templates_;
};

TEST_F(WidgetsTest, ToastsAppearOneByOneEveryHalfSecond) {
  for (const char* text : {"一", "二", "三"}) CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, text, 0);
  game.Frames(28);
  EXPECT_THAT(Toasts(), ElementsAre());
  game.Frames(6);
  EXPECT_THAT(Toasts(), ElementsAre("一"));
  for (auto* image : Main::MainOverlayUI().GetAllBelow<engine::Image>(false)) {
    const Vec2 middle = engine::WorldToScreen(image->Node().Position(), engine::Canvas::Of(image->Node())->GetCamera());
    const engine::Graphic* touched = engine::Canvas::GraphicAt(middle);
    EXPECT_FALSE(touched && touched->Node().IsBelow(Main::MainOverlayUI())) << "a toast takes no touches";
  }
  game.Frames(30);
  EXPECT_THAT(Toasts(), ElementsAre("一", "二"));
  EXPECT_NE(CreateShowMsgManager::Instance().timeId, -1);
  game.Frames(30);
  EXPECT_THAT(Toasts(), ElementsAre("一", "二", "三"));
  EXPECT_EQ(CreateShowMsgManager::Instance().timeId, -1);

  game.Frames(190);
  EXPECT_THAT(Toasts(), ElementsAre());
  const size_t made = Main::MainOverlayUI().ChildCount();
  CreateShowMsgManager::ShowInfo({ShowMsgType::ShowMsg, "再来", 0});
  game.Frames(3);
  EXPECT_THAT(Toasts(), ElementsAre("再来"));
  EXPECT_EQ(Main::MainOverlayUI().ChildCount(), made) << "those that have ended are used again";
  for (int i = 0; i < 15; ++i) CreateShowMsgManager::ShowInfo({ShowMsgType::ShowMsg, "多", 0});
  game.Frames(3);
  EXPECT_EQ(Toasts().size(), 11u);
}

TEST_F(WidgetsTest, ANoticeThatWaitsIsntQueuedAgainButEqualGainsAre) {
  const auto& waiting = CreateShowMsgManager::Instance().list;
  for (int tap = 0; tap < 6; ++tap) CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, "还没到时间", 0);
  EXPECT_EQ(waiting.size(), 1u);
  for (int gain = 0; gain < 2; ++gain) CreateShowMsgManager::CreateByName(ShowMsgType::PlayAttrMsg, "生命 +1", 1);
  EXPECT_EQ(waiting.size(), 3u);
}

TEST_F(WidgetsTest, NumbersShowTheirDigitsAndSeparatorsInOrder) {
  SceneObject& plain = Make(R"({ "include": "@widgets/digits" })");
  SceneObject& shortened = Make(R"({ "include": "@widgets/digits", "shorten": true })");
  struct {
    int value;
    const char *plain, *shortened;
  } cases[] = {{0, "0", "0"},
               {999, "999", "999"},
               {9999, "9,999", "9,999"},
               {123456, "123,456", "123.4K"},  // as many signs as before, in other places
               {10000, "10,000", "10.0K"},
               {1234567, "1,234,567", "1.2M"},
               {7, "7", "7"}};
  for (auto& c : cases) {
    plain.Get<ImageTextController>()->SetValue(c.value);
    shortened.Get<ImageTextController>()->SetValue(c.value);
    EXPECT_EQ(Read(plain), c.plain);
    EXPECT_EQ(Read(shortened), c.shortened);
  }
}

TEST_F(WidgetsTest, ABalancePulsesWhenItChanges) {
  SceneObject& panel =
      Make(R"({ "CurrencyUIController": { "CoinImageTextController": "#Coins", "CoinBalanceSequence": "#Coins/Pulse" },
    "UiRect": {}, "children": [ { "include": "@widgets/digits", "name": "Coins", "children": [
      { "include": "@sequences/pop", "name": "Pulse", "target": "#Coins", "UiRect": {} } ] } ] })");
  SceneObject& coins = panel.Child(0);
  auto pulses = [&] {
    game.Frames(3);
    return coins.LocalScale().x > 1.01f;
  };
  auto& bus = *Main::Instance().eventBus;
  bus.CurrencyCoinsChange(500);
  EXPECT_FALSE(pulses()) << "the first one is no change";
  bus.CurrencyCoinsChange(500);
  EXPECT_FALSE(pulses());
  bus.CurrencyCoinsChange(620);
  EXPECT_TRUE(pulses());
  EXPECT_EQ(Read(coins), "620");
  bus.CurrencyPanelHide();  // it has nothing that hides it
  panel.Get<CurrencyUIController>()->Deinit();
  bus.CurrencyCoinsChange(1);
  EXPECT_EQ(Read(coins), "620");
}

TEST_F(WidgetsTest, CoinsFlyHomeAndUnblockTheScreen) {
  SceneObject& layer = Make(R"({ "UiRect": {}, "CoinFlyController": {}, "children": [
      { "name": "coinStartPoint", "UiRect": {} }, { "name": "jadStartPoint", "UiRect": {} },
      { "name": "coinEndPoint", "UiRect": { "Position": [300, 700] } }, { "name": "jadEndPoint", "UiRect": {} },
      { "name": "coinBlock", "active": false, "UiRect": {} }, { "name": "jadParent", "UiRect": {} },
      { "name": "coinParent", "UiRect": {}, "children": [ { "name": "coinObjects", "UiRect": {}, "children": [
          { "name": "A", "active": false, "UiRect": {}, "FlySingleCoin": {} },
          { "name": "B", "active": false, "UiRect": {}, "FlySingleCoin": {} } ] } ] } ] })");
  auto& fly = *layer.Get<CoinFlyController>();
  EXPECT_FALSE(layer.Find("coinParent")->ActiveSelf());
  fly.SetFly(CoinType::coin, 1);
  game.Frames(30);
  EXPECT_TRUE(layer.Find("coinBlock")->ActiveSelf());
  EXPECT_TRUE(layer.Find("coinParent/coinObjects/A")->Active() && layer.Find("coinParent/coinObjects/B")->Active());
  EXPECT_FALSE(layer.Find("jadParent")->ActiveSelf());
  for (int i = 0; i < 300 && fly.flyStart; ++i) game.Frames();
  EXPECT_FALSE(fly.flyStart);
  EXPECT_FALSE(layer.Find("coinBlock")->ActiveSelf());
  EXPECT_FALSE(layer.Find("coinParent/coinObjects/A")->ActiveSelf() ||
               layer.Find("coinParent/coinObjects/B")->ActiveSelf());
}

TEST_F(WidgetsTest, ACoinIconReturnsToItsPoolAndFliesAgain) {
  SceneObject& display =
      Make(R"({ "UiRect": {}, "children": [ { "name": "TargetTransForm", "UiRect": { "Position": [0, 600] } },
    { "name": "Pool", "UiRect": {}, "CoinsPrefabPoolController": { "CoinsIconPrefab": "#Icon" } },
    { "name": "Icon", "active": false, "UiRect": { "Size": [60, 60] }, "Image": {}, "CoinsMoving": { "ImageIcon": "#Icon" } } ] })");
  auto& pool = *display.Find("Pool")->Get<CoinsPrefabPoolController>();
  pool.TargetTransForm = display.Find("TargetTransForm");
  pool.InitController();
  pool.GetAndSetCoinIconArgs({100, 0, 0});
  pool.GetAndSetCoinIconArgs({-100, 0, 0});
  EXPECT_EQ(pool.BusyCoinIcon.size(), 2u);
  game.Frames(600);
  EXPECT_EQ(pool.FreeCoinIcon.size(), 2u);
  EXPECT_FALSE(pool.Node().Child(0).ActiveSelf());
  pool.GetAndSetCoinIconArgs({0, 0, 0});
  EXPECT_TRUE(pool.Node().Child(0).ActiveSelf());
  EXPECT_EQ(pool.Node().ChildCount(), 2u);
  pool.ClearAllCoinsPool();
  EXPECT_EQ(pool.Node().ChildCount(), 0u);
  EXPECT_TRUE(pool.FreeCoinIcon.empty() && pool.BusyCoinIcon.empty());
  EXPECT_EQ(game.Errors(), "");
}

TEST_F(WidgetsTest, ARedDotShowsInTheCornerWhileThereIsNews) {
  SceneObject& button = Make(R"({ "UiRect": { "Size": [200, 80] },
    "RedPointUIController": { "redpoint": "@widgets/red_dot", "RedPointUITypeList": ["Shop"] } })");
  SceneObject& dot = button.Child(0);
  auto& bus = *Main::Instance().eventBus;
  EXPECT_FALSE(dot.ActiveSelf());
  bus.FireEvent(RedPointEvents::REDPOINT_Task, true);
  bus.FireEvent(RedPointEvents::REDPOINT_Skate);  // the shop's, but it says nothing
  EXPECT_FALSE(dot.ActiveSelf());
  bus.FireEvent(RedPointEvents::REDPOINT_Skate, true);
  EXPECT_TRUE(dot.Active());
  EXPECT_EQ(dot.LocalPosition(), Vec3(82, 22, 0));
  bus.FireEvent(RedPointEvents::REDPOINT_Shop, false);
  EXPECT_FALSE(dot.ActiveSelf());
}

TEST_F(WidgetsTest, ADotLightsItsFatherAndTheLastOnePutsItOut) {
  using enum RedPointType;
  std::vector<bool> heard;
  RedPointManager::RegisterRedPointHandler(EquipBagRedPoint, {&game.States(), [&](bool on) { heard.push_back(on); }});
  RedPointManager::SetRedPointIsOn(BagRedPoint, true);
  EXPECT_TRUE(RedPointManager::getRedPointIsOn(EquipBagRedPoint));
  game.Errors();
  RedPointManager::DebugRedPointTree(EquipBagRedPoint, 1);
  EXPECT_EQ(game.Errors(), "EquipBagRedPoint>>>>>>>>>True>>>>>>>>>1\nBagRedPoint>>>>>>>>>True>>>>>>>>>0\n");
  RedPointManager::SetRedPointIsOn(BagRedPoint, false);
  EXPECT_THAT(heard, ElementsAre(false, true, false));
  EXPECT_THROW(RedPointManager::RegisterRedPointHandler(EquipBagRedPoint, {&game.States(), [](bool) {}}),
               std::logic_error);
  EXPECT_THROW(RedPointManager::SetRedPointIsOn(NoDefault, true), std::logic_error);
}

TEST_F(WidgetsTest, OnlyLiftedControlsCanBeTouchedAboveTheDim) {
  SceneObject& screen = Make(R"({ "name": "Page", "UiRect": { "AnchorMin": [0, 0], "AnchorMax": [1, 1] }, "children": [
    { "name": "Row", "UiRect": {}, "RowLayout": {}, "children": [ { "include": "@widgets/button", "name": "One" }, { "include": "@widgets/button", "name": "Two" } ] },
    { "include": "@widgets/dim", "name": "Dim" } ] })");
  auto& dim = *screen.Find("Dim")->Get<DimBackgroundController>();
  SceneObject &row = *screen.Find("Row"), &one = *row.Find("One");
  const Vec3 place = one.Position();
  dim.AddToBackground(one, true, false);
  dim.AddToBackground(one, true, false);
  EXPECT_EQ(dim.SceneObjectsToReparent.size(), 1u);
  dim.Dim();
  game.Frames(30);
  EXPECT_LT(glm::length(one.Position() - place), 0.001f);
  EXPECT_FALSE(row.Get<engine::RowLayout>()->Enabled());
  EXPECT_NO_THROW(game.player.Tap("Page/One"));
  EXPECT_THROW(game.player.Tap("Page/Two"), std::runtime_error);
  dim.UndimAndBlock(false);
  game.Frames(30);
  EXPECT_THROW(game.player.Tap("Page/Two"), std::runtime_error);
  dim.Undim(false);
  game.Frames(30);
  EXPECT_EQ(&row.Child(0), &one) << "where it was in the row";
  EXPECT_TRUE(row.Get<engine::RowLayout>()->Enabled());
  EXPECT_NO_THROW(game.player.Tap("Page/Two"));
}

TEST_F(WidgetsTest, AFadeRunsOnceAndHidesItsImage) {
  SceneObject& node = Make(R"({ "UiRect": {}, "Image": {}, "ImageFadeOut": { "m_Image": "#", "m_Time": 0.5 } })");
  auto& image = *node.Get<engine::Image>();
  game.Frames(10);
  EXPECT_GT(image.GetColor().a, 0);
  EXPECT_LT(image.GetColor().a, 1);
  game.Frames(30);
  EXPECT_FALSE(node.ActiveSelf());
  node.Get<ImageFadeOut>()->Show();
  game.Frames(2);
  EXPECT_FALSE(node.ActiveSelf()) << "its alpha is the target already";
}

TEST_F(WidgetsTest, ATiledSpriteTakesWholeTiles) {
  SceneObject& node = Make(R"({ "UiRect": { "Size": [300, 40] }, "TiledUiSprite": {} })");
  engine::Sprite sprite;  // a cap of 20 and a tile of 40
  sprite.SetUp(nullptr, {0, 0, 60, 40}, {20, 0, 0, 0});
  auto& tiled = *node.Get<TiledUiSprite>();
  tiled.SetSprite(sprite);
  EXPECT_EQ(tiled.TilesCount, 6);
  node.Get<engine::UiRect>()->SetSizeDelta({120, 40});
  game.Frames();
  EXPECT_EQ(tiled.TilesCount, 2);
  tiled.SetSprite(nullptr);
}

TEST_F(WidgetsTest, AFingerOnTheHeroIsToldToHisStage) {
  SceneObject& screen = Make(
      R"({ "name": "Screen", "UiRect": {}, "CommonBgController": {}, "children": [ { "name": "m_RawImageCharacter", "UiRect": {}, "RawImage": {} },
    { "name": "m_Mask", "UiRect": { "Size": [300, 300] }, "Image": {} } ] })");
  bool during = false;
  Player player([&] {
    game.Frames();
    during |= Main::Instance().rtCharacterMgr->InMask;
  });
  player.Hold("Screen/m_Mask", 3);
  game.Frames();
  EXPECT_TRUE(during);
  EXPECT_FALSE(Main::Instance().rtCharacterMgr->InMask);
  for (SceneObject* view : {&screen, &Make(R"({ "include": "@widgets/model_view", "turns": true })")}) {
    Main::Instance().rtCharacterMgr->InMask = true;
    view->SetActive(false);  // another screen opens while the finger is down
    EXPECT_FALSE(Main::Instance().rtCharacterMgr->InMask);
  }
}

TEST_F(WidgetsTest, AModelReplacesTheLastOneOnTheStage) {
  auto& stage = *Main::Instance().modelToUIMgr;
  engine::Ref<SceneObject> first = engine::NewObject("First");
  stage.Set3DModelToUI(*first, {0, 1, 0}, {0, 180, 0}, true);
  SceneObject& second = stage.Set3DModelToUI(engine::NewObject("Second"), Vec3(0), Vec3(0), false);
  EXPECT_FALSE(first);
  EXPECT_EQ(second.Parent(), &stage.ModelRoot());
  EXPECT_FALSE(stage.ModelRoot().Get<MouseRotationComponent>()->Enabled());
  stage.SetIsAutoRotation(true);
  game.Frames(10);
  EXPECT_NE(stage.ModelRoot().LocalRotation(), engine::kNoRotation);
  stage.SetIsAutoRotation(false);
  EXPECT_EQ(stage.ModelRoot().LocalRotation(), engine::kNoRotation);
}

}  // namespace
}  // namespace game
