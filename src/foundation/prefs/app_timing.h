#pragma once
// When the app was first started, updated, started, resumed and paused, and named counters of the time it has been
// running. The root makes one and initialises it at the start.
#include <map>
#include <string>

#include "engine/objects/object.h"
#include "engine/platform/date_time.h"

namespace game {

using RunningTimes = std::map<std::string, engine::TimeSpan>;  // by the counter's id

class RunningTimesStorage {
 public:
  explicit RunningTimesStorage(std::string prefKey) : prefKey_(std::move(prefKey)) {}
  RunningTimes LoadRunningTimes() const;
  void SaveRunningTimes(const RunningTimes& times, bool write) const;

 private:
  std::string prefKey_;
};

class AppTiming : public engine::Object {
 public:
  static constexpr const char* PauseTimeKey = "AppSession.PauseTime";  // the session reads it, too

  void Init(RunningTimesStorage storage = RunningTimesStorage("AppTiming.RunningTimes"));
  void ClearPrefs();
  void OnAppResume();
  void OnAppPause();

  // The device's clock, the same for a whole frame.
  engine::DateTime UtcNow();
  engine::DateTime Now();

  // Everything below needs Init.
  engine::DateTime FirstStartTime() const { return Inited().firstStart; }
  bool IsFirstStart() const { return Inited().isFirstStart; }  // for the whole run
  engine::DateTime AppUpdateTime() const { return Inited().appUpdate; }
  bool IsAppUpdate() const { return Inited().isAppUpdate; }  // another version than last time, or the first start
  engine::DateTime StartTime() const { return Inited().start; }
  engine::DateTime ResumeTime() const { return Inited().resume; }
  engine::DateTime PauseTime() const { return Inited().pause; }
  engine::TimeSpan ResumeDuration() { return UtcNow() - ResumeTime(); }
  engine::TimeSpan PauseDuration() const { return ResumeTime() - PauseTime(); }  // of the last pause
  engine::TimeSpan FirstStartRunningDuration() { return GetRunningTime("!firstStart"); }
  engine::TimeSpan AppUpdateRunningDuration() { return GetRunningTime("!appUpdate"); }
  engine::TimeSpan StartRunningDuration() { return GetRunningTime("!start"); }

  // How long the app has run since the counter's last reset. One that was never reset counts from the first start, or
  // stays at the given value.
  engine::TimeSpan GetRunningTime(const std::string& id);
  engine::TimeSpan GetRunningTime(const std::string& id, engine::TimeSpan fallback);
  engine::TimeSpan ResetRunningTime(const std::string& id, bool write) { return ResetRunningTime(id, {}, write); }
  engine::TimeSpan ResetRunningTime(const std::string& id, engine::TimeSpan time, bool write);  // the value before

 private:
  struct Times {
    engine::DateTime firstStart, appUpdate, start, resume, pause;
    bool isFirstStart = false, isAppUpdate = false;
  };
  const Times& Inited() const;
  void CheckAndHandleAppUpdate();
  void UpdateAllRunningTimes();
  engine::TimeSpan SinceUpdate() { return UtcNow() - runningTimesUpdate_; }

  int64_t cachedFrame_ = -1;
  engine::DateTime cachedUtc_;
  RunningTimesStorage storage_{""};
  RunningTimes runningTimes_;            // as of the last update
  engine::DateTime runningTimesUpdate_;  // moved on by a resume, so a pause doesn't count
  Times times_;
  bool inited_ = false;
};

}  // namespace game
