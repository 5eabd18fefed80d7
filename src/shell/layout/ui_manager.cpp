#include "shell/layout/ui_manager.h"

#include "engine/drawing/camera.h"
#include "engine/interface/canvas.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "foundation/common/display_obstructions.h"
#include "foundation/text/localization_manager.h"
#include "shell/touch/main_touch_controller.h"

namespace game {

using namespace engine;

CLASS(UIManager).MustBind();

void UIManager::Describe(Fields& f) {
  Component::Describe(f);
  f("UICamera", UICamera)("MainCanvas", MainCanvas)("OverlayCanvas", OverlayCanvas)("CanvasScaler", canvasScaler);
  f("DisplayObstructionsProvider", displayObstructionsProvider)("MainTouchController", mainTouchController);
}

void UIManager::Init() {
  UiReferenceResolution = canvasScaler->ReferenceResolution();
  UiScreenSize = MainCanvas->Get<UiRect>()->Size();
  constexpr float kStatusBarReach = 100;  // pixels from the edge; whatever begins further away is the home indicator
  for (const DisplayObstruction& covered : displayObstructionsProvider->Info().Obstructions) {
    const bool isStatusBar = covered.Rect.y >= 0 && covered.Rect.y <= kStatusBarReach;
    (isStatusBar ? StatusBar : HomeIndicator) = covered.Rect.height;
    HasObstructions = true;
  }
}

void UIManager::OnUpdate() { mainTouchController->OnUpdate(); }

void UIManager::HangBefore(Camera* camera) {
  MainCanvas->SetCamera(camera);
  OverlayCanvas->SetCamera(camera);
}

void UIManager::SetMainCamera(Camera* camera, float depth) {
  HangBefore(camera);
  MainCanvas->SetPlaneDistance(depth);
  OverlayCanvas->SetPlaneDistance(depth);
  UICamera->SetEnabled(!ToggleUICamera);
}

void UIManager::EnableUICamera() {
  HangBefore(UICamera.Get());
  UICamera->SetEnabled(true);
}

std::string UIManager::GetTimerText(TimeSpan span) {
  if (span <= TimeSpan()) return "00:00";
  if (span.Days() >= 1) return GetDaysText(span.Days());
  return span.Hours() > 0 ? Format("{0:D2}:{1:D2}", span.Hours(), span.Minutes())
                          : Format("{0:D2}:{1:D2}", span.Minutes(), span.Seconds());
}

std::string UIManager::GetDaysText(int days) {
  const char* key = days == 1                 ? "time.d1"
                    : days == 2               ? "time.d2"
                    : days == 3 || days == 4  ? "time.d3-4"
                    : days >= 5 && days <= 10 ? "time.d5-10"
                                              : "time.d11-";
  return L10n::GetText(key, days);
}

std::optional<std::string> UIManager::GetFormattedTimerText(TimeSpan span) {
  if (span <= TimeSpan() || span.Days() >= 1) return std::nullopt;
  return span.Hours() > 0 ? L10n::GetText("time.hours_minutes", span.Hours(), span.Minutes())
                          : L10n::GetText("time.minutes_secounds", span.Minutes(), span.Seconds());
}

}  // namespace game
