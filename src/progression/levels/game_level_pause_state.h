#pragma once
#include <vector>

#include "runner/hud/run_pause_ui_controller.h"
#include "shell/states/popup_state.h"

namespace game {

class GameActionButton;
class GameLevelMissionItem;

class GameLevelPauseUIController : public RunPauseUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init();

 private:
  engine::Ref<GameActionButton> btn_restart, btn_continue, btn_goBack;
  std::vector<engine::Ref<GameLevelMissionItem>> missionItems;
};

// The pause of a level run, with how far its goals have come.
class GameLevelPauseState : public PopupState<GameLevelPauseUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game
