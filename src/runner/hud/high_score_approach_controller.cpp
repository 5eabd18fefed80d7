#include "runner/hud/high_score_approach_controller.h"

#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "foundation/util/static_random.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_state_data.h"

namespace game {

CLASS(HighScoreApproachController).MustBind();

void HighScoreApproachController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("HighScoreImage", HighScoreImage)("HighScoreImages", HighScoreImages)("HighScoreOffsets", HighScoreOffsets);
}

void HighScoreApproachController::StartRun(RunnerStateData& data) {
  constexpr double kEarliest = 0.8, kLatest = 0.99, kScoreOfLatest = 10000;
  data_ = data;
  Visible = false;
  const double share = std::clamp(double(data.HighScore) / kScoreOfLatest, 0.0, 1.0);
  PercentageWhenHighScoreApproachStarts = kEarliest + share * (kLatest - kEarliest);
}

void HighScoreApproachController::OnUpdate() {
  if (GameTime::Paused() || data_->HighScore == 0 || data_->IsRunnerTutorialActive) return;
  const int64_t remaining = data_->HighScore - data_->Score;
  if (Visible) {
    OnRemainingScoreUpdated(remaining);
    if (remaining <= 0) SetVisible(false);
    return;
  }
  const int64_t near = std::llround((1 - PercentageWhenHighScoreApproachStarts) * double(data_->HighScore));
  if (remaining > 0 && remaining < near) SetVisible(true);
}

void HighScoreApproachController::SetVisible(bool visible) {
  Visible = visible;
  OnVisibilityChanged(visible);
}

void HighScoreApproachController::ApplyRandomImage(CharacterType activeHero) {
  if (HighScoreImages.empty()) return;
  int index = StaticRandom::Next(int(HighScoreImages.size()));
  if (index + 1 == int(activeHero)) ++index;
  ApplyCharacterImage(size_t(index) % HighScoreImages.size());
}

void HighScoreApproachController::ApplyCharacterImage(size_t index) {
  HighScoreImage->SetSprite(HighScoreImages.at(index));
  HighScoreImage->SetNativeSize();
  if (index < HighScoreOffsets.size())
    HighScoreImage->Get<engine::UiRect>()->SetAnchoredPosition(HighScoreOffsets[index]);
}

}  // namespace game
