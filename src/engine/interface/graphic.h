#pragma once
// Base of everything that an interface shows: it fills its rectangle with triangles, and its canvas draws them. It also
// catches the touches on it, for itself and the nodes above.
#include <vector>

#include "engine/drawing/batch.h"
#include "engine/objects/component.h"

namespace engine {

class Graphic;
class UiRect;

// In the rectangle's own space: (0, 0) is its pivot.
struct UiMesh {
  std::vector<BatchVertex> vertices;
  std::vector<uint16_t> indices;  // three corners a triangle
  void Clear();
  void AddVertex(Vec2 position, Vec2 uv, uint32_t color) { vertices.push_back({Vec3(position, 0), uv, color}); }
  void AddTriangle(size_t a, size_t b, size_t c);
  void AddQuad(const Rect& place, const Rect& uv, uint32_t color);  // lower left, upper left, upper right, lower right
};

// Components beside a graphic that rewrite what it draws, in their order.
struct IMeshEffect {
  virtual ~IMeshEffect() = default;
  virtual void ModifyMesh(UiMesh& mesh, const Graphic& graphic) = 0;
};

class Graphic : public Component {
 public:
  void Describe(Fields&) override;
  void StartUp() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnRectChange() override { MarkShape(); }

  // What a control lays over the graphic to show its state: a colour that everything is multiplied with, or that takes
  // the place of the graphic's colours.
  struct Tint {
    Color color = kWhite;
    bool replaces = false;
    friend bool operator==(const Tint&, const Tint&) = default;
  };
  void SetTint(const Tint& tint) { tint_ = tint; }

  const Color& GetColor() const { return color_; }
  virtual void SetColor(Color color);
  void SetAlpha(float alpha) { SetColor({color_.r, color_.g, color_.b, alpha}); }
  Material* GetMaterial() const;  // null: the common one
  virtual void SetMaterial(Ref<Material> material);
  bool TakesTouches() const { return takesTouches_; }
  void SetTakesTouches(bool takes) { takesTouches_ = takes; }
  UiRect& Area() const;

  virtual Texture* MainTexture() const { return nullptr; }  // white without one
  virtual bool Covers(Vec2 point) const;                    // whether a touch there is on it; in its own space
  virtual void MarkShape() { shapeOld_ = true; }            // fills it anew before the next drawing
  virtual bool KeepsToPixels() const { return false; }      // stands on whole ones while it isn't turned or scaled

 protected:
  virtual void FillMesh(UiMesh& mesh) = 0;
  bool takesTouches_ = true;

 private:
  friend class CanvasContent;
  const UiMesh& Mesh();
  Color color_ = kWhite;
  Tint tint_;
  Ref<Material> material_;
  UiMesh mesh_;
  std::pair<float, uint32_t> filledFor_;  // pixels of a unit, version of the GlyphTexture
  bool shapeOld_ = true;
};

}  // namespace engine
