/*
 * The mad scientist warns, fires one projectile down the lane and draws back, driven by
 * ActiveState: Idling, Warning, PushingBack, then Defeated after a final blow. OnUpdate moves
 * through the first three by the hero's distance, and ResetOnInit starts the cycle again for the
 * next placement. The projectile comes from a pool that the placing record prepares beforehand.
 * The big kind adds a bounce and a count of beaten elites.
 */
#include "runner/track/raccoons/mad_scientist_raccoon_obstacle.h"

#include "engine/objects/scene_object.h"
#include "foundation/logging/bl_log.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/track/obstacles/collidable_projectile.h"
#include "sequencing/plover_sequence.h"

namespace game {

using engine::Vec3;
using State = MadScientistRaccoonState;

CLASS(MadScientistRaccoonObstacleData);
CLASS(MadScientistRaccoonObstacle);
CLASS(BigMadScientistRaccoonObstacle);

namespace {
constexpr float kRetreatDistance = 10;
constexpr float kRetreatSpeed = 40;  // faster than the hero
}  // namespace

void MadScientistRaccoonObstacleData::PreparePools(PrefabPoolManager& pool, Worlds world) {
  PlaceableProxyData::PreparePools(pool, world);
  // The cast gives null for a prefab of another class, and then no projectile pool is made.
  auto* scientist = dynamic_cast<MadScientistRaccoonObstacle*>(placeableData->GetPrefabForWorld(world));
  if (!scientist || !scientist->ProjectileData) return;
  if (PlaceableObject* shot = scientist->ProjectileData->GetPrefabForWorld(world)) pool.CreatePool(*shot);
}

void MadScientistRaccoonObstacle::Describe(engine::Fields& f) {
  RaccoonObstacle::Describe(f);
  f("Level1WarningTriggerDistance", Level1WarningTriggerDistance)("Level1TriggerDistance", Level1TriggerDistance);
  f("Level2WarningTriggerDistance", Level2WarningTriggerDistance)("Level2TriggerDistance", Level2TriggerDistance);
  f("Level1ProjectileSpeed", Level1ProjectileSpeed)("Level2ProjectileSpeed", Level2ProjectileSpeed);
  f("WarningPrefab", WarningPrefab)("ProjectileData", ProjectileData)("ProjectileVFX", ProjectileVFX);
}

const engine::ClassInfo& MadScientistRaccoonObstacle::CorrespondingType() const {
  return engine::ClassOf<MadScientistRaccoonObstacleData>();
}

void MadScientistRaccoonObstacle::OnInstantiate() {
  engine::SceneObject& marks = engine::Instantiate(*WarningPrefab, &Node());
  // Moves the marks half their own length towards negative z: with a z scale of 6 they sit at -3.
  marks.SetLocalPosition({0, 0, -WarningPrefab->LocalScale().z / 2});
  WarningObject = marks.Get<sequencing::PloverSequence>();
  // The marks start in their ended state, without playing the transition.
  EnableTargets(false, true);
  ProjectileProxy.placeableData = ProjectileData;
  RaccoonObstacle::OnInstantiate();
}

void MadScientistRaccoonObstacle::ResetOnInit() {
  RaccoonObstacle::ResetOnInit();
  ActiveState = State::Idling;
  // Fire switches the effect on and nothing in the cycle switches it off, so a reused scientist
  // would otherwise begin with it showing.
  ProjectileVFX->SetActive(false);
  EnableTargets(false, true);  // the last one may have gone in the middle of its warning
}

void MadScientistRaccoonObstacle::EnableTargets(bool enable, bool instant) {
  WarningObject->Play(enable ? "Start" : "End", instant);
}

Vec3 MadScientistRaccoonObstacle::DeSpawnPosition() const {
  // Follows the collider's joint rather than the node, so the animated body counts; without a
  // joint the base's answer is used.
  return raccoon && raccoon->ColliderJoint ? raccoon->ColliderJoint->Position() : RaccoonObstacle::DeSpawnPosition();
}

Vec3 MadScientistRaccoonObstacle::ClearPosition() const {
  return raccoon && raccoon->ColliderJoint ? raccoon->ColliderJoint->Position() : RaccoonObstacle::ClearPosition();
}

void MadScientistRaccoonObstacle::OffsetWorld(Vec3 offset) {
  RaccoonObstacle::OffsetWorld(offset);
  // Both ends are world positions. If they weren't shifted too, the next step of the retreat would
  // put the scientist back where the world was before.
  retreat_.from += offset;
  retreat_.to += offset;
}

// --- each frame ---

void MadScientistRaccoonObstacle::OnUpdate(float deltaTime, CharacterPathKinematics& hero) {
  RaccoonObstacle::OnUpdate(deltaTime, hero);
  // This is the base's flag for a push by a blow, not the state of the same name; meanwhile the
  // cycle stands still.
  if (PushingBack) return;
  if (ActiveState == State::Idling) {
    if (DistanceToCharacter > ForLevel(Level1WarningTriggerDistance, Level2WarningTriggerDistance)) return;
    // Only one state is handled per frame, so the shot comes in the next frame at the earliest,
    // even if the hero is already close enough.
    ActiveState = State::Warning;
    if (!Triggered) Trigger();
    EnableTargets(true, false);
  } else if (ActiveState == State::Warning) {
    if (DistanceToCharacter <= GetTriggerDistance(CurrentPlayerSpeed)) Fire();
  } else if (ActiveState == State::PushingBack) {
    Retreat(deltaTime);
  }
}

void MadScientistRaccoonObstacle::Fire() {
  const Vec3 here = Node().Position();
  EnableTargets(false, true);
  // Despite the state's name this is the scientist's own retreat, which Retreat carries out from
  // the next frame on.
  ActiveState = State::PushingBack;
  // Start and end are fixed now, before anything moves the node; the end lies 10 further along the
  // track.
  retreat_ = {here, here + Vec3(0, 0, kRetreatDistance)};
  SpawnProjectile();
  // Without a projectile the scientist still plays his action and retreats.
  if (Projectile) {
    Projectile->ReSetIniPos(here);
    // Against the node's forward direction, with the speed that belongs to the raccoon's level.
    Projectile->Fire(-Node().Forward(), DistanceToCharacter, ForLevel(Level1ProjectileSpeed, Level2ProjectileSpeed),
                     Atk);
    Projectile->ReSetTransformPos(here);
  }
  raccoon->SetAnimationState(RaccoonCharacterController::AnimationState::AlertAction);
  ProjectileVFX->SetActive(true);
}

void MadScientistRaccoonObstacle::SpawnProjectile() {
  RunnerController& run = *runnerController;
  // Null both when nothing was spawned and when the spawned object is no CollidableProjectile;
  // Fire checks for it.
  Projectile = dynamic_cast<CollidableProjectile*>(
      ProjectileProxy.SpawnPlaceableObject(run, *run.prefabPoolManager, Node().Position(), Hero().WorldSpacePosition,
                                           run.ActiveLevelBlockBehaviour->worldData->World));
  if (!Projectile) BlLog::Error("Can't spawn projectile for {0} because it's null", Name());
}

void MadScientistRaccoonObstacle::Retreat(float deltaTime) {
  if (retreat_.percentage >= 1) return;
  // The hero's speed is added so that the scientist gains on him however fast he runs. At 20 that
  // makes 60, and the 10 units take a sixth of a second.
  const float speed = Hero().RunningSpeed + kRetreatSpeed;
  retreat_.percentage = engine::Clamp01(retreat_.percentage + deltaTime * speed / kRetreatDistance);
  // Placed from the two ends rather than moved by a step, so rounding doesn't add up and the
  // clamped share stops exactly at the end.
  Node().SetPosition(engine::Lerp(retreat_.from, retreat_.to, retreat_.percentage));
}

// --- blows ---

void MadScientistRaccoonObstacle::OnRegularHit() {
  // Ends the retreat before the base handles the blow; otherwise Retreat would later pull the node
  // back onto its own path.
  retreat_.percentage = 1;  // the push takes it further than that
  RaccoonObstacle::OnRegularHit();
}

void MadScientistRaccoonObstacle::OnFinalHit(ClearType type) {
  RaccoonObstacle::OnFinalHit(type);
  // OnUpdate has no branch for this state, so a scientist beaten during his warning never fires.
  ActiveState = State::Defeated;
  // A blow may land while the marks are showing, so they are ended at once.
  EnableTargets(false, true);
}

void BigMadScientistRaccoonObstacle::OnInstantiate() {
  MadScientistRaccoonObstacle::OnInstantiate();
  SmashWhenDefeatEnds();
}

void BigMadScientistRaccoonObstacle::OnFinalHit(ClearType type) {
  MadScientistRaccoonObstacle::OnFinalHit(type);
  // One that is already bouncing is neither started again nor counted twice as a beaten elite.
  if (BouncingBack) return;
  StartBounceBack();
  ++runnerController->runnerStateData->KillEliteCnt;
}

}  // namespace game
