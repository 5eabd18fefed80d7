#include "shell/overlays/ui_effect_ui_ctroller.h"

#include "shell/images/ui_animation.h"
#include "shell/overlays/coin_fly_controller.h"

namespace game {

CLASS(UIEffectUICtroller).MustBind();

void UIEffectUICtroller::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("coinFlyController", coinFlyController)("startAniController", startAniController);
}

void UIEffectUICtroller::SetFly(CoinType type, float timeScale) { coinFlyController->SetFly(type, timeScale); }

void UIEffectUICtroller::SetOpenWindow() { startAniController->SetOpenWindow(); }

void UIEffectUICtroller::SetCloseWindow(engine::Delegate<void()> onFinished) {
  startAniController->SetCloseWindow(std::move(onFinished));
}

}  // namespace game
