#pragma once
#include <string>

#include "engine/text/format.h"

namespace game {

template <class F, class S>
struct Pair {
  F First{};
  S Second{};
  std::string ToText() const { return engine::Format("[Pair: First={0}, Second={1}]", First, Second); }
};

}  // namespace game
