#include "publisher/sdk_center_manager.h"

#include "engine/world.h"

namespace game {

void SdkCenterManager::Login() { engine::Unbuilt("the publisher's login"); }
void SdkCenterManager::ReportAliCloudEvent2(AliCloudEvent2, const AliCloudLogBase&) { engine::Unbuilt("analytics"); }
void SdkCenterManager::ReportSdkEvent(LorvekSdkEvent, const LorvekSdkCustomizeEventBaseInfo&) { engine::Unbuilt("the SDK's events"); }

}  // namespace game
