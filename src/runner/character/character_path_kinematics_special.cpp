// The way into the hero's set pieces and out of them.
#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/set_pieces/set_pieces.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/track/obstacles/collidable_object.h"

namespace game {

using engine::Vec3;

// With a Gravity of -15, CalculateJumpPosition would lift him 7.5 * 7.5 / 30 = 1.875 units in half
// a second before he falls.
static constexpr float kLeavesCraneAt = 7.5f;  // upwards

void CharacterPathKinematics::ResetSetPieces() {
  pieces_->End();
  // Withdrawn separately, because a wall may be on offer without being the piece he is in.
  pieces_->wall.Withdraw();
}

// The next track begins on the road, wherever he was on the last one.
void CharacterPathKinematics::EndSetPieces() {
  // Has to be asked before ResetSetPieces, after which neither piece would still be active.
  if (pieces_->kite.Active() || InSnowball())
    Camera().SetCameraMode(CameraFollowMode::Normal);  // else their clips' end does it
  // The transition is finished in its own way before the general end of all pieces below.
  if (pieces_->rooftops.Active()) pieces_->rooftops.Finish();
  ResetSetPieces();
  ResetJump(true);
  ResetIncreasedSpeed();
  Camera().EnableFOVOverride(false, 0);  // that of the rooftops
  CanJump = true;
  // The previous height is cleared along with the present one; otherwise the next frame would see
  // the drop from a roof as movement and test it for collisions.
  WorldSpacePosition.y = PreviousWorldSpacePosition.y = RooftopHeight = 0;
}

void CharacterPathKinematics::AddRooftopTransition(bool intro, Vec3 end) { pieces_->rooftops.Begin(intro, end); }

void CharacterPathKinematics::DisableAnimatedCamera() {
  // The animated camera stays after a crash and during the descent from the rooftops; otherwise it
  // blends back over 0.2 seconds.
  if (!GameOver && TransitionDownTime() < 0) Camera().SetNormalCameraAfterBlend(0.2f);
}

void CharacterPathKinematics::SuperJump(Vec3 start, const engine::Curve& heights, float distance, const Leap& leap) {
  if (CurrentSpeed <= 0 || distance <= 0) return;  // he would never come down
  // Must come before Begin: it lands the current piece and clears the jump and slam flags, which
  // would undo the new leap.
  ResetJump(true);
  pieces_->superJump.Begin(start, heights, distance, leap);
  // Sets the flags a slam would set, so OnGroundHit makes the shockwave without a swipe down.
  if (leap.shockwaveOnLand) SlammedDown = CanShockwave = true;
  // Keeps him in the air for IsInTheAir, and keeps ground contact in this first frame from
  // counting as a landing.
  AnimateSuperJump = WasJumpTriggeredThisFrame = true;
}

void CharacterPathKinematics::AnticipateSuperJump() {
  // Skipped when the leap has already begun, since the anticipation would replace its clip, and
  // while he is being saved.
  if (!AnimateSuperJump && !IsSaveMeInProgress()) Play(CharacterAction::LongJumpAnticipation);
}

void CharacterPathKinematics::StartSwing(engine::SceneObject& joint) { pieces_->crane.Begin(joint); }
void CharacterPathKinematics::ReleaseSwing() { pieces_->crane.FreeHands(); }

void CharacterPathKinematics::EndSwing() {
  if (!IsSwinging()) return;  // something else has carried him off
  pieces_->crane.LetGo();
  // Once he has let go, IsSwinging no longer keeps him in the air, so AnimateCraneJump takes over
  // from it.
  WasJumpTriggeredThisFrame = AnimateCraneJump = true;
  JumpSpeed = kLeavesCraneAt;
}

void CharacterPathKinematics::StartSliding(float slidingFOV, float speedIncreaseDelay, float speedIncreaseAmount) {
  pieces_->rope.Begin(slidingFOV, speedIncreaseDelay, speedIncreaseAmount);
}

void CharacterPathKinematics::StopSliding() { pieces_->rope.Finish(); }

void CharacterPathKinematics::StartKiting(float speedIncrease, float speedIncreaseDelay) {
  pieces_->kite.Begin(speedIncrease, speedIncreaseDelay);
}

void CharacterPathKinematics::StopKiting() { pieces_->kite.LetGo(); }
void CharacterPathKinematics::OnKiteReleased() { pieces_->kite.OnKiteReleased(); }
void CharacterPathKinematics::StartSnowball(float duration) { pieces_->snowball.Begin(duration); }

// Having no current piece counts as not being carried, and is tested before the piece is asked.
bool CharacterPathKinematics::IsCarried() const { return pieces_->Current() && pieces_->Current()->Carries(); }

void CharacterPathKinematics::StartCheckpointCharge(float fov, float speedIncrease) {
  // A piece that carries him controls his motion, so the charge is dropped, not put off until
  // later. StartSnowpileCharge keeps the same rule.
  if (!IsCarried()) pieces_->charge.BeginAtCheckpoint(fov, speedIncrease);
}

void CharacterPathKinematics::TriggerImpactAnimation() { pieces_->charge.Impact(); }
void CharacterPathKinematics::EndCheckpointCharge() { pieces_->charge.Finish(); }

void CharacterPathKinematics::StartSnowpileCharge(float fov, float speedIncrease) {
  if (!IsCarried()) pieces_->charge.Begin(fov, speedIncrease);
}

// Only makes the wall available. He gets onto it when HandleSide sees an outward swipe from the
// lane it was offered for.
void CharacterPathKinematics::OfferWall(int lane, float height, float cameraHeight) {
  pieces_->wall.Offer(lane, height, cameraHeight);
}

void CharacterPathKinematics::LeaveWall() { pieces_->wall.Drop(); }

// These queries read the pieces directly and keep no flags of their own, so ending a piece changes
// the answers at once.
bool CharacterPathKinematics::IsSwinging() const { return pieces_->crane.Active(); }
bool CharacterPathKinematics::HangsOn() const { return pieces_->crane.BlocksMoves(); }
// Narrower than the kite being active: EndSetPieces asks Active, while the moves and IsInTheAir
// depend on whether he flies, with Sinks asked separately.
bool CharacterPathKinematics::IsKiting() const { return pieces_->kite.Flies(); }
bool CharacterPathKinematics::IsSliding() const { return pieces_->rope.Active(); }
bool CharacterPathKinematics::InSnowball() const { return pieces_->snowball.Active(); }
bool CharacterPathKinematics::canMoveToWall() const { return pieces_->wall.IsOffered(); }
bool CharacterPathKinematics::isOnWall() const { return pieces_->wall.IsOn(); }
bool CharacterPathKinematics::AscandDone() const { return pieces_->wall.IsUp(); }
// Below 0 means that no such transition is running, so callers compare with 0 and must not read a
// negative value as a time.
float CharacterPathKinematics::TransitionUpTime() const { return pieces_->rooftops.TransitionUpTime(); }
float CharacterPathKinematics::TransitionDownTime() const { return pieces_->rooftops.TransitionDownTime(); }
float CharacterPathKinematics::TransitionEndHeight() const { return pieces_->rooftops.EndHeight(); }
float CharacterPathKinematics::startSuperJumpPosY() const { return pieces_->superJump.StartHeight(); }

// --- fever ---

void CharacterPathKinematics::TriggerFever() {
  ResetJump(true);
  WorldSpacePosition.y = RooftopHeight = 0;
  PreviousWorldSpacePosition = WorldSpacePosition;
}

// Needs a target as well as the fever, so the answer turns false as soon as the target is gone.
bool CharacterPathKinematics::CanFeverSprint() const { return InFever && runnerController->SprintTarget; }

}  // namespace game
