#pragma once
// Notifications that the device shows later by itself.
#include <string>
#include <vector>

#include "engine/platform/date_time.h"

namespace game {

struct ReminderButton {
  std::string Text, Action;
};

struct Reminder {
  int Id = 0;
  std::string Text;
  engine::DateTime FireTime;  // UTC, a minute from now at the earliest
  bool Sound = true;
  std::vector<ReminderButton> Buttons;  // two at most
};

class ReminderPlugin {
 public:
  static constexpr const char* SoundEnabledPref = "ReminderPlugin.SoundEnabled";  // the player's setting; on at first

  // What a phone would schedule. A desktop has no reminders.
  static Reminder SetReminder(int id, std::string text, engine::DateTime fireTime, bool forceDisableSound,
                              std::vector<ReminderButton> buttons = {});
  static void ClearAllReminders() {}
};

}  // namespace game
