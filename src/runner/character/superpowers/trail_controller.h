#pragma once
#include "engine/geometry/curve.h"
#include "runner/character/superpowers/superpower_controller.h"
#include "runner/effects/fx_controller.h"

namespace engine {
class Material;
class Mesh;
class MeshRenderer;
class TrailRenderer;
}  // namespace engine

namespace game {

// A flat ribbon through the places where its object has been. Its points age by the run's clock.
class Trail : public engine::Component {
 public:
  static constexpr size_t MAX_POINTS_COUNT = 200;

  void Describe(engine::Fields&) override;
  void OnDestroy() override;
  void Init();  // and hides it
  void OnUpdate();
  void Clear() { Points.clear(); }
  size_t PointCount() const { return Points.size(); }

  float LifeTime = 1;  // seconds of a point
  bool Emit = true;

 private:
  struct Point {
    engine::Vec3 Position;
    engine::Quat Rotation;
    float Length;  // of the ribbon up to here
    float TimeCreated;
  };
  void RemoveDeadPoints();
  void EmitPoints();
  void BuildMesh();

  engine::Ref<engine::Material> TrailMaterial;
  engine::Gradient ColorGradient;  // by a point's age, 0 to 1
  engine::Curve Width = engine::Curve::Constant(1);
  float WidthMultiplier = 1;
  float MaxVertexDistance = 1;
  bool DragUV = false;                        // the texture moves along with the object
  engine::Ref<engine::MeshRenderer> ribbon_;  // on the child "TrailTransform"
  engine::Ref<engine::Mesh> mesh_;
  std::vector<Point> Points;  // the newest first
  float Fullength = 0;
  engine::Vec3 LastPosition{0};
};

struct TrailTypePair {
  TrailTypes TrailType = TrailTypes::Intro;
  engine::Ref<game::Trail> Trail;
  DESCRIBE(TrailType, Trail)
};

// What a hero draws behind him: a streak in lane changes and jumps, or one of the special trails. Its own object is
// switched off while it works, so the trails stand beside it, not below it.
class TrailController : public FXController {
 public:
  void Describe(engine::Fields&) override;
  using FXController::Init;
  using FXController::StartEffect;
  void Init(engine::SceneObject& body);
  void StartEffect(TrailTypes type);
  void EndEffect() override;
  void OnLateUpdate();

  engine::Ref<engine::TrailRenderer> BaseTrailRenderer;
  TrailTypes CurrentActiveTrailType = TrailTypes::Intro;
  bool IsOnRamp = false;  // going up one is no jump
  bool IsActive = false;

 private:
  void Show(bool on, TrailTypes type);
  std::vector<TrailTypePair> TrailTypePairs;
  float Length = 1;  // seconds of streak for each unit that he moves aside or up in 1/60 s
  engine::Ref<engine::SceneObject> BodyTransform;
  engine::Vec3 lastPosition_{0};
};

}  // namespace game
