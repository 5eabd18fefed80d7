#pragma once
// The whole game in its hub, with what the tests of popups keep asking.
#include <gtest/gtest.h>

#include "data/items/rz_item_mgr.h"
#include "engine/interface/selectable.h"
#include "popups/alert_state.h"
#include "progression/rewards/treasure_state.h"
#include "shell/test_game.h"

namespace game {

class PopupGame : public testing::Test, public TestGame {
 protected:
  PopupGame() {
    Player::FinishGuide();
    EnterHub();
  }
  ~PopupGame() override { EXPECT_EQ(Errors(), ""); }

  AlertState& Popups() { return States().StateOf<AlertState>(); }
  TreasureState& Treasure() { return States().StateOf<TreasureState>(); }
  static int Count(int itemId) { return Main::Instance().rzItemMgr->GetItemInfo(itemId).Count; }
  static void Give(int itemId, int count) {
    Main::Instance().rzItemMgr->AddItems(itemId, count, GameItemChangedReason::GM);
  }
  void Wait(double seconds) { Frames(int(seconds * 60)); }
  bool WaitForState(const std::string& state) {
    for (int i = 0; i < 300 && Player::State() != state; ++i) Frames();
    Wait(0.8);  // its cells have appeared
    return Player::State() == state;
  }
  bool Logged(const std::string& text) const { return log_.find(text) != std::string::npos; }

 private:
  std::string log_;
  engine::LogWatch watch_{[this](const engine::LogMessage& message) { log_ += message.text + "\n"; }};
};

}  // namespace game
