#pragma once
#include "engine/interface/event_system.h"
#include "runner/hud/run_pause_ui_controller.h"
#include "runner/hud/save_me_offer.h"
#include "shell/states/base_game_state.h"

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;

class SpecialEventRunnerSavemeUIController : public RunPauseUIController, public engine::IPointerClick {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnUpdate() override;
  void OnPointerClick(engine::PointerEvent&) override;  // anywhere but on its buttons

  void SetTokenText(int itemId, int count);
  void ClickBgSubTime() { SavemeTime -= EveryClickTime; }
  bool IsTimeOut() const { return SavemeTime <= 0; }

 private:
  static constexpr float SavemeMaxTime = 5, EveryClickTime = 0.5f;  // seconds

  void InitData();
  void ShowGems(const engine::Value& = {});

  engine::Ref<GameActionButton> SavemeVideoBtn, SavemeTokenBtn;
  engine::Ref<GameActionButton> StartCountDown;  // all that lies beside the offer
  engine::Ref<engine::Image> SavemeFillAmount, ReliveCostIcon, TaskIcon;
  engine::Ref<engine::Text> TimeText, ReliveCostText, TaskFillText, TaskDescText, ContinueTaskText, GemsCurrencyText;
  engine::Ref<engine::Slider> TaskFillAmount;
  std::vector<engine::Ref<engine::SceneObject>> RewardIcons;  // one for each star
  engine::Ref<engine::SceneObject> ItemParent;
  float SavemeTime = SavemeMaxTime;  // seconds left
  std::vector<int> price_;           // item, amount
};

// Offers for a few seconds to go on after a crash in the special event, and says how little the next star lacks.
class SpecialEventRunnerSavemeUIState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnLateUpdate() override;
  void OnExit(BaseGameState* nextState, const Value& data) override;

 private:
  SpecialEventRunnerSavemeUIController& Screen() const {
    return static_cast<SpecialEventRunnerSavemeUIController&>(*uiController);
  }
  void HandleSaveMeAction(const Value& how);
  void TryToPurchaseSaveMe();
  void OnSaveMeHandled(bool saved, int price = -1);

  std::vector<int> price_;  // item, amount
  bool IsRun = false;       // the offer is decided
  HasteGuard haste_;
};

}  // namespace game
