#include "runner/core/runner_events.h"

#include "engine/per_root.h"

namespace game {

RunnerEvents& RunnerEvents::Instance() {
  static engine::PerRoot<RunnerEvents> events;
  return *events;
}

}  // namespace game
