/*
 * Fills in a reminder from the caller's values and the stored sound setting, without scheduling
 * it.
 */
#include "foundation/social/reminder_plugin.h"

#include <algorithm>

#include "foundation/prefs/user_prefs.h"

namespace game {

using namespace engine;

Reminder ReminderPlugin::SetReminder(int id, std::string text, DateTime fireTime, bool forceDisableSound,
                                     std::vector<ReminderButton> buttons) {
  // A time already past, or 20 seconds ahead, becomes 60 seconds from now.
  const DateTime earliest = DateTime::UtcNow().AddSeconds(60);
  const bool sound = UserPrefs::GetBool(SoundEnabledPref, true) && !forceDisableSound;
  return {id, std::move(text), std::max(fireTime.ToUtc(), earliest), sound, std::move(buttons)};
}

}  // namespace game
