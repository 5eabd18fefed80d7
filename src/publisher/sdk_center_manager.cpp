#include "publisher/sdk_center_manager.h"

#include "engine/objects/world.h"
#include "foundation/threading/timer_manager.h"

namespace game {

void SdkCenterManager::Login() {
  engine::Unbuilt("the publisher's login");
  TimerManager::Instance().DoFrame(2, {this, &SdkCenterManager::LoginDone}, 1);
}
void SdkCenterManager::ReportAliCloudEvent(AliCloudEvent, const AliCloudLogBase&) { engine::Unbuilt("analytics"); }
void SdkCenterManager::ReportSdkEvent177(LorvekSdkEvent, const LorvekSdkLoginState&) {
  engine::Unbuilt("the SDK's events");
}
void SdkCenterManager::ReportAliCloudEvent2(AliCloudEvent2, const AliCloudLogBase&) { engine::Unbuilt("analytics"); }
void SdkCenterManager::ReportSdkEvent(LorvekSdkEvent, const LorvekSdkCustomizeEventBaseInfo&) {
  engine::Unbuilt("the SDK's events");
}

}  // namespace game
