#pragma once
// The whole game for a player who has passed the guide, with ways to get at the town.
#include <gtest/gtest.h>

#include "data/items/rz_item_mgr.h"
#include "foundation/prefs/user_prefs.h"
#include "home/builder/builder_manager.h"
#include "shell/test_game.h"

namespace game {

class TownGame : public TestGame {
 public:
  // With that text stored as the builder's progress.
  explicit TownGame(const std::string& progress = {}) {
    Player::FinishGuide();
    if (!progress.empty()) UserPrefs::SetString(RZBuilderLogic::PrefsBuilderState, progress);
    EnterHub();
  }

  static BuilderManager& Builder() { return *Main::Instance().builderManager; }
  static void SetGold(int gold) { Main::Instance().rzItemMgr->RefreshItemCount(int(ItemType::Gold), gold); }
  void Seconds(double seconds) { Frames(int(seconds * 60)); }
  void OpenBuilder() {
    player.Tap("Home/BtnMap");
    Seconds(0.5);
  }
};

// The first world is whole, and the second is selected; its attractions stand at the levels 2, 0, 3, 3 and 4.
inline const std::string kSecondWorld = R"({"CurrentWorldIndex":1,"SelectedWorldIndex":1,"CurrentWorldState":1,)"
                                        R"("CurrentAttractionLevels":[{"Levels":[3,3,3,3]},{"Levels":[2,0,3,3,4]}]})";

}  // namespace game
