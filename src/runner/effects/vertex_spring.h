#pragma once
#include "engine/objects/component.h"

namespace engine {
class Renderer;
}

namespace game {

// Makes a mesh wobble: a point hangs on its object by a damped spring, and the materials get that point's direction
// and speed as "_DirectionAndSpeed" (shaders/spring.glsl). Its owner calls OnAwake once and OnLateUpdate every frame.
// Unused in this edition.
class VertexSpring : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override { Reset(); }
  void OnDisable() override { SetMaterialProperties(engine::Vec4(0)); }

  void OnAwake() { frameTime_ = 1 / FrameRate; }
  void OnLateUpdate();
  void Reset() { resetPosition_ = true; }  // at rest again, from the next update on
  void AddSpringForce(engine::Vec3 force);
  void SetSquashForce(engine::Vec3 force);  // flattens the mesh along it; the materials get a negative speed
  void SetMaterialProperties(engine::Vec4 directionAndSpeed);
  static engine::Vec3 CameraSpringDamp(engine::Vec3& velocity, engine::Vec3 current, engine::Vec3 target,
                                       float constant, float damp, float mass, float deltaTime);

  float SpringConstant = 15, SpringDamp = 50, SpringMass = 10;
  float MaxVelocity = 1000;
  float FrameRate = 60;  // steps a second
  float Blend = 1;       // times the speed
  int MaxSubFrameIteration = 2;
  std::vector<engine::Ref<engine::Renderer>> Renderers;
  engine::Vec3 Velocity{0};

 private:
  void Show();

  engine::Vec3 currentPosition_{0};
  engine::Vec3 force_{0};  // moves the point at the next update
  engine::Vec3 squashDirection_{0};
  float frameTime_ = 1 / 60.0f;
  float currentFrameTime_ = 0;  // seconds that are not simulated yet
  bool resetPosition_ = false;
};

}  // namespace game
