#pragma once
#include "engine/object.h"

namespace game {

class AlertState;

// The screens and modes of the game, stacked.
class FCGameStateManager : public engine::Object {
 public:
  engine::Ref<AlertState> alertState;
};

}  // namespace game
