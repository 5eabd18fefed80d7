/*
 * Turns collected coins and coin boxes into balance and fever energy. TryCollectPickup filters by
 * the way the object was cleared and passes coins on to PickupBoost, which counts the pickup, pays
 * through OnGoldCollect and then tells the listeners. CoinCollected is separate and just plays the
 * effect at the character's joint.
 */
#include "runner/track/pick_ups_controller.h"

#include "engine/scene_object.h"
#include "engine/world.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_state_data.h"
#include "runner/effects/vfx_manager.h"
#include "runner/track/fever_controller.h"
#include "runner/track/pickup.h"

namespace game {

CLASS(PickUpsController);

void PickUpsController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("RunnerController", runnerController);
}

void PickUpsController::PickupBoost(BoostType boost, const std::string&) {
  RunnerStateData& data = *runnerController->runnerStateData;
  // After game over, or while the run stands, a pickup is neither counted, paid nor announced.
  if (runnerController->characterPathKinematics->GameOver || !data.IsRunning) return;
  // Counts pickups, not coins: a coin box adds one here but pays ten.
  ++data.PowerupsPickupCount[boost];
  if (boost == BoostType::Coin)
    OnGoldCollect(1);
  else if (boost == BoostType::CoinBox)
    OnGoldCollect(10);
  else
    engine::Unbuilt("boosts");
  RunnerEvents::Instance().OnPickupCollected(boost);
}

void PickUpsController::OnGoldCollect(int amount) {
  // Doubling comes before both uses, so a coin box then gives 20 to the balance and 20 to the
  // fever.
  if (DoubleCoinsOn) amount *= 2;
  runnerController->AddToCoinBalanceAndUpdateUI(amount);
  runnerController->feverController->AddEnergyByCoin(amount);
}

void PickUpsController::CoinCollected() {
  engine::SceneObject& joint = *runnerController->characterController->VFXJoint;
  runnerController->vfxManager->Play(ParticleType::CoinPickup, joint.Position(), 1, &joint);
}

void PickUpsController::TryCollectPickup(Pickup& pickup, ClearType type) {
  // Pickups cleared in one of these four ways pay nothing.
  bool collects = type != ClearType::SaveMe && type != ClearType::Shield && type != ClearType::RaccoonPushback &&
                  type != ClearType::RaccoonSmash;
  if (collects && (pickup.Boost == BoostType::Coin || pickup.Boost == BoostType::CoinBox)) PickupBoost(pickup.Boost);
}

}  // namespace game
