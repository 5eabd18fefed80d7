/*
 * The springboard's record and the object placed from it are declared here. The record carries the
 * jump's distance and height curve, which the object copies when it is initialised and passes on
 * when the hero touches it. The overrides also decide which powers may clear the board.
 */
#pragma once
#include "engine/geometry/curve.h"
#include "runner/track/pickups/pickup.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

class SuperJumpPickupData : public PickupData {
 public:
  void Describe(engine::Fields&) override;
  float Distance = 0;       // of the jump
  engine::Curve JumpCurve;  // its height
};

// A springboard: it throws the hero over a whole stretch of track.
class SuperJumpPickup : public Pickup {
 public:
  // Boost is what Pickup hands to the controller on contact, after the jump itself has begun.
  SuperJumpPickup() { Boost = BoostType::SuperJump; }
  void Describe(engine::Fields&) override;
  void OnInstantiate() override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OnCustomTriggerEnter() override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  const engine::ClassInfo& CorrespondingType() const override;

  // These answers replace the ones that Pickup derives from Boost, so a board's clearing doesn't
  // depend on IsBreakable.
  bool CanClearWithJetbikeBlast() const override { return true; }
  bool CanClearWithShockwave() const override { return false; }
  bool CanClearWithSaveMe() const override { return false; }
  bool CanClearWithSuperpowerHit() const override { return true; }
  bool CanClearWithShield() const override { return false; }
  bool CanClearWithRaccoonSmash() const override { return false; }
  bool CanClearWithRaccoonPushback() const override { return false; }
  bool CanClearWithClearLaneBlast() const override { return true; }

 protected:
  void ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) override;
  // Starts the activation sequence; the removal follows in OnPickupActionEnd.
  void PickupTriggerAction() override;

 private:
  void OnPickupActionEnd(sequencing::PloverSequence&);

  // Must have the bookmarks INIT and ACTIVATION, which the code plays by name.
  engine::Ref<sequencing::PloverSequence> ActivationSequence;
  float Distance = 0;
  engine::Curve JumpCurve;
  // Set by the first warning and reset in Init, so the hero is warned once per placement.
  bool Anticipated = false;
};

}  // namespace game
