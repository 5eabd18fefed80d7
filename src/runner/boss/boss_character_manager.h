#pragma once
#include "engine/objects/component.h"

namespace game {

// The bosses' models.
class BossCharacterManager : public engine::Component {};

}  // namespace game
