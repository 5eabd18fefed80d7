#pragma once
// Bands that face the camera: a line through given points, and the trail that an object leaves behind.
#include "engine/drawing/mesh.h"
#include "engine/drawing/renderer.h"
#include "engine/geometry/curve.h"

namespace engine {

class RibbonRenderer : public Renderer {
 public:
  void Describe(Fields&) override;

  Curve width;  // from the first point to the last; 1 without keys
  float widthMultiplier = 1;
  Gradient color;               // the same way
  void SetStartColor(Color c);  // of the gradient
  Color StartColor() const { return color.Evaluate(0); }

  Bounds WorldBounds() const override;

 protected:
  struct Point {
    Vec3 place;
    float along;  // 0 to 1
  };
  std::vector<Point> points_;  // in the world

 private:
  void Collect(DrawQueue& queue, const Camera& camera, float distance) override;
  Mesh mesh_;
};

class LineRenderer : public RibbonRenderer {
 public:
  void Describe(Fields&) override;
  std::vector<Vec3> positions;
  bool worldSpace = true;
  bool loop = false;

 private:
  void Advance(float delta) override;
};

class TrailRenderer : public RibbonRenderer {
 public:
  void Describe(Fields&) override;
  void OnEnable() override;
  float time = 5;  // seconds that a point lives
  float minVertexDistance = 0.1f;
  bool emitting = true;
  void Clear() { born_.clear(); }
  void ShiftWorld(Vec3 offset) override;

 private:
  struct Born {
    Vec3 place;
    float age;
  };
  void Advance(float delta) override;
  std::vector<Born> born_;  // the newest last
};

}  // namespace engine
