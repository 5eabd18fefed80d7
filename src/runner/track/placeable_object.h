#pragma once
#include "runner/core/streaming/placeable_data.h"
#include "runner/core/streaming/prefab_pool_manager.h"
#include "runner/effects/renderers_quality_manager.h"
#include "runner/effects/vfx_manager.h"
#include "runner/track/enums.h"

namespace game {

class CharacterPathKinematics;
class RunnerController;

// Base of everything that level blocks place on the track. Its pivot lies on the ground in the middle of its near edge;
// it is ObstacleSize long along z from there.
//
//   OnSpawn, Init, OnPlaced     from the pool onto the track
//   OnUpdate, OnPhysicsUpdate   in each frame, for those that asked for it in Init
//   HandleClear                 a power blows it away
//   Deinit, OnDeSpawn           back to the pool
class PlaceableObject : public PoolPrefabBase {
 public:
  void Describe(engine::Fields&) override;

  void OnInstantiate() override;
  void OnSpawn(PrefabPoolManager& pool) override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  // The offset is the level block's start, nothing for the child of a group.
  virtual void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
                    engine::Vec3 characterPosition);
  virtual void Deinit() {}
  virtual void OnPlaced() { Cleared = false; }
  virtual void OnUpdate(float /*deltaTime*/, CharacterPathKinematics&) {}
  virtual void OnPhysicsUpdate(engine::Vec3 /*playerPosition*/, float /*playerSpeed*/, float /*deltaTime*/) {}
  virtual void OffsetWorld(engine::Vec3 offset);
  virtual void OnDoubleCoins(bool /*start*/) {}

  // The hero's box and this object's. Colliders that are solid tell of their first contact alone.
  virtual void OnCustomTriggerEnter() { IsTriggerEntered = true; }
  virtual void OnCustomTriggerStay() {}
  virtual void OnCustomTriggerExit() { IsTriggerEntered = false; }
  virtual void OnCustomColliderEnter() {}
  virtual void OnCustomColliderExit() {}

  virtual void HandleClear(ClearType type, engine::Vec3 clearPosition);
  virtual bool CanDespawnOnClearType(ClearType) const { return true; }
  virtual bool CanDelayDespawn() const { return true; }
  virtual bool UpdateOnCrash() const { return true; }
  virtual ParticleType GetDestructionType() const { return ParticleType::Destruction; }
  virtual void PlayExplorEffectIfHit() {}

  virtual engine::Vec3 DeSpawnPosition() const;       // once that is behind the hero it goes
  virtual engine::Vec3 NearPoolMovePosition() const;  // once that is near the hero he can touch it
  virtual engine::Vec3 VfxPosition() const;
  virtual engine::Vec3 ClearPosition() const;

  virtual void SetRenderFlipX(bool flip);  // as in a mirror
  void TryEnableShadows(bool on) { renderersQualityManager.EnableShadows(on); }
  bool IsChild() const { return bool(ParentPlaceable); }
  // The class of the records that place it.
  virtual const engine::ClassInfo& CorrespondingType() const;

  engine::Vec3 ObstacleSize{0};                  // width, height, length
  engine::Ref<PlaceableObject> ParentPlaceable;  // the group that it came with
  engine::Ref<RunnerController> runnerController;
  float DelayedDespawnTime = 0;  // seconds left; the run controller counts them
  bool Cleared = false, IsTriggerEntered = false;

 protected:
  virtual void ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset);
  void PlayDestroyVFX();
  CharacterPathKinematics& Hero() const;
  RenderersQualityManager renderersQualityManager;
  engine::Ref<engine::SceneObject> Look;  // what is seen of it, and can be mirrored
  bool RenderFlipX = false;
  engine::Vec3 ClearingHitPosition{0};  // its point next to where it was cleared from

 private:
  const engine::Vec3& ClosestLocalZPoint() const;
  mutable engine::Quat cornerRotation_{0, 0, 0, 0};  // for which the corner is known
  mutable engine::Vec3 corner_{0};
};

}  // namespace game
