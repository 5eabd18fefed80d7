#pragma once
#include "engine/objects/value.h"
#include "shell/enums.h"
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;

// The hub's screen. Buttons whose screen doesn't exist yet are hidden.
class HomeUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  void Bind(const engine::Ref<GameActionButton>& button, GameAction action);
  void ShowBalances(const engine::Value& = {});

  engine::Ref<GameActionButton> BtnMap, BtnBox, BtnSkin, GoButton, MainMissionButton, SpecialEventButton, BtnLeft,
      BtnRight, BtnSetting, BtnShop;
  engine::Ref<engine::SceneObject> Gold, Token, Gems;
};

}  // namespace game
