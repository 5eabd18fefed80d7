#include "progression/rewards/box_scenes.h"

#include "engine/clips/state_player.h"
#include "engine/drawing/particle_system.h"
#include "engine/objects/scene_object.h"

namespace game {

CLASS(BoxController)
    .Call("PlayFlash", &BoxController::PlayFlash)
    .Call("PLayIdleShine", &BoxController::PLayIdleShine)
    .Call("PLayIdleShinePremium", &BoxController::PLayIdleShinePremium)
    .Call("EnableGlow", &BoxController::EnableGlow);
CLASS(BountyBoxesController).MustBind();
CLASS(BoxesRewardController).MustBind();

void BoxController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f.Optional("RaccoonBoxGlow", RaccoonBoxGlow).Optional("PremiumBoxGlow", PremiumBoxGlow).Optional("Flash", Flash);
  f.Optional("IdleShine", IdleShine).Optional("IdleShinePremium", IdleShinePremium);
}

void BoxController::PlayFlash() {
  if (Flash) Flash->Play();
}

void BoxController::PLayIdleShine() {
  if (IdleShine) IdleShine->Play();
}

void BoxController::PLayIdleShinePremium() {
  if (IdleShinePremium) IdleShinePremium->Play();
}

void BoxController::EnableGlow(bool enable, BoxType type) {
  if (RaccoonBoxGlow) RaccoonBoxGlow->SetActive(enable && type == BoxType::Raccoon);
  if (PremiumBoxGlow) PremiumBoxGlow->SetActive(enable && type == BoxType::Premium);
}

// --- behind the boxes screen ---

void BountyBoxesController::Describe(engine::Fields& f) {
  SceneController::Describe(f);
  f("BoxAnimator", BoxAnimator)("Effect_box_BoxWaitingReward", Effect_box_BoxWaitingReward);
  f("Effect_box_BoxOpening", Effect_box_BoxOpening)("Effect_box_bottom", Effect_box_bottom);
}

void BountyBoxesController::SetShowOpeningBox(bool show) {
  BoxAnimator->Node().SetActive(show);
  Effect_box_bottom->SetActive(show);
}

void BountyBoxesController::PlayBoxAnimation(BoxAnimationState state) {
  Effect_box_BoxWaitingReward->SetActive(state == BoxAnimationState::boxUnopenedIdle);
  Effect_box_BoxOpening->SetActive(state == BoxAnimationState::boxUnlock);
  if (BoxAnimator->Running()) BoxAnimator->Play(engine::NameOf(state));
}

// --- the opening ---

void BoxesRewardController::Describe(engine::Fields& f) {
  SceneController::Describe(f);
  f("BoxFreeBox", BoxFreeBox)("BoxRaccoonBox", BoxRaccoonBox)("BoxPremiumBox", BoxPremiumBox);
  f("Effect_Reward_Pop", Effect_Reward_Pop)("Effect_box_PopUpStrong", Effect_box_PopUpStrong)("EffectBox", EffectBox);
  f("EffectOtherPos", EffectOtherPos)("EffectBoxPremiumPos", EffectBoxPremiumPos);
}

void BoxesRewardController::InitBox(BoxType type, engine::Delegate<void()> onOpen) {
  BoxAnimator = type == BoxType::Premium ? BoxPremiumBox : type == BoxType::Raccoon ? BoxRaccoonBox : BoxFreeBox;
  BoxAnimator->Node().SetActive(true);
  BoxAnimator->Play(engine::NameOf(BoxRewardAnimationState::boxOpen));
  RewardAniamtionCallback = std::move(onOpen);
  StartRoutine(Opening(type));
}

engine::Routine BoxesRewardController::Opening(BoxType type) {
  Effect_box_PopUpStrong->SetActive(true);
  co_await engine::Seconds{2};  // the clip has thrown the lid back by then
  RewardAniamtionCallback();
  co_await engine::Seconds{0.1f};
  EffectBox->SetLocalPosition(type == BoxType::Premium ? EffectBoxPremiumPos : EffectOtherPos);
  EffectBox->SetActive(true);
}

void BoxesRewardController::PlayNextReward() {
  Effect_Reward_Pop->SetActive(false);
  Effect_Reward_Pop->SetActive(true);
  BoxAnimator->Play(engine::NameOf(BoxRewardAnimationState::boxGetReward));
}

}  // namespace game
