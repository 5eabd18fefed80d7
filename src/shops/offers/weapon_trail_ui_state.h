#pragma once
#include "shell/states/popup_state.h"

namespace engine {
class Image;
}

namespace game {

class GameActionButton;

class WeaponTrailUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> m_Botton, m_CloseBtn;
  engine::Ref<engine::Image> m_Head;
  engine::Ref<engine::SceneObject> m_star1, m_star2, m_star3;  // one for each trial taken
};

// The offer to try a weapon for a video.
class WeaponTrailUIState : public PopupState<WeaponTrailUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnUnload() override;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game
