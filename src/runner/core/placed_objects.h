#pragma once
#include "engine/geometry/math.h"
#include "runner/core/non_reallocating_list.h"
#include "runner/track/enums.h"

namespace game {

class CharacterPathKinematics;
class CollidableObject;
class LevelBlockBehaviour;
class PlaceableObject;
class PrefabPoolManager;

// What is cleared wherever it stands, without options everything that breaks.
struct ForcedClear {
  bool untilLevelBlockEnd = false;     // only in the level block under the hero
  bool onlyOnLane = false;             // and there on his lane
  bool withVFX = false;                // it is seen to break
  bool includeNonCollidables = false;  // all that was placed, whatever else is asked
};

// What stands on the track of a run. An object comes far ahead of the hero, can be touched once it is near, and goes
// behind him or when something clears it away. The run steps it, and asks it for all that powers and hits clear.
class PlacedObjects {
 public:
  using Placeables = NonReallocatingList<engine::Ref<PlaceableObject>>;

  // Once, before anything is placed. Objects go back to that pool.
  void SetUpObjects(PrefabPoolManager& pool, CharacterPathKinematics& hero);

  // --- coming and going ---
  void AddPlaceableObjectToTheWorld(PlaceableObject& object);
  void RemovePlaceableObjectFromTheWorld(PlaceableObject& object);
  void RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(PlaceableObject& object);
  void DespawnLater(PlaceableObject& object, float delay);  // the delay is in seconds of the run's clock
  void HideObjects();    // they go, but the lists keep them until the next call: somebody may just be walking them
  void RemoveObjects();  // and empties the lists
  void RemoveProps();    // what only adorns the roadside
  void OffsetObjects(engine::Vec3 offset);

  // --- those that move or wait ---
  void AddPlaceableToUpdate(PlaceableObject& object);  // it then gets OnUpdate in each frame of the run
  void RemovePlaceableFromUpdate(PlaceableObject& object);
  bool isPlaceablesContains(PlaceableObject& object) const;
  void OnDoubleCoins(bool start);  // tells every updated object that the boost starts or ends

  // --- each frame, in this order ---
  void MoveObstaclesToNearObstaclesPool(float reach);  // what begins less than that far ahead of the hero
  void RemoveObstaclesFromTracking(float distance);    // what ends more than that far behind him
  void OnUpdatePlacables(bool crashed = false);        // after a crash only some go on
  void DelayedDespawnOnUpdate();
  void ProcessPlaceablesToDelete();

  // --- clearing ---
  // Blows away what lies within the distance of the position, as far as the type allows; some types only ahead of him.
  void ClearObstacles(float clearDistance, ClearType type, bool& stopClear, engine::Vec3 clearPosition, bool clearLane,
                      float despawnDelay);
  void ClearObstaclesWithRaccoon(engine::Vec3 raccoonPosition, bool finalSmash);
  void ClearObstaclesWithTeamworkFriend(engine::Vec3 friendPosition, bool clearTillEndOfLane);
  void ClearObstaclesWithMoveingObj(float clearDistance, engine::Vec3 position, ClearType type);
  void ClearObstaclesWithSuperpowerHit(engine::Vec3 position);
  void ClearObstaclesWithPowerHit(engine::Vec3 position);
  void ClearObstaclesWithSnowballHit();
  void ClearObstaclesByScientistProjectile(engine::Vec3 projectilePosition);
  void ClearObstaclesDisHit(float clearDistance);  // frees his lane for that distance, after a hit that he survives
  void ClearAllNearAndFarObstacles(const ForcedClear& what);
  // Whether the object lies in the region that a clear at that position reaches. It may say that the clear ends there.
  bool TryRemoveObstacle(CollidableObject& object, engine::Vec3 clearPosition, float clearDistance,
                         bool& shouldStopClear, LevelBlockBehaviour* block, bool onRoof, ClearType clearType,
                         bool clearLane);
  PlaceableObject* GetPlaceableObjectOnObject(const PlaceableObject& hitObject) const;  // what stands on it, or null

  Placeables NearObstacles{100};                               // close enough to the hero to touch him
  Placeables LowFarAwayObjects{250};                           // placed, but still too far ahead for that
  engine::Ref<LevelBlockBehaviour> ActiveLevelBlockBehaviour;  // the block under the hero, with which most clears end

 private:
  void DespawnPlaceableObject(PlaceableObject& object, bool removeFromLists);
  void DespawnAll(Placeables& list);
  void ClearAt(engine::Vec3 position, float distance, ClearType type, bool lane = false);
  void ClearIn(Placeables& list, engine::Vec3 clearPosition, bool& stopClear, float clearDistance, bool clearLane,
               ClearType type, float despawnDelay);
  void ClearRopeBehind(const CollidableObject& ramp);
  void ClearDecksBehind(const CollidableObject& cleared, ClearType type);
  void LowerWhatStandsOn(const CollidableObject& deck);
  bool TryForceRemoveObstacle(PlaceableObject& object, const ForcedClear& what);
  float AtSpeed(float distance) const;

  engine::Ref<PrefabPoolManager> pool_;
  engine::Ref<CharacterPathKinematics> hero_;
  Placeables PlaceablesForUpdate{250};
  Placeables DelayedDespawnedObjects{250};
  Placeables PlaceablesToDeleteAtTheEndOfFrame{350};
  Placeables PlaceablesToDeleteIterator{350};  // those being deleted, while their children join the list above
};

}  // namespace game
