#pragma once
// What the player lets the app use of the device, with the number of times it may still ask.
#include <map>
#include <string>
#include <vector>

#include "engine/objects/component.h"
#include "engine/text/json.h"
#include "foundation/common/enums.h"

namespace game {

class PermissionPlugin;

// Unused in this edition.
class NativePermission {
 public:
  explicit NativePermission(std::string id, int permissionRequestsLeft = 2);
  virtual ~NativePermission() = default;
  static NativePermission& Microphone();
  static NativePermission& Camera();  // may be asked for without end

  virtual bool CanAskForPermission() const;
  virtual bool ShouldOpenAppSettings() const { return false; }  // in place of a request
  std::string PrefKey() const;
  engine::Json ToJson() const;
  void FillDataFromJson(const engine::Json& node);
  std::string ToText() const;

  const std::string Id;
  PermissionState State = PermissionState::Check;
  int PermissionRequestsLeft;
};

// The app derives from it and names the permissions that it manages. The owner sets the plugin, then calls Init. Unused
// in this edition.
class PermissionManager : public engine::Object {
 public:
  virtual std::vector<NativePermission*> InitPermissions() const = 0;

  void Init();  // whatever isn't granted may be requested again at each start, while requests are left
  NativePermission& CheckPermission(NativePermission& permission);  // asks the device only the first time
  NativePermission& ForceCheckPermission(NativePermission& permission, bool saveNewState);
  NativePermission& CheckOrRequestPermission(NativePermission& permission);
  bool CheckPermissionGranted(NativePermission& permission);
  bool CheckOrRequestPermissionGranted(NativePermission& permission);
  void OnRequestedPermissionResult(const std::string& result);  // { "Camera": true }
  NativePermission& GetPermissionById(const std::string& id) const { return *permissionIds_.at(id); }
  bool OpenAppSettings();
  void OnAppResume();  // the player may have changed them meanwhile
  static void ClearPrefs();

  engine::Ref<PermissionPlugin> permissionPlugin;

 private:
  void InitPermission(NativePermission& permission);
  static void SavePermission(const NativePermission& permission);
  std::map<std::string, NativePermission*> permissionIds_;
};

// The device's side. A desktop grants everything at once. Unused in this edition.
class PermissionPlugin : public engine::Component {
 public:
  virtual PermissionState CheckPermission(const NativePermission&) { return PermissionState::Granted; }
  virtual PermissionState RequestPermission(const NativePermission& permission);
  virtual bool OpenAppSettings() { return true; }
  void OnRequestedPermissionResult(std::string result);  // a message of the device side

  engine::Ref<PermissionManager> permissionManager;
};

}  // namespace game
