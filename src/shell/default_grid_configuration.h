#pragma once
#include "engine/content/resources.h"

namespace game {

// The authored defaults of what a remote configuration may change: boxes, reward videos, upgrade prices, skins.
class DefaultGridConfiguration : public engine::Asset {
 public:
  void Init();  // their look-ups, on the third frame
};

}  // namespace game
