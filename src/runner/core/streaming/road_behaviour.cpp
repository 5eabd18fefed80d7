/*
 * Lays a pooled strip of road by stretching it along z and giving it materials for surface and
 * edge. SetMesh can swap the strip's shape while it is in use, and OnDeSpawn puts the first mesh
 * back, so the next user gets the strip as it was made. The lane count is separate from the strips
 * and kept once per root.
 */
#include "runner/core/streaming/road_behaviour.h"

#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"

namespace game {

CLASS(RoadBehaviour);

namespace {
struct Lanes {
  int count = 3;
};
engine::PerRoot<Lanes> lanes;
}  // namespace

int RoadBehaviour::LaneCount() { return lanes->count; }
void RoadBehaviour::SetLaneCount(int count) { lanes->count = count; }

void RoadBehaviour::Describe(engine::Fields& f) {
  PoolPrefabBase::Describe(f);
  f("LaneRenderer", LaneRenderer).Optional("LaneLineRenderer", LaneLineRenderer);
}

void RoadBehaviour::Init(engine::SceneObject& parent, engine::Vec3 startPosition, float length, engine::Material* road,
                         engine::Material* edge) {
  // Without a road material the piece is hidden and keeps its old parent and pose.
  Node().SetActive(road != nullptr);
  if (!road) return;
  Node().SetParent(&parent, false);
  // The scale is the wanted length over LaneLength: if that were 10, a length of 25 would give
  // 2.5.
  Node().SetLocalPose(startPosition, engine::kNoRotation, {1, 1, length / LaneLength});
  if (LaneRenderer->SharedMaterial() != road) LaneRenderer->SetSharedMaterial(road);
  if (!LaneLineRenderer) return;
  LaneLineRenderer->SetEnabled(edge != nullptr);
  if (edge && LaneLineRenderer->SharedMaterial() != edge) LaneLineRenderer->SetSharedMaterial(edge);
}

void RoadBehaviour::SetMesh(engine::Mesh* mesh) {
  auto* filter = LaneRenderer->Get<engine::MeshFilter>();
  if (!filter) return;
  // Only the first swap stores the mesh, so a second one doesn't take a replacement for the
  // original.
  if (!OriMesh) OriMesh = filter->mesh;
  filter->mesh = mesh ? mesh : OriMesh.Get();
}

void RoadBehaviour::Offset(engine::Vec3 offset) { Node().SetPosition(Node().Position() + offset); }

void RoadBehaviour::OnDeSpawn(PrefabPoolManager& pool) {
  PoolPrefabBase::OnDeSpawn(pool);
  if (!OriMesh) return;
  LaneRenderer->Get<engine::MeshFilter>()->mesh = OriMesh;
  OriMesh = nullptr;
}

}  // namespace game
