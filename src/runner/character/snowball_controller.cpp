#include "runner/character/snowball_controller.h"

#include "engine/clips/clip_animation.h"
#include "engine/objects/scene_object.h"
#include "progression/missions/runner_task_data_manager.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_state_data.h"
#include "runner/track/pickups/pickup.h"
#include "sequencing/plover_sequence.h"
#include "shell/main.h"

namespace game {

CLASS(SnowballController).Call("OnAboutToBreakEnd", &SnowballController::OnAboutToBreakEnd);

namespace {
constexpr float kBreakingStartTime = 1.2f;  // seconds before its end
}

void SnowballController::Describe(engine::Fields& f) {
  AddOnController::Describe(f);
  f("Debris", Debris)("RotationVector", RotationVector)("SnowballEffectsSequence", SnowballEffectsSequence);
  f("ChargeDuration", ChargeDuration)("SnowballTransform", SnowballTransform)("Animation", Animation);
  f("NormalLoopClip", NormalLoopClip)("AboutToBreakClip", AboutToBreakClip)("BreakLoopClip", BreakLoopClip);
  f("ExplodeClip", ExplodeClip);
}

void SnowballController::Init(sequencing::PloverSequence* chargeSequence) {
  ChargeSequence = chargeSequence;
  for (auto& clip : {NormalLoopClip, AboutToBreakClip, BreakLoopClip, ExplodeClip}) Animation->AddClip(*clip);
  EnableSnowball(false);
}

void SnowballController::EnableSnowball(bool on) {
  for (auto& piece : Debris) piece->SetActive(false);
  Node().SetActive(on);
}

void SnowballController::StartSnowball(float, RunnerController& run) {
  runnerController = run;
  ObstaclesHit = 0;
  ChargeActive = false;
  EnableSnowball(true);
  SnowballEffectsSequence->Play(engine::NameOf(run.runnerStateData->ActiveCharacter->CharacterType), true);
  SnowballEffectsSequence->Play("Start", false);
  Enter(SnowballState::NormalLoop, *NormalLoopClip);
  auto& cleared = RunnerEvents::Instance().OnPlaceableObjectCleared;
  cleared.Remove(this, &SnowballController::OnObstacleHit);
  cleared.Add(this, &SnowballController::OnObstacleHit);
}

void SnowballController::Enter(SnowballState state, engine::AnimationClip& clip) {
  ActiveState = state;
  Animation->PlayAlone(clip.Name());
}

void SnowballController::OnUpdate(float deltaTime, float secondsLeft) {
  if (deltaTime <= 0) return;
  if (secondsLeft > 0) {
    if (secondsLeft < ChargeDuration && !std::exchange(ChargeActive, true))
      SnowballEffectsSequence->Play("Charge", false);
    if (secondsLeft <= kBreakingStartTime && ActiveState == SnowballState::NormalLoop)
      Enter(SnowballState::AboutToBreak, *AboutToBreakClip);
  }
  if (ActiveState == SnowballState::Explode) return;
  const float speed = runnerController->characterPathKinematics->RunningSpeed;
  SnowballTransform->SetLocalRotation(SnowballTransform->LocalRotation() *
                                      engine::EulerRotation(RotationVector * speed * deltaTime));
}

void SnowballController::OnAboutToBreakEnd() { Enter(SnowballState::BreakLoop, *BreakLoopClip); }

void SnowballController::OnObstacleHit(PlaceableObject& object, ClearType) {
  ++ObstaclesHit;
  if (!object.Class().IsA(engine::ClassOf<Pickup>()))
    Main::Instance().runnerTaskDataManager->TryToUpdateGoal(GoalType::DestroyObstaclesWithSnowball, 1);
  for (size_t i = 0; i < Debris.size(); ++i)
    if (ObstaclesHit % int(i + 2) == 0) Debris[i]->SetActive(true);
}

void SnowballController::SnowballExplode() {
  SnowballTransform->SetLocalRotation(engine::kNoRotation);
  SnowballEffectsSequence->Play("Explode", false);
  if (ChargeSequence) {
    ChargeSequence->SetBoolParameter("FlareOn", true);
    ChargeSequence->Play("Start", false);
  }
  Enter(SnowballState::Explode, *ExplodeClip);
}

void SnowballController::EndSnowball() {
  RunnerEvents::Instance().OnPlaceableObjectCleared.Remove(this, &SnowballController::OnObstacleHit);
  EnableSnowball(false);
}

}  // namespace game
