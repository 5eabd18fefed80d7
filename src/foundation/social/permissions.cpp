/*
 * Keeps a state and a count of remaining requests for each device permission, and stores both as
 * JSON in UserPrefs after a change. Init loads the records and puts what may still be asked for
 * into Request; CheckOrRequestPermission then moves it on through the plugin. Answers come back by
 * id through OnRequestedPermissionResult, either later from the device or, with the base plugin,
 * within the request itself. OnAppResume compares the kept states with the device's.
 */
#include "foundation/social/permissions.h"

#include <limits>

#include "engine/objects/per_root.h"
#include "foundation/logging/assert.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/util/simple_json_utils.h"

namespace game {

using namespace engine;
using enum PermissionState;

CLASS(PermissionPlugin).Call("_OnRequestedPermissionResult", &PermissionPlugin::OnRequestedPermissionResult);

namespace {

struct SharedPermissions {
  NativePermission microphone{"Microphone"};
  // The count still goes down with each request, but from the largest int.
  NativePermission camera{"Camera", std::numeric_limits<int>::max()};
};
PerRoot<SharedPermissions> shared;

}  // namespace

NativePermission::NativePermission(std::string id, int permissionRequestsLeft)
    : Id(std::move(id)), PermissionRequestsLeft(permissionRequestsLeft) {}
NativePermission& NativePermission::Microphone() { return shared->microphone; }
NativePermission& NativePermission::Camera() { return shared->camera; }

bool NativePermission::CanAskForPermission() const { return PermissionRequestsLeft > 0 && State != Granted; }
std::string NativePermission::PrefKey() const { return "PermissionManager.Permission." + Id; }

Json NativePermission::ToJson() const {
  return Json::Members{{"Id", Id}, {"PermissionState", int(State)}, {"PermissionRequestsLeft", PermissionRequestsLeft}};
}

void NativePermission::FillDataFromJson(const Json& node) {
  const std::string id = ScalarText(node["Id"]);
  Assert::IsTrue(id == Id, "Permission ids don't match! Id = {0}, json Id = {1}", Id, id);
  // The state is stored as its number, so reordering PermissionState would change the meaning of
  // saved records. A number outside Check to Denied is dropped before the cast and the current
  // state stays.
  int state = int(State);
  ParseNumber(ScalarText(node["PermissionState"]), state);
  if (state >= int(Check) && state <= int(Denied)) State = PermissionState(state);
  ParseNumber(ScalarText(node["PermissionRequestsLeft"]), PermissionRequestsLeft);
}

std::string NativePermission::ToText() const {
  return Format("[Permission: {0} = {1}, PermissionRequestsLeft = {2}]", Id, NameOf(State), PermissionRequestsLeft);
}

void PermissionManager::Init() {
  // Lets Init run again without the old entries tripping the duplicate check. The map holds plain
  // pointers, so the permissions must outlive their use here.
  permissionIds_.clear();
  for (NativePermission* permission : InitPermissions()) InitPermission(*permission);
}

void PermissionManager::InitPermission(NativePermission& permission) {
  const bool isNew = permissionIds_.emplace(permission.Id, &permission).second;
  Assert::IsTrue(isNew, "There are two permissions {0}", permission.Id);
  if (const Json stored = UserPrefs::GetJson(permission.PrefKey()); !stored.IsNull())
    permission.FillDataFromJson(stored);
  // A stored Denied with 1 request left becomes Request again; with 0 left it stays Denied. A
  // stored Granted is kept as well.
  if (!permission.CanAskForPermission()) return;
  permission.State = Request;
  SavePermission(permission);
}

void PermissionManager::SavePermission(const NativePermission& permission) {
  UserPrefs::SetJson(permission.PrefKey(), permission.ToJson());
  UserPrefs::SaveDelayed();
}

NativePermission& PermissionManager::CheckPermission(NativePermission& permission) {
  return permission.State == Check ? ForceCheckPermission(permission, true) : permission;
}

NativePermission& PermissionManager::ForceCheckPermission(NativePermission& permission, bool saveNewState) {
  const PermissionState state = permissionPlugin->CheckPermission(permission);
  // An unchanged state is not written again.
  if (state == permission.State) return permission;
  permission.State = state;
  if (saveNewState) SavePermission(permission);
  return permission;
}

NativePermission& PermissionManager::CheckOrRequestPermission(NativePermission& permission) {
  if (CheckPermission(permission).State != Request) return permission;
  if (permission.CanAskForPermission()) {
    // Opening the settings counts as a request too, but here it only sets Asking; OpenAppSettings
    // is a separate call. The base plugin answers inside RequestPermission, so the state is set
    // and saved once before it returns.
    permission.State = permission.ShouldOpenAppSettings() ? Asking : permissionPlugin->RequestPermission(permission);
    // Counted after the request and before the save below, which replaces the record that an
    // immediate answer wrote with the old count: 2 becomes 1.
    --permission.PermissionRequestsLeft;
  } else {
    permission.State = Denied;
  }
  SavePermission(permission);
  return permission;
}

bool PermissionManager::CheckPermissionGranted(NativePermission& permission) {
  return CheckPermission(permission).State == Granted;
}
bool PermissionManager::CheckOrRequestPermissionGranted(NativePermission& permission) {
  return CheckOrRequestPermission(permission).State == Granted;
}

void PermissionManager::OnRequestedPermissionResult(const std::string& result) {
  const Json answers = Json::Parse(result);
  // Each answer ends as Granted or Denied. An id that Init didn't register throws from the map's
  // at(); the answers before it are already applied and saved.
  for (auto& [id, granted] : answers.GetMembers()) {
    NativePermission& permission = GetPermissionById(id);
    permission.State = SimpleJsonUtils::IsTrue(granted) ? Granted : Denied;
    SavePermission(permission);
  }
}

bool PermissionManager::OpenAppSettings() { return permissionPlugin->OpenAppSettings(); }

void PermissionManager::OnAppResume() {
  for (NativePermission* permission : InitPermissions()) {
    const PermissionState before = permission->State;
    // Not saved yet, because the branches below may replace the device's answer. The check has
    // already overwritten State, which is why the old one was kept.
    const PermissionState now = ForceCheckPermission(*permission, false).State;
    if (now == before) continue;
    if (now == Request)
      permission->State = permissionPlugin->RequestPermission(*permission);
    else if (now == Denied)
      permission->State = before == Granted ? Denied : before;
    else
      Assert::State(now == Granted, "Unhandled permission state returned for permission: {0}", permission->ToText());
    SavePermission(*permission);
  }
}

void PermissionManager::ClearPrefs() {
  // Only the stored record goes. The object in memory keeps its state and count, and its next save
  // writes them back.
  UserPrefs::Remove(NativePermission::Microphone().PrefKey());
  UserPrefs::Remove(NativePermission::Camera().PrefKey());
}

PermissionState PermissionPlugin::RequestPermission(const NativePermission& permission) {
  // Takes the same path as a device's answer, for example {"Microphone":true}, so the permission
  // must have been registered by Init.
  permissionManager->OnRequestedPermissionResult(WriteQuotedJson(Json::Members{{permission.Id, true}}));
  return Granted;
}

void PermissionPlugin::OnRequestedPermissionResult(std::string result) {
  permissionManager->OnRequestedPermissionResult(result);
}

}  // namespace game
