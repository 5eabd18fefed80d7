#include "characters/selection/character_selection_controller.h"

#include "characters/selection/character_selection_ui_controller.h"
#include "characters/skins/character_customizations.h"
#include "engine/objects/scene_object.h"
#include "runner/character/character_figure.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/main.h"

namespace game {

CLASS(CharacterSelectionController).MustBind();
BIND_MEMBERS(CharacterSelectionController)
    .Call<&CharacterSelectionController::PlayTeleportOfMainCharacter>("PlayTeleportOfMainCharacter")
    .Call<&CharacterSelectionController::PlayTeleportOfSideCharacter>("PlayTeleportOfSideCharacter")
    .Call<&CharacterSelectionController::SwitchPositionsOfCharacters>("SwitchPositionsOfCharacters")
    .Call<&CharacterSelectionController::EnableCharacterScreenUi>("EnableCharacterScreenUi")
    .Call<&CharacterSelectionController::PlayHighlightAnimationOfSwitchedCharacter>(
        "PlayHighlightAnimationOfSwitchedCharacter")
    .Call<&CharacterSelectionController::DestroyCharacters>("DestroyCharacters");

namespace {

void PlayTeleport(CharacterInstance& character, bool into) {
  MainCharacterAnimationController& animation = *character.mainCharacterAnimationController;
  if (into) animation.SetAnimationRandomTeleportInAnimation();
  animation.SetAnimationAction(into ? CharacterAction::TeleportIn : CharacterAction::TeleportOut);
}

}  // namespace

void CharacterSelectionController::Describe(engine::Fields& f) {
  SceneController::Describe(f);
  f("HubPortalPosition", HubPortalPosition)("Portals", Portals)("TeleportCharacters", TeleportCharacters);
  f("CharacterScreenTransitionPloverSequence", CharacterScreenTransitionPloverSequence);
}

void CharacterSelectionController::Init(CharacterSelectionUIController& screen) {
  screen_ = screen;
  const CharacterInstance& selected = *Characters().SelectedCharacter;
  selected.characterController->Node().SetPosition(HubPortalPosition->Position());
  PreviewOtherSpawnedCharacterInstances.resize(Portals.size());
  Spawn(selected.skinData->Id, 0);
  size_t portal = 1;
  for (int type = int(CharacterType::Rufo); type <= int(CharacterType::Oskar) && portal < Portals.size(); ++type)
    if (CharacterType(type) != selected.CharacterType)
      Spawn(Characters().characterCustomizations->GetSkinGroupByType(CharacterType(type)).Id, portal++);
}

CharacterInstance& CharacterSelectionController::PreviewedCharacter() const {
  return *PreviewOtherSpawnedCharacterInstances.at(0);
}

void CharacterSelectionController::Spawn(const std::string& characterId, size_t portal) {
  CharacterInstance& character = Characters().LoadCharacter(characterId, true);
  SetCharacter(character, portal);
  character.characterController->DisableShadow();  // there is no ground for shadows to fall on
  character.characterController->figure->SetRoundShadow(0, 0);
  character.mainCharacterAnimationController->IdelRun();
}

void CharacterSelectionController::SetCharacter(CharacterInstance& character, size_t portal) {
  engine::SceneObject& model = character.characterController->Node();
  model.SetParent(Portals.at(portal).Get(), false);
  model.SetLocalPose(engine::Vec3(0), engine::EulerRotation({0, 180, 0}), engine::Vec3(1));
  PreviewOtherSpawnedCharacterInstances.at(portal) = character;
}

const CharacterInstance* CharacterSelectionController::SwitchWithPortal(int portal) {
  const auto& characters = PreviewOtherSpawnedCharacterInstances;
  if (SwitchingCharacterAnimationPlaying || portal < 1 || portal >= int(characters.size())) return nullptr;
  TeleportToIndexOfTeleport = size_t(portal);
  fromMain_ = characters[0];
  fromSide_ = characters[TeleportToIndexOfTeleport];
  if (!fromSide_) return nullptr;
  EnableCharacterScreenUi(false);
  TeleportCharacters->Play(true, false);
  return fromSide_.Get();
}

void CharacterSelectionController::PreviewSkin(int index, bool force) {
  if (SwitchingCharacterAnimationPlaying || (index == PreviewSelectedSkinIndex && !force)) return;
  PreviewSelectedSkinIndex = index;
  const std::string id = PreviewedCharacter().skinData->Id;
  Characters().DestroyCharacter(&PreviewedCharacter());
  Spawn(id, 0);
}

void CharacterSelectionController::PlayToHub() { CharacterScreenTransitionPloverSequence->Play("ToHub", false); }

void CharacterSelectionController::PlayTeleportOfMainCharacter(bool into) { PlayTeleport(*fromMain_, into); }
void CharacterSelectionController::PlayTeleportOfSideCharacter(bool into) { PlayTeleport(*fromSide_, into); }

void CharacterSelectionController::SwitchPositionsOfCharacters() {
  SetCharacter(*fromSide_, 0);
  SetCharacter(*fromMain_, TeleportToIndexOfTeleport);
}

void CharacterSelectionController::PlayHighlightAnimationOfSwitchedCharacter() {
  fromSide_->mainCharacterAnimationController->SetAnimationAction(CharacterAction::HighLight);
}

void CharacterSelectionController::EnableCharacterScreenUi(bool enable) {
  SwitchingCharacterAnimationPlaying = !enable;
  screen_->EnableUiForPortals(enable);
}

void CharacterSelectionController::DestroyCharacters(bool all) {
  auto& characters = PreviewOtherSpawnedCharacterInstances;
  for (size_t i = all ? 0 : 1; i < characters.size(); ++i) {
    if (characters[i] && characters[i] == Characters().SelectedCharacter)
      characters[i]->AttachToMain();  // a skin that came meanwhile has made him the hero
    else
      Characters().DestroyCharacter(characters[i].Get());
  }
  characters.resize(1);
}

}  // namespace game
