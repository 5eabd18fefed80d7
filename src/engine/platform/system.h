#pragma once
// The machine the game runs on: facts, and the few things it does for the game.
#include <cstdint>
#include <string>

#include "engine/content/enum_names.h"

namespace engine {

ENUM(NetworkReach, None, Carrier, LocalNetwork);

struct System {
  static const std::string& AppVersion();
  static const std::string& PackageId();
  static std::string DeviceId();  // made once for an installation, kept in the store
  static std::string DeviceModel();
  static std::string OsName();
  static int ProcessorCount();
  static int64_t MemoryTotal();  // bytes
  static int64_t MemoryUsed();   // by this process
  static NetworkReach Reach();
  static void SetReach(NetworkReach reach);  // for scripts that play a lost connection
  // http and https addresses only. Without a window the address is only logged.
  static void OpenUrl(const std::string& url);
  static void SetClipboard(const std::string& text);
  static std::string Clipboard();
  static void Vibrate();  // logged: desktops don't
};

}  // namespace engine
