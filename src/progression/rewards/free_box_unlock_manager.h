#pragma once
#include <optional>

#include "engine/objects/delegate.h"
#include "engine/platform/date_time.h"

namespace game {

// A timer for free boxes that come one after another; its times are UTC and outlive the app. The boxes of this edition
// are timed by BoxesManager instead. Unused in this edition.
class FreeBoxUnlockManager : public engine::Object {
 public:
  void Init();
  void SetConfiguration(int minutesToReceive, int maxFreeBoxes);
  void Reset();
  void OnUpdate() { UnlockIfNeeded(); }
  bool UnlockIfNeeded();
  void Unlock();  // throws when none is scheduled
  void UnlockNextAfterUnlockDuration();

  engine::DateTime UtcNow() const { return MockedUtcNow.value_or(engine::DateTime::UtcNow()); }
  bool CanUnlock() const { return NextUnlockTime && *NextUnlockTime <= UtcNow(); }
  std::optional<engine::TimeSpan> TimeUntilNextUnlock() const;

  std::optional<engine::DateTime> NextUnlockTime, LastUnlockTime;
  std::optional<engine::DateTime> MockedUtcNow;  // a test's clock
  engine::Event<engine::DateTime> OnUnlocked, OnSetNextUnlockTime;
  int MaxFreeBoxes = 0;
  engine::TimeSpan UnlockDuration;

 private:
  void SetNextUnlockTime(engine::DateTime time);
};

}  // namespace game
