/*
 * Wraps shortcut entries in a JSON object for the plugin, and passes a chosen shortcut's id back
 * through the manager to the event bus.
 */
#include "foundation/common/app_shortcuts.h"

#include "foundation/events/common_events.h"
#include "foundation/events/event_bus.h"
#include "foundation/logging/assert.h"

namespace game {

using namespace engine;

CLASS(AppShortcutPlugin).Call("_OnAppShortcut", &AppShortcutPlugin::OnAppShortcut);

// An empty id fails here, before the manager is used; appShortcutManager must be set by then.
void AppShortcutPlugin::OnAppShortcut(std::string shortcutId) {
  Assert::HasText(shortcutId, "shortcutId");
  appShortcutManager->OnAppShortcut(shortcutId);
}

void AppShortcutManager::SetAppShortcuts(const Json& shortcuts) {
  appShortcutPlugin->SetAppShortcuts(WriteQuotedJson(Json::Members{{"shortcuts", shortcuts}}));
}
void AppShortcutManager::OnAppShortcut(const std::string& shortcutId) {
  if (eventBus) eventBus->FireEvent(CommonEvents::APP_SHORTCUT, shortcutId);
}

}  // namespace game
