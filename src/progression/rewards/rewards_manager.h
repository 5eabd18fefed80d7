#pragma once
#include "engine/objects/component.h"
#include "engine/objects/world.h"

namespace game {

// The pictures of rewards.
class RewardsManager : public engine::Component {
 public:
  RewardsManager() { engine::Unbuilt("the pictures of rewards"); }
};

}  // namespace game
