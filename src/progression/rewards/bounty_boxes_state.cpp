#include "progression/rewards/bounty_boxes_state.h"

#include "engine/drawing/camera.h"
#include "foundation/text/localization_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "progression/rewards/bounty_boxes_ui_controller.h"
#include "progression/rewards/box_scenes.h"
#include "publisher/reward_video.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

namespace {
BoxesManager& Boxes() { return *Main::Instance().boxesManager; }
}  // namespace

BountyBoxesUIController& BountyBoxesState::Screen() const {
  return static_cast<BountyBoxesUIController&>(*uiController);
}

void BountyBoxesState::OnEnter(BaseGameState* previousState, const Value& data) {
  DrawHub(false);
  sceneController->StateCamera->SetEnabled(true);
  BaseGameState::OnEnter(previousState, data);
  Screen().Init(static_cast<BountyBoxesController&>(*sceneController));
  Main::Instance().ShowUIType(ShowUIType::box);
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
      return Open(Boxes().FinishRaccoonBoxOpen());
    case GameAction::WatchVideo:
      return RewardVideo::Play(ADPositon::boxAtOnce, Screen(), [this] { Open(Boxes().FinishRaccoonBoxOpenByVideo()); });
    case GameAction::OpenBox:
      if (Boxes().CanPayOpenNow()) return Open(Boxes().FinishRaccoonBoxOpenByGems());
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
    const auto box = Boxes().BuyPremiumBox();
    box ? Open(box) : GoToShop();
  } else if (type == BoxType::Free && Boxes().CheckIsCanGetFreeBox()) {
    RewardVideo::Play(ADPositon::boxFree, Screen(), [this] { Open(Boxes().RefreshRewardFree()); });
  }
}

void BountyBoxesState::OnActionWatchVideoPremiumBox() {
  RewardVideo::Play(ADPositon::boxFree, Screen(), [this] { Open(Boxes().RefreshRewardPremium()); });
}

void BountyBoxesState::Open(const std::optional<OpenBoxData>& box) {
  if (!box) return;
  // However it was opened: the guide would wait for ever for a box that gems or a video have opened.
  if (box->BoxType == BoxType::Raccoon) Main::Instance().viVivorGuideMgr->CheckMissionFinish(GuideMissionType::OpenBox);
  sceneController->StateCamera->SetEnabled(false);
  ChangeState(GameStates::BoxesReward, Value::Of(OpenBoxData(*box)));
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
