#pragma once
// Small components for canvases and their widgets; they act by what content says.
#include "engine/geometry/curve.h"
#include "engine/interface/graphic.h"
#include "engine/interface/layout.h"

namespace engine {
class Canvas;
class Mesh;
class Text;
}  // namespace engine

namespace game {

// Switches the camera of the canvas beside it off while there is nothing to draw. Unused in this edition.
class CanvasCameraEnabler : public engine::Component {
 public:
  void StartUp() override;
  void OnDestroy() override;

 private:
  void Check();
  engine::Ref<engine::Canvas> Canvas;
};

// Draws a mesh among the widgets. Unused in this edition.
class CanvasMeshRenderer : public engine::Graphic {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  engine::Material* Material();  // its own copy
  engine::Mesh* GetMesh() const;
  engine::Texture* GetTexture() const;
  void SetMesh(engine::Ref<engine::Mesh> mesh);
  void SetMaterial(engine::Ref<engine::Material> material) override;
  void SetTexture(engine::Ref<engine::Texture> texture) {
    Texture = texture;
    MarkShape();
  }
  void SetMaterialAndTexture(engine::Ref<engine::Material> material, engine::Ref<engine::Texture> texture);
  void Refresh();
  engine::Texture* MainTexture() const override { return GetTexture(); }

 protected:
  void FillMesh(engine::UiMesh& mesh) override;

 private:
  engine::Ref<engine::Mesh> Mesh;
  engine::Ref<engine::Material> MaterialPrefab;
  engine::Ref<engine::Texture> Texture;
  float Scale = 1000;         // units of the interface for one of the mesh
  bool SnapRectangle = true;  // makes the rectangle as large as the mesh
};

// Fits the reference size of the canvas beside it to the height of wide screens and the width of tall ones.
class CanvasSetter : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override { UpdateCanvas(); }
  void OnRectChange() override { UpdateCanvas(); }  // the window got another size
  void UpdateCanvas();
  float FatMatch = 1, TallMatch = 0;
  float FatFrom = 0.6666666f;  // width to height, above which a screen is wide
};

// Shrinks and fades an item by its distance from the middle of its list. Unused in this edition.
class CenterDistanceResizer : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void OnEnable() override;
  void FirstFrame() override;
  void OnDisable() override;
  void SetParent(engine::Ref<engine::SceneObject> parent) { Parent = parent; }
  void UpdateScale(bool force);
  void UpdateScale() { UpdateScale(false); }

  float MaxDistanceFactor = 2;
  engine::Ref<engine::SceneObject> Parent;  // the middle
  engine::Color FromLerp = engine::kWhite;  // at the middle
  engine::Color ToLerp = engine::kWhite;    // far from it
  bool ColorLerp = false;
  engine::Curve AnimationCurve;  // without keys a straight line

 private:
  engine::Ref<engine::Text> text_;
  float DiffDistance = -2147483648.0f;  // of the last update
  float MaxDistance = 0;                // where nothing is left
};

// As large as its content, but not larger than another rectangle. Unused in this edition.
class EmbeddedContentSizeFitter : public engine::Component, public engine::ILayoutSelfController {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override { SetDirty(); }
  void OnRectChange() override { SetDirty(); }
  void LayOut(engine::Axis axis) override;
  bool horizontalFit() const { return m_HorizontalFit; }
  bool verticalFit() const { return m_VerticalFit; }
  void SetHorizontalFit(bool fit);
  void SetVerticalFit(bool fit);
  void SetDirty();

  engine::Ref<engine::UiRect> SizeTemplateUiRect;

 private:
  bool m_HorizontalFit = false, m_VerticalFit = false;
};

// Mirrors what the graphic beside it draws. Unused in this edition.
class Flippable : public engine::Component, public engine::IMeshEffect {
 public:
  void Describe(engine::Fields&) override;
  void SetHorizontal(bool flip);
  void SetVertical(bool flip);
  bool horizontal() const { return m_Horizontal; }
  bool vertical() const { return m_Veritical; }
  void ModifyMesh(engine::UiMesh& mesh, const engine::Graphic& graphic) override;

 private:
  bool m_Horizontal = false, m_Veritical = false;
};

// Tell a text's shader how high each sign is against the first one, from below or from above, in the second texture
// coordinates. Unused in this edition.
class FontUIFixBottom : public engine::Component, public engine::IMeshEffect {
 public:
  void ModifyMesh(engine::UiMesh& mesh, const engine::Graphic& graphic) override;
};
// Unused in this edition.
class FontUIFixTop : public engine::Component, public engine::IMeshEffect {
 public:
  void ModifyMesh(engine::UiMesh& mesh, const engine::Graphic& graphic) override;
};

// Gives the graphic beside it a material of its own, when it is made or in its first frame.
ENUM(InstantiatePhase, Awake, Start)
// Unused in this edition.
class InstantiateUiGraphicMaterial : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void FirstFrame() override;
  InstantiatePhase MaterialInstantiatePhase = InstantiatePhase::Awake;
};

}  // namespace game
