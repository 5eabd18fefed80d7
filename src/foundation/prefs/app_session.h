#pragma once
// Divides the app's use into sessions: one ends when the app comes back from a pause of more than three minutes. The
// next one's begin is event -3, with how long the previous one lasted.
#include "foundation/events/event_bus.h"
#include "foundation/prefs/app_timing.h"

namespace game {

class AppSession : public engine::Object {
 public:
  engine::Ref<EventBus> eventBus;  // both set by the owner before Init
  engine::Ref<AppTiming> appTiming;

  void Init();
  void OnAppResume();
  void OnAppPause();
  void ForceNewSession(bool fireEvent);
  void ClearPrefs();

  int SessionId() const { return sessionId_; }  // 0 for the first
  bool IsFirstSession() const { return sessionId_ == 0; }
  engine::DateTime StartTime() const { return startTime_; }
  engine::DateTime PauseTime() const { return pauseTime_; }
  engine::TimeSpan PauseDuration() const { return pauseDuration_; }  // what ended the previous session
  engine::TimeSpan PreviousSessionDuration() const { return previousSessionDuration_; }  // up to its last pause
  engine::TimeSpan CurrentSessionRunningDuration() const;

 protected:
  virtual void AfterInit() { OnAppResume(); }
  virtual void CreateNewSession(engine::DateTime toTime);

 private:
  void FireNewSessionEvent();
  engine::DateTime startTime_, pauseTime_;
  engine::TimeSpan pauseDuration_, previousSessionDuration_;
  int sessionId_ = 0;
};

// Tells its derived class of every new session, the very first one included.
class EventingAppSession : public AppSession {
 protected:
  virtual void AddNewSessionEvent(engine::TimeSpan /*previousSessionDuration*/) {}
  void AfterInit() override;
  void CreateNewSession(engine::DateTime toTime) override;
};

}  // namespace game
