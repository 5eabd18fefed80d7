#pragma once
#include "engine/component.h"

namespace game {

// Shows a model within the interface.
class ModelToUIMgr : public engine::Component {};

}  // namespace game
