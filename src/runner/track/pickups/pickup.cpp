/*
 * A pickup gives its boost once, whether the hero touches it or a power clears it. Both ways pass
 * through PickedUp, which OnPlaced resets for the next use. A touch gives the boost itself and
 * ends in PickupTriggerAction, while a clear hands the pickup to the controller and then only
 * chooses whether it sounds.
 */
#include "runner/track/pickups/pickup.h"

#include "runner/core/runner_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"

namespace game {

CLASS(Pickup);
CLASS(RebornPoint);
CLASS(TokenGenerator);

void Pickup::Describe(engine::Fields& f) {
  AudioTrigger::Describe(f);
  f("Boost", Boost);
}

const engine::ClassInfo& Pickup::CorrespondingType() const { return engine::ClassOf<PickupData>(); }
const engine::ClassInfo& TokenGenerator::CorrespondingType() const { return engine::ClassOf<TokenGeneratorData>(); }

void Pickup::OnPlaced() {
  AudioTrigger::OnPlaced();
  PickedUp = false;
}

void Pickup::OnCustomTriggerEnter() {
  // Reads and sets the flag in one step, so a second contact before the despawn gives no sound,
  // effect or boost.
  if (std::exchange(PickedUp, true)) return;
  AudioTrigger::OnCustomTriggerEnter();
  PlayDestroyVFX();
  runnerController->pickUpsController->PickupBoost(Boost);
  PickupTriggerAction();
}

void Pickup::HandleClear(ClearType type, engine::Vec3 clearPosition) {
  // The base sees the clear even if the pickup was already taken; only collecting and sound are
  // held back.
  AudioTrigger::HandleClear(type, clearPosition);
  if (std::exchange(PickedUp, true)) return;
  runnerController->pickUpsController->TryCollectPickup(*this, type);
  switch (type) {
    case ClearType::SaveMe:
    case ClearType::SuperpowerBlast:
    case ClearType::SuperpowerHit:
    case ClearType::SnowballHit:
    case ClearType::Shield:
    case ClearType::MadScientistProjectile:
      PlayTriggerSound();
      break;
    case ClearType::Shockwave:
    case ClearType::SuperjumpSmash:
    case ClearType::RaccoonPushback:
      if (Boost == BoostType::CoinBox) PlayTriggerSound();
      break;
    default:
      break;
  }
}

void Pickup::RemovePickup() { runnerController->RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(*this); }

}  // namespace game
