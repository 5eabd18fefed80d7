#include "progression/rewards/bemobi_reward_state.h"

#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/text/format.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(BemobiRewardUIController).MustBind();

void BemobiRewardState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  Screen().Init(data.As<int>() ? float(*data.As<int>()) : 0, false);
}

void BemobiRewardState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::BackButton || action == GameAction::Close) GoBack();
}

void BemobiRewardUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("ClaimButton", ClaimButton)("CloseButton", CloseButton)("TimeTillRewardText", TimeTillRewardText);
  f("FreeRewardTextObject", FreeRewardTextObject)("GetFreeRewardTextObject", GetFreeRewardTextObject);
  f("TimerObject", TimerObject);
}

void BemobiRewardUIController::Init(float timeLeft, bool fromShop) {
  ClaimButton->RegisterClick(*gameStateManager, GameAction::Claim);
  CloseButton->RegisterClick(*gameStateManager, GameAction::Close);
  CloseButton->Node().SetActive(!fromShop);
  FreeRewardTextObject->SetActive(!fromShop);
  GetFreeRewardTextObject->SetActive(fromShop);
  TimeLeft = timeLeft;
  RefreshUI(TimeLeft <= 0);
  RefreshTime();
}

void BemobiRewardUIController::OnUpdate() {
  OffsetedUIController::OnUpdate();
  if (TimeLeft <= 0) return;
  TimeLeft -= engine::Time::Delta();
  if (TimeLeft <= 0)
    RefreshUI(true);
  else if (CurrentDisplayedTime - TimeLeft >= 1)
    RefreshTime();
}

void BemobiRewardUIController::RefreshUI(bool available) {
  ClaimButton->Node().SetActive(available);
  TimerObject->SetActive(!available);
}

void BemobiRewardUIController::RefreshTime() {
  CurrentDisplayedTime = TimeLeft;
  const int seconds = int(TimeLeft);
  TimeTillRewardText->SetText(
      TimeLeft < 0 ? "00:00" : engine::Format("{0:D2}:{1:D2}:{2:D2}", seconds / 3600, seconds / 60 % 60, seconds % 60));
}

}  // namespace game
