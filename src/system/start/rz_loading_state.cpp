#include "system/start/rz_loading_state.h"

#include "data/loading_time_log.h"
#include "engine/objects/time.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"
#include "system/start/rz_loading_ui_controller.h"

namespace game {

void RZLoadingState::SetProgress(float maximum, float value, bool force) {
  m_MaxProgress = maximum;
  m_TargetProgress = std::min(maximum, value);
  if (force) m_CurrentProgress = m_TargetProgress;
}

void RZLoadingState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  LoadingTimeLog::Instance().Begin(LoadingTimeType::LoadingBar);
}

void RZLoadingState::OnUpdate() {
  constexpr float kSpeed = 60;  // units a second
  BaseGameState::OnUpdate();
  if (m_CurrentProgress >= m_TargetProgress || m_CurrentProgress >= m_MaxProgress) return;
  m_CurrentProgress = std::min(m_CurrentProgress + kSpeed * engine::Time::UnscaledDelta(), m_TargetProgress);
  OnLoadingProgressUpdate(m_CurrentProgress);
  if (m_CurrentProgress >= m_MaxProgress) OnLoadingProgressComplete();
}

void RZLoadingState::OnAction(GameAction action, const Value&) {
  if (action != GameAction::Ok) return;
  SdkCenterManager::Instance().OnLoginError(0, "no answer");  // if it succeeds later, that counts, too
  static_cast<RZLoadingUIController&>(*uiController).OfferToPlayWithoutLogin();
}

void RZLoadingState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  LoadingTimeLog::Instance().End(LoadingTimeType::LoadingBar);
  SdkCenterManager::Instance().ReportAliCloudEvent(AliCloudEvent::loading_complete, AliCloudLogLoading());
  Main::Instance().SendActivityMessage("loadEnd");
}

}  // namespace game
