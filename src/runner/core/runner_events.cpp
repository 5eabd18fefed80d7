#include "runner/core/runner_events.h"

#include "engine/objects/per_root.h"

namespace game {

RunnerEvents& RunnerEvents::Instance() {
  static engine::PerRoot<RunnerEvents> events;
  return *events;
}

}  // namespace game
