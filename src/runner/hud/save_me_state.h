#pragma once
#include "runner/core/runner_entry_data.h"
#include "shell/states/base_game_state.h"
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;
struct GameReliveData;

// How the player pays for going on: the data of the action SaveMe.
ENUM(ObtainmentType, Free, Video, Purchase)

// Offers to go on after a crash, for a price that rises with each time. The offer ends by itself after a few seconds,
// but not for players whom the guide still leads.
class SaveMeState : public BaseGameState {
 public:
  explicit SaveMeState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::SaveMe) {}
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnUpdate() override;

  static const GameReliveData* FindOffer();  // for the present crash; null when there is none

 private:
  void HandleSaveMeAction(ObtainmentType how);
  void TryToPurchaseSaveMe();
  void GoOn();
  void OnSaveMeHandled(bool saved, int price, bool video);
  void UpdateTimer();

  static constexpr float DefaultTimer = 4;  // seconds
  game::RunnerEntryData RunnerEntryData;    // the run is entered with it again
  const GameReliveData* reliveData = nullptr;
  float Timer = DefaultTimer;
  bool CountDown = true;
};

class SaveMeUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnEnable() override;
  void OnDisable() override;

  void Init(const std::vector<int>& price);  // item, amount
  void UpdateProgressBar(float value);       // what is left of the time, 0 to 1

 private:
  engine::Ref<engine::Slider> ProgressBar;
  engine::Ref<engine::SceneObject> ProgressFillImg;
  engine::Ref<GameActionButton> ButtonTokens, ButtonGiveUp, PanelQuit;
  engine::Ref<engine::Text> PriceText, CurHasText;
  engine::Ref<engine::Image> ReliveCostIcon, CurHasIcon;
};

}  // namespace game
