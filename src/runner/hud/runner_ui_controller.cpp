#include "runner/hud/runner_ui_controller.h"

#include "engine/format.h"
#include "engine/interface/text.h"
#include "runner/core/runner_state_data.h"
#include "shell/fc_game_state_manager.h"
#include "shell/game_action_button.h"

namespace game {

CLASS(RunnerUIController).MustBind();

void RunnerUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("Score", Score)("Coins", Coins)("PauseButton", PauseButton);
}

void RunnerUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  PauseButton->RegisterClick(*gameStateManager, GameAction::Pause);
}

void RunnerUIController::Init(RunnerStateData& data) {
  data_ = data;
  crashed_ = false;
  score_ = coins_ = -1;
}

void RunnerUIController::OnUpdate() {
  OffsetedUIController::OnUpdate();
  if (!data_) return;
  Show(Score, score_, data_->Score);
  Show(Coins, coins_, data_->GoldBarsCollected);
}

void RunnerUIController::Show(engine::Ref<engine::Text>& text, int64_t& shown, int64_t value) {
  if (std::exchange(shown, value) != value) text->SetText(engine::Format("{0:N0}", value));
}

void RunnerUIController::OnCrash() { crashed_ = true; }

}  // namespace game
