#include "progression/events/runner_special_event_ui_controller.h"

#include "engine/interface/image.h"
#include "engine/interface/slider.h"
#include "engine/interface/text.h"
#include "engine/objects/time.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_source.h"
#include "progression/events/runner_special_event_controller.h"
#include "progression/events/special_event_views.h"
#include "progression/events/special_events_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(RunnerSpecialEventUIController).MustBind();

namespace {

constexpr float kBrakingRate = 0.6f;
constexpr float kLongestFinish = 5;  // seconds from the start of the braking, without a last move

}  // namespace

void RunnerSpecialEventUIController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("CloseButton", CloseButton)("TaskFinish", TaskFinish)("TaskIcon", TaskIcon)("TaskingIcon", TaskingIcon);
  f("TaskDesc", TaskDesc)("AmountText", AmountText)("TaskUpgrideDesc", TaskUpgrideDesc)("RewardIcons", RewardIcons);
  f("FillAmount", FillAmount)("TaskUpgride", TaskUpgride)("Effect_UI_Finish01", Effect_UI_Finish01);
  f("m_SeqMove", m_SeqMove)("FinishAuClip", FinishAuClip).Optional("AuSource", AuSource);
}

void RunnerSpecialEventUIController::Init(RunnerController& run) {
  run_ = run;
  if (!AuSource) AuSource = Get<engine::AudioSource>();
  CloseButton->RegisterClick(*Main::Instance().gameStateManager, GameAction::Close);
  if (const SpecialEventMission* task = SpecialEvents().CurrentTask()) {
    event_views::ShowIcon(*TaskIcon, *task);
    event_views::ShowIcon(*TaskingIcon, *task);
  }
  SpecialEvents().m_CurStage = 0;
  CheckTaskState();
}

void RunnerSpecialEventUIController::CheckTaskState() {
  SpecialEventsManager& events = SpecialEvents();
  if (IsFinish || !events.CurrentTask()) return;
  if (const int stars = events.GetSpecialEventStage(); stars > events.m_CurStage) {
    events.m_CurStage = stars;
    if (events.HasAllStars()) return;  // the finish follows at the next report
    TaskUpgride->SetActive(true);
    m_SeqMove->Play(true, false);
    Effect_UI_Finish01->SetActive(false);
    Effect_UI_Finish01->SetActive(true);
  }
  ShowTarget();
  if (events.HasAllStars()) Finish();
}

void RunnerSpecialEventUIController::ShowTarget() {
  const SpecialEventsManager& events = SpecialEvents();
  const SpecialEventMission& task = *events.CurrentTask();
  const int index = events.CurrentTargetIndex();
  if (std::exchange(shownTarget_, index) != index) {
    event_views::ShowOnly(RewardIcons, index);
    event_views::ShowDescription(*TaskDesc, task, index);
    event_views::ShowDescription(*TaskUpgrideDesc, task, index);
  }
  const int missing = events.GetAmmountByState(index);
  if (std::exchange(shownMissing_, missing) != missing) AmountText->SetText(event_views::MissingText(task, missing));
}

void RunnerSpecialEventUIController::Finish() {
  IsFinish = true;
  TaskUpgride->SetActive(false);
  TaskFinish->SetActive(true);
  event_views::PlaySound(AuSource.Get(), FinishAuClip.Get());
  CharacterPathKinematics& hero = *run_->characterPathKinematics;
  if (!hero.IsKiting()) return;
  hero.StopKiting();
  hero.OnKiteReleased();
}

// A long flight goes by the way that he covers, so he brakes only once he has landed, or he would hang in the air.
// His celebration ends the run. Where it can't play, as on the jetbike or in a snowball, the clock does.
void RunnerSpecialEventUIController::BringToAStop() {
  CharacterPathKinematics& hero = *run_->characterPathKinematics;
  if (brakingSeconds_ == 0 && (!hero.IsOnGround || hero.AnimateSuperJump)) return;
  hero.LerpSpeedOfCharacterToPause(kBrakingRate);
  if (run_->runnerSpecialEventController->IsInLastMove()) return;
  brakingSeconds_ += engine::Time::Delta();
  if (brakingSeconds_ >= kLongestFinish) RunGameOver();
}

void RunnerSpecialEventUIController::LateTick() {
  if (std::exchange(endsRun_, false))
    return Main::Instance().gameStateManager->StateOf<RunnerState>().TryToEndGame(false);
  SpecialEventsManager& events = SpecialEvents();
  event_views::SetBar(*FillAmount, events.GetFillAmount(events.m_CurStage));
  if (!IsFinish) return;
  BringToAStop();
  if (!std::exchange(IsFinishCallback, true))
    events.TryOnGoalFinished(events.CurrencyGoalState->GoalType, events.CurrencyGoalState->EventType);
}

void RunnerSpecialEventUIController::ShowPauseButton(bool show) { CloseButton->Node().SetActive(show); }

void RunnerSpecialEventUIController::SetShow(bool show) {
  Effect_UI_Finish01->SetActive(false);
  TaskUpgride->SetActive(false);  // its sequence ends with the display, and would leave it standing
  Node().SetActive(show);
}

}  // namespace game
