#pragma once
#include "foundation/threading/singleton.h"

namespace game {

class DebugSettings;
class EmailPlugin;
class FCAppPlugin;

// Knows the objects that have a tab on the debug panels, keeps the open panels up to date, and mails the logs.
class DebugSettingsController : public Singleton<DebugSettingsController> {
 public:
  void AddDebuggableObject(engine::Object* object) { InsertDebuggableObject(GlobalDebuggableObjects.size(), object); }
  void InsertDebuggableObject(size_t index, engine::Object* object);  // each is listed once
  void RemoveDebuggableObject(engine::Object* object);                // open panels keep its tab

  // A copy of the template, with the first panel in it filled. A tracked one also gets the objects that come later.
  DebugSettings& CreateDebugMenu(std::string_view templatePath, engine::SceneObject& parent, bool track);
  void Track(DebugSettings& panel);

  void SendLogs(bool forException);
  static std::vector<std::string> GetLogPaths(size_t count);  // the newest first

  bool ShowDebugSetting = false;  // the debug layer gets its panels
  std::string LogsRecipientEmail;
  engine::Ref<FCAppPlugin> fcAppPlugin;  // a build that can send mail sets these two
  engine::Ref<EmailPlugin> emailPlugin;

 private:
  std::vector<engine::AnyRef> GlobalDebuggableObjects;
  std::vector<engine::Ref<DebugSettings>> ActiveDebugSettings;
};

}  // namespace game
