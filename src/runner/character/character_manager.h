#pragma once
#include <string>

#include "engine/component.h"

namespace game {

class CharacterInstance;

// The playable hero outside and inside of runs.
class CharacterManager : public engine::Component {
 public:
  void Init();
  void OnLateUpdate() {}
  void SelectCharacter(const std::string& characterName, bool save);
  engine::Ref<CharacterInstance> SelectedCharacter;
  void PlayIdelRun();  // the selected hero's animation action of that name
};

}  // namespace game
