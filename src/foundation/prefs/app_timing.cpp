#include "foundation/prefs/app_timing.h"

#include "engine/objects/time.h"
#include "foundation/common/app_plugin.h"
#include "foundation/logging/assert.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/util/simple_json_utils.h"
#include "foundation/util/time_utils.h"

namespace game {

using namespace engine;

namespace {

constexpr const char* kFirstStartTime = "GameState.FirstStartDateTime";
constexpr const char* kFirstStartTicks = "AdManager.TimeSpentInApp";  // "!firstStart" in older versions
constexpr const char* kAppUpdateTime = "AppTiming.AppUpdateTime";
constexpr const char* kLastAppVersion = "AppTiming.LastAppVersion";
constexpr const char* kRunningTimes = "AppTiming.RunningTimes";

}  // namespace

RunningTimes RunningTimesStorage::LoadRunningTimes() const {
  RunningTimes times;
  const Json stored = UserPrefs::GetJson(prefKey_);
  for (const Json& counter : SimpleJsonUtils::EnsureJsonArray(stored)) {
    TimeSpan time;
    ParseNumber(ScalarText(counter["time"]), time.ticks);
    times[ScalarText(counter["id"])] = time;
  }
  return times;
}

void RunningTimesStorage::SaveRunningTimes(const RunningTimes& times, bool write) const {
  Json stored = Json::NewArray();
  for (auto& [id, time] : times) stored.Add(Json::Members{{"id", id}, {"time", time.ticks}});
  UserPrefs::SetJson(prefKey_, stored);
  if (write) UserPrefs::SaveDelayed();
}

DateTime AppTiming::UtcNow() {
  if (cachedFrame_ != Time::Frame()) {
    cachedFrame_ = Time::Frame();
    cachedUtc_ = DateTime::UtcNow();
  }
  return cachedUtc_;
}
DateTime AppTiming::Now() { return UtcNow().ToLocal(); }

const AppTiming::Times& AppTiming::Inited() const {
  Assert::State(inited_, "Not inited");
  return times_;
}

void AppTiming::Init(RunningTimesStorage storage) {
  Assert::State(!inited_, "Already inited");
  const DateTime now = UtcNow();
  times_.firstStart = UserPrefs::GetDateTime(kFirstStartTime);
  if (times_.firstStart == DateTime{}) {
    times_.firstStart = now;
    times_.isFirstStart = true;
    UserPrefs::SetDateTime(kFirstStartTime, now);
    UserPrefs::Save();
  }
  times_.appUpdate = UserPrefs::GetDateTime(kAppUpdateTime, now);
  times_.start = times_.resume = runningTimesUpdate_ = now;
  times_.pause = UserPrefs::GetDateTime(PauseTimeKey, now);
  storage_ = std::move(storage);
  runningTimes_ = storage_.LoadRunningTimes();
  inited_ = true;
  ResetRunningTime("!start", false);
  if (!runningTimes_.contains("!firstStart")) {
    ResetRunningTime("!firstStart", TimeSpan{UserPrefs::GetLong(kFirstStartTicks)}, false);
  }
  CheckAndHandleAppUpdate();
  UserPrefs::SaveDelayed();
}

void AppTiming::CheckAndHandleAppUpdate() {
  const std::string version = AppPlugin::AppVersion();
  if (UserPrefs::GetString(kLastAppVersion) == version) return;
  times_.appUpdate = UtcNow();
  times_.isAppUpdate = true;
  ResetRunningTime("!appUpdate", false);
  UserPrefs::SetDateTime(kAppUpdateTime, times_.appUpdate);
  UserPrefs::SetString(kLastAppVersion, version);
}

void AppTiming::ClearPrefs() {
  for (const char* key :
       {kFirstStartTime, kFirstStartTicks, kAppUpdateTime, kLastAppVersion, PauseTimeKey, kRunningTimes}) {
    UserPrefs::Remove(key);
  }
}

void AppTiming::OnAppResume() {
  cachedFrame_ = -1;  // the clock went on during the pause
  times_.resume = runningTimesUpdate_ = UtcNow();
}
void AppTiming::OnAppPause() {
  times_.pause = UtcNow();
  UserPrefs::SetDateTime(PauseTimeKey, times_.pause);
  UpdateAllRunningTimes();
  storage_.SaveRunningTimes(runningTimes_, true);
}

TimeSpan AppTiming::GetRunningTime(const std::string& id) {
  Inited();
  auto found = runningTimes_.find(id);
  if (found == runningTimes_.end()) found = runningTimes_.find("!firstStart");
  return AddSafely(found == runningTimes_.end() ? TimeSpan{} : found->second, SinceUpdate());
}
TimeSpan AppTiming::GetRunningTime(const std::string& id, TimeSpan fallback) {
  Inited();
  return runningTimes_.contains(id) ? GetRunningTime(id) : fallback;
}

TimeSpan AppTiming::ResetRunningTime(const std::string& id, TimeSpan time, bool write) {
  Inited();
  UpdateAllRunningTimes();
  const TimeSpan previous = GetRunningTime(id);
  runningTimes_[id] = time;
  storage_.SaveRunningTimes(runningTimes_, write);
  return previous;
}

void AppTiming::UpdateAllRunningTimes() {
  for (auto& [id, time] : runningTimes_) time = AddSafely(time, SinceUpdate());
  runningTimesUpdate_ = UtcNow();
}

}  // namespace game
