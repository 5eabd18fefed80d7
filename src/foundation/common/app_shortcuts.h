#pragma once
// The entries that a phone's home screen shows for the app.
#include <string>

#include "engine/objects/component.h"
#include "engine/text/json.h"

namespace game {

class AppShortcutManager;
class EventBus;

class AppShortcutPlugin : public engine::Component {
 public:
  engine::Ref<AppShortcutManager> appShortcutManager;
  virtual void SetAppShortcuts(const std::string& /*json*/) {}  // a desktop has none
  void OnAppShortcut(std::string shortcutId);                   // a message of the device side
};

// Unused in this edition.
class AppShortcutManager : public engine::Object {
 public:
  engine::Ref<EventBus> eventBus;
  engine::Ref<AppShortcutPlugin> appShortcutPlugin;
  void SetAppShortcuts(const engine::Json& shortcuts);
  void OnAppShortcut(const std::string& shortcutId);
};

}  // namespace game
