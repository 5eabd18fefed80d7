#pragma once
// What the app knows of itself and its device, and the few things it asks of it. Everything is answered on this side;
// only messages come from the other one, as events on the bus.
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/objects/component.h"

namespace game {

class EventBus;

class AppPlugin : public engine::Component {
 public:
  static std::string Uid();  // of the device; the same at every start
  static std::string LegacyUid() { return {}; }
  static std::string Platform() { return "Android-devel"; }
  static std::string AppId();
  static std::string AppToken();  // random, made at the first start
  static std::string AppVersion();
  static std::string LibraryVersion() { return "20.0"; }
  static std::string PromoLibraryVersion() { return "1.2"; }
  static std::string UserAgentName() { return AppId() + "/" + AppVersion(); }
  static std::string LanguageCode() { return "zh"; }
  static std::string CountryCode() { return "SI"; }
  static std::string AppStoreId() { return "local-build"; }
  static std::string AdvertisingId() { return {}; }
  static std::string InternalStoragePath();
  static std::string ServerBaseUrl();
  static bool IsDevelServerEnabled();
  static void SetDevelServerEnabled(bool enabled);

  static bool IsLanOrWiFiNetworkAvailable();
  static bool IsNetworkAvailable();
  static bool IsDeviceCameraPresent() { return true; }
  static bool IsAppInstalled(std::string_view /*appId*/) { return false; }
  static bool OpenApp(std::string_view /*appId*/) { return true; }
  static void ResolveAndOpenUrl(const std::string& address);
  static void ShowNativeHtml(std::string_view what);  // one page of ours, whatever was asked for
  static void Quit();
  static void DispatchException(std::string_view message, std::string_view stackTrace);  // ends the app
  static bool IsSystemRateThisAppDialogRequired() { return false; }

  // Bytes of the program's own memory.
  static int64_t NativeHeapSize();
  static int64_t NativeHeapAllocatedSize();
  static int64_t NativeHeapFreeSize();

  // Moments and wishes that a phone's host would act on. A desktop has no splash, sleep timer or settings page of its
  // own.
  static void GoToBackground() {}
  static void AfterStartUpSceneLoad() {}
  static void AfterMainSceneLoad() {}
  static void AfterResume() {}
  static void AfterFirstRoomSceneLoad() {}
  static void ResetSleepIdleTimer() {}
  static void ToggleNativeLogging(bool) {}
  static void ShowNativeSettings() {}
  static void OpenSystemRateThisAppDialog() {}
  static void HideSplashScreen() {}
  static void SetSplashScreenProgress(float) {}
  static void SetSplashScreenProgressText(std::string_view) {}

  engine::Ref<EventBus> eventBus;  // messages before it is set are dropped

  // Messages of the device side.
  void OnAppActivation(std::string payload);
  void NativeDialogCancelled(std::string);
  void WVInterCancelled(std::string);
};

}  // namespace game
