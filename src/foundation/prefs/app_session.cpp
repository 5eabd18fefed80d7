#include "foundation/prefs/app_session.h"

#include "foundation/events/common_events.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

using namespace engine;

namespace {

constexpr const char* kStartTime = "AppSession.StartTime";
constexpr const char* kSessionId = "AppSession.SessionId";
constexpr const char* kSessionRunningTime = "AppSession.session";
const TimeSpan kSessionResetPause = TimeSpan::Seconds(180);

}  // namespace

void AppSession::Init() {
  startTime_ = UserPrefs::GetDateTime(kStartTime, appTiming->UtcNow());
  pauseTime_ = UserPrefs::GetDateTime(AppTiming::PauseTimeKey, appTiming->UtcNow());
  sessionId_ = UserPrefs::GetInt(kSessionId);
  AfterInit();
}

void AppSession::OnAppResume() {
  if (appTiming->UtcNow() - pauseTime_ <= kSessionResetPause) return;
  CreateNewSession(pauseTime_);
  FireNewSessionEvent();
}

void AppSession::OnAppPause() {
  pauseTime_ = appTiming->UtcNow();
  UserPrefs::SetDateTime(kStartTime, startTime_);
  UserPrefs::SetDateTime(AppTiming::PauseTimeKey, pauseTime_);
}

void AppSession::CreateNewSession(DateTime toTime) {
  const DateTime now = appTiming->UtcNow();
  previousSessionDuration_ = toTime - startTime_;
  pauseDuration_ = now - pauseTime_;
  startTime_ = pauseTime_ = now;
  ++sessionId_;
  appTiming->ResetRunningTime(kSessionRunningTime, false);
  UserPrefs::SetDateTime(kStartTime, startTime_);
  UserPrefs::SetDateTime(AppTiming::PauseTimeKey, pauseTime_);
  UserPrefs::SetInt(kSessionId, sessionId_);
  UserPrefs::SaveDelayed();
}

void AppSession::ForceNewSession(bool fireEvent) {
  CreateNewSession(appTiming->UtcNow());
  if (fireEvent) FireNewSessionEvent();
}

void AppSession::FireNewSessionEvent() {
  eventBus->FireEvent(CommonEvents::NEW_SESSION, Value::Of(previousSessionDuration_));
}

void AppSession::ClearPrefs() {
  for (const char* key : {kStartTime, AppTiming::PauseTimeKey, kSessionId}) UserPrefs::Remove(key);
}

TimeSpan AppSession::CurrentSessionRunningDuration() const { return appTiming->GetRunningTime(kSessionRunningTime); }

void EventingAppSession::AfterInit() {
  if (appTiming->IsFirstStart()) AddNewSessionEvent({});
  AppSession::AfterInit();
}
void EventingAppSession::CreateNewSession(DateTime toTime) {
  AppSession::CreateNewSession(toTime);
  AddNewSessionEvent(PreviousSessionDuration());
}

}  // namespace game
