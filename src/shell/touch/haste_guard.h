#pragma once
#include "engine/objects/time.h"

namespace game {

// Started when something appears or changes: a tap or key that comes right after was meant for what had been there.
class HasteGuard {
 public:
  void Start() { start_ = engine::Time::UnscaledSeconds(); }
  bool IsOver() const { return engine::Time::UnscaledSeconds() - start_ >= kTooEarly; }

 private:
  static constexpr double kTooEarly = 0.6;  // seconds
  double start_ = -kTooEarly;
};

}  // namespace game
