// What stands on the track of a run: it comes far ahead of the hero, can be touched once it is near, and goes behind
// him or when something clears it away.
#include "runner/character/character_path_kinematics.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/track/placeable_object.h"

namespace game {

using engine::Vec3;

void RunnerController::TryToSpawnPlaceables() {
  if (DontSpawnPlaceables) {
    CurrentSpawningLevelBlockBehaviour = LastGeneratedLevelBlockBehaviour;  // the blocks before it are given up
    return;
  }
  float distance = worldStreamingController->CurrentWorldData->MaxViewDistancePerf();
  // Blocks are filled in order. A false result keeps the block as the current one, and the next
  // call carries on with it; only a true one moves on to the next block, and the loop also ends
  // when there is none.
  while (CurrentSpawningLevelBlockBehaviour && CurrentSpawningLevelBlockBehaviour->SpawnPlaceables(distance)) {
    CurrentSpawningLevelBlockBehaviour = CurrentSpawningLevelBlockBehaviour->Next();
  }
}

void RunnerController::AddPlaceableObjectToTheWorld(PlaceableObject& object) {
  for (Placeables* list : {&PlaceablesToDeleteAtTheEndOfFrame, &DelayedDespawnedObjects})
    list->Remove(object);  // it went by another way and comes again
  // New objects start in the far list. They reach NearObstacles only through
  // MoveObstaclesToNearObstaclesPool.
  LowFarAwayObjects.push_back(object);
  object.OnPlaced();
}

void RunnerController::RemovePlaceableObjectFromTheWorld(PlaceableObject& object) {
  // An object sits in one of the two lists, so the far one is searched only if the near one did
  // not have it.
  if (!NearObstacles.Remove(object)) LowFarAwayObjects.Remove(object);
}

void RunnerController::RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(PlaceableObject& object) {
  // The object stays in its world list until ProcessPlaceablesToDelete runs. The test keeps it
  // from being queued, and so despawned, twice.
  if (!PlaceablesToDeleteAtTheEndOfFrame.Contains(object)) PlaceablesToDeleteAtTheEndOfFrame.push_back(object);
}

// Pass false when the caller clears its own list, as DespawnAll and RemoveObstaclesFromTracking
// do; removing entries here would disturb the list they are walking.
void RunnerController::DespawnPlaceableObject(PlaceableObject& object, bool removeFromLists) {
  if (removeFromLists) {
    RemovePlaceableObjectFromTheWorld(object);
    PlaceablesToDeleteAtTheEndOfFrame.Remove(object);
  }
  object.Deinit();
  prefabPoolManager->Despawn(object);
}

void RunnerController::DespawnAll(Placeables& list) {
  // The size is read anew on each pass, so an object added to the list by a despawn is handled
  // too.
  for (size_t i = 0; i < list.size(); ++i) DespawnPlaceableObject(*list[i], false);
  list.clear();
}

void RunnerController::MoveObstaclesToNearObstaclesPool() {
  Vec3 extents = collisionController->BoxExtents;
  // The farthest he can move in this frame at the world's top speed, so that a fast run cannot
  // carry him past an object before it counts as near.
  float step = GameTime::DeltaTime() * float(worldStreamingController->CurrentWorldData->PlayerMaximumSpeed);
  float reach = characterPathKinematics->WorldSpacePosition.z +
                std::max(1.0f, std::max({extents.x, extents.y, extents.z}) + step + 1);
  // The predicate also does the move: an object is put into the near list just as it is erased
  // from this one. With a largest extent of 1.5 and a step of 0.6 the reach is 3.1 ahead of him.
  std::erase_if(LowFarAwayObjects, [&](auto& object) {
    if (object->NearPoolMovePosition().z >= reach) return false;
    NearObstacles.push_back(object);
    return true;
  });
}

void RunnerController::RemoveObstaclesFromTracking(Placeables& list) {
  // The distance is added, so a negative one puts the line behind him: at z 100 with -20, an
  // object at 79 goes and one at 80 stays.
  float behind = characterPathKinematics->WorldSpacePosition.z + CurrentDespawnDistance;
  // Walked from the back, so that erasing an entry does not shift those still to be looked at.
  for (size_t i = list.size(); i-- > 0;) {
    PlaceableObject& object = *list[i];
    if (object.DeSpawnPosition().z >= behind) continue;
    // It may already be queued for the end of the frame; left there, it would be despawned a
    // second time.
    PlaceablesToDeleteAtTheEndOfFrame.Remove(object);
    DespawnPlaceableObject(object, false);
    list.erase(list.begin() + long(i));
  }
}

// Adds without looking for a duplicate. An object entered twice is updated twice a frame;
// isPlaceablesContains lets a caller ask first.
void RunnerController::AddPlaceableToUpdate(PlaceableObject& object) { PlaceablesForUpdate.push_back(object); }
void RunnerController::RemovePlaceableFromUpdate(PlaceableObject& object) { PlaceablesForUpdate.Remove(object); }

bool RunnerController::isPlaceablesContains(PlaceableObject& object) const {
  return PlaceablesForUpdate.Contains(object);
}

void RunnerController::OnUpdatePlacables() {
  float deltaTime = GameTime::DeltaTime();
  for (size_t i = PlaceablesForUpdate.size(); i-- > 0;) {
    // If the object at index 4 of five leaves only two behind, indices 3 and 2 are skipped and the
    // walk goes on at 1.
    if (i >= PlaceablesForUpdate.size()) continue;  // the last one took others with it
    PlaceableObject& object = *PlaceablesForUpdate[i];
    if (!CrashInProgress || object.UpdateOnCrash()) object.OnUpdate(deltaTime, *characterPathKinematics);
  }
}

void RunnerController::OnDoubleCoins(bool start) {
  for (size_t i = PlaceablesForUpdate.size(); i-- > 0;) PlaceablesForUpdate[i]->OnDoubleCoins(start);
}

void RunnerController::DespawnLater(PlaceableObject& object, float delay) {
  object.DelayedDespawnTime = delay;
  DelayedDespawnedObjects.push_back(object);
}

void RunnerController::DelayedDespawnOnUpdate() {
  for (size_t i = DelayedDespawnedObjects.size(); i-- > 0;) {
    PlaceableObject& object = *DelayedDespawnedObjects[i];
    // A delay of 0.05 with frames of 0.02 leaves 0.03, 0.01, then -0.01, so the object goes in the
    // third frame. A delay of zero ends at the first update that has time to subtract.
    if (object.DelayedDespawnTime >= 0) object.DelayedDespawnTime -= GameTime::DeltaTime();
    if (object.DelayedDespawnTime >= 0) continue;
    DelayedDespawnedObjects.erase(DelayedDespawnedObjects.begin() + long(i));
    DespawnPlaceableObject(object, true);
  }
}

void RunnerController::ProcessPlaceablesToDelete() {
  while (!PlaceablesToDeleteAtTheEndOfFrame.empty()) {  // groups bring their children
    // Despawning may queue more objects. They land in the emptied list while the other one is
    // walked, and the outer loop takes them in its next round, still in the same frame.
    std::swap(PlaceablesToDeleteAtTheEndOfFrame, PlaceablesToDeleteIterator);
    for (auto& object : PlaceablesToDeleteIterator) DespawnPlaceableObject(*object, true);
    PlaceablesToDeleteIterator.clear();
  }
}

}  // namespace game
