#include "runner/effects/renderers_quality_manager.h"

#include <algorithm>

#include "engine/drawing/material.h"
#include "engine/drawing/particle_system.h"
#include "engine/drawing/ribbon.h"
#include "engine/objects/scene_object.h"
#include "runner/effects/performance_manager.h"
#include "shell/main.h"

namespace game {

namespace {

bool IsShadow(RendererType type) { return type == RendererType::Shadow || type == RendererType::LongShadow; }
Quality DeviceQuality() {
  auto& manager = Main::Instance().performanceManager;
  return manager ? manager->DeviceQuality : Quality::Undefined;
}

bool ShownAt(Quality quality, RendererType type) {
  if (type == RendererType::FX) return quality == Quality::High;
  return !IsShadow(type) || quality > Quality::Low;
}

bool HasAny(std::string_view name, std::initializer_list<std::string_view> parts) {
  return std::any_of(parts.begin(), parts.end(), [&](auto part) { return name.find(part) != name.npos; });
}

RendererType TypeByName(std::string name) {
  for (char& c : name)
    if (c >= 'A' && c <= 'Z') c = char(c - 'A' + 'a');
  // Windows reflect, but "winter" and "wing" don't.
  if (name == "win" || HasAny(name, {"ref", "gold", "chr", "_win", "glass"})) return RendererType::Reflective;
  if (HasAny(name, {"fx", "glow", "foam"}) && !HasAny(name, {"floorfx", "pickup"})) return RendererType::FX;
  if (HasAny(name, {"shw"})) return RendererType::Shadow;
  if (HasAny(name, {"vxs"})) return RendererType::LongShadow;
  return RendererType::Base;
}

RendererType TypeOf(const engine::Renderer& renderer) {
  const std::string& name = renderer.Name();
  const engine::SceneObject* parent = renderer.Node().Parent();
  const std::string parentName = parent ? parent->Name() : std::string();
  if (HasAny(name, {"portalSmall_screen", "portalLarge_screen", "ps_PortalIcon", "FX_Portal_Field", "ps_SmallPortal_FX",
                    "ps_BigPortal_FX", "ps_JetPack", "blendshapes"}) ||
      HasAny(parentName, {"portalSmall_lamp", "portalLarge_lamp", "blendshapes"}))
    return RendererType::Base;
  if (renderer.Class().IsA(engine::ClassOf<engine::ParticleSystem>()) ||
      renderer.Class().IsA(engine::ClassOf<engine::TrailRenderer>()))
    return RendererType::FX;
  const RendererType own = TypeByName(name);
  return own == RendererType::Base ? TypeByName(parentName) : own;
}

void Classify(engine::SceneObject& node, std::vector<QualityRendererPair>& pairs) {
  for (engine::Component* component : node.Components()) {
    if (!component->Class().IsA(engine::ClassOf<engine::Renderer>())) continue;
    auto& renderer = static_cast<engine::Renderer&>(*component);
    const RendererType type = TypeOf(renderer);
    if (type != RendererType::Base) pairs.push_back({renderer, type, {}});
  }
  for (engine::SceneObject* child : node.Children())
    if (child->ActiveSelf()) Classify(*child, pairs);
}

}  // namespace

void QualityRendererPair::Describe(engine::Fields& f) {
  f("Renderer", Renderer)("RendererType", RendererType)("RendererMaterial", RendererMaterial);
}
void RenderersQualityManager::Describe(engine::Fields& f) { f("QualityRendererPairs", QualityRendererPairs); }

void RenderersQualityManager::ClassifyRenderers(engine::SceneObject& root) {
  QualityRendererPairs.clear();
  Classify(root, QualityRendererPairs);
}

void RenderersQualityManager::AdjustForQuality() {
  const Quality quality = DeviceQuality();
  if (quality == Quality::Undefined) return;
  for (auto& pair : QualityRendererPairs) {
    if (!pair.Renderer) continue;
    const bool shown = ShownAt(quality, pair.RendererType);
    pair.Renderer->SetEnabled(shown);
    if (pair.Renderer->Class().IsA(engine::ClassOf<engine::ParticleSystem>())) pair.Renderer->Node().SetActive(shown);
  }
}

void RenderersQualityManager::EnableShadows(bool on) {
  if (DeviceQuality() == Quality::Low) return;
  for (auto& pair : QualityRendererPairs)
    if (pair.Renderer && IsShadow(pair.RendererType)) pair.Renderer->SetEnabled(on);
}

void RenderersQualityManager::SetShadowHeight(bool raised) {
  static const engine::ShaderName depthTest = "_ZTest";
  constexpr int kAlways = 8, kLessOrEqual = 4;
  for (auto& pair : QualityRendererPairs) {
    if (!pair.Renderer || pair.RendererType != RendererType::LongShadow) continue;
    engine::Material* material = pair.RendererMaterial ? pair.RendererMaterial.Get() : pair.Renderer->OwnMaterial();
    if (material) material->SetInt(depthTest, raised ? kAlways : kLessOrEqual);
  }
}

}  // namespace game
