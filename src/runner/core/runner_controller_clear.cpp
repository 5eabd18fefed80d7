// Obstacles that powers, hits and a save-me clear away. Each way of clearing reaches another region around its
// position.
#include "engine/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/level_block_behaviour.h"
#include "runner/core/level_block_data.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_state_data.h"
#include "runner/effects/projectile_controller.h"
#include "runner/track/collidable_object.h"

namespace game {

using engine::Vec3;
using Type = ClearType;

namespace {

// Decides which obstacles a clearing removes and takes them off the track. ClearObstacles goes
// through the near and the low far-away objects, ClearIn handles one such list, and
// TryRemoveObstacle tests a single object against the region of its clear type. The sets of types
// built here as bit masks shape that region. A shared stop flag runs through all three, so a ramp
// that blocks the lane ends the whole clearing.
constexpr int Bits(std::initializer_list<Type> types) {
  int bits = 0;
  for (Type type : types) bits |= 1 << int(type);
  return bits;
}
// The shift binds tighter than &, so this is (bits >> type) & 1. With bits = 8, type 3 gives 1 and
// type 2 gives 0.
constexpr bool Is(Type type, int bits) { return bits >> int(type) & 1; }

constexpr int kKeepsItsX = Bits({Type::RaccoonPushback, Type::MadScientistProjectile});  // others are at the hero's
constexpr int kSoft = Bits({Type::Shockwave, Type::SuperjumpSmash});                     // only at their own height
constexpr int kSingleLane =
    Bits({Type::SnowballHit, Type::MadScientistProjectile, Type::RaccoonPushback, Type::TeamworkFriendBlast});
// These types are in kBlast too, so what they clear further than 1 ahead is cleared by the lane
// rule at the end of TryRemoveObstacle.
constexpr int kTillEnd =
    Bits({Type::SuperpowerBlast, Type::LaneClearBlast, Type::TeamworkFriendBlast, Type::Superjump});
constexpr int kBlast = Bits({Type::Shield, Type::Shockwave, Type::SaveMe, Type::SuperjumpSmash, Type::SuperpowerBlast,
                             Type::LaneClearBlast, Type::TeamworkFriendBlast, Type::Superjump});  // reach 1 ahead

}  // namespace

void RunnerController::ClearObstacles(float clearDistance, ClearType type, bool& stopClear, Vec3 clearPosition,
                                      bool clearLane, float despawnDelay) {
  // The position is a copy, so the caller's stays as it was. Lane tests thus use the hero's x
  // unless the type brings its own.
  if (!Is(type, kKeepsItsX)) clearPosition.x = characterPathKinematics->WorldSpacePosition.x;
  for (Placeables* list : {&NearObstacles, &LowFarAwayObjects})
    if (!stopClear) ClearIn(*list, clearPosition, stopClear, clearDistance, clearLane, type, despawnDelay);
}

void RunnerController::ClearIn(Placeables& list, Vec3 clearPosition, bool& stopClear, float clearDistance,
                               bool clearLane, ClearType type, float despawnDelay) {
  const bool onRoof = characterPathKinematics->RooftopHeight > 0;
  LevelBlockBehaviour* block = ActiveLevelBlockBehaviour.Get();
  // A position past the end of the active block is judged by the next one: with an end at 100, z =
  // 104 moves on. It looks one block ahead, no further.
  if (block->Next() && clearPosition.z > block->EndPosition.z) block = block->Next();
  for (size_t i = 0; i < list.size() && !stopClear; ++i) {
    // The lists also take other kinds of placeables; this check is what makes the static_cast
    // below valid.
    if (!list[i]->Class().IsA(engine::ClassOf<CollidableObject>())) continue;
    CollidableObject& object = static_cast<CollidableObject&>(*list[i]);
    if (object.Cleared || !object.CanClear(type)) continue;
    if (!TryRemoveObstacle(object, clearPosition, clearDistance, stopClear, block, onRoof, type, clearLane)) continue;
    object.HandleClear(type, clearPosition);
    RunnerEvents::Instance().OnPlaceableObjectCleared(object, type);
    // An object that stays on the track has still been through HandleClear and the event by now.
    if (!object.CanDespawnOnClearType(type)) continue;
    if (despawnDelay > 0 && object.CanDelayDespawn())
      DespawnLater(object, despawnDelay);
    else
      RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(object);
  }
}

// True if the object is to be cleared. Objects that begin at or past the block's end are left
// alone.
bool RunnerController::TryRemoveObstacle(CollidableObject& object, Vec3 clearPosition, float clearDistance,
                                         bool& shouldStopClear, LevelBlockBehaviour* block, bool onRoof,
                                         ClearType clearType, bool clearLane) {
  const engine::SceneObject& node = object.Node();
  const Vec3 place = node.Position(), size = object.ObstacleSize;
  const Vec3 right = node.Right() * (engine::EulerAngles(node.LocalRotation()).y >= 180 ? -0.5f : 0.5f) * size.x;
  const Vec3 a = place - right, b = place + node.Forward() * size.z + right;
  // Sorting the corners keeps from below to for turned objects as well. At z = 10 with a length of
  // 4, one facing forward covers 10 to 14, and one facing back covers 6 to 10.
  const Vec3 from = glm::min(a, b), to = glm::max(a, b);
  if (from.z >= block->EndPosition.z) return false;

  const bool inX = from.x < clearPosition.x && clearPosition.x < to.x;
  // It is enough that the object overlaps the reach. At z = 100 with a distance of 20, that is 80
  // to 120, or 80 to 101 for a blast.
  const bool inZ = to.z >= clearPosition.z - clearDistance &&
                   from.z <= clearPosition.z + (Is(clearType, kBlast) ? 1 : clearDistance);
  const bool isRamp = object.CollidableType == CollidableTypes::Ramp, soft = Is(clearType, kSoft);
  if (inZ) {
    if (isRamp && !soft && onRoof) return false;
    if (Is(clearType, kSingleLane) && !inX) return false;
    // Soft types need the height to match within 0.5: an object from y = 0 to 1 is cleared from
    // heights of -0.5 to 1.5.
    return !soft || (place.y <= clearPosition.y + 0.5f && place.y + size.y >= clearPosition.y - 0.5f);
  }
  if (!clearLane || !Is(clearType, kTillEnd) || !inX) return false;
  // A ramp in the lane stays and ends the clearing; objects earlier in the list remain cleared.
  if (Is(clearType, kBlast) && isRamp) {
    shouldStopClear = true;
    return false;
  }
  block->MarkLevelBlockLaneAsCleared(*block->LevelBlock, clearPosition, clearType);
  return true;
}

// Covers the same distance ahead and behind, only at the hero's x. The stop flag is local, as
// nobody needs it afterwards.
void RunnerController::ClearObstaclesDisHit(float clearDistance) {
  bool stop = false;
  ClearObstacles(clearDistance, Type::SnowballHit, stop, characterPathKinematics->WorldSpacePosition, false, 0);
}

// Clears nothing itself: it sends a projectile to the end of the block, passing twice the block's
// speed, so 24 for a block of 12.
void RunnerController::ClearObstaclesOnSaveMe() {
  const LevelBlockBehaviour& block = *ActiveLevelBlockBehaviour;
  projectileController->FireProjectile(Type::SaveMe, characterPathKinematics->WorldSpacePosition, block.EndPosition.z,
                                       2 * block.LevelBlock->PlayerSpeed);
}

void RunnerController::Shockwave(bool fromSuperjump, bool realSuperJump) {
  if (!realSuperJump)
    projectileController->FireProjectile(fromSuperjump ? Type::SuperjumpSmash : Type::Shockwave,
                                         characterPathKinematics->WorldSpacePosition,
                                         ActiveLevelBlockBehaviour->EndPosition.z);
  // Counts a real superjump too, though no projectile is fired for it here.
  ++runnerStateData->NumShockWavesTriggered;
}

}  // namespace game
