/*
 * Answers questions about the app and device from the system layer and stored preferences, and
 * turns messages that arrive by name into events on the bus. The static methods need no instance;
 * the message handlers do, since they use its eventBus.
 */
#include "foundation/common/app_plugin.h"

#include <malloc.h>

#include "engine/objects/world.h"
#include "engine/platform/system.h"
#include "engine/storage/digest.h"
#include "engine/storage/files.h"
#include "foundation/events/common_events.h"
#include "foundation/events/event_bus.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/util/unique_id_converter.h"

namespace game {

using namespace engine;

// The texts are the names under which messages arrive, so they must stay as the sender spells
// them, whatever the methods are called.
CLASS(AppPlugin)
    .Call("_OnAppActivation", &AppPlugin::OnAppActivation)
    .Call("_NativeDialogCancelled", &AppPlugin::NativeDialogCancelled)
    .Call("_WVInterCancelled", &AppPlugin::WVInterCancelled);

namespace {

// The stored token is found by this key: under another key AppToken would find nothing and make a
// new token.
constexpr const char* kAppToken = "AppPlugin.AppToken";
constexpr const char* kDevelServerEnabled = "AppPlugin.DevelServerEnabled";
constexpr const char* kProductionServer = "https://backend.rufo.example/";
constexpr const char* kDevelopmentServer = "https://devel.rufo.example/";
constexpr const char* kMakersPage = "https://www.rufo.example/";

}  // namespace

std::string AppPlugin::Uid() { return "CLIENT_EDITOR_" + UniqueIdConverter::Udid2Uid(System::DeviceId()); }
std::string AppPlugin::AppId() { return System::PackageId(); }
std::string AppPlugin::AppVersion() { return System::AppVersion(); }
std::string AppPlugin::InternalStoragePath() { return AppFolders().persistent; }

// Creates the token on first use and reads it back from the preferences each time, so it lasts as
// long as they do.
std::string AppPlugin::AppToken() {
  if (!UserPrefs::HasKey(kAppToken)) UserPrefs::SetString(kAppToken, NewGuid());
  return UserPrefs::GetString(kAppToken);
}

// The setting is read at each call, so a switch applies from the next request for the address; one
// already handed out does not change.
std::string AppPlugin::ServerBaseUrl() { return IsDevelServerEnabled() ? kDevelopmentServer : kProductionServer; }
bool AppPlugin::IsDevelServerEnabled() { return UserPrefs::GetBool(kDevelServerEnabled); }
void AppPlugin::SetDevelServerEnabled(bool enabled) { UserPrefs::SetBool(kDevelServerEnabled, enabled); }

// True only for a local network, whereas IsNetworkAvailable accepts every kind of reach but None.
bool AppPlugin::IsLanOrWiFiNetworkAvailable() { return System::Reach() == NetworkReach::LocalNetwork; }
bool AppPlugin::IsNetworkAvailable() { return System::Reach() != NetworkReach::None; }
void AppPlugin::ResolveAndOpenUrl(const std::string& address) { System::OpenUrl(address); }
void AppPlugin::ShowNativeHtml(std::string_view) { System::OpenUrl(kMakersPage); }

void AppPlugin::Quit() { World::Instance().Quit(); }
void AppPlugin::DispatchException(std::string_view, std::string_view) { Quit(); }

int64_t AppPlugin::NativeHeapSize() { return int64_t(mallinfo2().uordblks); }
// Memory from the growing heap and memory mapped in separate blocks are reported apart, so both
// are added: 1000 and 500 bytes give 1500.
int64_t AppPlugin::NativeHeapAllocatedSize() { return int64_t(mallinfo2().arena + mallinfo2().hblkhd); }
int64_t AppPlugin::NativeHeapFreeSize() { return int64_t(mallinfo2().fordblks); }

// Only this handler passes its payload on; the two below ignore theirs and fire a bare event.
void AppPlugin::OnAppActivation(std::string payload) {
  if (eventBus) eventBus->FireEvent(CommonEvents::APP_ACTIVATION, payload);
}
void AppPlugin::NativeDialogCancelled(std::string) {
  if (eventBus) eventBus->FireEvent(CommonEvents::NATIVE_DIALOG_CANCEL);
}
void AppPlugin::WVInterCancelled(std::string) {
  if (eventBus) eventBus->FireEvent(CommonEvents::OnInterstitialCancelled);
}

}  // namespace game
