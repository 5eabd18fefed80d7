#pragma once
#include "runner/track/enums.h"
#include "runner/track/raccoons/raccoon_prop_controller.h"

namespace engine {
class ClipAnimation;
}

namespace game {

class AnimationStateMachine;
class RaccoonAnimationEvents;

ENUM(RaccoonState, None, Idle, Alert, AlertAction, Defeat, DefeatOnScreen, GameOver, Recover, Running, ChangingLane,
     SpawnFromSky)
ENUM(RaccoonAnimationType, Jumping, JackHammer, Baseball)
ENUM(RaccoonChangeLane, Left, Right)

// Drives a raccoon's state machine (machines/raccoon) through its parameters. The machine lives under a root that all
// raccoons share, so that it keeps its state while its model lies in a pool, and it moves only when it is stepped.
class RaccoonAnimationController : public engine::Component {
 public:
  using AnimationState = RaccoonState;
  using AnimationType = RaccoonAnimationType;
  using ChangeLane = RaccoonChangeLane;
  struct AnimationPropPair {
    game::RaccoonPropData RaccoonPropData;
    RaccoonAnimationType AnimationType = RaccoonAnimationType::Jumping;
    DESCRIBE(RaccoonPropData, AnimationType)
  };

  void Describe(engine::Fields&) override;
  void OnDestroy() override;

  void InitializeASM(const engine::SceneObject& machineTemplate);  // once; it loads the clips, too
  void Reset();
  void OnUpdate(float deltaTime);

  void SetAnimationState(AnimationState state, std::optional<RaccoonType> type = {});
  void SetRaccoonType(RaccoonType type);
  virtual void SetAnimationType(AnimationType type);
  void SetAnimationIndex(int index);
  void SetChangeLane(ChangeLane side, RaccoonType type);
  void SetRaccoonLevel(RaccoonLevel level);
  void SetVideoAvailable(bool available);

  void TrySetProp(AnimationType type);  // in place of the one before
  void DisableProps();

  engine::Ref<engine::ClipAnimation> Animation;
  engine::Ref<AnimationStateMachine> animationStateMachine;
  engine::Ref<RaccoonAnimationEvents> raccoonAnimationEvents;
  std::vector<AnimationPropPair> AnimationPropPairs;
  std::map<AnimationType, engine::Ref<RaccoonPropController>> SpawnedProps;

 private:
  struct {
    int state, animationType, raccoonType, raccoonLevel, changeLane, animationIndex, videoAvailable;
  } parameters_{};
};

// That of a fever's enemy, which takes up the prop of each animation type. Unused in this edition.
class FeverEnemyAnimationController : public RaccoonAnimationController {
 public:
  void SetAnimationType(AnimationType type) override;
};

}  // namespace game
