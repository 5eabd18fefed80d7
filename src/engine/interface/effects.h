#pragma once
// Effects beside a graphic on the same node; they apply in the order of the components.
#include "engine/interface/graphic.h"

namespace engine {

// Draws the graphic once more below itself.
class Shadow : public Component, public IMeshEffect {
 public:
  void Describe(Fields&) override;
  void OnEnable() override { MarkShape(); }
  void OnDisable() override { MarkShape(); }
  const Color& EffectColor() const { return color_; }
  void SetEffectColor(Color color);
  Vec2 Distance() const { return distance_; }
  void SetDistance(Vec2 distance);
  void ModifyMesh(UiMesh& mesh, const Graphic& graphic) override;

 protected:
  void MarkShape();
  // Draws the last vertices and corners of the mesh again, below everything.
  void AddBelow(UiMesh& mesh, size_t count, size_t corners, Vec2 offset) const;
  Color color_{0.169f, 0.133f, 0.314f, 0.25f};
  Vec2 distance_{0, -12};
};

// A rim all round. Around a text it follows the signs; a distance of 0 means a tenth of the text's size.
class Outline : public Shadow {
 public:
  Outline();
  float ReachAround(float textSize) const;
  void ModifyMesh(UiMesh& mesh, const Graphic& graphic) override;
};

// Two colours over the height of the graphic, multiplied with its own.
class VertexGradient : public Component, public IMeshEffect {
 public:
  void Describe(Fields&) override;
  void SetColors(Color upper, Color lower);
  void ModifyMesh(UiMesh& mesh, const Graphic& graphic) override;

 private:
  Color upper_ = kWhite, lower_ = kWhite;
};

}  // namespace engine
