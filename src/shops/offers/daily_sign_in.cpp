#include "shops/offers/daily_sign_in.h"

#include <algorithm>

#include "data/config/shop_tables.h"
#include "foundation/prefs/stored_time.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

using engine::DateTime;

namespace {

constexpr const char* kLastDayKey = "DailySignIn.lastDay";
constexpr const char* kTakenKey = "DailySignIn.taken";

bool IsNewDay() {
  const DateTime today = DateTime::Now().Date();
  const DateTime last = LoadTime(kLastDayKey).Date();
  // A traveller's clock goes back by up to a day, and he waits. One that was further ahead must not shut him out.
  if (last > today.AddDays(1)) StoreTime(kLastDayKey, today);
  return last < today;
}

}  // namespace

bool DailySignIn::IsDue() { return !SignInDataMgr::List().empty() && IsNewDay(); }

int DailySignIn::Taken() {
  const int days = int(SignInDataMgr::List().size()), taken = UserPrefs::GetInt(kTakenKey);
  if (days == 0 || taken <= 0) return 0;
  return IsDue() ? taken % days : (taken - 1) % days + 1;
}

const SignInData* DailySignIn::Take() {
  const auto days = SignInDataMgr::List();
  if (!IsDue()) return nullptr;
  const SignInData& day = days[size_t(Taken())];
  MarkToday();
  return &day;
}

void DailySignIn::MarkToday() {
  if (!IsNewDay()) return;
  UserPrefs::SetInt(kTakenKey, std::max(UserPrefs::GetInt(kTakenKey), 0) + 1);
  StoreTime(kLastDayKey, DateTime::Now().Date());
}

}  // namespace game
