#pragma once
#include <vector>

#include "engine/content/describe.h"
#include "engine/objects/component.h"

namespace engine {
class UiRect;
}

namespace game {

class UIManager;

// Fits a screen once, when it wakes, to what the device covers at the upper and lower edge: contents shrink, headers
// and backgrounds reach on below it.
class ScreenOffsetAdjuster : public engine::Component {
 public:
  struct FootersRectMode {
    engine::Ref<engine::UiRect> Rect;
    bool BackgroundMode = false;  // grows downwards, in place of growing as a whole
    void Describe(engine::Fields&);
  };

  void Describe(engine::Fields&) override;
  void Init(UIManager& manager);
  void OnLateUpdate() {}
  void Resize(bool enable);

  static float TopOffset();  // what is covered, in units of the canvas; the same for all screens
  static float BottomOffset();

  engine::Ref<UIManager> uiManager;
  engine::Ref<engine::UiRect> RootRect;
  std::vector<engine::Ref<engine::UiRect>> HeadersRect, ContentsRect;
  std::vector<FootersRectMode> FootersRect;
  float AddedBottomOffset = 0;  // more room below, in units of the canvas

 private:
  float ScreenToCanvas(float pixels) const;
  void SimulateNotchOffset();
};

}  // namespace game
