#pragma once
#include "foundation/threading/singleton.h"

namespace game {

// The icons in the run's display that count down what the hero has picked up.
class BuffUIController : public ComponentSingleton<BuffUIController> {
 public:
  void Pause() {}  // they stand still
  void ReStart() {}
  void HideBuff() {}
};

}  // namespace game
