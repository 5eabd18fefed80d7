#include "progression/rewards/probability_info_state.h"

#include "engine/platform/log.h"
#include "engine/text/format.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"
#include "shell/text/clickable_text.h"
#include "shell/text/localizer.h"

namespace game {

CLASS(ProbabilityInfoUIController).MustBind();
STATE_DATA(ProbabilityInfo, ProbabilityInfoData);

void ProbabilityInfoState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  if (auto given = data.Share<ProbabilityInfoData>()) data_ = std::move(given);  // it stays when a popup closes above
  if (data_) return Screen().Init(data_->Type);
  engine::LogError("Data should be passed to state.");
  GoBack();
}

void ProbabilityInfoState::OnUnload() { data_ = nullptr; }

void ProbabilityInfoState::OnAction(GameAction action, const Value& data) {
  const auto info = data_;
  if (action == GameAction::OpenUrl) return OpenUrl(info->Url, true);
  if (action != GameAction::BackButton && action != GameAction::Close && action != GameAction::Ok)
    return BaseGameState::OnAction(action, data);
  if (!info->NextState) return GoBack();
  gameStateManager->CloseAndChangeState(info->NextState.Get(), info->NextStateData);
}

void ProbabilityInfoUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("ButtonClose", ButtonClose)("ButtonSkip", ButtonSkip)("ButtonOk", ButtonOk)("TextLinkButton", TextLinkButton);
  f("TextLocalizer", TextLocalizer)("LinkColor", LinkColor);
}

void ProbabilityInfoUIController::OnAwake() {
  ButtonClose->RegisterClick(*gameStateManager, GameAction::Close);
  ButtonSkip->RegisterClick(*gameStateManager, GameAction::Close);
  ButtonOk->RegisterClick(*gameStateManager, GameAction::Ok);
  TextLinkButton->RegisterClick(*gameStateManager, GameAction::OpenUrl);
}

void ProbabilityInfoUIController::Init(ProbabilityInfoType type) {
  std::string color = "#";
  for (float part : {LinkColor.r, LinkColor.g, LinkColor.b, LinkColor.a})
    color += engine::Format("{0:X2}", int(part * 255 + 0.5f));
  TextLocalizer->Localize(type == ProbabilityInfoType::Boxes ? "boxes.screen_title" : "watch_video.probabilities",
                          color);
  TextLinkButton->SetIndex();
}

}  // namespace game
