#include "foundation/prefs/stored_time.h"

#include "engine/text/format.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

using engine::DateTime;

namespace {
constexpr const char* kForm = "MM/dd/yyyy HH:mm:ss";
}  // namespace

DateTime LoadTime(std::string_view key) {
  DateTime time;
  return engine::ParseDate(UserPrefs::GetString(key), kForm, time) ? time : DateTime();
}

void StoreTime(std::string_view key, DateTime time) { UserPrefs::SetString(key, engine::FormatValue(time, kForm)); }

bool KeepWait(DateTime& end, DateTime latest) {
  if (end <= latest) return false;
  end = latest;
  return true;
}

void KeepWait(std::string_view key, DateTime& end, DateTime latest) {
  if (!KeepWait(end, latest)) return;
  StoreTime(key, end);
  UserPrefs::SaveDelayed();
}

}  // namespace game
