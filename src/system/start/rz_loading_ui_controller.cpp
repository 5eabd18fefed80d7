#include "system/start/rz_loading_ui_controller.h"

#include "engine/interface/slider.h"
#include "engine/interface/text.h"
#include "engine/text/format.h"
#include "publisher/sdk_center_manager.h"
#include "shell/actions/game_action.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"
#include "system/start/rz_loading_state.h"

namespace game {

CLASS(RZLoadingUIController).MustBind();

namespace {

constexpr float kPatience = 30;  // seconds

}  // namespace

void RZLoadingUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("Bar", Bar)("Progress", Percent)("PlayWithoutLogin", PlayWithoutLogin);
}

void RZLoadingUIController::OnAwake() {
  UIController::OnAwake();
  RZLoadingState& state = gameStateManager->StateOf<RZLoadingState>();
  state.OnLoadingProgressUpdate.Add(this, &RZLoadingUIController::Show);
  Show(state.Progress());
  PlayWithoutLogin->RegisterClick(*gameStateManager, GameAction::Ok);
  Invoke(&RZLoadingUIController::OfferToPlayWithoutLogin, kPatience);
}

void RZLoadingUIController::OfferToPlayWithoutLogin() {
  PlayWithoutLogin->Node().SetActive(SdkCenterManager::Instance().IsLogining());
}

void RZLoadingUIController::Show(float progress) {
  const float part = progress / gameStateManager->StateOf<RZLoadingState>().MaxProgress();
  Bar->SetNormalizedValue(part);
  Percent->SetText(engine::Format("{0}%", int(part * 100)));
}

}  // namespace game
