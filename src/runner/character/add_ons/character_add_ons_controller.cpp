#include "runner/character/add_ons/character_add_ons_controller.h"

#include "engine/objects/scene_object.h"
#include "runner/character/add_ons/animated_add_on_controller.h"

namespace game {

void CharacterAddOnsController::Init(engine::SceneObject& character) { CharacterTransform = character; }

void CharacterAddOnsController::AttachAddOnController(AnimatedAddOnController& addOn) {
  if (std::ranges::count(CharacterAddOnControllers, engine::Ref<AnimatedAddOnController>(addOn)) == 0)
    CharacterAddOnControllers.emplace_back(addOn);
}

void CharacterAddOnsController::TrySetAnimationAction(CharacterAction action) {
  for (auto& addOn : CharacterAddOnControllers) addOn->TrySetAnimationAction(action);
}

void CharacterAddOnsController::TrySetHitAnimationAction(HitAction action) {
  for (auto& addOn : CharacterAddOnControllers) addOn->TrySetHitAnimationAction(action);
}

void CharacterAddOnsController::OnUpdate(float deltaTime) {
  for (auto& addOn : CharacterAddOnControllers) addOn->OnUpdate(deltaTime);
}

void CharacterAddOnsController::Reset() {
  for (auto& addOn : CharacterAddOnControllers) addOn->Enable(false);
}

void CharacterAddOnsController::DestroyAddOns() {
  for (; !CharacterAddOnControllers.empty(); CharacterAddOnControllers.pop_back()) {
    AnimatedAddOnController& addOn = *CharacterAddOnControllers.back();
    addOn.OnDespawn();
    engine::Destroy(&addOn.Node());
  }
}

}  // namespace game
