#include "runner/character/superpowers/trail_controller.h"

#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/ribbon.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "runner/core/game_time.h"
#include "sequencing/bound_members.h"

namespace game {

using engine::Vec3;

CLASS(Trail);
CLASS(TrailController);
BIND_MEMBERS(Trail).Field<&Trail::LifeTime>("LifeTime");

// --- one ribbon ---

void Trail::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("TrailMaterial", TrailMaterial)("LifeTime", LifeTime)("ColorGradient", ColorGradient)("Width", Width);
  f("WidthMultiplier", WidthMultiplier)("MaxVertexDistance", MaxVertexDistance)("DragUV", DragUV)("Emit", Emit);
}

void Trail::Init() {
  if (!mesh_) {
    engine::Mesh& mesh = engine::NewAsset<engine::Mesh>();
    mesh_ = mesh;
    mesh.ChangesOften();
    Points.reserve(MAX_POINTS_COUNT);
    mesh.vertices.reserve(2 * MAX_POINTS_COUNT);
    mesh.colors.reserve(2 * MAX_POINTS_COUNT);
    mesh.uv.reserve(2 * MAX_POINTS_COUNT);
    mesh.subMeshes.emplace_back().reserve(6 * MAX_POINTS_COUNT);
    mesh.Changed();
    engine::SceneObject& holder = engine::NewObject("TrailTransform", &Node());
    holder.Add<engine::MeshFilter>().mesh = mesh;
    ribbon_ = holder.Add<engine::MeshRenderer>();
    ribbon_->SetSharedMaterial(TrailMaterial);
    ribbon_->SetEnabled(false);
  }
  Node().SetActive(false);
}

void Trail::OnDestroy() {
  if (mesh_) engine::Destroy(mesh_.Get());
}

void Trail::OnUpdate() {
  RemoveDeadPoints();
  if (Emit) EmitPoints();
  const bool seen = Points.size() >= 3;
  ribbon_->SetEnabled(seen);
  if (seen)
    BuildMesh();
  else
    Fullength = 0;
}

void Trail::RemoveDeadPoints() {
  for (; !Points.empty(); Points.pop_back()) {
    const float age = GameTime::Time() - Points.back().TimeCreated;
    if (age >= 0 && age <= LifeTime) return;
  }
}

void Trail::EmitPoints() {
  constexpr float kFarthestStep = 100;  // more in a frame is the world moving back to the origin
  const Vec3 position = Node().Position();
  Vec3 step = position - std::exchange(LastPosition, position);
  if (glm::length(step) > kFarthestStep) {
    for (Point& point : Points) point.Position += step;
    step = engine::kForward;
  }
  Point head{position, engine::LookRotation(step), Fullength, GameTime::Time()};
  if (Points.empty()) Points.assign(2, {position, head.Rotation, 0, head.TimeCreated});
  if (Points.size() == 1) Points.insert(Points.begin(), head);
  const float distance = glm::distance(Points[1].Position, position);
  head.Length = Fullength += distance;
  if (distance > MaxVertexDistance && Points.size() < MAX_POINTS_COUNT) {
    Points.insert(Points.begin(), head);
  } else {
    head.Length = Points[0].Length;
    Points[0] = head;
  }
}

void Trail::BuildMesh() {
  engine::Mesh& mesh = *mesh_;
  std::vector<uint32_t>& triangles = mesh.subMeshes.front();
  mesh.vertices.clear();
  mesh.colors.clear();
  mesh.uv.clear();
  triangles.clear();
  for (const Point& point : Points) {
    const float age = (GameTime::Time() - point.TimeCreated) / LifeTime;
    const Vec3 half = point.Rotation * Vec3(Width.Evaluate(age) * WidthMultiplier / 2, 0, 0);
    const float u = point.Length - (DragUV ? Points.front().Length : 0);
    const auto first = uint32_t(mesh.vertices.size());
    mesh.vertices.insert(mesh.vertices.end(), {point.Position - half, point.Position + half});
    mesh.colors.insert(mesh.colors.end(), 2, ColorGradient.Evaluate(age));
    mesh.uv.insert(mesh.uv.end(), {{u, 0}, {u, 1}});
    if (first > 0) triangles.insert(triangles.end(), {first - 2, first - 1, first, first + 1, first, first - 1});
  }
  mesh.Changed();
  ribbon_->Node().SetPosition(Vec3(0));  // its corners are places in the world
  ribbon_->Node().SetRotation(engine::kNoRotation);
}

// --- a hero's trails ---

void TrailController::Describe(engine::Fields& f) {
  FXController::Describe(f);
  f("BaseTrailRenderer", BaseTrailRenderer)("TrailTypePairs", TrailTypePairs)("Length", Length);
}

void TrailController::Init(engine::SceneObject& body) {
  for (auto& pair : TrailTypePairs) pair.Trail->Init();
  BaseTrailRenderer->Node().SetActive(true);
  BodyTransform = body;
}

void TrailController::StartEffect(TrailTypes type) { Show(true, type); }
void TrailController::EndEffect() { Show(false, TrailTypes::Intro); }

void TrailController::Show(bool on, TrailTypes type) {
  IsActive = on;
  CurrentActiveTrailType = type;
  lastPosition_ = BodyTransform->Position();
  BaseTrailRenderer->Node().SetActive(on && type == TrailTypes::Intro);
  for (auto& pair : TrailTypePairs) pair.Trail->Node().SetActive(on && type == pair.TrailType);
  Node().SetActive(false);
}

void TrailController::OnLateUpdate() {
  if (!IsActive) return;
  const Vec3 position = BodyTransform->Position();
  const Vec3 moved = glm::abs(position - std::exchange(lastPosition_, position));
  const float steps = 60 * engine::Time::Delta();
  if (steps > 0) BaseTrailRenderer->time = Length * std::max(moved.x, IsOnRamp ? 0 : moved.y) / steps;
  BaseTrailRenderer->Node().SetPosition(position);
  for (auto& pair : TrailTypePairs) {
    pair.Trail->Node().SetPosition(position);
    if (pair.TrailType == CurrentActiveTrailType) pair.Trail->OnUpdate();
  }
}

}  // namespace game
