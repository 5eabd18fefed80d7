#pragma once
// What can stand on the track (PlaceableData), and where one of it stands on a level block (PlaceableProxyData and the
// kinds derived from it, which bring what single classes of placed objects want to know).
#include "engine/content/resources.h"
#include "engine/geometry/math.h"
#include "runner/core/enums.h"

namespace game {

class ObstacleGroup;
class PlaceableObject;
class PrefabPoolManager;
class RunnerController;

struct WorldPrefabPair {
  Worlds World = Worlds::AllWorlds;  // AllWorlds: every world without a pair of its own
  std::string PrefabPath;
  void Describe(engine::Fields&);
};

class PlaceableData : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  PlaceableObject* GetPrefabForWorld(Worlds world) const;  // the template, or null

  std::vector<WorldPrefabPair> PrefabPairs;
  PlaceableTypes PlaceableType = PlaceableTypes::None;
};

class PlaceableProxyData : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;

  // Puts the object on the track: its place is counted from `offset`, the start of the level block. Null, and a line in
  // the log, when it can't.
  virtual PlaceableObject* SpawnPlaceableObject(RunnerController& runnerController, PrefabPoolManager& pool,
                                                engine::Vec3 offset, engine::Vec3 characterPosition, Worlds world);
  virtual bool CanSpawn() { return true; }                                 // asked once, when the hero comes near
  virtual bool DontSpawnUnderIgnoreSpawnInterval() const { return true; }  // a stretch that is to stay free counts
  virtual void PreparePools(PrefabPoolManager& pool, Worlds world);
  virtual void PlaceAt(engine::Vec3 position) { Position = position; }  // with all that is counted from there

  engine::Ref<PlaceableData> placeableData;
  engine::Vec3 Position{0};
  float RotationY = 0;
  bool RenderFlipX = false;  // drawn as in a mirror
};

class ObstacleGroupData : public PlaceableProxyData {
 public:
  void Describe(engine::Fields&) override;
  PlaceableObject* SpawnPlaceableObject(RunnerController&, PrefabPoolManager&, engine::Vec3 offset,
                                        engine::Vec3 characterPosition, Worlds) override;
  void PreparePools(PrefabPoolManager& pool, Worlds world) override;

  std::vector<engine::Ref<PlaceableProxyData>> CollidablesData;  // its children, placed within the group
  int LastColliderIndex = 0;                                     // the child with which the group is passed

 protected:
  virtual void SpawnChildren(ObstacleGroup& group, RunnerController&, PrefabPoolManager&,
                             engine::Vec3 characterPosition, Worlds);
};

class PickupData : public PlaceableProxyData {
 public:
  void Describe(engine::Fields&) override;
  bool CanSpawn() override;
  float ChanceToSpawn = 100;  // percent
};

class SedativePickUpData : public PickupData {};

// Tokens appear only when a mission asks for them.
class TokenGeneratorData : public PickupData {
 public:
  bool CanSpawn() override { return false; }
};

class PropData : public PlaceableProxyData {
 public:
  bool DontSpawnUnderIgnoreSpawnInterval() const override { return false; }
};
class GadgetData : public PlaceableProxyData {};  // appears when the player may have gadgets

ENUM(RunConfigurationType, OverrideFov, ResetFov)

class RunConfigurationProxyData : public PlaceableProxyData {
 public:
  void Describe(engine::Fields&) override;
  RunConfigurationType ConfigurationType = RunConfigurationType::OverrideFov;
  float CustomFov = 0, CustomZ = 0;
};

}  // namespace game
