#pragma once
#include "shell/enums.h"
#include "shell/states/ui_controller.h"

namespace game {

class CoinFlyController;
class StartAniController;

// A screen of effects that lie over the others: coins that fly to the balances, and a window's curtain. Unused in this
// edition.
class UIEffectUICtroller : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void SetFly(CoinType type, float timeScale);
  void SetOpenWindow();
  void SetCloseWindow(engine::Delegate<void()> onFinished);

 private:
  engine::Ref<CoinFlyController> coinFlyController;
  engine::Ref<StartAniController> startAniController;
};

}  // namespace game
