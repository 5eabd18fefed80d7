#pragma once
#include <vector>

#include "engine/content/describe.h"
#include "progression/rewards/reward_wheel.h"
#include "runner/character/enums.h"
#include "shell/states/popup_state.h"
#include "shell/states/scene_controller.h"

namespace game {

class CharacterInstance;

// What the wheel shows, and where it stops.
struct RouletteData {
  std::vector<RouletteRewardItem> RandomRewards;  // one for each piece, in their order
  RouletteRewardItem SelectedReward;
  DESCRIBE(RandomRewards, SelectedReward)
};

// The scene behind the wheel: it borrows the hero, who spins it and cheers.
class RouletteController : public SceneController {
 public:
  void Describe(engine::Fields&) override;
  void Init();
  void PlayIntroAnim();
  void PlaySpinAnimation();
  void PlayCelebrationAnimation();
  void OnExit();

 private:
  void Play(CharacterAction action);

  engine::Ref<engine::SceneObject> CharacterParent;
  engine::Vec3 NotchCameraPosition{0};
  engine::Ref<CharacterInstance> Character;  // while he is borrowed
  engine::Ref<engine::SceneObject> PreviousCharacterParent;
  engine::Vec3 PreviousCharacterPosition{0};
  engine::Quat PreviousCharacterRotation = engine::kNoRotation;
};

// The reward wheel, entered with its RouletteData. It only presents that result, and then the reward popup does.
class RouletteState : public PopupState<RouletteUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUnload() override;
  void OnAction(GameAction action, const Value& data) override;
  void OnUpdate() override;
  static constexpr int RewardsDisplayed = 16;

 private:
  RouletteController& Scene() const { return static_cast<RouletteController&>(*sceneController); }
  void StartSpin(bool rotateRight);
  void OnWheelSpinEnd();

  RouletteRewardItem SelectedReward;
  bool SpinStarted = false, SpinEnded = false;
  float TimeDelay = 0;  // seconds from the spin's end to the popup
};

}  // namespace game
