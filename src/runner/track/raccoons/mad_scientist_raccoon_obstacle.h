#pragma once
#include "runner/core/streaming/placeable_data.h"
#include "runner/track/raccoons/raccoon_obstacle.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

class CollidableProjectile;

ENUM(MadScientistRaccoonState, Idling, Warning, Firing, PushingBack, Defeated)

// Its placement, which also has the pool of its shots made ahead of the run.
class MadScientistRaccoonObstacleData : public PlaceableProxyData {
 public:
  void PreparePools(PrefabPoolManager& pool, Worlds world) override;
};

// It marks its lane as the hero comes, fires one shot down that lane, and retreats.
class MadScientistRaccoonObstacle : public RaccoonObstacle {
 public:
  void Describe(engine::Fields&) override;
  const engine::ClassInfo& CorrespondingType() const override;
  void OnInstantiate() override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OffsetWorld(engine::Vec3 offset) override;
  engine::Vec3 DeSpawnPosition() const override;
  engine::Vec3 ClearPosition() const override;

  MadScientistRaccoonState ActiveState = MadScientistRaccoonState::Idling;
  engine::Ref<PlaceableData> ProjectileData;
  engine::Ref<CollidableProjectile> Projectile;  // the last one that it fired

 protected:
  void ResetOnInit() override;
  float GetTriggerDistance(float /*speed*/) override { return ForLevel(Level1TriggerDistance, Level2TriggerDistance); }
  void OnRegularHit() override;
  void OnFinalHit(ClearType type) override;

 private:
  float ForLevel(float first, float second) const { return CurrentLevel == RaccoonLevel::Level2 ? second : first; }
  void EnableTargets(bool enable, bool instant);
  void Fire();
  void SpawnProjectile();
  void Retreat(float deltaTime);

  // Authored. The distances are the hero's.
  float Level1WarningTriggerDistance = 0, Level2WarningTriggerDistance = 0;
  float Level1TriggerDistance = 0, Level2TriggerDistance = 0;
  float Level1ProjectileSpeed = 0, Level2ProjectileSpeed = 0;
  engine::Ref<engine::SceneObject> WarningPrefab;  // a sequence with "Start" and "End", as long as its scale's z
  engine::Ref<engine::SceneObject> ProjectileVFX;  // the flash of the shot

  engine::Ref<sequencing::PloverSequence> WarningObject;
  PlaceableProxyData ProjectileProxy;
  Slide retreat_;
};

// Beaten, it bowls down the lane as the big raccoon does, and counts as an elite.
class BigMadScientistRaccoonObstacle : public MadScientistRaccoonObstacle {
 public:
  void OnInstantiate() override;

 protected:
  void OnFinalHit(ClearType type) override;
  void Defeat(bool) override { raccoon->PlayDefeatNoRandom(); }
};

}  // namespace game
