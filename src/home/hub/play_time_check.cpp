#include "home/hub/play_time_check.h"

#include <array>

#include "data/save/rz_time_date_mgr.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"

namespace game {

namespace {

using TimeOfDay = std::array<int, 3>;  // hours, minutes, seconds

TimeOfDay ParseTime(const std::string& text, TimeOfDay fallback) {
  TimeOfDay time{};
  char more = 0;
  return std::sscanf(text.c_str(), "%2d:%2d:%2d%c", &time[0], &time[1], &time[2], &more) == 3 ? time : fallback;
}

void Report(LimitTime limit) {
  SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::indulge_time, AliCloudLimitTimeLog(limit));
}

}  // namespace

bool PlayTimeCheck::IsAllowed(engine::DateTime now, const std::string& start, const std::string& end) {
  const TimeOfDay time{now.Hour(), now.Minute(), now.Second()};
  return ParseTime(start, {8, 0, 0}) <= time && time <= ParseTime(end, {22, 0, 0});
}

void PlayTimeCheck::Run() {
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  if (!sdk.isShowIDCardView()) return;
  sdk.showIDCardView();
  if (sdk.isVerified() && !IsAllowed(RZTimeDateMgr::GetNowTimeDate(false), sdk.start_time(), sdk.end_time()))
    Report(LimitTime::LimitTime_1);
  Report(sdk.day_type() == 1 ? LimitTime::LimitTime_2 : LimitTime::LimitTime_3);
}

}  // namespace game
