#pragma once
// The hero for tests whose root has only the data layer (data/test_data.h).
#include "characters/skins/character_customizations.h"
#include "engine/content/resources.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "shell/main.h"

namespace game {

// Gives the root's character manager what the first scene does, and loads the selected character.
inline CharacterInstance& LoadHero() {
  using engine::Resources;
  CharacterManager& characters = *Main::Instance().characterManager;
  characters.characterCustomizations = Resources::Load<CharacterCustomizations>("characters/customizations");
  characters.characterAnimaCustomizations = Resources::Load<CharacterAnimaCustomizations>("characters/own_clips");
  characters.skinShowEffectCustomizations = Resources::Load<SkinShowEffectCustomizations>("characters/entrances");
  characters.Init();
  return *characters.SelectedCharacter;
}

}  // namespace game
