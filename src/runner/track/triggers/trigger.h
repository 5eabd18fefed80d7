/*
 * Declares a trigger that sets off the obstacle group it was given, and a switch built on it that
 * also moves, sounds and reports to the missions. SetTriggerParent has to be called before the
 * hit, or there is no group to set off.
 */
#pragma once
#include "audio/audio_event_object.h"
#include "data/enums.h"
#include "runner/track/transformation.h"
#include "runner/track/triggers/base_trigger.h"

namespace game {

class TriggeredObstacle;

// Adds no fields of its own; the class alone ties the data to its trigger.
class TriggerData : public PlaceableProxyData {};

// Sets off the group of obstacles that it came with.
class Trigger : public BaseTrigger {
 public:
  // AnimatedTrigger doesn't override this, so it goes with TriggerData as well.
  const engine::ClassInfo& CorrespondingType() const override { return engine::ClassOf<TriggerData>(); }
  void SetTriggerParent(TriggeredObstacle& group) { TriggerParent = group; }

 protected:
  void TriggerAction() override;

 private:
  engine::Ref<TriggeredObstacle> TriggerParent;
};

ENUM(SwitchTypes, GoldSwitch)

// A switch that swings as the hero hits it. Missions count them.
class AnimatedTrigger : public Trigger {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OnDeSpawn(PrefabPoolManager& pool) override;

 protected:
  void TriggerAction() override;

 private:
  GoalType GetGoalTypeFromSwitchType() const;

  SwitchTypes SwitchType = SwitchTypes::GoldSwitch;
  TransformTransformation Transformation;
  AudioEventObject TriggerAudioEventData, AnimationEndAudioEventData;
  // Keeps the end sound from playing again on later updates; Init clears it for the next use.
  bool AnimationFinished = false;
};

}  // namespace game
