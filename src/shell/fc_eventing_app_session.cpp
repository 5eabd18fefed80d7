/*
 * Keeps in the preferences when the player was last marked as present, and renews that mark when a
 * session begins. Init reads the stored time before the base class starts, as AfterInit and
 * SendNewSessionUserData compare against it.
 */
#include "shell/fc_eventing_app_session.h"

#include "foundation/prefs/user_prefs.h"

namespace game {

namespace {
constexpr const char *LastSessionEventSentAtKey = "LastSessionEventSentAt",
                     *NewSessionEventSentKey = "NewSessionEventSent";
}

void FCEventingAppSession::Init() {
  LastSessionEventSentAt = UserPrefs::GetDateTime(LastSessionEventSentAtKey);
  EventingAppSession::Init();
}

void FCEventingAppSession::AfterInit() {
  // True, also the default, means that no event was added yet; adding one stores false.
  IsFirstRun = UserPrefs::GetBool(NewSessionEventSentKey, true);
  if (LastSessionEventSentAt != engine::DateTime()) {
    IsFirstRun = false;
  } else if (IsFirstRun) {
    AddNewSessionEvent({});
    UserPrefs::SetBool(NewSessionEventSentKey, false);
  }
  OnAppResume();
}

void FCEventingAppSession::AddNewSessionEvent(engine::TimeSpan duration) {
  EventingAppSession::AddNewSessionEvent(duration);
  if (duration == engine::TimeSpan()) SendNewSessionUserData();
}

void FCEventingAppSession::CreateNewSession(engine::DateTime toTime) {
  EventingAppSession::CreateNewSession(toTime);
  SendNewSessionUserData();
}

void FCEventingAppSession::SendNewSessionUserData() {
  const engine::DateTime now = engine::DateTime::UtcNow();
  // Only whole days count: 23 hours after the last mark nothing is written, after 25 it is.
  if ((now - LastSessionEventSentAt).Days() < 1) return;
  LastSessionEventSentAt = now;
  UserPrefs::SetDateTime(LastSessionEventSentAtKey, now);
  UserPrefs::SaveDelayed();
}

}  // namespace game
