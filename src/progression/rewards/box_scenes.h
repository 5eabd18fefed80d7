#pragma once
// The boxes in 3D: the scenes behind the boxes screen and the opening screen.
#include "engine/objects/delegate.h"
#include "progression/rewards/boxes_manager.h"
#include "shell/states/scene_controller.h"

namespace engine {
class ParticleSystem;
class StatePlayer;
}  // namespace engine

namespace game {

// The states of a box's model, by these names.
ENUM(BoxAnimationState, boxLockedIdle, boxUnlock, boxUnopenedIdle)
ENUM(BoxRewardAnimationState, boxOpen, boxOpenIdle, boxGetReward)

// On a box's model: the effects that its clips can call for. A model may lack any of them.
class BoxController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void PlayFlash();
  void PLayIdleShine();
  void PLayIdleShinePremium();
  void EnableGlow(bool enable, BoxType type);

 private:
  engine::Ref<engine::SceneObject> RaccoonBoxGlow, PremiumBoxGlow;
  engine::Ref<engine::ParticleSystem> Flash, IdleShine, IdleShinePremium;
};

// The raccoon box on its pincushion: asleep, being pried open, or hopping.
class BountyBoxesController : public SceneController {
 public:
  void Describe(engine::Fields&) override;
  void SetShowOpeningBox(bool show);
  void PlayBoxAnimation(BoxAnimationState state);

 private:
  engine::Ref<engine::StatePlayer> BoxAnimator;
  engine::Ref<engine::SceneObject> Effect_box_BoxWaitingReward, Effect_box_BoxOpening, Effect_box_bottom;
};

// A box of any kind that shakes and bursts open.
class BoxesRewardController : public SceneController {
 public:
  void Describe(engine::Fields&) override;
  void InitBox(BoxType type, engine::Delegate<void()> onOpen);  // begins the opening
  void PlayNextReward();

 private:
  engine::Routine Opening(BoxType type);

  engine::Ref<engine::StatePlayer> BoxFreeBox, BoxRaccoonBox, BoxPremiumBox;
  engine::Ref<engine::SceneObject> Effect_Reward_Pop, Effect_box_PopUpStrong;
  engine::Ref<engine::SceneObject> EffectBox;  // what rises from the open box
  engine::Vec3 EffectOtherPos{0}, EffectBoxPremiumPos{0};

  engine::Ref<engine::StatePlayer> BoxAnimator;  // of the box that is shown
  engine::Delegate<void()> RewardAniamtionCallback;
};

}  // namespace game
