#include "runner/hud/runner_ui_controller.h"

#include "engine/interface/image.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state_data.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(RunnerUIController).MustBind();

void RunnerUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("Score", Score)("Coins", Coins)("Raccoons", Raccoons)("PauseButton", PauseButton);
  f("FeverButton", FeverButton)("FeverUIPanel", FeverUIPanel)("imgFever", imgFever);
  f("feverProgressBar", feverProgressBar);
}

void RunnerUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  PauseButton->RegisterClick(*gameStateManager, GameAction::Pause);
  FeverButton->RegisterClick(*gameStateManager, GameAction::Fever);
}

void RunnerUIController::Init(RunnerStateData& data, RunnerController& run) {
  run_ = run;
  data_ = data;
  crashed_ = false;
  score_ = coins_ = raccoons_ = -1;
  UpdateRaccoonCurrency();
}

void RunnerUIController::OnUpdate() {
  OffsetedUIController::OnUpdate();
  if (!data_) return;
  Show(Score, score_, data_->Score);
  Show(Coins, coins_, data_->GoldBarsCollected);
  if (Main::Instance().Open_FeverSystem) SetFeverUIState();
}

void RunnerUIController::UpdateRaccoonCurrency() { Show(Raccoons, raccoons_, data_->RaccoonsHit); }

void RunnerUIController::Show(engine::Ref<engine::Text>& text, int64_t& shown, int64_t value) {
  if (std::exchange(shown, value) != value) text->SetText(engine::Format("{0:N0}", value));
}

void RunnerUIController::SetFeverProgressBarValue(int energy, int maximum) {
  feverProgressBar->SetFillAmount(float(energy) / float(maximum));
}

void RunnerUIController::SetFeverUIState() {
  constexpr engine::Color kOff{0.5f, 0.5f, 0.5f, 1};
  const RunnerController& run = *run_;
  const CharacterPathKinematics& hero = *run.characterPathKinematics;
  const bool shown =
      !(hero.InFever || run.InGadgetStage || data_->IsBossFightActive || run.bossFightController->isBossShow() ||
        run.IsTeleporting() || data_->IsInBossWorld || hero.IsSaveMeInProgress);
  FeverUIPanel->SetActive(shown);
  if (!shown) return;
  const bool usable = !run.InSuperpower && !hero.IsSpeedIncreased() && hero.TransitionUpTime <= 0 &&
                      hero.TransitionDownTime <= 0 && !Main::Instance().cameraFollowPlayer->IsCameraInAnimation() &&
                      !run.CrashInProgress;
  imgFever->SetColor(usable ? engine::kWhite : kOff);
  FeverButton->SetInteractable(usable);
}

void RunnerUIController::OnCrash() { crashed_ = true; }

}  // namespace game
