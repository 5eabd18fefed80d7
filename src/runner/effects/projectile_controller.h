#pragma once
#include <optional>
#include <string>

#include "engine/component.h"
#include "runner/track/enums.h"

namespace game {

class RunnerController;

// Waves and shots that run down the road ahead of the hero and clear it on their way.
class ProjectileController : public engine::Component {
 public:
  void Init(RunnerController& run);
  // Up to the end z of the level block. It goes so far as told, or as its kind does; the picture begins at the
  // bookmark.
  void FireProjectile(ClearType type, engine::Vec3 position, float endZ, std::optional<float> distance = {},
                      const std::string& bookmark = {}, int color = -1);
  void Offset(engine::Vec3 /*offset*/) {}
  void StopAndClearProjectiles() {}

 private:
  engine::Ref<RunnerController> runnerController;
};

}  // namespace game
