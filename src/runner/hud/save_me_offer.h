#pragma once
// What the offers to go on after a crash have in common: the price that rises with each time, the video in its place,
// and the few seconds to decide.
#include "engine/interface/event_system.h"
#include "publisher/enums.h"
#include "runner/core/runner_entry_data.h"
#include "shell/states/base_game_state.h"
#include "shell/states/offseted_ui_controller.h"
#include "shell/touch/haste_guard.h"

namespace engine {
class Image;
class RawImage;
class Slider;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;
struct GameReliveData;

// How the player pays for going on: the data of the action SaveMe.
ENUM(ObtainmentType, Free, Video, Purchase)

// Takes the price, an item and an amount; says itself when the player has too little, or still awaits the video.
bool TryPayForSaveMe(const std::vector<int>& price, ADPositon video);

// Base of the offers' screens. The hero stands stunned above the offer.
class SaveMeOfferUIController : public OffsetedUIController, public engine::IPointerClick {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnUpdate() override;  // the hero moves while the run stands
  void OnEnable() override;
  void OnDisable() override;
  void OnPointerClick(engine::PointerEvent&) override;  // anywhere but on its buttons

  void Init(const std::vector<int>& price);                          // item, amount
  virtual void UpdateProgressBar(float value, int /*secondsLeft*/);  // what is left of the time, 0 to 1
  void StartCountDown(bool);                                         // for sequences
  void ShowTokensButton(bool show);

 private:
  void ShowBalance(const engine::Value& = {});

  std::vector<int> price_;
  engine::Ref<engine::Slider> ProgressBar;
  engine::Ref<GameActionButton> ButtonFree, ButtonTokens;
  engine::Ref<GameActionButton> PanelQuit;  // all that lies beside the offer
  engine::Ref<engine::Text> PriceText, CurHasText;
  engine::Ref<engine::Image> ReliveCostIcon, CurHasIcon;
  engine::Ref<engine::RawImage> m_Player;
};

// Base of the offers. One ends by itself after a few seconds, but not before the guide has explained the first.
class SaveMeOfferState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnUpdate() override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUnload() override;

 protected:
  static const GameReliveData* FindOffer(int key);  // null when the table has no sound row for it
  static int CrashNumber();                         // 1 for the first of a run

  virtual const GameReliveData* Offer() const = 0;
  virtual void ReportChoice(ObtainmentType how) const = 0;
  virtual void OnOffered() {}
  virtual void OnSaved() {}

 private:
  static constexpr float DefaultTimer = 4;  // seconds

  SaveMeOfferUIController& Screen() const { return static_cast<SaveMeOfferUIController&>(*uiController); }
  void HandleSaveMeAction(ObtainmentType how);
  void TryToPurchaseSaveMe();
  void GoOn(int savePrice);
  void Decline();

  std::vector<int> price_;  // item, amount; a copy, for a download may replace the table meanwhile
  float Timer = DefaultTimer;
  HasteGuard haste_;  // Back may come from someone who reached for the pause as he crashed
};

}  // namespace game
