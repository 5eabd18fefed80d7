#pragma once
#include "app/scripting/session.h"

namespace game {

class RunnerController;

// Starts endless runs in the hub and ends them, through the game's own screens, with a player from whom nothing is held
// back. What doesn't open in 100 seconds, in which a run's chests do, is a fault of the game and throws a
// std::runtime_error.
class EndlessRuns {
 public:
  explicit EndlessRuns(Session& session);  // waits for the hub
  void Start();
  void End();                          // back to the hub, also from a run that isn't over
  static RunnerController* Current();  // null when something else is open, such as an offer to go on
  void WaitFor(const char* state);
  void Frame() { session_.Frame(Session::kStep); }

 private:
  Session& session_;
};

}  // namespace game
