#pragma once
#include <vector>

#include "progression/levels/level_pages.h"
#include "shell/states/popup_state.h"

namespace game {

class CoinFlyController;
class GameActionButton;
class TopCurrency;

// The screen of the level select: a page for each world.
class GameLevelUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnLateUpdate() override;
  void OnDisable() override;
  void InitScrollItems();  // only the first call makes the pages
  void ShowPage(int page);
  void LeftPage() { ShowPage(nCurPage - 1); }
  void RightPage() { ShowPage(nCurPage + 1); }
  bool CloseBoxInfo();  // true when a gift's contents were shown
  void OnRefreshBoxGift() { ShowPage(nCurPage); }

 private:
  int FirstPage() const;

  engine::Ref<GameActionButton> CloseButton;
  engine::Ref<engine::SceneObject> MenuItemParent, MenuItemPrefeb;
  engine::Ref<TopCurrency> topCurrency;
  WorldGiftWidgets Gifts;
  std::vector<engine::Ref<ParentMenu>> MenuItemList;
  engine::Ref<CoinFlyController> coinFly;
  int nCurPage = 0;
  int shownGold_ = 0, shownMagatama_ = 0;
  bool wasFlying_ = false;  // in the last frame, what he has won beyond those
};

// The level select: a tap on an open level leads to its briefing, one on a gift box claims it.
class GameLevelState : public PopupState<GameLevelUIController> {
 public:
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  GameLevelState(FCGameStateManager& manager, GameStates id);
};

}  // namespace game
