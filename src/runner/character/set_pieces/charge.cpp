#include "runner/character/set_pieces/charge.h"

#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "sequencing/plover_sequence.h"

namespace game {

void Charge::Begin(float fieldOfView, float speedIncrease) {
  Enter();
  Hero().IncreaseSpeed(speedIncrease, 0, true);
  Camera().EnableFOVOverride(true, fieldOfView, true, 0);
}

void Charge::BeginAtCheckpoint(float fieldOfView, float speedIncrease) {
  Begin(fieldOfView, speedIncrease);
  if (Run().InSuperpower) return;
  Listen(true);
  Animation().SetFightAction(Action());
}

void Charge::Impact() {
  Run().runnerInputController->DisableWhile(noSwipes_);
  Listen(false);
  if (!Run().InSuperpower && !Hero().IsInTheAir()) Animation().SetFightAction(FightAction::CheckpointImpact);
}

void Charge::Finish() {
  noSwipes_.Release();
  Leave();
}

void Charge::End() {
  noSwipes_.Release();
  Listen(false);
  Camera().EnableFOVOverride(false, 0);
  Hero().ResetIncreasedSpeed();
}

// A jump breaks the clip of his charge; he goes on with it afterwards.
void Charge::Listen(bool on) {
  auto& broken = Animation().characterAnimationEvents->OnCheckpointChargeBroken;
  broken.Remove(this, &Charge::TryToReenterCharge);
  if (on) broken.Add(this, &Charge::TryToReenterCharge);
}

void Charge::TryToReenterCharge() { Animation().SetFightActionWithoutFight(Action()); }

FightAction Charge::Action() const {
  const auto& hit = Figure().CheckpointHit;
  return hit && hit->Playing() ? FightAction::CheckpointChargeLoop : FightAction::CheckpointCharge;
}

}  // namespace game
