#include "runner/hud/score_panel_controller.h"

#include "engine/interface/text.h"
#include "engine/text/format.h"
#include "shell/text/image_text_controller.h"

namespace game {

CLASS(ScorePanelController).MustBind();

void ScorePanelController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("RunnerScoreImageTextController", RunnerScoreImageTextController);
  f("RunnerMultiplierImageTextController", RunnerMultiplierImageTextController);
}

void ScorePanelController::SetHighScoreData(int64_t score) {
  if (std::exchange(PreviousScore, score) != score)
    RunnerScoreImageTextController->SetText(engine::Format("{0:N0}", score));
}

void ScorePanelController::SetMultiplier(int64_t multiplier) {
  if (std::exchange(PreviousMultiplier, multiplier) != multiplier)
    RunnerMultiplierImageTextController->SetValue(int(multiplier));
}

void ScorePanelController::SetData(int64_t multiplier, int64_t score) {
  SetHighScoreData(score);
  SetMultiplier(multiplier);
}

}  // namespace game
