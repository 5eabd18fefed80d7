#include "progression/events/runner_special_event_controller.h"

#include "engine/objects/time.h"
#include "progression/events/special_events_manager.h"
#include "progression/missions/runner_task_data_manager.h"
#include "runner/character/character_animation_events.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

namespace {

using Self = RunnerSpecialEventController;

}  // namespace

void RunnerSpecialEventController::Init(RunnerController& run) { run_ = run; }

void RunnerSpecialEventController::StartRun() {
  EndRun();
  if (!SpecialEvents().IsPlayerInSpecialEventRunner) return;
  SpecialEvents().OnGoalFinished.Add(this, &Self::OnGoalFinished);
  CheckIfRunForSecondsEvent();
}

// A finish that still waits must not come in a later run.
void RunnerSpecialEventController::EndRun() {
  RunSecondsWithoutCrashingEnabled = false;
  RefreshRunSecondsWithoutCrashing = 0;
  waitsFor_ = Wait::Nothing;
  SpecialEvents().OnGoalFinished.Remove(this, &Self::OnGoalFinished);
  if (std::exchange(goal_, GoalType::None) == GoalType::None) return;
  run_->characterPathKinematics->OnHitGround.Remove(this, &Self::OnHitGround);
  if (CharacterInstance* hero = Characters().SelectedCharacter.Get()) {
    hero->characterAnimationEvents->OnSnowballEnd.Remove(this, &Self::OnSnowballEnd);
    hero->characterAnimationEvents->OnRopeSlideEnd.Remove(this, &Self::OnRopeSlideEnd);
  }
}

void RunnerSpecialEventController::CheckIfRunForSecondsEvent() {
  RunSecondsWithoutCrashingEnabled = SpecialEvents().IsPlayerInSpecialEventRunner;
}

void RunnerSpecialEventController::OnUpdate() {
  if (!RunSecondsWithoutCrashingEnabled) return;
  RefreshRunSecondsWithoutCrashing += engine::Time::Delta();
  if (RefreshRunSecondsWithoutCrashing < 1) return;
  RefreshRunSecondsWithoutCrashing = 0;
  Main::Instance().runnerTaskDataManager->TryToUpdateGoal(GoalType::RunSecondsWithoutCrashing, 1);
}

// The move that won the star is played to its end first.
void RunnerSpecialEventController::OnGoalFinished(GoalType goal, EventType type) {
  if (type != EventType::Running) return;
  goal_ = goal;
  RunSecondsWithoutCrashingEnabled = false;
  // All stars are won. Straight to the run, for an action of its own could be refused in this frame.
  Main::Instance().gameStateManager->StateOf<RunnerState>().OnAction(GameAction::SpecialEventGameOver, {});
  CharacterAnimationEvents& clips = *Hero().characterAnimationEvents;
  switch (goal) {
    case GoalType::PickupSnowball:
    case GoalType::DestroyObstaclesWithSnowball:
      waitsFor_ = Wait::Snowball;
      return clips.OnSnowballEnd.Add(this, &Self::OnSnowballEnd);
    case GoalType::CrossRope:
      if (!run_->characterPathKinematics->IsSliding()) return FinishRun();  // it counts at the rope's end
      waitsFor_ = Wait::RopeSlide;
      return clips.OnRopeSlideEnd.Add(this, &Self::OnRopeSlideEnd);
    case GoalType::PickupSuperPowers:
      waitsFor_ = Wait::SuperPower;
      return;
    default:
      FinishRun();
  }
}

bool RunnerSpecialEventController::IsInLastMove() const {
  return (waitsFor_ == Wait::Snowball && run_->characterPathKinematics->InSnowball()) ||
         (waitsFor_ == Wait::SuperPower && run_->InSuperpower);
}

void RunnerSpecialEventController::FinishAfter(Wait ended) {
  if (waitsFor_ == ended) FinishRun();
}

void RunnerSpecialEventController::OnSuperJumpEnd() {
  Hero().characterAnimationEvents->OnMidAirLongJump.Remove(this, &Self::OnSuperJumpEnd);
  FinishRun();
}

void RunnerSpecialEventController::FinishRun() {
  run_->ClearAllNearAndFarObstacles({.withVFX = true});
  run_->runnerInputController->EnableInput(false);
  CharacterPathKinematics& hero = *run_->characterPathKinematics;
  if (hero.IsOnGround || goal_ == GoalType::DefeatRaccoonBoss) return PlayCharAnimation();
  waitsFor_ = Wait::Ground;
  hero.OnHitGround.Add(this, &Self::OnHitGround);
}

void RunnerSpecialEventController::OnHitGround() {
  if (waitsFor_ == Wait::Ground) PlayCharAnimation();
}

void RunnerSpecialEventController::PlayCharAnimation() {
  waitsFor_ = Wait::Nothing;
  run_->characterPathKinematics->TriggerEndOfSpecialEvent(false);
  Hero().mainCharacterAnimationController->SetAnimationAction(CharacterAction::OnEventEnd);
}

}  // namespace game
