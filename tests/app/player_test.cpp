// A script's finger reaches only what a person's could.
#include "app/player.h"

#include <gmock/gmock.h>

#include "app/bot/touch_targets.h"
#include "engine/interface/button.h"
#include "engine/interface/interface_world.h"

namespace game {
namespace {

TEST(Player, TellsWhyItCantTouch) {
  engine::InterfaceWorld world(R"({"name": "List", "UiRect": {"Size": [800, 800]}, "Image": {}, "children": [
      {"name": "Cell", "active": false, "UiRect": {"Size": [90, 90]}, "Image": {}},
      {"name": "Cell", "UiRect": {"Size": [90, 90]}, "Image": {}, "Button": {}},
      {"name": "Cell", "UiRect": {"Size": [90, 90], "Position": [0, 2000]}, "Image": {}},
      {"name": "Clear", "UiRect": {"Size": [90, 90], "Position": [200, 0]}, "Image": {}, "CanvasGroup": {"Alpha": 0}},
      {"name": "Off", "UiRect": {"Size": [90, 90], "Position": [0, 200]}, "Image": {}, "Button": {"Interactable": false}},
      {"name": "Edge", "rotation": [0, 90, 0], "UiRect": {"Size": [90, 90], "Position": [0, -200]}, "Image": {}}]},
      {"name": "Cover", "active": false, "UiRect": {"Size": [100, 100]}, "Image": {}})");
  int clicks = 0;
  auto& button = *world.Node("List").Child(1).Get<engine::Button>();
  button.OnClick.Add(engine::Delegate<void()>(&button, [&] { ++clicks; }));
  Player player([&] { world.Frames(); });
  auto tap = [&](const char* path) -> std::string {
    try {
      player.Tap(path);
      return "";
    } catch (const std::runtime_error& error) {
      return error.what();
    }
  };
  EXPECT_EQ(tap("List/Cell"), "");  // the first that is switched on
  EXPECT_EQ(tap("Screen/Cell[2]"), "\"Screen/Cell[2]\" is outside of the picture");
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(tap("List/Off"), "\"List/Off\" is disabled");
  for (const char* path : {"List/Cell[3]", "List/Edge", "List/Clear", "Shop"}) {
    EXPECT_EQ(tap(path), "nothing on the screen is called \"" + std::string(path) + "\"");
  }
  world.Node("Cover").SetActive(true);
  EXPECT_EQ(tap("List/Cell"), "\"List/Cell\" is covered by Screen/Cover");
  EXPECT_EQ(clicks, 1);
}

TEST(Player, SeesWhatCanBeTouched) {
  engine::InterfaceWorld world(
      R"({"name": "List", "UiRect": {"Size": [800, 800]}, "Image": {}, "Button": {}, "children": [
      {"name": "Cell", "UiRect": {"Size": [90, 90]}, "Image": {}, "Button": {}},
      {"name": "Cell", "UiRect": {"Size": [90, 90], "Position": [0, 200]}, "Image": {}},
      {"name": "Cell", "UiRect": {"Size": [90, 90], "Position": [200, 0]}, "Image": {}, "Button": {}},
      {"name": "Cell", "UiRect": {"Size": [90, 90], "Position": [0, 2000]}, "Image": {}, "Button": {}},
      {"name": "Off", "UiRect": {"Size": [90, 90], "Position": [0, -200]}, "Image": {}, "Button": {"Interactable": false}}]},
      {"name": "Alone", "UiRect": {"Size": [50, 50], "Position": [450, 0]}, "Image": {}, "Button": {}})");
  std::vector<std::pair<std::string, float>> found;
  for (const TouchTarget& target : TouchTargets()) {
    EXPECT_EQ(Player::Find(target.path), target.node.Get());
    found.emplace_back(target.path, target.middle.x);
  }
  // The list's own middle belongs to its first cell.
  EXPECT_THAT(found, testing::ElementsAre(testing::Pair("List/Cell", 250), testing::Pair("List/Cell[3]", 350),
                                          testing::Pair("Alone", 475)));
}

}  // namespace
}  // namespace game
