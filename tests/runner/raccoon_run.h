#pragma once
#include "runner/laid_run.h"
#include "runner/put_thing.h"
#include "runner/track/obstacles/collidable_projectile.h"
#include "runner/track/obstacles/obstacle_group.h"
#include "runner/track/pickups/coin.h"
#include "runner/track/raccoons/raccoon_obstacle.h"

namespace game {

// Nothing on the road but coins and what the test puts there.
struct RaccoonRun : LaidRun {
  RaccoonRun() { EmptyTheRoad(); }
  void EmptyTheRoad() {
    for (auto* list : {&run->NearObstacles, &run->LowFarAwayObjects})
      for (size_t i = list->size(); i-- > 0;)
        if (!Stays(*(*list)[i])) run->RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(*(*list)[i]);
  }
  bool Stays(PlaceableObject& object) const {
    if (dynamic_cast<Coin*>(&object) || dynamic_cast<CollidableProjectile*>(&object)) return true;
    return std::any_of(own.begin(), own.end(), [&](PlaceableObject* kept) {
      const auto* group = dynamic_cast<ObstacleGroup*>(kept);
      if (!group) return kept == &object;
      const auto& parts = group->CollidableObjects;
      return kept == &object ||
             std::any_of(parts.begin(), parts.end(), [&](auto& part) { return part.Get() == &object; });
    });
  }
  template <class T = RaccoonObstacle>
  T& Put(const std::string& thing, float distance, float x = 0) {
    own.push_back(PutThing(*run, thing, distance, x));
    return static_cast<T&>(*own.back());
  }
  // Gives the seconds until it holds, at most so many.
  template <class F>
  float Until(F holds, float most = 5) {
    int frames = 0;
    for (; !holds() && float(frames) < most * 60; ++frames) {
      Frames();
      EmptyTheRoad();
    }
    return float(frames) / 60;
  }
  float Ahead(const PlaceableObject& object) { return object.Node().Position().z - hero->WorldSpacePosition.z; }
  void SetStageSpeed(int speed) { run->ActiveLevelBlockBehaviour->stageData->PlayerSpeed = speed; }

  std::vector<PlaceableObject*> own;
};

}  // namespace game
