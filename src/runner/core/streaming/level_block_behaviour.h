#pragma once
#include <optional>

#include "runner/core/enums.h"
#include "runner/core/non_reallocating_list.h"
#include "runner/core/streaming/prefab_pool_manager.h"
#include "runner/track/enums.h"

namespace game {

class CharacterPathKinematics;
class CollidableObject;
class LevelBlockData;
class PlaceableObject;
class PlaceableProxyData;
class Prop;
class RaccoonObstacle;
class RebornPoint;
class RunnerController;
class StageData;

// A level block on the track. It begins where the one before it ends, places its objects as the hero comes near, and
// lays the road under its props. The run follows the chain of blocks through their first children.
class LevelBlockBehaviour : public PoolPrefabBase {
 public:
  LevelBlockBehaviour();
  void Init(LevelBlockData& block, LevelBlockBehaviour* previous, StageData& stage, WorldData& world,
            RunnerController& run, engine::Vec3 positionOffset, int levelBlockIndex);
  void AddChild(LevelBlockBehaviour& next);
  LevelBlockBehaviour* Next() const { return Children.empty() ? nullptr : Children[0].Get(); }
  void OnEnter();  // the hero is on it
  // Places what lies up to that distance ahead of the hero. True when everything is placed. Between the two z of an
  // interval no pickups appear, or nothing but props.
  using Interval = std::optional<engine::Vec2>;
  bool SpawnPlaceables(float spawnDistance, const Interval& ignorePickupSpawnInterval = {},
                       const Interval& ignoreSpawnInterval = {});
  void OffsetLaneMeshes(engine::Vec3 offset);  // the world moves back to the origin
  void HideAllRoads();
  void LayRoadsideAgain();  // another world's look is shown: its props come in place of those that were removed
  // What is still to be placed of the block and would have been cleared from there on doesn't appear.
  void MarkLevelBlockLaneAsCleared(LevelBlockData& block, engine::Vec3 clearPosition, ClearType clearType);
  RaccoonObstacle* getNearlyRaccoon() const;  // the nearest special one ahead of the hero
  RebornPoint* getRebornPoint() const;        // null without one
  void OnDeSpawn(PrefabPoolManager& pool) override;

  engine::Ref<LevelBlockData> LevelBlock;
  engine::Ref<StageData> stageData;
  engine::Ref<WorldData> worldData;
  engine::Vec3 LevelBlockPosition{0}, EndPosition{0};
  int LevelBlockIndex = 0;  // of the run's blocks

 private:
  PlaceableObject* TakeFromPool(PlaceableProxyData& placement) const;
  void SpawnPlaceable(PlaceableProxyData& placement, engine::Vec3 position);
  bool CanSpawnPlaceable(PlaceableProxyData& placement, float z, const Interval& ignorePickupSpawnInterval,
                         const Interval& ignoreSpawnInterval) const;
  bool CheckIfCleared(const PlaceableProxyData& placement, engine::Vec3 position);
  void PassRooftop(PlaceableProxyData& placement, CollidableObject& rooftop, engine::Vec3 position);
  PlaceableProxyData* FindLastRooftop() const;
  void LayRoad(const Prop& prop, engine::Vec3 position);
  CharacterPathKinematics& Hero() const;

  engine::Ref<RunnerController> runnerController;
  engine::Ref<LevelBlockBehaviour> Previous;  // until this one begins to place its objects
  NonReallocatingList<engine::Ref<LevelBlockBehaviour>> Children{10};
  std::vector<engine::Ref<RoadBehaviour>> Roads;
  std::vector<engine::Ref<RaccoonObstacle>> allRaccoons;
  engine::Ref<RebornPoint> rebornPoint;
  size_t NumOfPlacedObstacles = 0;
  engine::Vec3 RoadSpawnPosition{0};  // where the next piece of road begins

  // A passage over rooftops may go on over several blocks.
  bool onRooftops_ = false;
  engine::Vec3 LastElevatedPosition{0};                    // where the last rooftop ends
  engine::Ref<PlaceableProxyData> LastRooftopObjectProxy;  // the one that ends the passage

  struct PendingClear {
    engine::Ref<LevelBlockData> block;
    engine::Vec3 position;
    ClearType type;
  };
  std::optional<PendingClear> pendingClear_;
};

}  // namespace game
