#include "runner/effects/vertex_spring.h"

#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"

namespace game {

using engine::Vec3;
using engine::Vec4;

CLASS(VertexSpring);

namespace {
constexpr float kAtRest = 0.001f;  // the speed at which a squash is over
}

void VertexSpring::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("SpringConstant", SpringConstant)("SpringDamp", SpringDamp)("SpringMass", SpringMass)("MaxVelocity", MaxVelocity);
  f("FrameRate", FrameRate)("Blend", Blend)("MaxSubFrameIteration", MaxSubFrameIteration)("Renderers", Renderers);
}

void VertexSpring::AddSpringForce(Vec3 force) {
  force_ += force;
  squashDirection_ = Vec3(0);
}

void VertexSpring::SetSquashForce(Vec3 force) {
  force_ = force;
  squashDirection_ = engine::Normalized(force);
}

Vec3 VertexSpring::CameraSpringDamp(Vec3& velocity, Vec3 current, Vec3 target, float constant, float damp, float mass,
                                    float deltaTime) {
  velocity += ((target - current) * constant - velocity * damp) / mass * deltaTime;
  return current + velocity * deltaTime;
}

void VertexSpring::OnLateUpdate() {
  if (std::exchange(resetPosition_, false)) {
    currentPosition_ = Node().Position();
    Velocity = Vec3(0);
    currentFrameTime_ = frameTime_;
    SetMaterialProperties(Vec4(0));
  } else {
    currentFrameTime_ += engine::Time::Delta();
  }
  currentPosition_ += std::exchange(force_, Vec3(0));
  for (int step = 0; step < MaxSubFrameIteration && currentFrameTime_ >= frameTime_; ++step) {
    currentFrameTime_ -= frameTime_;
    currentPosition_ = CameraSpringDamp(Velocity, currentPosition_, Node().Position(), SpringConstant, SpringDamp,
                                        SpringMass, frameTime_);
    if (engine::Time::Delta() > 0) Show();
  }
}

void VertexSpring::Show() {
  const float speed = std::min(glm::length(Velocity) * Blend, MaxVelocity);
  const bool squashes = squashDirection_ != Vec3(0);
  const Vec3 direction = engine::Normalized(Node().DirectionToLocal(squashes ? squashDirection_ : Velocity));
  SetMaterialProperties(Vec4(direction, squashes ? -speed : speed));
  if (speed < kAtRest) squashDirection_ = Vec3(0);
}

void VertexSpring::SetMaterialProperties(Vec4 directionAndSpeed) {
  static const engine::ShaderName name("_DirectionAndSpeed");
  if (engine::RootIsEnding()) return;
  for (auto& renderer : Renderers)
    if (engine::Material* material = renderer ? renderer->OwnMaterial() : nullptr)
      material->SetVector(name, directionAndSpeed);
}

}  // namespace game
