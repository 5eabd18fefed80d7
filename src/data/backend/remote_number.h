#pragma once
#include <cmath>

#include "engine/text/format.h"
#include "engine/text/json.h"
#include "foundation/logging/assert.h"

namespace game {

// A number of a remote document, cut towards zero; 0 when it is missing. From the second start on the document comes
// out of the cache, where every number is quoted. Throws for one that is too large for any table, so that the document
// is refused.
inline int RemoteNumber(const engine::Json& number) {
  constexpr double kLargest = 2e9;
  double value = 0;
  engine::ParseNumber(ScalarText(number), value);
  if (!(std::fabs(value) <= kLargest)) throw ArgumentError("The number " + number.Write() + " is out of range.");
  return int(value);
}

}  // namespace game
