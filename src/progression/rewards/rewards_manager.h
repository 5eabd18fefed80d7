#pragma once
#include "engine/component.h"

namespace game {

// The pictures of rewards.
class RewardsManager : public engine::Component {};

}  // namespace game
