/*
 * Fills one block of the track with its objects as the hero comes near, and lays the road beneath
 * them. Init puts the block at the end of the previous one; SpawnPlaceables is then called again
 * and again, goes on where it stopped, and returns true once the whole list is dealt with. A
 * placed prop may lay road, and a placed rooftop queues the hero's climb and descent. Road
 * position and an unfinished rooftop passage pass from block to block, so the previous block must
 * be filled first. OnDeSpawn clears what the next use must not inherit.
 */
#include "runner/core/streaming/level_block_behaviour.h"

#include "engine/drawing/material.h"
#include "engine/drawing/mesh.h"
#include "engine/geometry/box_collider.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/bl_log.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/core/collision/dynamic_trigger.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_manager.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/placeable_data.h"
#include "runner/core/streaming/road_behaviour.h"
#include "runner/core/streaming/run_configuration.h"
#include "runner/core/streaming/world_data.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/track/pickups/pickup.h"
#include "runner/track/prop.h"
#include "runner/track/raccoons/raccoon_obstacle.h"
#include "runner/track/random_object.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(LevelBlockBehaviour);

namespace {

constexpr int kMostChildren = 10;
constexpr float kTransitionUpAhead = 30;      // the climb begins so far before the first rooftop
constexpr float kLandingBehindEdge = 4.784f;  // he lands so far behind its edge
constexpr float kDropBeforeEdge = 0.2f;       // part of the speed
constexpr float kClearComesFrom = 10;         // further behind than anything reaches

Vec3 Ahead(float z) { return {0, 0, z}; }
bool IsProp(const PlaceableProxyData& placement) { return placement.Class().IsA(engine::ClassOf<PropData>()); }

// How much faster the next stage runs; a power pickup waits for the special sequence that it may bring.
int NextSpeed(const StageData& stage) { return std::clamp(stage.PlayerSpeed + 2, 12, 24); }

}  // namespace

LevelBlockBehaviour::LevelBlockBehaviour() {
  PoolCount = 5;
  Roads.reserve(24);  // enough for a block that is 280 long
  allRaccoons.reserve(16);
}

CharacterPathKinematics& LevelBlockBehaviour::Hero() const { return *runnerController->characterPathKinematics; }

void LevelBlockBehaviour::Init(LevelBlockData& block, LevelBlockBehaviour* previous, StageData& stage, WorldData& world,
                               RunnerController& run, Vec3 positionOffset, int levelBlockIndex) {
  // Checked before any field changes, so a refused block keeps its old state.
  if (!Node().ActiveSelf()) throw InvalidOperationError("SetDataAndGenerateMeshAndDecails !gameObject.activeSelf");
  LevelBlock = block;
  stageData = stage;
  worldData = world;
  runnerController = run;
  LevelBlockIndex = levelBlockIndex;
  // A stage without a speed of its own leaves the run's value as it was.
  if (stage.PlayerSpeed > 0) run.PlayerSpeedOnSpawningLevelBlock = float(stage.PlayerSpeed);
  Children.clear();
  Previous = previous;
  NumOfPlacedObstacles = 0;
  onRooftops_ = false;
  LastRooftopObjectProxy = nullptr;
  // positionOffset places only a block without a predecessor. A block that starts at 280 and is
  // 140 long ends at 420, where the next one begins.
  LevelBlockPosition = previous ? previous->EndPosition : positionOffset;
  EndPosition = LevelBlockPosition + Ahead(float(block.Length));
  RunnerEvents::Instance().OnLevelBlockSpawned(block, LevelBlockPosition);
  // Final for the first block only. Any other takes the predecessor's value at its first
  // SpawnPlaceables.
  RoadSpawnPosition = positionOffset;
  Node().ReserveChildren(Roads.capacity());
}

void LevelBlockBehaviour::AddChild(LevelBlockBehaviour& next) {
  if (Children.size() >= kMostChildren) throw InvalidOperationError("Can't have so many lane exit points! Max is 10");
  Children.push_back(next);
}

void LevelBlockBehaviour::OnEnter() { RunnerEvents::Instance().OnLevelBlockEntered(*LevelBlock); }

// --- placing objects ---

bool LevelBlockBehaviour::SpawnPlaceables(float spawnDistance, const Interval& ignorePickupSpawnInterval,
                                          const Interval& ignoreSpawnInterval) {
  // Taken over here and not in Init, because filling the previous block still changes these values
  // after this one has been set up.
  if (Previous) {
    if (Previous->onRooftops_) {
      // A passage can span several blocks. Knowing that it has begun keeps this block's first
      // rooftop from queueing a second climb.
      onRooftops_ = true;
      LastElevatedPosition = Previous->LastElevatedPosition;
    }
    RoadSpawnPosition = Previous->RoadSpawnPosition;
    // Makes the handover happen once; repeated, it would throw back the road that this block has
    // laid since.
    Previous = nullptr;
  }
  if (!LevelBlock) {
    BlLog::Error("LevelBlockBehaviour::SpawnPlaceables  LevelBlock is null or LevelBlock.Placeables is null");
    return false;
  }
  const auto& placements = LevelBlock->Placeables;
  float reach = Hero().WorldSpacePosition.z + spawnDistance;
  // The counter is a member, so each call resumes at the first placement not dealt with. It also
  // counts those that were empty, cleared or refused, which are therefore not tried again. The
  // loop stops at the first placement out of reach, so the list has to be in order of distance.
  for (; NumOfPlacedObstacles < placements.size(); ++NumOfPlacedObstacles) {
    if (!placements[NumOfPlacedObstacles]) continue;
    PlaceableProxyData& placement = *placements[NumOfPlacedObstacles];
    Vec3 position = placement.Position + LevelBlockPosition;
    // Asked before the reach, so a pending clear can also strike out placements that are still too
    // far away to be spawned.
    if (CheckIfCleared(placement, position)) continue;
    if (position.z > reach) return false;  // before its chance is rolled: that happens once, when it comes near
    if (CanSpawnPlaceable(placement, position.z, ignorePickupSpawnInterval, ignoreSpawnInterval))
      SpawnPlaceable(placement, position);
  }
  return true;
}

PlaceableObject* LevelBlockBehaviour::TakeFromPool(PlaceableProxyData& placement) const {
  // Props follow the world shown at the moment, all else the world this block was made for.
  const WorldData& world = IsProp(placement) ? runnerController->worldStreamingController->ShownWorld() : *worldData;
  return placement.SpawnPlaceableObject(*runnerController, *runnerController->prefabPoolManager, LevelBlockPosition,
                                        Hero().WorldSpacePosition, world.World);
}

void LevelBlockBehaviour::SpawnPlaceable(PlaceableProxyData& placement, Vec3 position) {
  PlaceableObject* placed = TakeFromPool(placement);
  // A placement without an object is logged and passed over; the rest of the block is still
  // filled.
  if (!placed) {
    const std::string& name = placement.placeableData ? placement.placeableData->Name() : placement.Name();
    BlLog::ErrorT("LevelBlockBehaviour", "Missing PlaceableObject {0} on: {1}", name, LevelBlock->Name());
    return;
  }
  if (placed->Class().IsA(engine::ClassOf<RaccoonObstacle>()))
    allRaccoons.push_back(static_cast<RaccoonObstacle*>(placed));
  // With several such points in a block, the last one placed is the one getRebornPoint returns.
  if (placed->Class().IsA(engine::ClassOf<RebornPoint>())) rebornPoint = static_cast<RebornPoint*>(placed);
  if (placed->Class().IsA(engine::ClassOf<Prop>())) {
    auto& prop = static_cast<Prop&>(*placed);
    if (prop.RoadType != RoadTypes::None) LayRoad(prop, position);
  } else if (placed->Class().IsA(engine::ClassOf<CollidableObject>())) {
    auto& collidable = static_cast<CollidableObject&>(*placed);
    if (collidable.CollidableType == CollidableTypes::Rooftop) PassRooftop(placement, collidable, position);
  }
}

bool LevelBlockBehaviour::CanSpawnPlaceable(PlaceableProxyData& placement, float z,
                                            const Interval& ignorePickupSpawnInterval,
                                            const Interval& ignoreSpawnInterval) const {
  auto isWithin = [z](const Interval& interval) { return interval && z > interval->x && z < interval->y; };
  // The placement's own condition comes first, and a refusal is final because SpawnPlaceables has
  // then moved past it.
  if (!placement.CanSpawn()) return false;
  // Gadgets are decided here alone; neither interval holds them back.
  if (placement.Class().IsA(engine::ClassOf<GadgetData>())) {
    RunnerManager& runs = *Main::Instance().runnerManager;
    return runs.HasGadgetAmount(GadgetType::JetBike) || runs.getMoreGadgetsConfig.CanShowGadget;
  }
  if (placement.Class().IsA(engine::ClassOf<PickupData>()) && isWithin(ignorePickupSpawnInterval)) return false;
  // The random object itself may still appear. Only the power pickup among its choices is
  // withheld, in a special stage or shortly before one.
  if (placement.Class().IsA(engine::ClassOf<RandomObjectData>())) {
    const auto& specials = runnerController->runConfiguration->specialConfiguration.LevelArray;
    // A stage at speed 16 looks for 18 in the list of special levels. The limits are 12 and 24, so
    // 24 looks for 24 again.
    bool waits = std::find(specials.begin(), specials.end(), NextSpeed(*stageData)) != specials.end();
    static_cast<RandomObjectData&>(placement).CanSpawnPowerPickup =
        stageData->CurrentLevelBlocksType != LevelBlockTypes::Special &&
        (!waits || stageData->BlocksInCurrentList() - stageData->CurrentLevelBlocksIndex > 2);
  }
  // The general interval binds only placements that ask for it. Its bounds are exclusive: from 10
  // to 20, an object at exactly 10 is still placed.
  return !placement.DontSpawnUnderIgnoreSpawnInterval() || !isWithin(ignoreSpawnInterval);
}

void LevelBlockBehaviour::MarkLevelBlockLaneAsCleared(LevelBlockData& block, Vec3 clearPosition, ClearType clearType) {
  // The first request stays until it is used up or dropped; further ones in the meantime are
  // ignored.
  if (!pendingClear_) pendingClear_ = {block, clearPosition, clearType};
}

// Decides on the prefab, before an object is taken from the pool, whether a pending clear would
// remove it. True makes SpawnPlaceables skip the placement for good.
bool LevelBlockBehaviour::CheckIfCleared(const PlaceableProxyData& placement, Vec3 position) {
  if (!pendingClear_) return false;
  // A request meant for another block is dropped at the first placement looked at.
  if (!(pendingClear_->block == LevelBlock)) {
    pendingClear_.reset();
    return false;
  }
  PlaceableObject* prefab =
      placement.placeableData ? placement.placeableData->GetPrefabForWorld(worldData->World) : nullptr;
  // Only collidable objects can be cleared; a placement without data or a prefab for this world
  // goes the normal way.
  if (!prefab || !prefab->Class().IsA(engine::ClassOf<CollidableObject>())) return false;
  if (prefab->ClearPosition().z >= pendingClear_->position.z) return false;
  // After a save the clear reaches just 1 beyond the hero: with him at 100, an obstacle at 101.5
  // stays.
  if (pendingClear_->type == ClearType::SaveMe && position.z > Hero().WorldSpacePosition.z + 1) return false;
  auto& collidable = static_cast<CollidableObject&>(*prefab);
  bool stop = false;
  // The template stands at the origin. The clear comes along its own lane from behind, and takes no other.
  Vec3 lane(pendingClear_->position.x - position.x, 0, -kClearComesFrom);
  ClearType type = pendingClear_->type;
  // The clear must hit the template and its type must be able to clear this object; a hit alone
  // isn't enough.
  bool cleared =
      runnerController->TryRemoveObstacle(collidable, lane, 1, stop, this, Hero().RooftopHeight > 0, type, true) &&
      collidable.CanClear(type);
  // The obstacle that stops the clear uses up the request, so those after it are placed as usual.
  if (stop) pendingClear_.reset();
  return cleared;
}

// --- rooftops ---

PlaceableProxyData* LevelBlockBehaviour::FindLastRooftop() const {
  // Counts down from the end, and the test before the decrement keeps the unsigned index from
  // wrapping: three entries give 2, 1, 0, an empty list none.
  for (size_t i = LevelBlock->Placeables.size(); i-- > 0;) {
    const auto& placement = LevelBlock->Placeables[i];
    PlaceableObject* prefab =
        placement && placement->placeableData ? placement->placeableData->GetPrefabForWorld(worldData->World) : nullptr;
    if (prefab && prefab->Class().IsA(engine::ClassOf<CollidableObject>()) &&
        static_cast<CollidableObject*>(prefab)->CollidableType == CollidableTypes::Rooftop) {
      return placement.Get();
    }
  }
  return nullptr;
}

// The hero climbs to the first rooftop of a passage and drops down behind the last one.
void LevelBlockBehaviour::PassRooftop(PlaceableProxyData& placement, CollidableObject& rooftop, Vec3 position) {
  // Only an outro block can contain the end of the passage. Elsewhere the pointer stays null, no
  // placement matches it below, and the passage runs on into the next block. The search is made
  // once per passage.
  if (!LastRooftopObjectProxy && LevelBlock->SubType == LevelBlockSubTypes::Outro)
    LastRooftopObjectProxy = FindLastRooftop();
  engine::BoxCollider* collider = rooftop.Colliders.empty() ? nullptr : rooftop.Colliders[0].Get();
  if (!collider) throw InvalidOperationError("Collider for Rooftop: " + rooftop.Name() + "is null");
  engine::Bounds bounds = collider->WorldBounds();
  // The height at which the hero runs: the collider's top plus half of BoxExtents.y.
  float top = bounds.Max().y + runnerController->collisionController->BoxExtents.y / 2;
  CharacterPathKinematics& hero = Hero();
  // Only the first rooftop of a passage queues the climb. For one at 100 the trigger lies at 70
  // and the landing at 104.784.
  if (!std::exchange(onRooftops_, true)) {
    hero.EnqueueDynamicTrigger({DynamicTriggerTypes::StartTransitionUp,
                                position - Ahead(kTransitionUpAhead),
                                {position.x, top, position.z + kLandingBehindEdge}});
  }
  // Extents are half sizes, so doubling gives the depth: a rooftop at 100 with extents.z of 15
  // ends at 130. Each further rooftop moves this edge on.
  LastElevatedPosition = {0, top, position.z + bounds.extents.z * 2};
  if (LastRooftopObjectProxy != &placement) return;
  float speed = float(LevelBlock->PlayerSpeed);
  auto before = [&](DynamicTriggerTypes type, float distance) {
    hero.EnqueueDynamicTrigger({type, LastElevatedPosition - Ahead(distance)});
  };
  // At speed 20 and an edge at 130, the announcement comes at 110 and the drop at 126. A faster
  // block gets both earlier.
  before(DynamicTriggerTypes::IncomingTransitionDown, speed);
  before(DynamicTriggerTypes::StartTransitionDown, speed * kDropBeforeEdge);
  before(DynamicTriggerTypes::StartFadingSpecialHorizon,
         worldData->EnvironmentConfig.StartFadingSpecialHorizonDistance);
  // Closes the passage, so the next rooftop queues a climb of its own.
  onRooftops_ = false;
  LastRooftopObjectProxy = nullptr;
}

// --- the road ---

void LevelBlockBehaviour::LayRoad(const Prop& prop, Vec3 position) {
  const WorldData& world = runnerController->worldStreamingController->ShownWorld();
  bool park = prop.RoadType == RoadTypes::Park, changed = false;
  float changesAt = position.z + prop.ToggleRoadTypeAt;
  // After a gap of more than one piece the road starts afresh at this prop; a smaller gap is
  // closed from where the road ended.
  if (position.z > RoadSpawnPosition.z + RoadBehaviour::LaneLength) RoadSpawnPosition.z = position.z;
  // Road already laid past the prop's end needs no more. Otherwise pieces are added until it is
  // covered or the block's end is near.
  while (RoadSpawnPosition.z < position.z + prop.ObstacleSize.z) {
    // A copy, because the height in RoadSpawnPosition may change below for the next piece while
    // this one keeps the old height.
    Vec3 start = RoadSpawnPosition;
    float end = start.z + RoadBehaviour::LaneLength;
    if (end >= EndPosition.z) break;  // the next block goes on from here
    engine::Material* road = (park ? world.WorldRoadSpecialMaterial : world.WorldRoadMaterial).Get();
    engine::Material* edge = park ? nullptr : world.WorldRoadEdgeMaterial.Get();
    // The piece that crosses the change is cut short 1 beyond it: from 90 with a change at 95 it
    // ends at 96, and the other kind of road goes on from there. This happens at most once per
    // prop.
    if (!changed && end > changesAt) {
      end = changesAt + 1;
      RoadSpawnPosition.y = park ? 0 : 0.01f;  // the park's lies over the end of the other one
      park = !park;
      changed = true;
      // Goes round again without a piece, now with the other kind's materials. `changed` is set,
      // so the loop can't stick here.
      if (end <= start.z) continue;  // what was laid before reaches beyond the change
    }
    RoadSpawnPosition.z = end;
    RoadBehaviour& piece = runnerController->prefabPoolManager->SpawnRoadBehaviour();
    piece.Init(Node(), start, end - start.z, road, edge);
    if (world.RoadMesh) piece.SetMesh(world.RoadMesh.Get());
    Roads.push_back(piece);
  }
}

// Gives the laid road the mesh of the world now shown and takes that world's props from the pool
// for placements already dealt with. Neither the chances are rolled nor road laid again.
void LevelBlockBehaviour::LayRoadsideAgain() {
  for (auto& road : Roads) road->SetMesh(runnerController->worldStreamingController->ShownWorld().RoadMesh.Get());
  for (size_t i = 0; i < NumOfPlacedObstacles; ++i) {
    if (auto& placement = LevelBlock->Placeables[i]; placement && IsProp(*placement)) TakeFromPool(*placement);
  }
}

// The pieces are only switched off and stay in Roads, so OnDeSpawn can still give them back.
void LevelBlockBehaviour::HideAllRoads() {
  for (auto& road : Roads) road->Node().SetActive(false);
}

void LevelBlockBehaviour::OffsetLaneMeshes(Vec3 offset) {
  for (auto& road : Roads) road->Offset(offset);
  // All later placing is reckoned from these four, so they must move together with the road;
  // otherwise new objects would miss the old ones.
  for (Vec3* position : {&LevelBlockPosition, &EndPosition, &RoadSpawnPosition, &LastElevatedPosition})
    *position += offset;
}

RaccoonObstacle* LevelBlockBehaviour::getNearlyRaccoon() const {
  RaccoonObstacle* nearest = nullptr;
  float nearestDistance = 0;
  for (auto& raccoon : allRaccoons) {
    float distance = raccoon ? raccoon->Node().Position().z - Hero().WorldSpacePosition.z : 0;
    // A raccoon that is gone counts as distance 0 and is dropped by the first test, before it is
    // dereferenced. Special ones at 12, 5 and -3 from the hero give the one at 5.
    if (distance <= 0 || raccoon->raccoonType != RaccoonType::Special || (nearest && distance >= nearestDistance))
      continue;
    nearest = raccoon.Get();
    nearestDistance = distance;
  }
  return nearest;
}

RebornPoint* LevelBlockBehaviour::getRebornPoint() const { return rebornPoint.Get(); }

void LevelBlockBehaviour::OnDeSpawn(PrefabPoolManager& pool) {
  PoolPrefabBase::OnDeSpawn(pool);
  // Given back before the list is cleared, since the list is how this block finds its pieces.
  for (auto& road : Roads) pool.Despawn(*road);
  Roads.clear();
  allRaccoons.clear();
  rebornPoint = nullptr;
  Previous = nullptr;
  Children.clear();
  // Init doesn't reset this, nor the roads, raccoons and reborn point, so a block reused from the
  // pool relies on their being cleared here.
  pendingClear_.reset();
  // Without its data the block is empty: a late SpawnPlaceables logs an error and returns false.
  LevelBlock = nullptr;
}

}  // namespace game
