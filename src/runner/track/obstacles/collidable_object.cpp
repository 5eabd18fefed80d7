/*
 * Decides whether a power may clear an object, and finds the lane it stands in. CanClear spares
 * what belongs to a checkpoint, then sends each ClearType to one of the virtual tests, which
 * subclasses override to make exceptions.
 */
#include "runner/track/obstacles/collidable_object.h"

#include "engine/geometry/box_collider.h"
#include "engine/objects/scene_object.h"
#include "runner/track/triggers/checkpoint.h"

namespace game {

CLASS(CollidableObject);

void CollidableObject::Describe(engine::Fields& f) {
  PlaceableObject::Describe(f);
  f("Colliders", Colliders)("CollidableType", CollidableType)("MutiableType", MutiableType);
}

// Lists the exceptions, so a kind added to CollidableTypes counts as breakable until it is named
// here.
bool CollidableObject::IsOfBreakableKind() const {
  return CollidableType != CollidableTypes::Indestructible && CollidableType != CollidableTypes::Rooftop &&
         CollidableType != CollidableTypes::Ropes;
}

bool CollidableObject::CanClear(ClearType type) const {
  // What stands with a checkpoint goes with it.
  if (ParentPlaceable && ParentPlaceable->Class().IsA(engine::ClassOf<Checkpoint>())) return false;
  switch (type) {
    case ClearType::Shockwave:
    case ClearType::SuperjumpSmash:
    case ClearType::Superjump:
      // False by default: an object withstands these three unless its class overrides the test.
      return CanClearWithShockwave();
    case ClearType::SaveMe:
      return CanClearWithSaveMe() || CollidableType == CollidableTypes::Ropes;  // he may be set down on one
    case ClearType::SuperpowerBlast:
      return CanClearWithSuperpowerBlast();
    case ClearType::SuperpowerHit:
    case ClearType::SnowballHit:
    case ClearType::FireBall:
      return CanClearWithSuperpowerHit();
    case ClearType::Shield:
      return CanClearWithShield();
    case ClearType::RaccoonPushback:
      return CanClearWithRaccoonPushback();
    case ClearType::LaneClearBlast:
      return CanClearWithClearLaneBlast();
    case ClearType::MadScientistProjectile:
      return CanClearWithMadScientistProjectile();
    case ClearType::TeamworkFriendHit:
    case ClearType::TeamworkFriendBlast:
      // The default asks IsOfBreakableKind directly, so a subclass that overrides only IsBreakable
      // does not change this answer.
      return CanClearWithTeamworkFriendHit();
    case ClearType::RaccoonSmash:
      return CanClearWithRaccoonSmash();
    case ClearType::JetbikeBlast:
      return CanClearWithJetbikeBlast();
    // A plain hit has no test of its own and clears nothing.
    case ClearType::Hit:
      break;
  }
  return false;
}

int CollidableObject::GetObstacleLane() const {
  // Lanes are 1.25 units wide with centres at -1.25, 0 and 1.25. For x = 0 this gives 1.875 / 1.25
  // - 0.5 = 1, the middle lane; x = 5 gives 5 and is clamped to 2, so objects beside the road
  // count for the outer lane.
  return engine::RoundToInt(std::clamp((Node().Position().x + 1.875f) / 1.25f - 0.5f, 0.0f, 2.0f));
}

void CollidableObject::ReSetTransformPos(engine::Vec3 position) { Node().SetPosition(position); }

}  // namespace game
