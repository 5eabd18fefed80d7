#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/ui_controller.h"

namespace game {

class GameActionButton;
class SpecialEventTaskItemController;
struct GoalState;

// The special event's board. The actions of its cards carry their bar's id.
class SpecialEventState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  void Close();
  void OnActionRefresh(const GoalState& bar);
  void OnActionWatchVideoSpecialEventClearCd(const GoalState& bar);
  void ResetCountByClickRefresh(int taskbarId, int taskId);
  void RefreshCards(int taskbarId);
};

class SpecialEventUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void ClickRefreshBtn(int taskbarId);  // the bar got another task

 private:
  engine::Ref<GameActionButton> CloseBtn;
  engine::Ref<engine::SceneObject> ItemParent;
  engine::Ref<engine::SceneObject> card_;  // the template
  std::vector<engine::Ref<SpecialEventTaskItemController>> SpecialEventItemBases;
};

}  // namespace game
