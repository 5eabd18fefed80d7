/*
 * Lets the character screen address its tutorial as a component: Init reports through
 * engine::Unbuilt, and the stop and click handlers leave everything unchanged.
 */
#pragma once
#include "engine/objects/world.h"
#include "runner/character/enums.h"

namespace game {

class CharacterManager;
class CharacterSelectionUIController;

// The tutorial of the character screen.
class CharacterTutorialController : public engine::Component {
 public:
  void Init(CharacterManager&, CharacterSelectionUIController&) { engine::Unbuilt("the character screen's tutorial"); }
  void TryStopTutorial() {}
  void OnCharacterButtonClicked(CharacterType) {}
  void OnSkinButtonClicked(int /*index*/) {}
};

}  // namespace game
