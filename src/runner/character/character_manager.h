#pragma once
#include <string>

#include "engine/component.h"

namespace game {

// The playable hero outside and inside of runs.
class CharacterManager : public engine::Component {
 public:
  void SelectCharacter(const std::string& characterName, bool save);
  void PlayIdelRun();  // the selected hero's animation action of that name
};

}  // namespace game
