/*
 * A springboard warns the hero shortly before he reaches it, throws him when he touches it, and
 * stays until its activation sequence has ended. Distance and curve come from the placing record,
 * and each frame OnUpdate watches how far away the hero is. The end delegate and the entry in the
 * run's update list are both undone in OnDeSpawn, since the object goes back to a pool.
 */
#include "runner/track/pickups/super_jump_pickup.h"

#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(SuperJumpPickupData);
CLASS(SuperJumpPickup).Needs(engine::Bookmark, "INIT", "ACTIVATION");

namespace {
constexpr float kAnticipation = 0.6f;  // seconds before the jump
constexpr size_t kMostCurveKeys = 8;
}  // namespace

void SuperJumpPickupData::Describe(engine::Fields& f) {
  PickupData::Describe(f);
  f("Distance", Distance)("JumpCurve", JumpCurve);
}

void SuperJumpPickup::Describe(engine::Fields& f) {
  Pickup::Describe(f);
  f("ActivationSequence", ActivationSequence);
}

const engine::ClassInfo& SuperJumpPickup::CorrespondingType() const { return engine::ClassOf<SuperJumpPickupData>(); }

// What takes memory the first time is done here, not in a frame of the run.
void SuperJumpPickup::OnInstantiate() {
  ActivationSequence->Play("INIT", false);
  ActivationSequence->CustomUpdate(0.1);
  ActivationSequence->Stop();
  // Room kept here lets the copy in ApplyPlaceableProxyData do without a new allocation for curves
  // of up to eight keys.
  JumpCurve.keys.reserve(kMostCurveKeys);
  Pickup::OnInstantiate();
}

void SuperJumpPickup::ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) {
  Pickup::ApplyPlaceableProxyData(data, offset);
  // The check makes the cast below valid; a record of another class leaves distance and curve as
  // they were.
  if (data.Class().IsA(CorrespondingType())) {
    auto& jump = static_cast<const SuperJumpPickupData&>(data);
    Distance = jump.Distance;
    JumpCurve = jump.JumpCurve;
  }
  // A board from the pool may have stopped in its activation, so it is put back to its starting
  // look.
  ActivationSequence->Play("INIT", false);
}

void SuperJumpPickup::Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
                           engine::Vec3 characterPosition) {
  Pickup::Init(run, data, offset, characterPosition);
  run.AddPlaceableToUpdate(*this);
  Anticipated = false;
}

void SuperJumpPickup::OnUpdate(float, CharacterPathKinematics& hero) {
  float ahead = Node().Position().z - hero.WorldSpacePosition.z;
  // Speed times seconds gives the distance: at speed 20 the hero is warned from 12 units away. He
  // must also be in the board's lane, so a late change onto it still warns him.
  if (Anticipated || ahead > hero.CurrentSpeed * kAnticipation || hero.CurrentLane != GetObstacleLane()) return;
  Anticipated = true;
  hero.AnticipateSuperJump();
}

void SuperJumpPickup::OnCustomTriggerEnter() {
  Hero().SuperJump(Node().Position(), JumpCurve, Distance, {.shockwaveOnLand = true, .hasOwnCamera = true});
  Pickup::OnCustomTriggerEnter();
}

void SuperJumpPickup::PickupTriggerAction() {
  // Replaces the base's immediate removal, so the board stays visible until the sequence reports
  // its end.
  ActivationSequence->e_OnEndDelegate.Add(this, &SuperJumpPickup::OnPickupActionEnd);
  ActivationSequence->Play("ACTIVATION", false);
}

void SuperJumpPickup::OnPickupActionEnd(sequencing::PloverSequence&) {
  ActivationSequence->e_OnEndDelegate.Remove(this, &SuperJumpPickup::OnPickupActionEnd);
  RemovePickup();
}

void SuperJumpPickup::OnDeSpawn(PrefabPoolManager& pool) {
  // The board may leave before its sequence ends. A delegate left behind could then call
  // RemovePickup on an object that lies in its pool.
  ActivationSequence->e_OnEndDelegate.Remove(this, &SuperJumpPickup::OnPickupActionEnd);
  runnerController->RemovePlaceableFromUpdate(*this);
  Pickup::OnDeSpawn(pool);
}

}  // namespace game
