#pragma once
#include "engine/objects/world.h"

namespace game {

// Dresses a model from separate parts and merges them into one mesh.
class CharacterAvatarManager : public engine::Component {
 public:
  void StartUp() override { engine::Unbuilt("avatars that are dressed from parts"); }
};

}  // namespace game
