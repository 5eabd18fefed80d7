#pragma once
#include <algorithm>
#include <span>

#include "engine/objects/component.h"
#include "runner/character/enums.h"

namespace engine {
class ClipAnimation;
}

namespace game {

class AnimationStateMachine;
class BaseAnimationEvents;

// The action's position in the list, which is how a rig's machine numbers what it supports; -1 when it isn't listed.
template <class Action>
int PositionAmong(std::span<const Action> supported, Action action) {
  const auto found = std::find(supported.begin(), supported.end(), action);
  return found == supported.end() ? -1 : int(found - supported.begin());
}

// Drives the animation machine of a rig that acts along with the hero, such as the jetbike. Its owner wakes it once,
// binds it to a model with Init, steps it, and ends with Reset.
class BaseAnimationController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  virtual void OnAwake();  // makes the machine
  void Init(engine::ClipAnimation& animation, CharacterType character, engine::SceneObject& soundsFrom);
  bool IsInitedAndActive() const;
  void TryUpdate(float deltaTime);
  void Reset();  // also hides its object

  // Each does nothing when the rig doesn't support the action.
  void TrySetAnimationAction(CharacterAction action);
  void TrySetHitAnimationAction(HitAction action);
  void TrySetFightAction(FightAction action);

  engine::Ref<AnimationStateMachine> animationStateMachine;  // from OnAwake on
  engine::Ref<BaseAnimationEvents> baseAnimationEvents;      // beside the machine

 protected:
  // In the order in which the rig's machine numbers them.
  virtual std::span<const CharacterAction> SupportedActions() const { return {}; }
  virtual std::span<const HitAction> SupportedHitActions() const { return {}; }
  virtual std::span<const FightAction> SupportedFightActions() const { return {}; }

  int ParameterActionIndex = -1;

 private:
  void Trigger(int parameter, int position);

  engine::Ref<engine::SceneObject> AnimationStateMachinePrefab;
  std::string AnimationSet = "Default";
  int ParameterHitActionIndex = -1, ParameterFightActionIndex = -1;
  bool NeedsReset = false;  // the machine was stepped since its last reset
};

}  // namespace game
