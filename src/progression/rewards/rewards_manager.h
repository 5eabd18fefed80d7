#pragma once
#include "engine/objects/component.h"

namespace game {

// The pictures of rewards.
class RewardsManager : public engine::Component {};

}  // namespace game
