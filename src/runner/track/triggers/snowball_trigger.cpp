/*
 * Lets the hero charge at a pile of snow and roll on in a snowball. Init registers the object for
 * updates, and OnUpdate starts the charge when he comes near. Charging pairs each start with one
 * end, whether he enters the pile, passes it or sees it despawn.
 */
#include "runner/track/triggers/snowball_trigger.h"

#include "engine/drawing/mesh_renderer.h"
#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"

namespace game {

CLASS(SnowballTriggerData);
CLASS(SnowballTrigger);

void SnowballTriggerData::Describe(engine::Fields& f) {
  PlaceableProxyData::Describe(f);
  f("SnowballDuration", SnowballDuration);
}

void SnowballTrigger::Describe(engine::Fields& f) {
  BaseTrigger::Describe(f);
  f("MiddleSnowpile", MiddleSnowpile)("ChargingSpeedIncrease", ChargingSpeedIncrease)("ChargingFOV", ChargingFOV);
}

void SnowballTrigger::ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) {
  BaseTrigger::ApplyPlaceableProxyData(data, offset);
  if (data.Class().IsA(CorrespondingType()))
    SnowballDuration = static_cast<const SnowballTriggerData&>(data).SnowballDuration;
  // TriggerAction may have hidden the pile in an earlier use, so it is shown again here, whatever
  // class the data has.
  MiddleSnowpile->SetEnabled(true);
  IsTriggerEntered = Charging = false;
}

void SnowballTrigger::Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
                           engine::Vec3 characterPosition) {
  BaseTrigger::Init(run, data, offset, characterPosition);
  run.AddPlaceableToUpdate(*this);
}

void SnowballTrigger::OnUpdate(float, CharacterPathKinematics& hero) {
  const float ahead = Node().Position().z - hero.WorldSpacePosition.z;
  // With the pile at z 100, a size of 4 and the hero at 105, ahead is -5 and -5 + 4 = -1, so he is
  // past it. At 103 the sum is 1 and he isn't.
  if (ahead + ObstacleSize.z < 0) return StopCharging();  // he flew over it
  if (Charging || Triggered || std::abs(ahead) > hero.ChargeDistance()) return;
  Charging = true;
  hero.StartSnowpileCharge(ChargingFOV, ChargingSpeedIncrease);
}

void SnowballTrigger::StopCharging() {
  // The exchange clears the flag as it reads it, so further calls do nothing and callers needn't
  // check first.
  if (std::exchange(Charging, false)) Hero().EndSnowpileCharge();
}

void SnowballTrigger::OnCustomTriggerEnter() {
  if (IsTriggerEntered) return;
  StopCharging();
  BaseTrigger::OnCustomTriggerEnter();
  PlayDestroyVFX();
}

void SnowballTrigger::TriggerAction() {
  // A hero who is already rolling keeps his present snowball, and the middle of the pile stays
  // visible.
  if (Hero().InSnowball()) return;
  MiddleSnowpile->SetEnabled(false);
  Hero().StartSnowball(SnowballDuration);
}

void SnowballTrigger::OnDeSpawn(PrefabPoolManager& pool) {
  BaseTrigger::OnDeSpawn(pool);
  runnerController->RemovePlaceableFromUpdate(*this);
  StopCharging();  // the way to it was cut short
}

}  // namespace game
