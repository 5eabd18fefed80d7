#include "progression/rewards/free_box_unlock_manager.h"

#include "foundation/logging/assert.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

namespace {

constexpr const char* kNextUnlockTimeKey = "FreeBoxUnlockManager.NextUnlockTimeKey";
constexpr const char* kLastUnlockTimeKey = "FreeBoxUnlockManager.LastUnlockTimeKey";

// The earliest date stands for none.
std::optional<engine::DateTime> StoredTime(const char* key) {
  const engine::DateTime time = UserPrefs::GetDateTime(key);
  return time == engine::DateTime() ? std::nullopt : std::optional(time);
}

}  // namespace

void FreeBoxUnlockManager::Init() {
  LastUnlockTime = StoredTime(kLastUnlockTimeKey);
  NextUnlockTime = StoredTime(kNextUnlockTimeKey);
}

void FreeBoxUnlockManager::SetConfiguration(int minutesToReceive, int maxFreeBoxes) {
  UnlockDuration = engine::TimeSpan::Seconds(minutesToReceive * 60.0);
  MaxFreeBoxes = maxFreeBoxes;
}

void FreeBoxUnlockManager::Reset() {
  NextUnlockTime = LastUnlockTime = std::nullopt;
  UserPrefs::Remove(kNextUnlockTimeKey);
  UserPrefs::Remove(kLastUnlockTimeKey);
}

std::optional<engine::TimeSpan> FreeBoxUnlockManager::TimeUntilNextUnlock() const {
  if (!NextUnlockTime) return std::nullopt;
  return *NextUnlockTime - UtcNow();
}

bool FreeBoxUnlockManager::UnlockIfNeeded() {
  if (!CanUnlock()) return false;
  Unlock();
  return true;
}

void FreeBoxUnlockManager::Unlock() {
  if (!NextUnlockTime) throw InvalidOperationError("NextUnlockTime should not be null");
  const engine::DateTime time = *NextUnlockTime;
  LastUnlockTime = time;
  UserPrefs::SetDateTime(kLastUnlockTimeKey, time);
  OnUnlocked(time);
  SetNextUnlockTime(time + UnlockDuration);
}

void FreeBoxUnlockManager::UnlockNextAfterUnlockDuration() { SetNextUnlockTime(UtcNow() + UnlockDuration); }

void FreeBoxUnlockManager::SetNextUnlockTime(engine::DateTime time) {
  NextUnlockTime = time;
  UserPrefs::SetDateTime(kNextUnlockTimeKey, time);
  OnSetNextUnlockTime(time);
}

}  // namespace game
