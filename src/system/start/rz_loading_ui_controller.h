#pragma once
#include "shell/states/ui_controller.h"

namespace engine {
class Slider;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;

// Shows how far the loading bar is. When the login has no answer for long, he may play without it.
class RZLoadingUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OfferToPlayWithoutLogin();  // while it is awaited

 private:
  void Show(float progress);
  engine::Ref<engine::Slider> Bar;
  engine::Ref<engine::Text> Percent;
  engine::Ref<GameActionButton> PlayWithoutLogin;
};

}  // namespace game
