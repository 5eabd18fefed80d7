/*
 * Keeps in the preferences which download counts, which came before it and which app version they
 * belong to. Use puts a new one in front, TakeBack goes back a single step, and ClearOthers gives
 * up that step along with the other downloads. TakeOver fills the entries while there are none
 * yet.
 */
#include "data/config/downloaded_tables.h"

#include <filesystem>

#include "data/save/game_data_manager.h"
#include "engine/platform/system.h"
#include "engine/storage/files.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

namespace {

constexpr const char* kCurrent = "DataTable.Current";
constexpr const char* kEarlier = "DataTable.Earlier";
constexpr const char* kAppVersion = "DataTable.AppVersion";  // the version of the app that made the current tables
constexpr const char* kLastAppVersion = "AppTiming.LastAppVersion";
constexpr const char* kOldPlace = ".";

}  // namespace

std::string DownloadedTables::Folder(const std::string& name) {
  return engine::AppFolders().persistent + "/DataTable/" + (name == kOldPlace ? "" : name + "/");
}

std::string DownloadedTables::Current() {
  const bool isOurs = UserPrefs::GetString(kAppVersion) == engine::System::AppVersion();
  return isOurs ? UserPrefs::GetString(kCurrent) : "";
}

void DownloadedTables::Use(const std::string& name) {
  // Must come before kCurrent is overwritten. Current() instead of the raw entry leaves out a
  // download of another app version, so TakeBack can't revive it.
  UserPrefs::SetString(kEarlier, Current());
  UserPrefs::SetString(kCurrent, name);
  UserPrefs::SetString(kAppVersion, engine::System::AppVersion());
  UserPrefs::SetString(GameDataKey::FinishDown, "1");
  UserPrefs::Save();
}

void DownloadedTables::TakeBack() {
  UserPrefs::SetString(kCurrent, UserPrefs::GetString(kEarlier));
  UserPrefs::Remove(kEarlier);
  UserPrefs::SetString(GameDataKey::FinishDown, "0");
  UserPrefs::Save();
}

void DownloadedTables::ClearOthers() {
  const std::string current = Current();
  UserPrefs::Remove(kEarlier);
  std::error_code error;
  for (const auto& entry : std::filesystem::directory_iterator(Folder(kOldPlace), error)) {
    const std::string name = entry.path().filename().string();
    // A folder stays only if it bears the current name, a loose file only if the old place is
    // current. With "" current, nothing is kept.
    if (entry.is_directory(error) ? name != current : current != kOldPlace)
      std::filesystem::remove_all(entry.path(), error);
  }
}

void DownloadedTables::TakeOver() {
  // An entry already there wins, so the old flags can't displace a later download.
  if (UserPrefs::HasKey(kCurrent)) return;
  const std::string version = engine::System::AppVersion();
  const bool isOurs =
      UserPrefs::GetString(GameDataKey::FinishDown) == "1" && UserPrefs::GetString(kLastAppVersion) == version;
  UserPrefs::SetString(kCurrent, isOurs ? kOldPlace : "");
  UserPrefs::SetString(kAppVersion, version);
}

}  // namespace game
