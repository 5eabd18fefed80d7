#include "runner/character/character_manager.h"

#include "characters/skins/character_customizations.h"
#include "engine/content/resources.h"
#include "engine/objects/world.h"
#include "runner/character/character_instance.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "shell/main.h"

namespace game {

CLASS(CharacterManager);
CLASS(CharacterInstance);

void CharacterInstance::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("CharacterController", characterController);
  f("MainCharacterAnimationController", mainCharacterAnimationController)("CharacterType", CharacterType);
}

void CharacterInstance::InstantiateRunnerEffects() {
  const CharacterCustomizations& templates = *Main::Instance().characterManager->CharacterCustomizations;
  characterController->InstantiateMagnet(*templates.MagnetReference);
  characterController->InstantiateShield(*templates.ShieldReference);
  characterController->InstantiatePower(*templates.PowerReference);
  characterController->InstantiateCoinPickup(*templates.CoinPickupReference);
  characterController->InstantiateDoubleCoins(*templates.DoubleCoinReference);
}

void CharacterManager::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("CharacterCustomizations", CharacterCustomizations);
}

void CharacterManager::Init() {
  auto* hero = engine::Resources::Load<engine::SceneObject>("characters/rufo");
  SelectedCharacter = engine::Instantiate(*hero, &Node()).Get<CharacterInstance>();
  FCCharacterController& figure = *SelectedCharacter->characterController;
  figure.InitEffect();
  if (auto& camera = Main::Instance().cameraFollowPlayer) {
    camera->SetCharacter(figure.BodyJoint.Get(), figure.AnimationCameraTransform.Get(),
                         figure.AnimationCameraAttribute.Get());
  }
  SetCharacterActive(false);
}

void CharacterManager::SetCharacterActive(bool active) {
  if (SelectedCharacter) SelectedCharacter->Node().SetActive(active);
}

void CharacterManager::OnUpdate(float) {}
void CharacterManager::SelectCharacter(const std::string&, bool) { engine::Unbuilt("the choice of characters"); }
void CharacterManager::PlayIdelRun() { engine::Unbuilt("the hero in menus"); }

}  // namespace game
