#pragma once
#include "engine/objects/component.h"

namespace game {

// Shows the steps of the guide.
class GuideUIController : public engine::Component {};

}  // namespace game
