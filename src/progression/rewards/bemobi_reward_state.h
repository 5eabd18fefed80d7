#pragma once
#include "shell/states/offseted_ui_controller.h"
#include "shell/states/popup_state.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;

// The claim button, or the time until it shows.
class BemobiRewardUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnUpdate() override;
  void Init(float timeLeft, bool fromShop);

 private:
  void RefreshUI(bool available);
  void RefreshTime();

  engine::Ref<GameActionButton> ClaimButton, CloseButton;
  engine::Ref<engine::Text> TimeTillRewardText;
  engine::Ref<engine::SceneObject> FreeRewardTextObject, GetFreeRewardTextObject, TimerObject;
  float TimeLeft = 0;  // seconds
  float CurrentDisplayedTime = 0;
};

// A periodic reward for the players of one store; its data is the seconds until then. In this edition a claim gives
// nothing.
class BemobiRewardState : public PopupState<BemobiRewardUIController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game
