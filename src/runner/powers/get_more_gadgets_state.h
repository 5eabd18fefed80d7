#pragma once
#include "runner/track/enums.h"
#include "shell/states/base_game_state.h"
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace game {

class GameActionButton;
class ImageTextController;
class Localizer;
class ProgressBarController;

// What is offered.
struct GetMoreGadgetsData {
  game::GadgetType GadgetType = game::GadgetType::JetBike;
  bool CanShowTokens = true, CanShowVideo = false;  // the ways to pay
  int Price = 20;
  bool IsDebug = false;  // no run lies below it
  DESCRIBE(GadgetType, CanShowTokens, CanShowVideo, Price, IsDebug)
};

// Lies over the paused run when the hero reaches a gadget that the player doesn't have. After four seconds the run
// goes on without it.
class GetMoreGadgetsState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnUpdate() override;
  engine::Json GetOfferEventData() const;  // for analytics

 private:
  static constexpr float ProgressBarTime = 4;  // seconds

  void Decline();
  void HandleGetMoreGadgetsAction(bool gadgetObtained, int price, bool video);

  GetMoreGadgetsData offer_;
  float CurrentTimer = 0;  // seconds left
  bool Countdown = false;
};

class GetMoreGadgetsUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init(engine::Sprite* picture, int price, int tokensBalance, GadgetType gadget);  // null keeps its own picture
  void UpdateProgressBar(float left);                                                   // 0 to 1
  void StartCountdown();  // its sequence calls this once it is fully there
  void EnableVideoButton(bool on);
  void EnableTokensButton(bool on);
  static std::string GetGadgetTitleKey(GadgetType gadget);

 private:
  engine::Ref<GameActionButton> ButtonTokens, ButtonVideo, ButtonClose, ButtonShop, ButtonSkip;
  engine::Ref<engine::SceneObject> TokenButtonPosition, VideoButtonPosition;  // their places in the row
  engine::Ref<Localizer> TokensPriceText, DialogTitleText;
  engine::Ref<ImageTextController> TokensTextController;
  engine::Ref<ProgressBarController> progressBarController;
  engine::Ref<engine::Image> GadgetImage;
  std::vector<engine::Ref<sequencing::PloverSequence>> InitSequences;
};

}  // namespace game
