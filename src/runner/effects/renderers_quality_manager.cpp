#include "runner/effects/renderers_quality_manager.h"

#include "engine/drawing/renderer.h"
#include "runner/effects/performance_manager.h"
#include "shell/main.h"

namespace game {

namespace {

bool IsShadow(RendererType type) { return type == RendererType::Shadow || type == RendererType::LongShadow; }
Quality DeviceQuality() { return Main::Instance().performanceManager->DeviceQuality; }

bool ShownAt(Quality quality, RendererType type) {
  if (type == RendererType::FX) return quality == Quality::High;
  return !IsShadow(type) || quality > Quality::Low;
}

}  // namespace

void QualityRendererPair::Describe(engine::Fields& f) { f("Renderer", Renderer)("RendererType", RendererType); }
void RenderersQualityManager::Describe(engine::Fields& f) { f("QualityRendererPairs", QualityRendererPairs); }

void RenderersQualityManager::AdjustForQuality() {
  Quality quality = DeviceQuality();
  if (quality == Quality::Undefined) return;
  for (auto& pair : QualityRendererPairs)
    if (pair.Renderer) pair.Renderer->SetEnabled(ShownAt(quality, pair.RendererType));
}

void RenderersQualityManager::EnableShadows(bool on) {
  if (DeviceQuality() <= Quality::Low) return;
  for (auto& pair : QualityRendererPairs)
    if (pair.Renderer && IsShadow(pair.RendererType)) pair.Renderer->SetEnabled(on);
}

void RenderersQualityManager::SetShadowHeight(bool raised) {
  constexpr int kAlways = 8, kLessOrEqual = 4;
  for (auto& pair : QualityRendererPairs) {
    if (!pair.Renderer || pair.RendererType != RendererType::LongShadow) continue;
    engine::ValueBlock values = pair.Renderer->Values();
    values.SetFloat("_ZTest", float(raised ? kAlways : kLessOrEqual));
    pair.Renderer->SetValues(values);
  }
}

}  // namespace game
