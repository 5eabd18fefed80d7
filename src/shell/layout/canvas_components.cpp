#include "shell/layout/canvas_components.h"

#include <limits>

#include "engine/drawing/camera.h"
#include "engine/drawing/material.h"
#include "engine/drawing/mesh.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/texture.h"
#include "engine/interface/canvas.h"
#include "engine/interface/text.h"
#include "engine/objects/world.h"

namespace game {

using engine::Axis;
using engine::Vec2;

CLASS(CanvasCameraEnabler);
CLASS(CanvasMeshRenderer);
CLASS(CanvasSetter);
CLASS(CenterDistanceResizer);
CLASS(EmbeddedContentSizeFitter);
CLASS(Flippable);
CLASS(FontUIFixBottom);
CLASS(FontUIFixTop);
CLASS(InstantiateUiGraphicMaterial);

namespace {

void GiveOwnMaterial(engine::Graphic& graphic) {
  if (auto* material = graphic.GetMaterial()) graphic.SetMaterial(material->Copy());
}

// Upper left, upper right, lower right, lower left of each sign.
template <class F>
void ForEachSign(engine::UiMesh& mesh, F set) {
  auto& corners = mesh.vertices;
  float first = 0;
  for (size_t i = 0; i + 4 <= corners.size(); i += 4) {
    const float height = corners[i + 2].uv.y - corners[i].uv.y;
    if (i == 0) first = height;
    set(&corners[i], first != 0 ? height / first : 0);
  }
}

}  // namespace

void CanvasCameraEnabler::StartUp() {
  Canvas = Get<engine::Canvas>();
  engine::World::Instance().BeforeCanvases.Add(this, &CanvasCameraEnabler::Check);
}

void CanvasCameraEnabler::OnDestroy() {
  engine::World::Instance().BeforeCanvases.Remove(this, &CanvasCameraEnabler::Check);
}

void CanvasCameraEnabler::Check() {
  if (engine::Camera* camera = Canvas ? Canvas->GetCamera() : nullptr) camera->SetEnabled(Canvas->GraphicCount() > 0);
}

void CanvasMeshRenderer::Describe(engine::Fields& f) {
  Graphic::Describe(f);
  f("Mesh", Mesh)("MaterialPrefab", MaterialPrefab).Optional("Texture", Texture);
  f("Scale", Scale)("SnapRectangle", SnapRectangle);
}

void CanvasMeshRenderer::StartUp() {
  Graphic::StartUp();
  Refresh();
}

engine::Material* CanvasMeshRenderer::Material() {
  if (!GetMaterial() && MaterialPrefab) Graphic::SetMaterial(MaterialPrefab->Copy());
  return GetMaterial();
}

engine::Mesh* CanvasMeshRenderer::GetMesh() const { return Mesh.Get(); }
engine::Texture* CanvasMeshRenderer::GetTexture() const { return Texture.Get(); }

void CanvasMeshRenderer::SetMesh(engine::Ref<engine::Mesh> mesh) {
  Mesh = mesh;
  Refresh();
}

void CanvasMeshRenderer::SetMaterial(engine::Ref<engine::Material> material) {
  if (material && material != MaterialPrefab) Graphic::SetMaterial(material->Copy());
}

void CanvasMeshRenderer::SetMaterialAndTexture(engine::Ref<engine::Material> material,
                                               engine::Ref<engine::Texture> texture) {
  SetTexture(texture);
  SetMaterial(material);
}

void CanvasMeshRenderer::Refresh() {
  Material();
  if (Mesh && SnapRectangle) {
    const engine::Vec3 most = Mesh->GetBounds().Max();
    Area().SetSize(Axis::Horizontal, std::abs(most.x * Scale * 2));
    Area().SetSize(Axis::Vertical, std::abs(most.y * Scale * 2));
  }
  MarkShape();
}

void CanvasMeshRenderer::FillMesh(engine::UiMesh& out) {
  if (!Mesh || Mesh->vertices.size() > 65536) return;
  const engine::Mesh& mesh = *Mesh;
  for (size_t i = 0; i < mesh.vertices.size(); ++i) {
    const engine::Color own = i < mesh.colors.size() ? mesh.colors[i] : engine::kWhite;
    out.vertices.push_back(
        {mesh.vertices[i] * Scale, i < mesh.uv.size() ? mesh.uv[i] : Vec2(0), engine::PackColor(own * GetColor())});
  }
  for (const auto& part : mesh.subMeshes) out.indices.insert(out.indices.end(), part.begin(), part.end());
}

void CanvasSetter::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("FatMatch", FatMatch)("TallMatch", TallMatch)("FatFrom", FatFrom);
}

void CanvasSetter::UpdateCanvas() {
  const Vec2 size = engine::Screen::Instance().Size();
  Get<engine::CanvasScaler>()->SetMatch(size.x / size.y > FatFrom ? FatMatch : TallMatch);
}

void CenterDistanceResizer::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("MaxDistanceFactor", MaxDistanceFactor)("Parent", Parent)("FromLerp", FromLerp)("ToLerp", ToLerp);
  f("ColorLerp", ColorLerp)("AnimationCurve", AnimationCurve);
}

void CenterDistanceResizer::StartUp() {
  constexpr float kWidest = 0.66667f;  // width to height; wider pictures count as this one
  const auto& cameras = engine::Camera::All();
  MaxDistance = MaxDistanceFactor * (cameras.empty() ? kWidest : std::min(cameras[0]->Aspect(), kWidest));
}

void CenterDistanceResizer::FirstFrame() {
  text_ = Node().GetBelow<engine::Text>();
  UpdateScale(true);
}

void CenterDistanceResizer::OnEnable() {
  engine::World::Instance().BeforeCanvases.Add(
      this, static_cast<void (CenterDistanceResizer::*)()>(&CenterDistanceResizer::UpdateScale));
}

void CenterDistanceResizer::OnDisable() {
  engine::World::Instance().BeforeCanvases.Remove(
      this, static_cast<void (CenterDistanceResizer::*)()>(&CenterDistanceResizer::UpdateScale));
}

void CenterDistanceResizer::UpdateScale(bool force) {
  if (!Parent) return;
  const float distance = glm::length(Node().Position() - Parent->Position());
  if (!force && distance == DiffDistance) return;
  DiffDistance = distance;
  const bool curved = !AnimationCurve.keys.empty();
  float t = engine::Clamp01((MaxDistance - distance) / MaxDistance);
  if (curved) t = AnimationCurve.Evaluate(t);
  Node().SetLocalScale(engine::Vec3(t));
  if (!text_) return;
  if (ColorLerp)
    text_->SetColor(engine::Lerp(ToLerp, FromLerp, t));
  else
    text_->SetAlpha(t);
  if (t < 0.3f && !curved) text_->SetAlpha(0);
}

void EmbeddedContentSizeFitter::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_HorizontalFit", m_HorizontalFit)("m_VerticalFit", m_VerticalFit);
  f.Optional("SizeTemplateUiRect", SizeTemplateUiRect);
}

void EmbeddedContentSizeFitter::SetDirty() {
  if (Running()) engine::Layout::MarkDirty(*Get<engine::UiRect>());
}

void EmbeddedContentSizeFitter::SetHorizontalFit(bool fit) {
  if (std::exchange(m_HorizontalFit, fit) != fit) SetDirty();
}
void EmbeddedContentSizeFitter::SetVerticalFit(bool fit) {
  if (std::exchange(m_VerticalFit, fit) != fit) SetDirty();
}

void EmbeddedContentSizeFitter::LayOut(Axis axis) {
  if (!(axis == Axis::Horizontal ? m_HorizontalFit : m_VerticalFit)) return;
  engine::UiRect& rect = *Get<engine::UiRect>();
  const float most = SizeTemplateUiRect ? SizeTemplateUiRect->Size(axis) : std::numeric_limits<float>::max();
  rect.SetSize(axis, std::min(engine::Layout::Preferred(rect, axis), most));
}

void Flippable::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_Horizontal", m_Horizontal)("m_Veritical", m_Veritical);
}

void Flippable::SetHorizontal(bool flip) {
  m_Horizontal = flip;
  Get<engine::Graphic>()->MarkShape();
}
void Flippable::SetVertical(bool flip) {
  m_Veritical = flip;
  Get<engine::Graphic>()->MarkShape();
}

void Flippable::ModifyMesh(engine::UiMesh& mesh, const engine::Graphic& graphic) {
  const Vec2 center = graphic.Area().LocalRect().Center();
  for (engine::BatchVertex& vertex : mesh.vertices) {
    if (m_Horizontal) vertex.position.x += 2 * (center.x - vertex.position.x);
    if (m_Veritical) vertex.position.y += 2 * (center.y - vertex.position.y);
  }
}

void FontUIFixBottom::ModifyMesh(engine::UiMesh& mesh, const engine::Graphic&) {
  ForEachSign(mesh, [](engine::BatchVertex* sign, float height) {
    sign[0].uv2 = sign[1].uv2 = {0, 1};
    sign[2].uv2 = sign[3].uv2 = {0, 1 - height};
  });
}

void FontUIFixTop::ModifyMesh(engine::UiMesh& mesh, const engine::Graphic&) {
  ForEachSign(mesh, [](engine::BatchVertex* sign, float height) {
    sign[0].uv2 = sign[1].uv2 = {0, height};
    sign[2].uv2 = sign[3].uv2 = {0, 0};
  });
}

void InstantiateUiGraphicMaterial::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("MaterialInstantiatePhase", MaterialInstantiatePhase);
}

void InstantiateUiGraphicMaterial::StartUp() {
  if (MaterialInstantiatePhase == InstantiatePhase::Awake) GiveOwnMaterial(*Get<engine::Graphic>());
}
void InstantiateUiGraphicMaterial::FirstFrame() {
  if (MaterialInstantiatePhase == InstantiatePhase::Start) GiveOwnMaterial(*Get<engine::Graphic>());
}

}  // namespace game
