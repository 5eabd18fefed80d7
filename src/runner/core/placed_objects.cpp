#include "runner/core/placed_objects.h"

#include "runner/character/character_path_kinematics.h"
#include "runner/core/game_time.h"
#include "runner/track/prop.h"

namespace game {

using engine::Vec3;

void PlacedObjects::SetUpObjects(PrefabPoolManager& pool, CharacterPathKinematics& hero) {
  pool_ = pool;
  hero_ = hero;
}

// --- coming and going ---

void PlacedObjects::AddPlaceableObjectToTheWorld(PlaceableObject& object) {
  for (Placeables* list : {&PlaceablesToDeleteAtTheEndOfFrame, &DelayedDespawnedObjects})
    list->Remove(object);  // it went by another way and comes again
  LowFarAwayObjects.push_back(object);
  object.OnPlaced();
}

void PlacedObjects::RemovePlaceableObjectFromTheWorld(PlaceableObject& object) {
  if (!NearObstacles.Remove(object)) LowFarAwayObjects.Remove(object);
}

void PlacedObjects::RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(PlaceableObject& object) {
  if (!PlaceablesToDeleteAtTheEndOfFrame.Contains(object)) PlaceablesToDeleteAtTheEndOfFrame.push_back(object);
}

void PlacedObjects::DespawnPlaceableObject(PlaceableObject& object, bool removeFromLists) {
  if (removeFromLists) {
    RemovePlaceableObjectFromTheWorld(object);
    PlaceablesToDeleteAtTheEndOfFrame.Remove(object);
  }
  object.Deinit();
  pool_->Despawn(object);
}

void PlacedObjects::DespawnAll(Placeables& list) {
  for (size_t i = 0; i < list.size(); ++i) DespawnPlaceableObject(*list[i], false);
  list.clear();
}

void PlacedObjects::HideObjects() {
  DespawnAll(DelayedDespawnedObjects);
  for (Placeables* list : {&LowFarAwayObjects, &NearObstacles})
    for (auto& object : *list) DespawnPlaceableObject(*object, false);
}

void PlacedObjects::RemoveObjects() {
  for (Placeables* list : {&DelayedDespawnedObjects, &LowFarAwayObjects, &NearObstacles}) DespawnAll(*list);
  PlaceablesToDeleteAtTheEndOfFrame.clear();
}

void PlacedObjects::RemoveProps() {
  for (Placeables* list : {&LowFarAwayObjects, &NearObstacles}) {
    std::erase_if(*list, [&](auto& object) {
      const bool isProp = object->Class().IsA(engine::ClassOf<Prop>());
      if (isProp) DespawnPlaceableObject(*object, false);
      return isProp;
    });
  }
}

void PlacedObjects::OffsetObjects(Vec3 offset) {
  for (Placeables* list : {&LowFarAwayObjects, &NearObstacles}) {
    for (auto& object : *list)
      if (!object->IsChild()) object->OffsetWorld(offset);
  }
}

void PlacedObjects::DespawnLater(PlaceableObject& object, float delay) {
  object.DelayedDespawnTime = delay;
  DelayedDespawnedObjects.push_back(object);
}

// --- those that move or wait ---

void PlacedObjects::AddPlaceableToUpdate(PlaceableObject& object) { PlaceablesForUpdate.push_back(object); }
void PlacedObjects::RemovePlaceableFromUpdate(PlaceableObject& object) { PlaceablesForUpdate.Remove(object); }

bool PlacedObjects::isPlaceablesContains(PlaceableObject& object) const { return PlaceablesForUpdate.Contains(object); }

void PlacedObjects::OnDoubleCoins(bool start) {
  for (size_t i = PlaceablesForUpdate.size(); i-- > 0;) PlaceablesForUpdate[i]->OnDoubleCoins(start);
}

// --- each frame ---

void PlacedObjects::MoveObstaclesToNearObstaclesPool(float reach) {
  const float end = hero_->WorldSpacePosition.z + reach;
  std::erase_if(LowFarAwayObjects, [&](auto& object) {
    if (object->NearPoolMovePosition().z >= end) return false;
    NearObstacles.push_back(object);
    return true;
  });
}

void PlacedObjects::RemoveObstaclesFromTracking(float distance) {
  const float behind = hero_->WorldSpacePosition.z - distance;
  for (Placeables* list : {&NearObstacles, &LowFarAwayObjects}) {
    for (size_t i = list->size(); i-- > 0;) {
      PlaceableObject& object = *(*list)[i];
      if (object.DeSpawnPosition().z >= behind) continue;
      PlaceablesToDeleteAtTheEndOfFrame.Remove(object);
      DespawnPlaceableObject(object, false);
      list->erase(list->begin() + long(i));
    }
  }
}

void PlacedObjects::OnUpdatePlacables(bool crashed) {
  float deltaTime = GameTime::DeltaTime();
  for (size_t i = PlaceablesForUpdate.size(); i-- > 0;) {
    if (i >= PlaceablesForUpdate.size()) continue;  // the last one took others with it
    PlaceableObject& object = *PlaceablesForUpdate[i];
    if (!crashed || object.UpdateOnCrash()) object.OnUpdate(deltaTime, *hero_);
  }
}

void PlacedObjects::DelayedDespawnOnUpdate() {
  for (size_t i = DelayedDespawnedObjects.size(); i-- > 0;) {
    PlaceableObject& object = *DelayedDespawnedObjects[i];
    if (object.DelayedDespawnTime >= 0) object.DelayedDespawnTime -= GameTime::DeltaTime();
    if (object.DelayedDespawnTime >= 0) continue;
    DelayedDespawnedObjects.erase(DelayedDespawnedObjects.begin() + long(i));
    DespawnPlaceableObject(object, true);
  }
}

void PlacedObjects::ProcessPlaceablesToDelete() {
  while (!PlaceablesToDeleteAtTheEndOfFrame.empty()) {  // groups bring their children
    std::swap(PlaceablesToDeleteAtTheEndOfFrame, PlaceablesToDeleteIterator);
    for (auto& object : PlaceablesToDeleteIterator) DespawnPlaceableObject(*object, true);
    PlaceablesToDeleteIterator.clear();
  }
}

}  // namespace game
