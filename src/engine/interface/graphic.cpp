#include "engine/interface/graphic.h"

#include "engine/drawing/material.h"
#include "engine/interface/canvas.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "engine/platform/log.h"

namespace engine {

CLASS(Graphic);

void UiMesh::Clear() {
  vertices.clear();
  indices.clear();
}

void UiMesh::AddTriangle(size_t a, size_t b, size_t c) {
  indices.push_back(uint16_t(a));
  indices.push_back(uint16_t(b));
  indices.push_back(uint16_t(c));
}

void UiMesh::AddQuad(const Rect& place, const Rect& uv, uint32_t color) {
  size_t first = vertices.size();
  AddVertex({place.x, place.y}, {uv.x, uv.y}, color);
  AddVertex({place.x, place.y + place.height}, {uv.x, uv.y + uv.height}, color);
  AddVertex({place.x + place.width, place.y + place.height}, {uv.x + uv.width, uv.y + uv.height}, color);
  AddVertex({place.x + place.width, place.y}, {uv.x + uv.width, uv.y}, color);
  AddTriangle(first, first + 1, first + 2);
  AddTriangle(first, first + 2, first + 3);
}

void Graphic::Describe(Fields& f) {
  Component::Describe(f);
  f("Color", color_)("Material", material_)("TakesTouches", takesTouches_);
}

void Graphic::StartUp() { Area(); }
void Graphic::OnEnable() { Canvas::ContentChanged(Node()); }
void Graphic::OnDisable() { Canvas::ContentChanged(Node()); }

UiRect& Graphic::Area() const { return Node().GetOrAdd<UiRect>(); }

void Graphic::SetColor(Color color) {
  if (color == color_) return;
  color_ = color;
  shapeOld_ = true;
}

Material* Graphic::GetMaterial() const { return material_.Get(); }
void Graphic::SetMaterial(Ref<Material> material) {
  if (material == material_) return;
  material_ = material;
  shapeOld_ = true;
}

bool Graphic::Covers(Vec2 point) const { return Area().LocalRect().Contains(point); }

const UiMesh& Graphic::Mesh() {
  if (!std::exchange(shapeOld_, false)) return mesh_;
  mesh_.Clear();
  try {
    FillMesh(mesh_);
    for (size_t i = 0; i < Node().Components().size(); ++i) {
      Component* component = Node().Components()[i];
      auto* effect = component->Running() ? dynamic_cast<IMeshEffect*>(component) : nullptr;
      if (effect) effect->ModifyMesh(mesh_, *this);
    }
  } catch (const std::exception& error) {
    LogException(error, ToText() + " mesh");
    mesh_.Clear();
  }
  return mesh_;
}

}  // namespace engine
