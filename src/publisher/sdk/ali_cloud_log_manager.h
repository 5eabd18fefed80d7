#pragma once
#include "publisher/enums.h"

namespace game {

class AliCloudLogBase;

// Puts analytics records into the log service's envelopes, which say who sent them and when, and hands them to the SDK.
// The SDK queues and uploads them. Only SdkCenterManager calls it.
struct AliCloudLogManager {
  static void HandOverKeys();  // once the bridge is bound; nothing without keys in the settings
  static void SendEvent(AliCloudEvent event, const AliCloudLogBase& record);
  static void SendEvent2(AliCloudEvent2 event, const AliCloudLogBase& record);
};

}  // namespace game
