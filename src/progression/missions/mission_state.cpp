#include "progression/missions/mission_state.h"

#include "publisher/sdk_ui_visit_manager.h"
#include "shell/actions/game_action.h"
#include "shell/states/ui_controller.h"

namespace game {

class MissionUIController : public UIController {};
CLASS(MissionUIController);

void MissionState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::Close || action == GameAction::BackButton) ChangeState(nullptr);
}

void MissionState::OnExit(BaseGameState*, const Value&) {
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

}  // namespace game
