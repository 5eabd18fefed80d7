#pragma once
#include <memory>
#include <string>

#include "shell/states/offseted_ui_controller.h"
#include "shell/states/popup_state.h"

namespace game {

class CurrencyUIController;
class GameActionButton;

ENUM(VideoOption, None, Video, NoVideo)

struct CurrencyAmountPair {
  std::string CurrencyId;
  int Amount = 0;
  DESCRIBE(CurrencyId, Amount)
};

struct ShopStateData {
  bool ScrollToTokens = false;
  bool ShowBoxesPanel = false;
  CurrencyAmountPair CurrencyAndAmount = {};     // what is missing
  engine::Ref<BaseGameState> AutoBuyState = {};  // where to go once that is bought
  engine::Value AutoBuyData = {};
  std::string ScorllToRZSpeicalOffer = "false";
  DESCRIBE(ScrollToTokens, ShowBoxesPanel, CurrencyAndAmount, ScorllToRZSpeicalOffer)
};

class ShopUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnUpdate() override;
  void PlayExit();

  // Called by its sequence.
  void ExitDialog();
  void TryToFocusOnTokens() { UiInited = true; }

  engine::Ref<CurrencyUIController> CurrencyUiController;
  engine::Event<bool> FreeBoxShowEvent;  // whether there is a video for the free box
  bool UiInited = false;

 private:
  static constexpr float kVideoCheckInterval = 3;  // seconds

  engine::Ref<GameActionButton> CloseButton, FreeBoxButton;
  engine::Ref<sequencing::PloverSequence> DialogSequence;
  bool ShowBoxesPanel = false;
  float TimeSinceBoxesVideoCheck = kVideoCheckInterval;
};

// The token shop. It sells nothing itself, and there is never a video for its free box.
class ShopState : public PopupState<ShopUIController> {
 public:
  static constexpr int kFreeBox = 1;  // the data of Box

  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnFreeBoxVideoShow(bool available) { FreeBoxVideoEvent = available ? VideoOption::Video : VideoOption::NoVideo; }

  std::shared_ptr<ShopStateData> stateData;
  VideoOption FreeBoxVideoEvent = VideoOption::None;

 private:
  void OpenFreeBox();
};

}  // namespace game
