#include "engine/interface/effects.h"

#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"

namespace engine {

CLASS(Shadow);
CLASS(Outline);
CLASS(VertexGradient);

void Shadow::Describe(Fields& f) {
  Component::Describe(f);
  f("Color", color_)("Distance", distance_);
}

void Shadow::MarkShape() {
  if (auto* graphic = Get<Graphic>()) graphic->MarkShape();
}

void Shadow::SetEffectColor(Color color) {
  if (std::exchange(color_, color) != color) MarkShape();
}
void Shadow::SetDistance(Vec2 distance) {
  if (std::exchange(distance_, distance) != distance) MarkShape();
}

void Shadow::AddBelow(UiMesh& mesh, size_t count, size_t corners, Vec2 offset) const {
  if (mesh.vertices.size() + count > 65536) return;
  for (uint16_t& corner : mesh.indices) corner = uint16_t(corner + count);
  mesh.vertices.insert(mesh.vertices.begin(), count, {});
  mesh.indices.insert(mesh.indices.begin(), corners, 0);
  size_t first = mesh.vertices.size() - count, firstCorner = mesh.indices.size() - corners;
  for (size_t i = 0; i < corners; ++i) mesh.indices[i] = uint16_t(mesh.indices[firstCorner + i] - first);
  for (size_t i = 0; i < count; ++i) {
    BatchVertex& vertex = mesh.vertices[i];
    vertex = mesh.vertices[first + i];
    vertex.position += Vec3(offset, 0);
    Color color = color_;
    color.a *= float(vertex.color >> 24) / 255;
    vertex.color = PackColor(color);
  }
}

void Shadow::ModifyMesh(UiMesh& mesh, const Graphic&) {
  AddBelow(mesh, mesh.vertices.size(), mesh.indices.size(), distance_);
}

Outline::Outline() {
  color_.a = 1;
  distance_ = Vec2(0);
}

float Outline::ReachAround(float textSize) const {
  float reach = std::max(std::abs(distance_.x), std::abs(distance_.y));
  return reach > 0 ? reach : textSize / 10;
}

void Outline::ModifyMesh(UiMesh& mesh, const Graphic& graphic) {
  if (graphic.Class().IsA(ClassOf<Text>())) return;  // its signs have drawn it
  static constexpr Vec2 kSides[] = {{1, 0},  {0.7f, 0.7f},   {0, 1},  {-0.7f, 0.7f},
                                    {-1, 0}, {-0.7f, -0.7f}, {0, -1}, {0.7f, -0.7f}};
  size_t count = mesh.vertices.size(), corners = mesh.indices.size();
  for (Vec2 side : kSides) AddBelow(mesh, count, corners, side * distance_);
}

void VertexGradient::Describe(Fields& f) {
  Component::Describe(f);
  f("Upper", upper_)("Lower", lower_);
}

void VertexGradient::SetColors(Color upper, Color lower) {
  if (upper == upper_ && lower == lower_) return;
  upper_ = upper;
  lower_ = lower;
  if (auto* graphic = Get<Graphic>()) graphic->MarkShape();
}

void VertexGradient::ModifyMesh(UiMesh& mesh, const Graphic& graphic) {
  Rect area = graphic.Area().LocalRect();
  for (BatchVertex& vertex : mesh.vertices) {
    uint32_t c = vertex.color;
    Color own{float(c & 255) / 255, float(c >> 8 & 255) / 255, float(c >> 16 & 255) / 255, float(c >> 24) / 255};
    vertex.color =
        PackColor(own * Lerp(lower_, upper_, area.height > 0 ? (vertex.position.y - area.y) / area.height : 0));
  }
}

}  // namespace engine
