#include "runner/character/set_pieces/rope_slide.h"

#include "data/enums.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"

namespace game {

void RopeSlide::Begin(float fieldOfView, float speedIncreaseDelay, float speedIncrease) {
  if (Active()) return;
  Enter();
  Camera().EnableFOVOverride(true, fieldOfView, true, 0);
  Hero().IncreaseSpeed(speedIncrease, speedIncreaseDelay, false);
  Hero().ShowSpeedTunnel();  // at once, whatever the delay
  Animation().SetAnimationOnRope(true);
  Play(CharacterAction::StartRoping);
}

void RopeSlide::Finish() {
  if (!Active()) return;
  Leave();
  CountGoal(GoalType::CrossRope);
  Play(CharacterAction::EndRoping);
}

float RopeSlide::Pull() const { return Active() ? -0.2f : 0; }

void RopeSlide::End() {
  Camera().EnableFOVOverride(false, 0);
  Hero().ResetIncreasedSpeed();
  Animation().SetAnimationOnRope(false);
}

}  // namespace game
