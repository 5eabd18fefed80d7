/*
 * Keeps one ordered list of debuggable objects, copies it into the panels, and mails recent log
 * files. An insertion passes the whole list to each tracked panel that still exists, while an
 * untracked panel gets it once, at its creation. SendLogs gathers the attachments and device
 * details, then uses one of two plugins, depending on whether an exception is being reported.
 */
#include "system/debug/debug_settings_controller.h"

#include <algorithm>

#include "engine/content/resources.h"
#include "engine/platform/system.h"
#include "engine/text/format.h"
#include "foundation/common/email_plugin.h"
#include "foundation/logging/file_logger.h"
#include "shell/fc_app_plugin.h"
#include "system/debug/debug_settings.h"

namespace game {

void DebugSettingsController::InsertDebuggableObject(size_t index, engine::Object* object) {
  if (!object) return;
  auto& all = GlobalDebuggableObjects;
  // An object that is already listed keeps its place, whatever index is asked for. An index past
  // the end is cut to the size, so 9 in a list of three appends.
  if (std::ranges::count(all, object, &engine::AnyRef::Get) == 0)
    all.emplace(all.begin() + long(std::min(index, all.size())), object);
  for (auto& panel : ActiveDebugSettings)
    if (panel) panel->Repopulate(all);
}

void DebugSettingsController::RemoveDebuggableObject(engine::Object* object) {
  std::erase_if(GlobalDebuggableObjects, [object](const engine::AnyRef& listed) { return listed.Get() == object; });
}

DebugSettings& DebugSettingsController::CreateDebugMenu(std::string_view templatePath, engine::SceneObject& parent,
                                                        bool track) {
  const engine::Ref<engine::SceneObject> original = engine::Resources::Load<engine::SceneObject>(templatePath);
  DebugSettings& panel = *engine::Instantiate(*original, &parent).GetBelow<DebugSettings>();
  if (track)
    Track(panel);
  else
    panel.Repopulate(GlobalDebuggableObjects);
  return panel;
}

void DebugSettingsController::Track(DebugSettings& panel) {
  // References to panels that are gone are dropped here, which keeps the list from growing as
  // panels come and go.
  std::erase_if(ActiveDebugSettings, [](const engine::Ref<DebugSettings>& known) { return !known; });
  ActiveDebugSettings.push_back(panel);
  panel.Repopulate(GlobalDebuggableObjects);
}

std::vector<std::string> DebugSettingsController::GetLogPaths(size_t count) {
  const std::vector<std::string> paths = FileLogger::LogPaths();
  // The newest path stands last, so the copy runs backwards: of five files, a count of 3 gives the
  // fifth, fourth and third. The minimum stops it at the first file.
  return {paths.rbegin(), paths.rbegin() + long(std::min(count, paths.size()))};
}

void DebugSettingsController::SendLogs(bool forException) {
  // Both routes need emailPlugin, even the one for exceptions, which sends through fcAppPlugin.
  if (LogsRecipientEmail.empty() || !emailPlugin || !emailPlugin->CanSendEmail()) return;
  // The paths are taken before the restart, so a file that Start opens can't use up one of the
  // three places.
  const std::vector<std::string> attachments = GetLogPaths(3);
  FileLogger::Stop();  // flushes the present file
  FileLogger::Start();
  const std::string platform = AppPlugin::Platform(), version = AppPlugin::AppVersion();
  const std::string subject = engine::Format("(FC) Log: {0}\n AppBuild: {1}\n\n", platform, version);
  const std::string body = engine::Format(
      "Platform: {0}\nAppBuild: {1}\nDevice/OS: {2}/{3}\nUiD: {4}\n\n"
      "Please tell us what you did before the problem occured!",
      platform, version, engine::System::DeviceModel(), engine::System::OsName(), AppPlugin::Uid());
  if (!forException)
    emailPlugin->StartSendingLogsViaEmail(LogsRecipientEmail, subject, body, attachments);
  else if (fcAppPlugin)
    fcAppPlugin->SendEmailWithLatestException(LogsRecipientEmail, subject, body, attachments);
}

}  // namespace game
