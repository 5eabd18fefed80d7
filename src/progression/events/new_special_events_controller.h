#pragma once
#include "engine/content/describe.h"

namespace game {

// Remembers events that began at a start of the app and that the player hasn't seen. This edition makes none. Unused in
// this edition.
struct NewSpecialEventsController {
  static constexpr const char* PrefsOnStartCreatedEvents = "NewSpecialEventsController.OnStartCreatedEvents";

  void SaveToPrefs() const;
  void LoadFromPrefs();
  void AddNewEvents(const std::vector<std::string>& ids);
  void RemoveExpiredEvents(const std::vector<std::string>& ids);  // each of them once
  bool AreThereNewEvents() const { return !OnStartCreatedEventSeIds.empty(); }
  void ClearNewEvents();

  std::vector<std::string> OnStartCreatedEventSeIds;
  DESCRIBE(OnStartCreatedEventSeIds)
};

}  // namespace game
