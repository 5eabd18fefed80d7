#include "app/bot/course.h"

#include "engine/geometry/box_collider.h"
#include "runner/boss/boss_drops.h"
#include "runner/boss/boss_obstacle.h"
#include "runner/boss/boss_triggers.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/placeable_data.h"
#include "runner/core/streaming/road_behaviour.h"
#include "runner/track/obstacles/triggered_moving_obstacle.h"
#include "runner/track/pickups/super_jump_pickup.h"
#include "runner/track/raccoons/mad_scientist_raccoon_obstacle.h"
#include "runner/track/teamwork/teamwork_checkpoint.h"
#include "runner/track/triggers/checkpoint.h"
#include "runner/track/triggers/kite_trigger.h"
#include "runner/track/triggers/rope_slide_trigger.h"
#include "runner/track/triggers/side_run_trigger.h"
#include "runner/track/triggers/snowball_trigger.h"
#include "runner/track/triggers/speed_ramp.h"
#include "runner/track/triggers/swing.h"

namespace game {

using engine::Vec2;
using engine::Vec3;

namespace {

constexpr float kHighestStep = 0.4f;    // he runs up such a step without a jump
constexpr float kAboveJumps = 3;        // a height that no jump from the road clears
constexpr float kChargeSeconds = 2.5f;  // before a banner, a guard or a snowpile
constexpr float kRopeLength = 29;
constexpr float kThrowSeconds = 1.6f;  // of a ball of fire

template <class T, class From>
const T* As(const From& object) {
  return object.Class().IsA(engine::ClassOf<T>()) ? static_cast<const T*>(&object) : nullptr;
}

int LaneOf(Vec3 place) { return std::clamp(engine::RoundToInt(place.x / RoadBehaviour::LaneWidth) + 1, 0, 2); }

void AddArc(Course::Ride& ride, Vec3 start, const engine::Curve& heights, float distance) {
  constexpr int kPieces = 16;
  for (int i = 0; i <= kPieces; ++i) {
    const float progress = float(i) / kPieces;
    ride.flight.push_back({start.z + distance * progress, start.y + heights.Evaluate(progress)});
  }
  ride.until = start.z + distance;
}

// Where a triggered group has moved to by the time the hero is there.
Vec3 MovedBy(const PlaceableProxyData& placement) {
  Vec3 moved(0);
  if (const auto* group = As<TriggeredMovingObstacleData>(placement)) {
    for (const Transformation& change : group->motion.Transformations)
      if (change.transformationType == TransformationType::Position) moved += change.TransformationEnd;
  }
  return moved;
}

}  // namespace

float Course::Ride::HeightAt(float z) const {
  size_t next = 1;
  while (next + 1 < flight.size() && flight[next].x < z) ++next;
  const Vec2 before = flight[next - 1], after = flight[next];
  return engine::Lerp(before.y, after.y, engine::Clamp01((z - before.x) / (after.x - before.x)));
}

float Course::SpeedAt(float z) const {
  size_t i = paces_.size() - 1;
  while (i > 0 && paces_[i].from > z) --i;
  return paces_[i].speed;
}

float Course::GroundAt(int lane, float z) const {
  float ground = 0;
  for (const Floor& floor : floors) {
    if (z < floor.from || z > floor.to || (floor.lane != lane && floor.lane != kEveryLane)) continue;
    const float along = (z - floor.from) / (floor.to - floor.from);
    ground = std::max(ground, engine::Lerp(floor.fromHeight, floor.toHeight, along));
  }
  return ground;
}

void Course::Add(const LevelBlockData& block, float start, float speed, Worlds world) {
  paces_.push_back({start, speed});
  world_ = world;
  for (auto& placement : block.Placeables) AddPlacement(*placement, {0, 0, start});
  if (onRoofs_ && block.SubType == LevelBlockSubTypes::Outro) AddWayDown(block);
  std::stable_sort(prizes.begin(), prizes.end(), [](auto& a, auto& b) { return a.z < b.z; });
}

void Course::AddPlacement(const PlaceableProxyData& placement, Vec3 origin) {
  const Vec3 place = origin + placement.Position;
  if (!placement.placeableData) return prizes.push_back({LaneOf(place), place.z, place.y});  // a drawn pickup
  const auto* thing = dynamic_cast<const CollidableObject*>(placement.placeableData->GetPrefabForWorld(world_));
  if (!thing || AddSetPiece(placement, *thing, place) || AddAttack(*thing, place)) return;
  if (const auto* group = As<ObstacleGroupData>(placement)) {
    for (auto& child : group->CollidablesData) AddPlacement(*child, place + MovedBy(placement));
  } else if (const auto* pickup = As<Pickup>(*thing)) {
    prizes.push_back({LaneOf(place), place.z, place.y, pickup->Boost != BoostType::Coin});
    if (pickup->Boost == BoostType::FireBall) AddThrow(place);
  } else if (thing->CollidableType == CollidableTypes::Raccoon) {
    prizes.push_back({LaneOf(place), place.z, place.y, true});
  } else if (thing->CollidableType == CollidableTypes::Rooftop) {
    AddRoof(*thing, place);
  } else if (!As<SideRunTrigger>(*thing)) {  // nobody has to run on a wall
    AddSolid(*thing, place);
  }
}

bool Course::AddSetPiece(const PlaceableProxyData& placement, const CollidableObject& thing, Vec3 place) {
  const float z = place.z, y = place.y, speed = Speed();
  const Stretch charge{.from = z - speed * kChargeSeconds, .to = z, .gain = kChargeGain};
  Ride ride{.lane = LaneOf(place), .from = z, .to = z + 1, .reach = y + kAboveJumps};
  if (As<Checkpoint>(thing) || As<TeamworkCheckpoint>(thing)) {
    stretches.push_back(charge);
    stretches.push_back({.from = As<Checkpoint>(thing) ? z - speed * 0.6f : charge.from, .to = z + 8, .locked = true});
    return true;
  }
  if (const auto* pile = As<SnowballTriggerData>(placement)) {
    stretches.push_back(charge);
    const float bursts = z + speed * pile->SnowballDuration;
    stretches.push_back({.from = z, .to = bursts, .unhurt = true});
    stretches.push_back({.from = z, .to = bursts + speed * 0.5f, .noJumps = true});
    return true;
  }
  if (const auto* rope = As<RopeSlideTriggerData>(placement)) {
    if (!rope->EnableSliding) return true;
    ride.gain = rope->SpeedIncrease;
    ride.until = z + kRopeLength;
  } else if (const auto* board = As<SuperJumpPickupData>(placement)) {
    ride.reach = y + 0.8f;
    AddArc(ride, place, board->JumpCurve, board->Distance);
  } else if (const auto* ramp = As<SpeedRamp>(thing)) {
    ride.to = ride.lockedUntil = z + thing.ObstacleSize.z;
    ride.gain = ramp->TopSpeed;
    ride.flight = {{z, y}, {ride.to - 3, y}};
    AddArc(ride, place + ramp->LaunchPosition, ramp->LaunchCurve, float(ramp->LaunchDistance));
  } else if (const auto* kite = As<KiteTriggerData>(placement)) {
    const float end = z + kite->EndPosition.z - placement.Position.z;
    ride.gain = kite->SpeedIncrease;
    ride.flight = {{z, y + 1}, {z + 4, y + 2}, {z + 20, y + 11}, {end, y + 11}, {end + 16, y + 2}, {end + 21, y + 1}};
    ride.until = ride.flight.back().x;
  } else if (As<Swing>(thing)) {
    // Seconds and heights: the clips of crane and balloon let go after 2 seconds, then he leaps off.
    static constexpr Vec2 kSwing[] = {{0, 0}, {0.7f, 3}, {2, 3.4f}, {2.5f, 5.1f}, {2.9f, 3.6f}, {3.3f, 0}};
    for (Vec2 key : kSwing) ride.flight.push_back({z + key.x * speed, y + key.y});
    ride.lockedUntil = z + 1.8f * speed;
    ride.until = ride.flight.back().x;
  } else {
    return false;
  }
  rides.push_back(ride);
  if (!As<RopeSlideTriggerData>(placement)) prizes.push_back({ride.lane, z, y, true});
  return true;
}

// He is set on the middle lane and takes no swipes until he has thrown it.
void Course::AddThrow(Vec3 place) {
  const float end = place.z + Speed() * kThrowSeconds;
  rides.push_back({.lane = LaneOf(place),
                   .from = place.z,
                   .to = place.z + 1,
                   .until = end,
                   .lockedUntil = end,
                   .endsInMiddle = true});
}

// What is shot or dragged along a lane closes all of the stretch where it may meet the hero.
bool Course::AddAttack(const CollidableObject& thing, Vec3 place) {
  auto close = [&](float from, float to) {
    obstacles.push_back({LaneOf(place), place.z + from, place.z + to, place.y, place.y + kAboveJumps});
    return true;
  };
  if (As<BossObstacleQTE>(thing)) {
    parries.push_back(place.z);
    return true;
  }
  if (As<ShootProjectileTrigger>(thing)) return close(-7, 0);
  if (As<BossSpecialAttackTrigger>(thing)) return close(8, thing.ObstacleSize.z);
  if (As<BossObstacleFollowTrigger>(thing)) return close(0, Speed() + 2);
  const auto* raccoon = As<RaccoonObstacle>(thing);
  if (raccoon && raccoon->raccoonType == RaccoonType::Special) return close(-0.5f, 0.5f);
  if (As<MadScientistRaccoonObstacle>(thing)) {
    prizes.push_back({LaneOf(place), place.z + 6, place.y});  // he backs away after his shot
    return close(-16.5f, -7);
  }
  return false;
}

void Course::AddSolid(const CollidableObject& thing, Vec3 place) {
  using enum CollidableTypes;
  const int lane = LaneOf(place);
  const CollidableTypes type = thing.CollidableType;
  const float end = place.z + thing.ObstacleSize.z, top = place.y + thing.ObstacleSize.y;
  if (type == Trigger || type == Portal || type == AudioTrigger) return;
  if (type == Ramp) return floors.push_back({lane, place.z, end, place.y, top});
  if (type == Ropes) return floors.push_back({lane, place.z, end, top, place.y});
  if (type == Climb) {
    if (top > GroundAt(lane, place.z - 0.01f) + kHighestStep)
      obstacles.push_back({lane, place.z, place.z, place.y, top});
    return floors.push_back({lane, place.z, end, top, top});
  }
  for (auto& collider : thing.Colliders) {
    if (collider->IsTrigger && type == Slide) continue;  // it only calls the camera
    const engine::Bounds bounds = collider->WorldBounds();
    const Vec3 least = place + bounds.Min(), most = place + bounds.Max();
    obstacles.push_back({lane, least.z, most.z, least.y, most.y, type == Slide || thing.MutiableType == Slide});
  }
}

void Course::AddRoof(const CollidableObject& roof, Vec3 place) {
  constexpr float kClimbBegins = 30, kClimbEnds = 6;  // before and behind the first roof's edge
  const float top = place.y + roof.ObstacleSize.y;
  float from = place.z;
  if (std::exchange(onRoofs_, true)) {
    from = roof_.to;  // the floor goes on over the gap, which is jumped like a hurdle without height
    for (int lane = 0; lane < 3; ++lane) obstacles.push_back({lane, from, place.z, 0, top + 0.1f});
  } else {
    const float begin = place.z - kClimbBegins, end = place.z + kClimbEnds;
    rides.push_back({.lane = kEveryLane,
                     .from = begin,
                     .to = begin + 1,
                     .until = end,
                     .lockedUntil = end,
                     .endsInMiddle = true,
                     .flight = {{begin, top}, {end, top}}});
  }
  roof_ = {kEveryLane, from, place.z + roof.ObstacleSize.z, top, top};
  floors.push_back(roof_);
}

void Course::AddWayDown(const LevelBlockData& block) {
  constexpr float kDropSeconds = 2.35f;
  onRoofs_ = false;
  const float edge = roof_.to, top = roof_.toHeight;
  const float begin = edge - float(block.PlayerSpeed) * 0.2f, end = begin + Speed() * kDropSeconds;
  stretches.push_back({.from = edge - float(block.PlayerSpeed) - 1, .to = edge, .noJumps = true});
  rides.push_back({.lane = kEveryLane,
                   .from = begin,
                   .to = begin + 1,
                   .until = end,
                   .reach = top + kAboveJumps,
                   .lockedUntil = end,
                   .flight = {{begin, top}, {end, 0}}});
}

}  // namespace game
