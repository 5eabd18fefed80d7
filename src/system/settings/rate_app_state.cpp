/*
 * Asks for a rating and keeps the outcome in the preferences. The controller turns its buttons
 * into actions, and the state answers them: rating and disliking each set a flag of their own
 * before closing, while later, close and back close without storing an answer. The static getters
 * read the stored values back and need no open dialog.
 */
#include "system/settings/rate_app_state.h"

#include "foundation/prefs/user_prefs.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"
#include "system/settings/links.h"

namespace game {

CLASS(RateAppUIController).MustBind();

bool RateAppState::HasRated() { return UserPrefs::GetBool(HasRatedKey); }
bool RateAppState::HasPressedDontLike() { return UserPrefs::GetBool(HasPressedDontLikeKey); }
int RateAppState::NumberOfShowed() { return UserPrefs::GetInt(NumberOfShowedKey); }

void RateAppState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  // Counted on entering, so a showing that is closed without an answer counts as well.
  UserPrefs::SetInt(NumberOfShowedKey, NumberOfShowed() + 1);
  UserPrefs::SaveDelayed();
}

void RateAppState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::RateNow:
      OpenUrl(Links::Get().Rating, true);
      // The flag records that the button was pressed, whether or not a rating followed.
      return CloseWith(HasRatedKey);
    case GameAction::DontLike:
      return CloseWith(HasPressedDontLikeKey);
    case GameAction::BackButton:
    case GameAction::Close:
    case GameAction::RateLater:
      return void(ChangeState(nullptr));
    default:
      BaseGameState::OnAction(action, data);
  }
}

// Only the flag of the given answer is touched. If the player dislikes the app at one showing and
// rates it at a later one, both flags are set.
void RateAppState::CloseWith(const char* answerKey) {
  UserPrefs::SetBool(answerKey, true);
  UserPrefs::SaveDelayed();
  ChangeState(nullptr);
}

void RateAppUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("ButtonRate", ButtonRate)("ButtonLater", ButtonLater)("ButtonDontLike", ButtonDontLike);
  f("ButtonClose", ButtonClose)("ButtonSkip", ButtonSkip);
}

void RateAppUIController::OnAwake() {
  UIController::OnAwake();
  ButtonRate->RegisterClick(*gameStateManager, GameAction::RateNow);
  ButtonLater->RegisterClick(*gameStateManager, GameAction::RateLater);
  ButtonDontLike->RegisterClick(*gameStateManager, GameAction::DontLike);
  ButtonClose->RegisterClick(*gameStateManager, GameAction::Close);
  // Skipping sends the same action as closing, so the state can't tell the two apart.
  ButtonSkip->RegisterClick(*gameStateManager, GameAction::Close);
}

}  // namespace game
