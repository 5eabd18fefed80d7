// The hero's set pieces: rooftops, super jumps, cranes, ropes, kites, snowballs, charges, walls.
#include "engine/world.h"
#include "runner/character/character_path_kinematics.h"

namespace game {

using engine::Vec3;

// --- onto the rooftops and down ---

void CharacterPathKinematics::AddRooftopTransition(bool, Vec3) { engine::Unbuilt("passages over rooftops"); }
void CharacterPathKinematics::OnTransitionStart() {}
void CharacterPathKinematics::OnTransitionUpEnd() {}
void CharacterPathKinematics::OnCustomTransitionUpEnd(float) {}
void CharacterPathKinematics::OnTransitionGroundTouch() {}
void CharacterPathKinematics::OnTransitionDownEnd() {}
void CharacterPathKinematics::DisableAnimatedCamera() {}

// --- super jumps ---

void CharacterPathKinematics::SuperJump(Vec3, const engine::Curve&, float, bool, bool, bool) {
  engine::Unbuilt("super jumps");
}
void CharacterPathKinematics::AnticipateSuperJump() {}
void CharacterPathKinematics::CalculateSuperJumpPosition(float) {}
void CharacterPathKinematics::OnLongJumpEnter() {}
void CharacterPathKinematics::OnLongJumpMidAirThrow() {}
void CharacterPathKinematics::OnLongJumpMidAirBoom() {}

// --- cranes ---

void CharacterPathKinematics::StartSwing(engine::SceneObject&) { engine::Unbuilt("cranes"); }
void CharacterPathKinematics::ReleaseSwing() {}
void CharacterPathKinematics::EndSwing() {}
void CharacterPathKinematics::CalculateSwingPosition() {}
void CharacterPathKinematics::OnEndCraneJump() {}

// --- ropes ---

void CharacterPathKinematics::StartSliding(float, float, float) { engine::Unbuilt("ropes"); }
void CharacterPathKinematics::StopSliding() {}
void CharacterPathKinematics::ResetSliding() {}

// --- kites ---

void CharacterPathKinematics::StartKiting(float, float) { engine::Unbuilt("kites"); }
void CharacterPathKinematics::StopKiting() {}
void CharacterPathKinematics::CalculateKitingPosition(float) {}
void CharacterPathKinematics::OnKitingEnd() {}
void CharacterPathKinematics::OnKiteReleased() {}
void CharacterPathKinematics::ResetKiting() {}

// --- snowballs ---

void CharacterPathKinematics::StartSnowball(float) { engine::Unbuilt("snowballs"); }
void CharacterPathKinematics::CalculateSnowballParameters(float) {}
void CharacterPathKinematics::SnowballSpeedup() {}
void CharacterPathKinematics::ExplodeSnowball() {}
void CharacterPathKinematics::OnSnowballEnd() {}

// --- charges ---

void CharacterPathKinematics::StartCharging(float, float) {}
void CharacterPathKinematics::StopCharging() {}
void CharacterPathKinematics::StartCheckpointCharge(float, float) { engine::Unbuilt("charging at checkpoints"); }
void CharacterPathKinematics::TryToReenterCharge() {}
void CharacterPathKinematics::TriggerImpactAnimation() {}
void CharacterPathKinematics::EndCheckpointCharge() {}
void CharacterPathKinematics::StartSnowpileCharge(float, float) {}
void CharacterPathKinematics::EndSnowpileCharge() {}
void CharacterPathKinematics::OverrideFOV(float) {}
void CharacterPathKinematics::ResetOverridenFOV() {}

// --- walls, and the sprints of a fever ---

void CharacterPathKinematics::UpdateWallRun() {}
bool CharacterPathKinematics::CanFeverSprint() const { return false; }
void CharacterPathKinematics::UpdateFeverSprint(float) {}

}  // namespace game
