#include "progression/rewards/bounty_boxes_state.h"

#include "engine/drawing/camera.h"
#include "foundation/text/localization_manager.h"
#include "progression/rewards/bounty_boxes_ui_controller.h"
#include "progression/rewards/box_scenes.h"
#include "progression/rewards/boxes_manager.h"
#include "publisher/reward_video.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

BountyBoxesUIController& BountyBoxesState::Screen() const {
  return static_cast<BountyBoxesUIController&>(*uiController);
}

void BountyBoxesState::OnEnter(BaseGameState* previousState, const Value& data) {
  DrawHub(false);
  sceneController->StateCamera->SetEnabled(true);
  BaseGameState::OnEnter(previousState, data);
  Screen().Init(static_cast<BountyBoxesController&>(*sceneController));
  Main::Instance().ShowUIType(ShowUIType::box);
  ShowNext();
}

void BountyBoxesState::OnUnload() {
  unseen_.clear();
  DrawHub(true);
}

// The hub stays loaded below, but nothing of it can be seen.
void BountyBoxesState::DrawHub(bool draw) {
  if (const auto& hub = gameStateManager->StateOf(GameStates::Home).sceneController) hub->StateCamera->SetEnabled(draw);
}

void BountyBoxesState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      GoHome();
      return gameStateManager->StateOf(GameStates::Home).uiController->OnLoad();
    case GameAction::Shop:
      return GoToShop();
    case GameAction::Buy:
      return Buy(data.Or(BoxType::None));
    case GameAction::OpenRaccoonBox:
      Boxes().SetRaccoonBoxOpening();
      return Screen().RefreshPageInfo();
    case GameAction::Reward:
      return Show(Boxes().FinishRaccoonBoxOpen());
    case GameAction::WatchVideo:
      return PlayVideoFor(ADPositon::boxAtOnce, [] { return Boxes().FinishRaccoonBoxOpenByVideo(); });
    case GameAction::OpenBox:
      if (Boxes().CanPayOpenNow()) return Show(Boxes().FinishRaccoonBoxOpenByGems());
      return CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, L10n::GetText("common.tip.currency_limit"), 0);
    default:
      BaseGameState::OnAction(action, data);
  }
}

void BountyBoxesState::Buy(BoxType type) {
  if (type == BoxType::Raccoon) {
    Boxes().BuyRaccoonBox();
    Screen().RefreshPageInfo();
  } else if (type == BoxType::Premium) {
    auto box = Boxes().BuyPremiumBox();
    box ? Show(std::move(box)) : GoToShop();
  } else if (type == BoxType::Free && Boxes().CheckIsCanGetFreeBox()) {
    PlayVideoFor(ADPositon::boxFree, [] { return Boxes().RefreshRewardFree(); });
  }
}

void BountyBoxesState::OnActionWatchVideoPremiumBox() {
  PlayVideoFor(ADPositon::boxFree, [] { return Boxes().RefreshRewardPremium(); });
}

// The box is his also when he has left the screen by then.
void BountyBoxesState::PlayVideoFor(ADPositon placement, std::function<std::optional<OpenBoxData>()> open) {
  if (RewardVideo::HoldsBack(placement)) return;
  RewardVideo::Play(placement, Boxes(), [this, open = std::move(open)] { Show(open()); });
}

void BountyBoxesState::Show(std::optional<OpenBoxData> box) {
  if (!box || !gameStateManager->IsActive(*this)) return;
  unseen_.push_back(std::move(*box));
  if (gameStateManager->CurrentState == this) ShowNext();
}

void BountyBoxesState::ShowNext() {
  if (unseen_.empty()) return;
  OpenBoxData box = std::move(unseen_.front());
  unseen_.pop_front();
  sceneController->StateCamera->SetEnabled(false);
  ChangeState(GameStates::BoxesReward, Value::Of(std::move(box)));
}

void BountyBoxesState::GoHome() {
  Main::Instance().ShowUIType(ShowUIType::main);
  ChangeState(GameStates::Home);
}

void BountyBoxesState::GoToShop() {
  GoHome();
  ChangeState(GameStates::RZShopState);
}

}  // namespace game
