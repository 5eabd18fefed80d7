#pragma once
#include "engine/objects/component.h"

namespace game {

// Moves a screen's header below the notch and the banner.
class HeadUIAutoFitScreen : public engine::Component {
 public:
  void FirstFrame() override;
  void LateTick() override;
  void RefreshBanner();

 private:
  bool PreState = false;             // the banner was allowed when the header moved last
  engine::Vec2 anchoredPosition{0};  // as authored
};

}  // namespace game
