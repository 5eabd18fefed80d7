#pragma once
#include <memory>
#include <optional>
#include <string>

#include "runner/effects/projectile_config.h"

namespace game {

class RunnerController;

// Waves that roll down the road ahead of the hero and clear it on their way.
class ProjectileController : public engine::Component {
 public:
  void Init(RunnerController& run, const ProjectilesConfiguration& configuration);
  // Up to the end z of the level block. It goes so far as told, or as its kind does. All heroes' waves look the same.
  // It tells when it is there, or what it met has stopped it, but not when the run takes it away.
  void FireProjectile(ClearType type, engine::Vec3 start, float segmentEnd, std::optional<float> distance = {},
                      const std::string& bookmark = {}, int color = -1, engine::Delegate<void()> whenDone = {});
  void OnUpdate();                   // each step of a run
  void Offset(engine::Vec3 offset);  // the origin of the run has moved
  void StopAndClearProjectiles();

 private:
  ProjectileConfig& GetConfigForType(ClearType type);
  ProjectileConfig& GetFreeProjectileConfig(ClearType type);
  void Fly(ProjectileConfig& config);
  template <class F>
  void ForEach(F&& call);

  engine::Ref<RunnerController> runnerController;
  ProjectileConfig ShockwaveBlast, SuperjumpBlast, SaveMeBlast, ShieldBlast, SuperpowerBlast, Superjump;
  std::vector<std::unique_ptr<ProjectileConfig>>
      ProjectileConfigPool;  // copies that fly while another one is on its way
};

}  // namespace game
