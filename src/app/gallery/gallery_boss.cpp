// The gallery's page for two widgets that no screen of the game holds: the tap panel and the high-score indicator.
// Each tap hurts a boss who isn't there and adds to a score.
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/text/format.h"
#include "runner/core/runner_state_data.h"
#include "runner/hud/boss_qte_ui_controller.h"
#include "runner/hud/high_score_approach_controller.h"

namespace game {

// Plays a boss fight made of nothing but numbers: FirstFrame fills run_ from the scene's values
// and connects both widgets, FrameTick drives the countdown and the widgets, and Tapped lowers
// health_ and raises the score in run_. When the countdown ends, TimeIsUp stops the tapping.
class BossGallery : public engine::Component {
 public:
  void Describe(engine::Fields& f) override {
    Component::Describe(f);
    f("Panel", panel_)("Approach", approach_)("Remaining", remaining_);
    f("HighScore", highScore_)("Score", score_)("ScorePerTap", scorePerTap_);
  }

  void FirstFrame() override {
    run_.HighScore = highScore_;
    run_.Score = score_;
    // Connected before StartRun, so an event raised by the start is not missed.
    approach_->OnVisibilityChanged.Add(this, &BossGallery::ShowApproach);
    approach_->OnRemainingScoreUpdated.Add(this, &BossGallery::ShowRemaining);
    approach_->StartRun(run_);
    approach_->ApplyRandomImage(CharacterType::Rufo);
    panel_->ShowHideBossUI(true);
    panel_->SetBossFightCountdown(countdown_, kSeconds);
    panel_->SetBossQTETapAction({this, &BossGallery::Tapped});
    panel_->Switch3StagesHealthbar();
    panel_->UpdateBossHealth(health_, kHealth);
    panel_->SetTappingEnabled(true);
  }

  void FrameTick() override {
    countdown_.OnUpdate(engine::Time::Delta());
    panel_->OnUpdate(engine::Time::Delta());
    approach_->OnUpdate();
  }

 private:
  static constexpr float kSeconds = 20, kHealth = 12;

  void Tapped() {
    // The first tap starts the 20 seconds; later taps leave the running countdown alone.
    if (!countdown_.Started()) countdown_.Start(kSeconds);
    // With a health of 12, the twelfth tap empties the bar. Further taps keep it at 0 but still
    // add to the score.
    health_ = std::max(health_ - 1, 0.0f);
    panel_->UpdateBossHealth(health_, kHealth);
    run_.Score += scorePerTap_;
  }
  void TimeIsUp() { panel_->SetTappingEnabled(false); }
  void ShowApproach(bool visible) { approach_->Node().SetActive(visible); }
  void ShowRemaining(int64_t score) { remaining_->SetText(engine::Format("{0:N0}", score)); }

  engine::Ref<BossQTEUIController> panel_;
  engine::Ref<HighScoreApproachController> approach_;
  engine::Ref<engine::Text> remaining_;
  int highScore_ = 0, score_ = 0, scorePerTap_ = 0;
  RunnerStateData run_;
  CountdownTimer countdown_{{this, &BossGallery::TimeIsUp}};
  float health_ = kHealth;
};

CLASS(BossGallery).MustBind();

}  // namespace game
