/*
 * Asks once more before one of two games is given up, and puts the answer where the restore screen
 * can read it. The RestoreData passed in on entry is shared with RestoreState: its IsRestoreOld
 * decides the warning, the colours and what the Yes button means, and Answer writes the result
 * into the same object. The games themselves are not touched here.
 */
#include "system/account/restore_confirm_state.h"

#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "foundation/prefs/user_prefs.h"
#include "home/hub/intro_story_controller.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"
#include "shell/text/localizer.h"
#include "shell/text/text_settings.h"

namespace game {

CLASS(RestoreConfirmUIController).MustBind();
STATE_DATA(RestoreConfirm, RestoreData);

void RestoreConfirmState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  restoreData = data.Share<RestoreData>();
  // Without data a blank record stands in, so that Answer has something to write to. IsRestoreOld
  // is false then.
  if (!restoreData) restoreData = std::make_shared<RestoreData>();
  static_cast<RestoreConfirmUIController&>(*uiController).Init(restoreData->IsRestoreOld);
}

void RestoreConfirmState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      return Answer(RestoreConfirmResolutions::Back);
    case GameAction::No:
      // No and Back both end at the choice again, as RestoreState::OnEnter acts on Restore and
      // Discard only.
      return Answer(RestoreConfirmResolutions::No);
    case GameAction::RestoreOldGame:
      IntroStoryController::IntroWasSeen();  // he has played before
      UserPrefs::SaveDelayed();
      return Answer(RestoreConfirmResolutions::Restore);
    case GameAction::KeepCurrentGame:
      return Answer(RestoreConfirmResolutions::Discard);
    default:
      BaseGameState::OnAction(action, data);
  }
}

// The answer has to be written before the state changes, because RestoreState::OnEnter reads it on
// the way back.
void RestoreConfirmState::Answer(RestoreConfirmResolutions resolution) {
  restoreData->RestoreConfirmResolution = resolution;
  ChangeState(nullptr);
}

void RestoreConfirmUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("YesButton", YesButton)("NoButton", NoButton)("SkipButton", SkipButton)("WarningText", WarningText);
  f("YesButtonImage", YesButtonImage)("NoButtonImage", NoButtonImage)("YesTextSetting", YesTextSetting);
  f("NoTextSetting", NoTextSetting)("BlueButtonSprite", BlueButtonSprite)("GreenButtonSprite", GreenButtonSprite);
}

void RestoreConfirmUIController::Init(bool restoreOld) {
  NoButton->RegisterClick(*gameStateManager, GameAction::No);
  SkipButton->RegisterClick(*gameStateManager, GameAction::Close);
  // Yes repeats the action chosen on the restore screen, so OnAction need not look at
  // IsRestoreOld: RestoreOldGame ends as Restore, KeepCurrentGame as Discard.
  YesButton->RegisterClick(*gameStateManager, restoreOld ? GameAction::RestoreOldGame : GameAction::KeepCurrentGame);
  const auto paint = [this](engine::Image& image, TextSettingController& label, bool green) {
    image.SetSprite(green ? GreenButtonSprite : BlueButtonSprite);
    label.SetTextSetting(green ? "ButtonDarkGreen" : "ButtonDarkBlue");
  };
  // The buttons get opposite colours. With restoreOld true, Yes is green and No is blue; with
  // false they swap.
  paint(*YesButtonImage, *YesTextSetting, restoreOld);
  paint(*NoButtonImage, *NoTextSetting, !restoreOld);
  // The warning is about the game that would be lost, hence the "current" text when the old one is
  // restored.
  WarningText->Localize(restoreOld ? "settings.restore_warning_current" : "settings.restore_warning_old");
}

}  // namespace game
