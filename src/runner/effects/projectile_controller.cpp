#include "runner/effects/projectile_controller.h"

#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"

namespace game {

using engine::Vec3;

CLASS(ProjectileController);

namespace {
constexpr float kClears = 2;       // behind the wave
constexpr float kFadesAt = 0.85f;  // the wave fades on the last part of its way
constexpr float kOvershoot = 5;    // it ends with the level block when it would go no further beyond
}  // namespace

template <class F>
void ProjectileController::ForEach(F&& call) {
  for (ProjectileConfig* config :
       {&ShockwaveBlast, &SuperjumpBlast, &SaveMeBlast, &ShieldBlast, &SuperpowerBlast, &Superjump})
    call(*config);
  for (size_t i = 0; i < ProjectileConfigPool.size(); ++i) call(*ProjectileConfigPool[i]);  // a call may fire one
}

void ProjectileController::Init(RunnerController& run, const ProjectilesConfiguration& configuration) {
  runnerController = run;
  auto take = [&](ProjectileConfig& slot, const ProjectileConfig& authored) {
    slot.DeInit();
    slot = authored;
    slot.Init(Node());
  };
  take(ShockwaveBlast, configuration.ShockwaveBlast);
  take(SuperjumpBlast, configuration.SuperjumpShockwaveBlast);
  take(SaveMeBlast, configuration.SaveMeBlast);
  take(ShieldBlast, configuration.ShieldBlast);
  take(SuperpowerBlast, configuration.SuperpowerBlast);
  take(Superjump, configuration.Superjump);
}

ProjectileConfig& ProjectileController::GetConfigForType(ClearType type) {
  switch (type) {
    case ClearType::Shockwave:
      return ShockwaveBlast;
    case ClearType::SuperjumpSmash:
      return SuperjumpBlast;
    case ClearType::SaveMe:
      return SaveMeBlast;
    case ClearType::Shield:
      return ShieldBlast;
    case ClearType::Superjump:
      return Superjump;
    default:
      return SuperpowerBlast;
  }
}

ProjectileConfig& ProjectileController::GetFreeProjectileConfig(ClearType type) {
  ProjectileConfig& original = GetConfigForType(type);
  if (!original.InProgress) return original;
  auto& copy = *ProjectileConfigPool.emplace_back(std::make_unique<ProjectileConfig>(original));
  copy.Init(Node());
  return copy;
}

void ProjectileController::FireProjectile(ClearType type, Vec3 start, float segmentEnd, std::optional<float> distance,
                                          const std::string&, int, engine::Delegate<void()> whenDone) {
  ProjectileConfig& config = GetFreeProjectileConfig(type);
  config.Reset();
  config.Projectile->TryPlayEffects(runnerController->characterController->Node());
  if (type != ClearType::Shockwave && type != ClearType::SuperjumpSmash) start.x = 0;
  const float way = distance.value_or(config.Distance), tillSegmentEnd = segmentEnd - start.z;
  const bool endsThere = type != ClearType::Shockwave && way > tillSegmentEnd && way - tillSegmentEnd <= kOvershoot;
  config.StartPosition = config.Offset + start;
  config.EndPosition = start + way * engine::kForward;
  config.Type = type;
  config.Way = endsThere ? tillSegmentEnd : way;
  config.Progress = 0;
  config.Callback = std::move(whenDone);
  config.Enable(true);
  Fly(config);
}

void ProjectileController::OnUpdate() {
  ForEach([this](ProjectileConfig& config) {
    if (config.InProgress) Fly(config);
  });
  std::erase_if(ProjectileConfigPool, [](auto& copy) {
    if (!copy->InProgress) copy->DeInit();
    return !copy->InProgress;
  });
}

void ProjectileController::Fly(ProjectileConfig& config) {
  engine::SceneObject& wave = config.Projectile->Node();
  bool stop = false;
  if (config.Progress < 1) {
    const float faster = config.CurveZ.Evaluate(config.Progress) * config.Speed;
    const float step = GameTime::DeltaTime() * (runnerController->characterPathKinematics->RunningSpeed + faster);
    const float height = config.CurveY.Evaluate(config.Progress);
    config.Progress = config.Way > 0 ? engine::Clamp01(config.Progress + step / config.Way) : 1;
    wave.SetPosition(engine::Lerp(config.StartPosition, config.EndPosition, config.Progress) + Vec3(0, height, 0));
    runnerController->ClearObstacles(kClears, config.Type, stop, wave.Position(), false, 0);
    if (!stop) {
      if (config.Progress >= kFadesAt && !config.FadedOut) config.FadeOut();
      return;
    }
  }
  runnerController->ClearObstacles(kClears, config.Type, stop, wave.Position(), true, 0);
  if (config.Callback) config.Callback();
  config.Reset();
}

void ProjectileController::Offset(Vec3 offset) {
  ForEach([&](ProjectileConfig& config) {
    if (config.Projectile) config.OffsetWorld(offset);
  });
}

void ProjectileController::StopAndClearProjectiles() {
  ForEach([&](ProjectileConfig& config) {
    if (config.Projectile) config.Reset();
  });
}

}  // namespace game
