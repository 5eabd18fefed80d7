#include "runner/character/save_me.h"

#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"

namespace game {

void SaveMe::Begin(CrashMode crash) {
  MainCharacterAnimationController& animation = *hero_.mainCharacterAnimationController;
  inProgress_ = true;
  animation.SetAnimationInSaveMe(true);
  canMove_ = hero_.RooftopHeight == 0 &&
             hero_.DistanceToDynamicTrigger(DynamicTriggerTypes::StartTransitionUp) > hero_.CurrentSpeed;
  if (!canMove_) {
    stands_.Take(hero_.CanMove);
    hero_.runnerController->runnerInputController->DisableWhile(noSwipes_);
  }
  animation.SetAnimationAction(crash == CrashMode::Large ? CharacterAction::SaveMeLarge : CharacterAction::SaveMe);
}

void SaveMe::End() {
  inProgress_ = false;
  hero_.mainCharacterAnimationController->SetAnimationInSaveMe(false);
  if (auto level = std::exchange(won_, std::nullopt)) hero_.TriggerEndOfSpecialEvent(*level);
  if (!canMove_) hero_.Restart();
}

void SaveMe::Reset() {
  inProgress_ = false;
  won_.reset();
  stands_.Release();
  noSwipes_.Release();
}

}  // namespace game
