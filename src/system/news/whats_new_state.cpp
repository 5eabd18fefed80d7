/*
 * Shows the news of a version once, by comparing the app's version with the one kept in the
 * preferences. Init must run before CanOpen or TryOpen, since it builds the version text and
 * compares it with the stored one. Entering the screen records the version as shown, and both ways
 * of closing it lead to the home screen.
 */
#include "system/news/whats_new_state.h"

#include "engine/interface/text.h"
#include "foundation/common/app_plugin.h"
#include "foundation/io/version.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/text/localization_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/build_store.h"
#include "shell/fc_eventing_app_session.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(WhatsNewUIController).MustBind();

namespace {
constexpr const char* PrefsKey = "WhatsNewState.ShownVersion";
}

void WhatsNewState::Init() {
  const Version version = VersionUtils::ParseMissingToZero(AppPlugin::AppVersion());
  // Whatever follows the minor number is dropped, so an update from 1.4.0 to 1.4.2 gives "1.4"
  // both times and doesn't bring the news up again.
  AppVersion = engine::Format("{0}.{1}", version.Major, version.Minor);
  AlreadyShown = CheckIfShown();
  if (Main::Instance().AppSession->IsFirstRun) MarkShown();  // a new player knows no older version
}

bool WhatsNewState::CheckIfShown() const { return UserPrefs::GetString(PrefsKey) == AppVersion; }

void WhatsNewState::MarkShown() {
  UserPrefs::SetString(PrefsKey, AppVersion);
  UserPrefs::Save();
  // The cached flag has to follow the stored text, because CanOpen reads only the flag.
  AlreadyShown = true;
}

bool WhatsNewState::CanOpen() const { return BuildStore::Group != StoreGroup::None && !AlreadyShown; }
bool WhatsNewState::TryOpen() { return CanOpen() && gameStateManager->ChangeStateDirect(this); }

void WhatsNewState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  MarkShown();
}

void WhatsNewState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::BackButton || action == GameAction::Close)
    ChangeState(GameStates::Home);
  else
    BaseGameState::OnAction(action, data);
}

void WhatsNewUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("ButtonClose", ButtonClose)("FirstItemTitleText", FirstItemTitleText)("FirstItemDescriptionText",
                                                                          FirstItemDescriptionText);
}

void WhatsNewUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  ButtonClose->RegisterClick(*gameStateManager, GameAction::Close);
  // Only Arabic gets other fit sizes; the rest keep those they were authored with.
  if (!L10n::IsArabicLanguage()) return;
  FirstItemTitleText->SetFitSizes(0, 50);
  FirstItemDescriptionText->SetFitSizes(0, 40);
}

}  // namespace game
