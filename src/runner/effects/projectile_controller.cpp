#include "runner/effects/projectile_controller.h"

#include "engine/world.h"
#include "runner/core/runner_controller.h"

namespace game {

CLASS(ProjectileController);

void ProjectileController::Init(RunnerController& run) { runnerController = run; }

// All at once what it will clear on its way.
void ProjectileController::FireProjectile(ClearType type, engine::Vec3 position, float endZ,
                                          std::optional<float> distance, const std::string&, int) {
  engine::Unbuilt("projectiles that clear the road");
  constexpr float kDistance = 14;
  const float end = std::min(position.z + distance.value_or(kDistance), endZ);
  bool stop = false;
  for (float z = position.z; z <= end && !stop; z += 2)
    runnerController->ClearObstacles(1, type, stop, {position.x, position.y, z}, false, 0);
}

}  // namespace game
