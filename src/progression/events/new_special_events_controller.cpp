#include "progression/events/new_special_events_controller.h"

#include "progression/stored_record.h"

namespace game {

void NewSpecialEventsController::SaveToPrefs() const {
  UserPrefs::SetString(PrefsOnStartCreatedEvents, engine::RecordText(*this));
}

void NewSpecialEventsController::LoadFromPrefs() {
  ReadRecordText(UserPrefs::GetString(PrefsOnStartCreatedEvents), *this);
}

void NewSpecialEventsController::AddNewEvents(const std::vector<std::string>& ids) {
  OnStartCreatedEventSeIds.insert(OnStartCreatedEventSeIds.end(), ids.begin(), ids.end());
}

void NewSpecialEventsController::RemoveExpiredEvents(const std::vector<std::string>& ids) {
  for (const std::string& id : ids)
    if (auto found = std::ranges::find(OnStartCreatedEventSeIds, id); found != OnStartCreatedEventSeIds.end())
      OnStartCreatedEventSeIds.erase(found);
}

void NewSpecialEventsController::ClearNewEvents() {
  OnStartCreatedEventSeIds.clear();
  SaveToPrefs();
}

}  // namespace game
