#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/objects/delegate.h"
#include "engine/objects/value.h"
#include "engine/platform/date_time.h"

namespace game {

class EventBus;

// The game's clock: what time it is, when a day is over, how long the player has played. Times are Unix seconds.
class RZTimeDateMgr : public engine::Object {
 public:
  // Server time is the device's at the login plus the seconds since: setting the clock meanwhile doesn't move it.
  static int GetNowTimeSpan(bool server);                       // the device's before the login
  static int GetServerTimeSpan();                               // 0 before the login
  static engine::DateTime GetNowTimeDate(bool isUtc);           // else in UTC+8
  static engine::DateTime GetTimeDateByStamp(int64_t seconds);  // local
  static int GetPassedTime(int time);                           // since local midnight
  static int GetPassedTodayTimeS();
  static std::string GetZeroPoint();               // what is left of the day: "07:30:00"
  static std::string Sec_to_hms(int64_t seconds);  // whole days are left out
  static std::string StrTimeFormat(int seconds);   // "3小时20分钟"

  // A range is two date-times: "2026/1/5 8:00-2026/2/1". They throw when it isn't.
  static bool StrTimeEnable(const std::string& range);  // now lies in it
  static bool StrTimeEnable(const std::string& range, int time);
  static int StrTimeSurplus(const std::string& range);  // seconds until its end

  static bool IsSameDate(int last, int current);  // in spite of its name: they lie on different days
  // The time lies in the same period of today as now. The periods' bounds are hours, the latest first.
  static bool TimeIsInArea(int time, const std::vector<int>& hours);

  void Init();  // once, with the record loaded
  void CheckSameDate(float = 0);
  void CheckOnlineTime(float = 0);
  void CheckSessionDuration(float = 0);
  void ResetSessionDurationTime() { _LastSessionDurationTime = GetServerTimeSpan(); }
  bool IsLoginSameDate() const { return IsSameDate(_AcrossDayTime, _ServerTime); }  // as IsSameDate: a different day
  int GetAcrossDayTime() const { return _AcrossDayTime; }
  int TotalOnlineTime() const { return _TotalOnlineTime; }

  engine::Ref<EventBus> eventBus;
  engine::Delegate<bool()> IsGameReady;  // no session time is reported before
  engine::Event<int> OnSessionDuration;  // seconds since the last report
  engine::Event<int> OnPaused;           // with the device's time
  engine::Event<int> OnResumed;          // likewise

 private:
  void BeginDay(int now);
  void OnAppPause(const engine::Value&);
  void OnAppResume(const engine::Value&);

  int _ServerTime = 0;     // at Init
  int _AcrossDayTime = 0;  // the last change of day; one that Init finds doesn't move it
  int _LastCheckTime = 0, _TotalOnlineTime = 0, _LastSessionDurationTime = 0;
  double countedUntil_ = 0;  // of the engine's time, for the time played
  bool paused_ = false;
};

}  // namespace game
