#pragma once
// The root of the interface: its two canvases, the camera they hang before, and what the device covers of the screen.
// One component on the root object, which ticks it.
#include <optional>
#include <string>

#include "engine/geometry/math.h"
#include "engine/objects/component.h"
#include "engine/platform/date_time.h"

namespace engine {
class Camera;
class Canvas;
class CanvasScaler;
}  // namespace engine

namespace game {

class DisplayObstructionsProvider;
class MainTouchController;

class UIManager : public engine::Component {
 public:
  void Describe(engine::Fields&) override;

  void Init();  // once, on the third frame
  void OnUpdate();

  // Both canvases hang before this camera, so far away. The interface's own one rests, unless ToggleUICamera is off.
  void SetMainCamera(engine::Camera* camera, float depth);
  void EnableUICamera();

  static std::string GetTimerText(engine::TimeSpan span);  // "07:30": hours and minutes, or minutes and seconds; "3天"
  static std::string GetDaysText(int days);
  static std::optional<std::string> GetFormattedTimerText(engine::TimeSpan span);  // "7小时30分"; nothing from a day on

  engine::Vec2 UiScreenSize{0};            // of the main canvas, in its units
  engine::Vec2 UiReferenceResolution{0};   // the size that screens are made for
  float StatusBar = 0, HomeIndicator = 0;  // heights of what covers the upper and lower edge, in pixels
  bool HasObstructions = false;
  bool ToggleUICamera = true;
  engine::Ref<engine::Camera> UICamera;
  engine::Ref<engine::Canvas> MainCanvas, OverlayCanvas;
  engine::Ref<engine::CanvasScaler> canvasScaler;
  engine::Ref<DisplayObstructionsProvider> displayObstructionsProvider;
  engine::Ref<MainTouchController> mainTouchController;

 private:
  void HangBefore(engine::Camera* camera);
};

}  // namespace game
