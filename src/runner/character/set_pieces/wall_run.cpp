#include "runner/character/set_pieces/wall_run.h"

#include "engine/objects/time.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"

namespace game {

void WallRun::Offer(int lane, float height, float cameraHeight) {
  isOffered_ = true;
  isUp_ = false;
  lane_ = lane;
  height_ = height;
  cameraHeight_ = cameraHeight;
}

void WallRun::Begin(bool left) {
  if (Hero().AnimateJump || Hero().AnimateSuperJump) Hero().ResetJump(true);  // he goes on from where he is
  Enter();
  drops_ = false;
  Animation().StartSideRun(left ? 1 : 2);
}

void WallRun::Step(float) {
  CharacterPathKinematics& hero = Hero();
  float& height = hero.WorldSpacePosition.y;
  if (drops_) return Leave();
  const float missing = std::abs(height_ - height);
  isUp_ = isUp_ || missing <= 0.2f;
  if (isUp_) {
    height = height_;
  } else {
    const float delta = engine::Time::Delta(), camera = Camera().GetHeight();
    Camera().ResetHeight(
        engine::Lerp(camera, cameraHeight_, engine::Clamp01(std::abs(cameraHeight_ - camera) * delta)));
    height = engine::Lerp(height, height_, engine::Clamp01(missing * delta * hero.RunningSpeed));
  }
  // In each step: the landing of the jump that took him here would make the road his floor again.
  hero.CurrentLanePosition.y = height;
}

void WallRun::Drop() {
  Withdraw();
  drops_ = true;
}

void WallRun::End() {
  Hero().CurrentLanePosition.y = 0;  // the road is his floor again
  if (!drops_) Animation().EndSideRun();
}

}  // namespace game
