/*
 * Passes a hit on to the obstacle group that the trigger belongs to. AnimatedTrigger adds a moving
 * switch with sounds and a mission goal: its TriggerAction joins the update list, OnUpdate drives
 * the motion, and OnDeSpawn resets it and leaves the list.
 */
#include "runner/track/triggers/trigger.h"

#include "progression/missions/runner_task_data_manager.h"
#include "runner/core/runner_controller.h"
#include "runner/track/obstacles/triggered_obstacle.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(TriggerData);
CLASS(Trigger);
CLASS(AnimatedTrigger);

void Trigger::TriggerAction() {
  // A trigger that was given no group does nothing here.
  if (TriggerParent) TriggerParent->TriggerAction(Vec3(0), 0, 0);
}

void AnimatedTrigger::Describe(engine::Fields& f) {
  Trigger::Describe(f);
  f("SwitchType", SwitchType)("Transformation", Transformation);
  f("TriggerAudioEventData", TriggerAudioEventData)("AnimationEndAudioEventData", AnimationEndAudioEventData);
}

void AnimatedTrigger::Init(RunnerController& run, const PlaceableProxyData& data, Vec3 offset, Vec3 characterPosition) {
  Trigger::Init(run, data, offset, characterPosition);
  Transformation.SetStartValues();
  AnimationFinished = false;
}

GoalType AnimatedTrigger::GetGoalTypeFromSwitchType() const {
  return SwitchType == SwitchTypes::GoldSwitch ? GoalType::HitGoldSwitch : GoalType::None;
}

void AnimatedTrigger::TriggerAction() {
  Trigger::TriggerAction();
  // Updates begin with the hit, not in Init, so the switch rests until then.
  runnerController->AddPlaceableToUpdate(*this);
  Main::Instance().runnerTaskDataManager->TryToUpdateGoal(GetGoalTypeFromSwitchType(), 1);
  TriggerAudioEventData.Play();
}

void AnimatedTrigger::OnUpdate(float deltaTime, CharacterPathKinematics&) {
  Transformation.UpdateTransform(deltaTime, false);
  // Updates go on after the motion is over. The exchange runs only once it has finished: the first
  // such update reads false and plays the end sound, later ones read true and return.
  if (!Transformation.IsFinished() || std::exchange(AnimationFinished, true)) return;
  AnimationEndAudioEventData.Play();
}

void AnimatedTrigger::OnDeSpawn(PrefabPoolManager& pool) {
  Trigger::OnDeSpawn(pool);
  Transformation.Reset();
  runnerController->RemovePlaceableFromUpdate(*this);
}

}  // namespace game
