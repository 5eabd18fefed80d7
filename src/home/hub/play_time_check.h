#pragma once
#include <string>

#include "engine/platform/date_time.h"

namespace game {

// The protection of minors: while the hub is shown it asks for the player's identity, if the publisher wants that, and
// reports play outside of the allowed hours.
struct PlayTimeCheck {
  static constexpr float kIntervalSeconds = 60;

  static void Run();
  // Both ends belong to the allowed hours. One that isn't "hours:minutes:seconds" is 8:00:00 or 22:00:00.
  static bool IsAllowed(engine::DateTime now, const std::string& start, const std::string& end);
};

}  // namespace game
