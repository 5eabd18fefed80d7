#pragma once
#include "engine/objects/component.h"
#include "runner/core/non_reallocating_list.h"

namespace game {

class CharacterPathKinematics;
class CollidableObject;
class PlaceableObject;

// Moves the placed objects that move by themselves, once for each step of the hero. A fast group that would pass him
// between two frames is held at him for his collision and goes to its place afterwards, unless he hit it from the side.
class RunnerPhysicsController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void TrackPhysicsUpdate(PlaceableObject& object);
  void UnTrackPhysicsUpdate(PlaceableObject& object);

  void OnPhysicsPreUpdatePlaceables(float playerZ, engine::Vec3 playerPosition, float deltaTime);
  void OnPhysicsPostUpdatePlaceables();
  void RemovePostUpdatePlacable(CollidableObject& hit);  // a side contact: the group stays at the hero

 private:
  struct PlaceableObjectMovement {
    engine::Ref<PlaceableObject> object;
    engine::Vec3 position;
  };
  engine::Ref<CharacterPathKinematics> characterPathKinematics;
  NonReallocatingList<engine::Ref<PlaceableObject>> PhysicsUpdateObjects{100};
  NonReallocatingList<PlaceableObjectMovement> PhysicsPostUpdateObjects{100};
};

}  // namespace game
