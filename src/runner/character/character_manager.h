#pragma once
#include <string>

#include "engine/objects/component.h"

namespace game {

class CharacterCustomizations;
class CharacterInstance;

// The playable hero outside and inside of runs.
class CharacterManager : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init();
  void OnUpdate(float deltaTime);  // each frame of a run
  void OnLateUpdate() {}
  void SelectCharacter(const std::string& characterName, bool save);
  void SetCharacterActive(bool active);
  void PlayIdelRun();  // the selected hero's animation action of that name

  engine::Ref<game::CharacterCustomizations> CharacterCustomizations;
  engine::Ref<CharacterInstance> SelectedCharacter;
};

}  // namespace game
