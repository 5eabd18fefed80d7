#pragma once
#include "shell/states/ui_controller.h"

namespace engine {
class Slider;
class Text;
}  // namespace engine

namespace game {

// Shows how far the loading bar is.
class RZLoadingUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  void Show(float progress);
  engine::Ref<engine::Slider> Bar;
  engine::Ref<engine::Text> Percent;
};

}  // namespace game
