/*
 * Runs a lesson in the middle of a run: each trigger on the track takes the next entry of a step
 * list, sets which moves the hero accepts, and may stop time with a swipe hint.
 * TryToPauseTutorialStepOnCollision takes the step and Teach stops the run; the hero's own move
 * events then lead back through TryToResumeTutorialStep, which starts it again. TutorialStepCount
 * is the place in the step list, and half of it the place in the action list, so the two lists
 * have to match.
 */
#include "progression/tutorial/step_controllers.h"

#include "progression/tutorial/runner_tutorials_controller.h"
#include "progression/tutorial/tutorial_helper.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/streaming/run_configuration.h"
#include "runner/core/streaming/stage_data.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/hud/runner_ui_controller.h"

namespace game {

namespace {

using Step = TutorialStepEnum;

constexpr int kRooftopLevels = 7;

// None for the steps that are about no move.
MoveActions MoveOf(Step step) {
  // Each Enable step shares an entry with the step after it: EnableRight is 4 and Right is 5, and
  // both halve to 2, which is Right.
  constexpr MoveActions kByPair[] = {MoveActions::Up, MoveActions::Down, MoveActions::Right, MoveActions::Left};
  return step <= Step::Left ? kByPair[int(step) / 2] : MoveActions::None;
}

// Relies on the order of the enum, where the Enable steps have the even numbers up to Left:
// EnableDown is 2 and only opens the move, Down is 3 and may stop the run.
bool OnlyEnables(Step step) { return step <= Step::Left && int(step) % 2 == 0; }

bool IsStillToDo(AllowedActions action, const CharacterPathKinematics& hero) {
  if (action == AllowedActions::Jump) return !hero.AnimateJump;
  if (action == AllowedActions::Duck) return !hero.IsDucking;
  // Lanes count from 0: ThirdLane is 4 and FirstLane is 2, so the lane asked for is 2.
  return hero.CurrentLane != int(action) - int(AllowedActions::FirstLane);
}

}  // namespace

bool BaseTutorialController::NextTutorialLevelBlock() {
  ++TutorialLevelCount;
  if (TutorialStepCount < StepsSequence().size()) return false;
  run_.runnerStateData->IsRunnerTutorialActive = false;
  return true;
}

void BaseTutorialController::TryStartTutorial() {
  TutorialPause = false;
  if (run_.runnerStateData->IsRunnerTutorialActive) ListenToMoves(true);
}

void BaseTutorialController::TryToStartTutorial() {
  if (!run_.runnerStateData->IsRunnerTutorialActive) return;
  run_.characterPathKinematics->SetAllowedInputFilter(int(MoveActions::None));
  IsTutorialInProgress = true;
}

void BaseTutorialController::ListenToMoves(bool listen) {
  CharacterPathKinematics& hero = *run_.characterPathKinematics;
  for (auto* move : {&hero.OnActionUp, &hero.OnActionLeft, &hero.OnActionRight, &hero.OnActionDown}) {
    // Taking the handler off first keeps it from being added twice when listening is switched on
    // again.
    move->Remove(this, &BaseTutorialController::TryToResumeTutorialStep);
    if (listen) move->Add(this, &BaseTutorialController::TryToResumeTutorialStep);
  }
}

void BaseTutorialController::TryToPauseTutorialStepOnCollision() {
  // An empty list, as the rooftop tutorial has, ends here.
  if (TutorialStepCount >= StepsSequence().size()) return;
  CurrentTutorialStep = StepsSequence()[TutorialStepCount];
  HandleTutorialStepIncrease();
  // EndTutorial may have run in the line above and has then moved the count on itself; going on
  // would count the step twice.
  if (!IsTutorialInProgress) return;
  const MoveActions move = MoveOf(CurrentTutorialStep);
  if (move != MoveActions::None) run_.characterPathKinematics->SetAllowedInputFilter(int(move));
  if (!OnlyEnables(CurrentTutorialStep)) Teach();
  NextTutorialStep();
}

// Stops the run only if the action of this pair is still to be done. A player who moved during the
// Enable step runs on, and gets no further move until a later step opens one.
void BaseTutorialController::Teach() {
  CharacterPathKinematics& hero = *run_.characterPathKinematics;
  const size_t pair = TutorialStepCount / 2;
  if (!CanShowTutorial() || pair >= ActionsSequence().size() || !IsStillToDo(ActionsSequence()[pair], hero))
    return hero.SetAllowedInputFilter(int(MoveActions::None));
  hero.OnDuckEnd();
  hero.ResetJump(false);
  TutorialPause = true;
  GameTime::Pause();
  ShowSwipe();
}

// Goes by CurrentTutorialStep, which still names the taught step after the count has moved on, so
// Resume can show the same swipe again.
void BaseTutorialController::ShowSwipe() const {
  TutorialHelper::SetData(CurrentTutorialStep == Step::Up      ? TutorialMode::SwipeUp
                          : CurrentTutorialStep == Step::Down  ? TutorialMode::SwipeDown
                          : CurrentTutorialStep == Step::Right ? TutorialMode::SwipeRight
                                                               : TutorialMode::SwipeLeft);
  TutorialHelper::Show();
}

void BaseTutorialController::TryToResumeTutorialStep() {
  if (!run_.runnerStateData->IsRunnerTutorialActive) return;
  run_.characterPathKinematics->SetAllowedInputFilter(int(MoveActions::None));
  // A move made early, in an Enable step, has no stopped run to start again: it just uses up its
  // permission.
  if (!std::exchange(TutorialPause, false)) return;
  run_.characterPathKinematics->ClearInputQueue();
  TutorialHelper::Hide();
  GameTime::Resume(1);
}

void BaseTutorialController::EndTutorial() {
  IsTutorialInProgress = false;
  run_.runnerTutorialsController->OnTutorialEnd(*this);
  run_.characterPathKinematics->ResetInput();
  ListenToMoves(false);
  NextTutorialStep();
}

void BaseTutorialController::Pause() {
  if (TutorialPause) TutorialHelper::Hide();
  GameTime::Pause();
}

void BaseTutorialController::Resume() {
  if (!TutorialPause) return;
  GameTime::Pause();
  ShowSwipe();
}

void BaseTutorialController::EndRun() {
  IsTutorialInProgress = false;
  TutorialStepCount = 0;
  TutorialLevelCount = 0;
  CurrentTutorialStep = Step::EnableUp;
  ListenToMoves(false);
}

// --- the moves ---

std::span<const TutorialStepEnum> BaseRunnerTutorialController::StepsSequence() const {
  using enum TutorialStepEnum;
  static constexpr Step kSteps[] = {EnableUp,          Up,         EnableDown, Down,       EnableRight, Right,
                                    EnableLeft,        Left,       EnableUp,   Up,         EnableRight, Right,
                                    BossSpawnRaccoons, EnableLeft, Left,       RaccoonHit, Go};
  return kSteps;
}

std::span<const AllowedActions> BaseRunnerTutorialController::ActionsSequence() const {
  using enum AllowedActions;
  // BossSpawnRaccoons takes place 12 without a partner and shifts the pairs behind it: EnableLeft
  // at 13 halves to 6 and Left at 14 to 7, hence SecondLane in both.
  static constexpr AllowedActions kActions[] = {Jump, Duck,      ThirdLane,  SecondLane,
                                                Jump, ThirdLane, SecondLane, SecondLane};
  return kActions;
}

void BaseRunnerTutorialController::HandleTutorialStepIncrease() {
  if (CurrentTutorialStep == Step::Go) {
    // Show plays the animation of the last mode, so the Go animation has to come after it to
    // replace it.
    TutorialHelper::Show();
    TutorialHelper::ShowGOText();
    run_.runnerInputController->EnableInput(true);  // the step before has switched it off
    EndTutorial();
  } else if (CurrentTutorialStep == Step::RaccoonHit) {
    run_.runnerUiController->PlayTutorialRewardSequence();
    run_.characterPathKinematics->ClearAllowedInputFilter();
    run_.runnerInputController->EnableInput(false);
  } else if (CurrentTutorialStep == Step::BossSpawnRaccoons) {
    run_.bossFightController->PlayIntroSpawnAnimation();
  }
}

void BaseRunnerTutorialController::NextTutorialStep() {
  if (++TutorialStepCount >= StepsSequence().size()) run_.runnerStateData->IsRunnerTutorialActive = false;
}

// --- the gadget and the roofs ---

std::span<const TutorialStepEnum> GadgetRunnerTutorialController::StepsSequence() const {
  static constexpr Step kSteps[] = {Step::Go};
  return kSteps;
}

bool GadgetRunnerTutorialController::ShouldLoadTutorialLevel() const {
  constexpr int kAfterRuns = 4, kAfterSeconds = 240;
  const RunnerStateData& data = *run_.runnerStateData;
  // Five runs or 240 seconds in total are enough, and one block counted rules out another until
  // EndRun sets the count back.
  return TutorialLevelCount == 0 && (data.NumberOfAllRuns > kAfterRuns || data.CummulativeRunDuration >= kAfterSeconds);
}

bool RooftopRunnerTutorialController::ShouldLoadTutorialLevel() const {
  const WorldStreamingController& streaming = *run_.worldStreamingController;
  StageData* stage = streaming.GetCurrentStage();
  return TutorialLevelCount < kRooftopLevels && streaming.CurrentStageIndex == 0 && stage &&
         stage->WasLastLevelBlockSpawned();
}

bool RooftopRunnerTutorialController::NextTutorialLevelBlock() {
  if (++TutorialLevelCount < kRooftopLevels) return false;
  run_.runConfiguration->SetBaseChance(LevelBlockTypes::Special);
  return true;
}

}  // namespace game
