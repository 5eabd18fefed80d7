#include "data/save/rz_time_date_mgr.h"

#include <algorithm>
#include <climits>
#include <stdexcept>

#include "data/save/net_mgr.h"
#include "engine/objects/time.h"
#include "engine/text/format.h"
#include "foundation/events/common_events.h"
#include "foundation/events/event_bus.h"
#include "foundation/threading/timer_manager.h"

namespace game {

using engine::DateTime;
using engine::Format;

namespace {

constexpr float _CheckOnlineRate = 60, _CheckSameDateRate = 60, _CheckSessionDurationRate = 30;  // seconds
constexpr int _DaySecond = 86400;

DateTime UtcDate(int64_t seconds) {
  return {DateTime::kUnixEpoch + seconds * DateTime::kTicksPerSecond, engine::DateKind::Utc};
}

// The record stores times in 32 bits: from 2038 on they stand still.
int StampOf(int64_t utcTicks) {
  return int(std::clamp<int64_t>((utcTicks - DateTime::kUnixEpoch) / DateTime::kTicksPerSecond, INT_MIN, INT_MAX));
}

// Start and end of a range text.
std::pair<int, int> DateRange(const std::string& range) {
  size_t dash = range.find('-'), end = range.find('-', dash + 1);
  DateTime from, to;
  if (dash == std::string::npos || !engine::ParseDate(range.substr(0, dash), from) ||
      !engine::ParseDate(range.substr(dash + 1, end - dash - 1), to)) {
    throw std::invalid_argument("\"" + range + "\" is no range of two dates");
  }
  return {StampOf(from.ToUtc().ticks), StampOf(to.ToUtc().ticks)};
}

}  // namespace

int RZTimeDateMgr::GetNowTimeSpan(bool server) {
  const int serverTime = server ? GetServerTimeSpan() : 0;
  return serverTime != 0 ? serverTime : StampOf(DateTime::UtcNow().ticks);
}

int RZTimeDateMgr::GetServerTimeSpan() {
  const NetMgr& net = NetMgr::Instance();
  return net.m_body ? StampOf(net.ServerTimeBase + engine::Clock::Current().SteadyTicks()) : 0;
}

DateTime RZTimeDateMgr::GetNowTimeDate(bool isUtc) {
  DateTime now = UtcDate(GetNowTimeSpan(false));
  return isUtc ? now : now.AddSeconds(8 * 3600);
}

DateTime RZTimeDateMgr::GetTimeDateByStamp(int64_t seconds) { return UtcDate(seconds).ToLocal(); }

int RZTimeDateMgr::GetPassedTime(int time) {
  DateTime local = GetTimeDateByStamp(time);
  return local.Hour() * 3600 + local.Minute() * 60 + local.Second();
}

int RZTimeDateMgr::GetPassedTodayTimeS() { return GetPassedTime(GetServerTimeSpan()); }

std::string RZTimeDateMgr::GetZeroPoint() {
  int passed = GetPassedTodayTimeS();
  return Sec_to_hms(passed == 0 ? 0 : _DaySecond - passed);
}

std::string RZTimeDateMgr::Sec_to_hms(int64_t seconds) {
  seconds = std::max<int64_t>(seconds, 0);
  return Format("{0:D2}:{1:D2}:{2:D2}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}

std::string RZTimeDateMgr::StrTimeFormat(int n) {
  if (n <= 60) return Format("{0}秒", n);
  if (n <= 3600) return Format("{0}分钟{1}秒", n / 60, n % 60);
  if (n <= _DaySecond) return Format("{0}小时{1}分钟", n / 3600, n / 60 % 60);
  return Format("{0}天", n / _DaySecond);
}

bool RZTimeDateMgr::StrTimeEnable(const std::string& range) { return StrTimeEnable(range, GetServerTimeSpan()); }

bool RZTimeDateMgr::StrTimeEnable(const std::string& range, int time) {
  auto [start, end] = DateRange(range);
  return start <= time && time < end;
}

int RZTimeDateMgr::StrTimeSurplus(const std::string& range) { return DateRange(range).second - GetServerTimeSpan(); }

// More seconds lie between them than have passed today. Exactly at midnight only what came before is another day.
bool RZTimeDateMgr::IsSameDate(int last, int current) {
  return std::abs(int64_t(current) - last) > GetPassedTime(current);
}

bool RZTimeDateMgr::TimeIsInArea(int time, const std::vector<int>& hours) {
  const int now = GetServerTimeSpan();
  const int midnight = now - GetPassedTime(now);
  auto periodOf = [&](int moment) {
    size_t period = 0;
    for (size_t i = 0; i < hours.size(); ++i)
      if (moment - midnight < hours[i] * 3600) period = i;
    return period;
  };
  return time >= midnight && periodOf(time) == periodOf(now);
}

void RZTimeDateMgr::Init() {
  NetMgr& net = NetMgr::Instance();
  LoginBody& record = *net.m_body;
  _TotalOnlineTime = record.totalOnlineTime;
  const int now = GetServerTimeSpan();
  _ServerTime = _LastCheckTime = now;
  _AcrossDayTime = record.acrossDayTime != 0 ? record.acrossDayTime : now;
  _LastSessionDurationTime = net.LoginTimeDate;
  countedUntil_ = engine::Time::UnscaledSeconds();

  if (record.acrossDayTime == 0)  // the first day isn't counted
    net.SaveToServer(UpdateType::AcrossDayTime, now);
  else if (IsSameDate(record.acrossDayTime, now))
    BeginDay(now);

  TimerManager& timers = TimerManager::Instance();
  timers.DoTimer(_CheckSameDateRate, {this, &RZTimeDateMgr::CheckSameDate}, 0);
  timers.DoTimer(_CheckOnlineRate, {this, &RZTimeDateMgr::CheckOnlineTime}, 0);
  timers.DoTimer(_CheckSessionDurationRate, {this, &RZTimeDateMgr::CheckSessionDuration}, 0);
  eventBus->AddListener(CommonEvents::APP_PAUSE, {this, &RZTimeDateMgr::OnAppPause});
  eventBus->AddListener(CommonEvents::APP_RESUME, {this, &RZTimeDateMgr::OnAppResume});
}

void RZTimeDateMgr::BeginDay(int now) {
  NetMgr& net = NetMgr::Instance();
  net.m_body->acrossDayTime = now;
  net.m_body->firstEnterEndless = 0;
  net.SaveToServer(UpdateType::activityDay, net.m_body->activityDay + 1);
}

void RZTimeDateMgr::CheckSameDate(float) {
  int now = GetServerTimeSpan();
  if (!IsSameDate(std::exchange(_LastCheckTime, now), now)) return;
  _AcrossDayTime = now;
  BeginDay(now);
  eventBus->FireEvent(CommonEvents::RZ_SAME_DATE);
}

// By the frames that ran, so neither a moved clock nor time in the background counts as played.
void RZTimeDateMgr::CheckOnlineTime(float) {
  int seconds = int(engine::Time::UnscaledSeconds() - countedUntil_);
  if (paused_ || seconds <= 0) return;
  countedUntil_ += seconds;
  _TotalOnlineTime += seconds;
  NetMgr::Instance().SaveToServer(UpdateType::TotalOnlineTime, _TotalOnlineTime);
}

void RZTimeDateMgr::CheckSessionDuration(float) {
  int now = GetServerTimeSpan();
  if (_LastSessionDurationTime >= now || !IsGameReady()) return;
  int seconds = std::min(now - _LastSessionDurationTime, int(_CheckSessionDurationRate));
  OnSessionDuration(seconds);
  _LastSessionDurationTime = now;
}

void RZTimeDateMgr::OnAppPause(const engine::Value&) {
  CheckSessionDuration();
  CheckOnlineTime();
  paused_ = true;
  OnPaused(GetNowTimeSpan(false));
}

void RZTimeDateMgr::OnAppResume(const engine::Value&) {
  ResetSessionDurationTime();
  countedUntil_ = engine::Time::UnscaledSeconds();
  paused_ = false;
  OnResumed(GetNowTimeSpan(false));
}

}  // namespace game
