#pragma once
#include "data/enums.h"
#include "shell/states/popup_state.h"

namespace engine {
class Material;
}

namespace game {

class GameActionButton;
enum class ShowUIType : int;

class NotMoneyTipUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init(ItemType missing, bool boxesAreOpen);

 private:
  engine::Ref<GameActionButton> CloseBtn, GotoBoxesBtn, GotoShopBtn;
  engine::Ref<engine::SceneObject> MoneyTxt;      // for gold
  engine::Ref<engine::SceneObject> CharacterTxt;  // for magatama
  engine::Ref<engine::SceneObject> MagatamaTxt;   // for gems
  engine::Ref<engine::SceneObject> boxesLockTxt;
  engine::Ref<engine::Material> GrayMat;
};

// Tells which currency is missing, and leads by way of the hub to where it can be had. Its data is the ItemType:
// ChangeState(GameStates::NotMoneyTipUIState, ItemType::Gold).
class NotMoneyTipUIState : public PopupState<NotMoneyTipUIController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  void LeaveFor(GameStates state, ShowUIType layout);
  bool isSkin = false;  // it was opened over the skins
};

}  // namespace game
