#include "runner/character/character_manager.h"

#include "engine/world.h"

namespace game {

void CharacterManager::Init() { engine::Unbuilt("characters"); }
void CharacterManager::SelectCharacter(const std::string&, bool) { engine::Unbuilt("characters"); }
void CharacterManager::PlayIdelRun() { engine::Unbuilt("characters"); }

CLASS(CharacterManager);

}  // namespace game
