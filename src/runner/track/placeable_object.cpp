/*
 * Things on the track are posed from their records, mirrored, measured for streaming and cleared
 * here. Init stores the run and then applies the record through a virtual call, so subclasses can
 * add their own data. A clear only marks the object and remembers the point of the hit; the
 * destruction effect plays from OnDeSpawn, which reads both.
 */
#include "runner/track/placeable_object.h"

#include "engine/objects/scene_object.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"

namespace game {

using engine::Vec3;

CLASS(PlaceableObject);

namespace {
constexpr float kNearMargin = 2;     // things join the near list that much earlier
constexpr float kHighestGround = 5;  // shadows of things below it lie on the road
}  // namespace

void PlaceableObject::Describe(engine::Fields& f) {
  PoolPrefabBase::Describe(f);
  f("ObstacleSize", ObstacleSize)("Look", Look)("RenderersQualityManager", renderersQualityManager);
}

const engine::ClassInfo& PlaceableObject::CorrespondingType() const { return engine::ClassOf<PlaceableProxyData>(); }
CharacterPathKinematics& PlaceableObject::Hero() const { return *runnerController->characterPathKinematics; }

// --- from the pool and back ---

void PlaceableObject::OnInstantiate() {
  PoolPrefabBase::OnInstantiate();
  // Renderers that the prefab already lists are kept; only an empty list is filled from the node.
  if (renderersQualityManager.QualityRendererPairs.empty()) renderersQualityManager.ClassifyRenderers(Node());
}

void PlaceableObject::OnSpawn(PrefabPoolManager& pool) {
  PoolPrefabBase::OnSpawn(pool);
  renderersQualityManager.AdjustForQuality();
}

void PlaceableObject::Init(RunnerController& run, const PlaceableProxyData& data, Vec3 offset,
                           Vec3 /*characterPosition*/) {
  // Must come before the record is applied, because overrides called from there, such as
  // Prop::SetRenderFlipX, read the run.
  runnerController = run;
  // An object from the pool may still point to the group of its last placement.
  ParentPlaceable = nullptr;
  ApplyPlaceableProxyData(data, offset);
}

void PlaceableObject::ApplyPlaceableProxyData(const PlaceableProxyData& data, Vec3 offset) {
  Node().SetLocalPose(data.Position + offset, engine::EulerRotation({0, data.RotationY, 0}), Node().LocalScale());
  SetRenderFlipX(data.RenderFlipX);
  if (!renderersQualityManager.QualityRendererPairs.empty()) {
    renderersQualityManager.SetShadowHeight(Node().Position().y < kHighestGround);
  }
}

void PlaceableObject::OnDeSpawn(PrefabPoolManager& pool) {
  PoolPrefabBase::OnDeSpawn(pool);
  if (Cleared) PlayDestroyVFX();
}

void PlaceableObject::OffsetWorld(Vec3 offset) { Node().SetPosition(Node().Position() + offset); }

// --- looks ---

void PlaceableObject::SetRenderFlipX(bool flip) {
  // Mirroring multiplies the scale by -1, so a second call with the same value would undo it.
  // Without a Look the flag stays unchanged too.
  if (RenderFlipX == flip || !Look) return;
  RenderFlipX = flip;
  Look->SetLocalScale(Look->LocalScale() * Vec3(-1, 1, 1));
}

// --- where it is ---

// The corner of its footprint that the hero reaches first.
const Vec3& PlaceableObject::ClosestLocalZPoint() const {
  const engine::SceneObject& node = Node();
  // The corner depends on rotation, so it is worked out again only when that changes. The zero
  // quaternion it starts with matches no real rotation, which forces the first calculation.
  if (node.LocalRotation() == cornerRotation_) return corner_;
  cornerRotation_ = node.LocalRotation();
  Vec3 right = node.Right(), forward = node.Forward();
  // Keeps the side vector from pointing away from the hero: at 270 degrees right is +z, and turned
  // round it gives the near side.
  if (node.LocalEuler().y >= 180) right = -right;
  corner_ = right * (ObstacleSize.x * 0.5f);
  // Turned to face the hero, the object stretches towards him from its pivot. With length 6 at 180
  // degrees, the corner lies 6 before the pivot; at 0 degrees nothing is added.
  if (forward.z <= 0) corner_ += forward * ObstacleSize.z;
  return corner_;
}

Vec3 PlaceableObject::DeSpawnPosition() const { return Node().Position() + ObstacleSize; }
Vec3 PlaceableObject::NearPoolMovePosition() const {
  return Node().Position() + ClosestLocalZPoint() - Vec3(0, 0, kNearMargin);
}
Vec3 PlaceableObject::ClearPosition() const { return Node().Position(); }

// --- clearing ---

void PlaceableObject::HandleClear(ClearType, Vec3 clearPosition) {
  Cleared = true;
  // The hit is clamped in local space to a box centred in x that starts at the pivot in y and z.
  // With size (2, 3, 4), a local hit at (5, 1, -2) becomes (1, 1, 0).
  Vec3 half(ObstacleSize.x / 2, 0, 0);
  ClearingHitPosition = Node().PointToWorld(
      glm::clamp(Node().PointToLocal(clearPosition), -half, half + Vec3(0, ObstacleSize.y, ObstacleSize.z)));
}

// The hero runs on while the effect begins.
Vec3 PlaceableObject::VfxPosition() const {
  // At a running speed of 30 the effect is moved ahead by 30 * 0.05 + 3.5 = 5 units.
  return Cleared ? ClearingHitPosition + Vec3(0, 0, Hero().RunningSpeed * 0.05f + 3.5f) : Node().Position();
}

void PlaceableObject::PlayDestroyVFX() {
  if (runnerController->bossFightController->QTEState) return;
  runnerController->vfxManager->Play(GetDestructionType(), VfxPosition(), ObstacleSize.y > 2 ? 2 : 1, nullptr);
}

}  // namespace game
