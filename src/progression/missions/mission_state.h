#pragma once
#include "publisher/sdk_ui_visit_manager.h"
#include "shell/states/base_game_state.h"

namespace game {

// The place of an earlier missions screen. It is empty, and nothing opens it.
class MissionState : public BaseGameState {
 public:
  explicit MissionState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Mission) {}
  void OnAction(GameAction, const Value&) override {}
  void OnExit(BaseGameState*, const Value&) override { SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None); }
};

}  // namespace game
