/*
 * Speeds the hero up along a strip and launches him if he stays on it to the ramp. Entering starts
 * the acceleration, OnUpdate raises the extra speed, and leaving decides by his z position between
 * a launch and the loss of that speed. DidLaunchCharacter allows one launch until ResetValues
 * clears it.
 */
#include "runner/track/triggers/speed_ramp.h"

#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_events.h"
#include "runner/track/pickups/pick_ups_controller.h"

namespace game {

CLASS(SpeedRamp);

namespace {
// Measured along z from the object's own position; leaving at or beyond this distance counts as
// taking the ramp.
constexpr float kRampLength = 18;
}

void SpeedRamp::Describe(engine::Fields& f) {
  CollidableObject::Describe(f);
  f("LaunchCurve", LaunchCurve)("LaunchDistance", LaunchDistance)("LaunchPosition", LaunchPosition);
  f("TopSpeed", TopSpeed)("SpeedIncreasePerTick", SpeedIncreasePerTick);
}

void SpeedRamp::Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
                     engine::Vec3 characterPosition) {
  CollidableObject::Init(run, data, offset, characterPosition);
  run.AddPlaceableToUpdate(*this);
  ResetValues();
}

void SpeedRamp::ResetValues() {
  CurrentSpeedIncrease = 0;
  IsAcceleratingCharacter = DidLaunchCharacter = false;
}

void SpeedRamp::OnCustomTriggerEnter() {
  if (std::exchange(IsTriggerEntered, true) || DidLaunchCharacter) return;
  RunnerEvents::Instance().OnSpeedRampEnter();
  StartAccelerating();
}

void SpeedRamp::OnUpdate(float deltaTime, CharacterPathKinematics& hero) {
  if (!IsAcceleratingCharacter) return;
  // With a SpeedIncreasePerTick of 10 and a TopSpeed of 15, an update of 0.1 seconds adds 1, and
  // after 1.5 seconds the value stays at 15.
  CurrentSpeedIncrease = std::clamp(CurrentSpeedIncrease + SpeedIncreasePerTick * deltaTime, 0.0f, TopSpeed);
  // Passes the total reached so far, not the gain of this update.
  hero.IncreaseSpeed(CurrentSpeedIncrease, 0, false);
}

void SpeedRamp::OnCustomTriggerExit() {
  IsTriggerEntered = false;
  if (!std::exchange(IsAcceleratingCharacter, false)) return;
  // For a strip at z 200 he is launched from 218 on; at 217 he just loses the extra speed.
  if (Hero().WorldSpacePosition.z >= Node().Position().z + kRampLength)
    LaunchCharacter();
  else
    Hero().ResetIncreasedSpeed();
}

void SpeedRamp::LaunchCharacter() {
  if (std::exchange(DidLaunchCharacter, true)) return;
  Hero().SuperJump(Node().Position() + LaunchPosition, LaunchCurve, float(LaunchDistance),
                   {.shockwaveOnLand = true, .resetsSpeed = true});
  runnerController->pickUpsController->StartMagnet(false);
}

void SpeedRamp::OnDeSpawn(PrefabPoolManager& pool) {
  CollidableObject::OnDeSpawn(pool);
  runnerController->RemovePlaceableFromUpdate(*this);
}

}  // namespace game
