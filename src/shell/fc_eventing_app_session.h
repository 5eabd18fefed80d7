#pragma once
#include "foundation/prefs/app_session.h"

namespace game {

// The game's session, which marks once a day that the player was here. The root makes it and never starts it: in this
// edition the session id stays 0.
class FCEventingAppSession : public EventingAppSession {
 public:
  void Init();
  void SendNewSessionUserData();
  engine::TimeSpan TimeSinceLastPause() const { return engine::DateTime::UtcNow() - PauseTime(); }

  engine::DateTime LastSessionEventSentAt;
  bool IsFirstRun = false;

 protected:
  void AfterInit() override;
  void AddNewSessionEvent(engine::TimeSpan previousSessionDuration) override;
  void CreateNewSession(engine::DateTime toTime) override;
};

}  // namespace game
