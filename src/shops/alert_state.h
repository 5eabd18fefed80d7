#pragma once
#include "engine/object.h"

namespace game {

// The popup hub.
class AlertState : public engine::Object {
 public:
  void ShowOpenGiftBox(int itemId);
};

}  // namespace game
