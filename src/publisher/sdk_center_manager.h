#pragma once
#include <string>

#include "foundation/threading/singleton.h"
#include "publisher/enums.h"

namespace game {

struct AliCloudLogBase;
struct LorvekSdkCustomizeEventBaseInfo;
struct LorvekSdkLoginState;

// The game's one way to the publisher's SDK.
class SdkCenterManager : public Singleton<SdkCenterManager> {
 public:
  std::string OpenId() const { return {}; }  // the player's, once logged in
  bool IsActivity() const { return false; }  // the SDK runs and the player is logged in
  std::string AppId() const { return {}; }
  std::string GetVersionNumber() const { return {}; }
  int GetPlatformId() const { return 1; }

  void InitSdk() {}
  void Login();  // the answer comes in a later frame
  engine::Event<> OnLoginSuccessCallBack;
  engine::Event<int, const std::string&> OnLoginErrorCallBack;  // code, message

  bool IsNotchScreen() const { return false; }
  void ReportAliCloudEvent(AliCloudEvent event, const AliCloudLogBase& record);
  void ReportAliCloudEvent2(AliCloudEvent2 event, const AliCloudLogBase& record);
  void ReportSdkEvent(LorvekSdkEvent event, const LorvekSdkCustomizeEventBaseInfo& payload);
  void ReportSdkEvent177(LorvekSdkEvent event, const LorvekSdkLoginState& progress);

 private:
  void LoginDone(float) { OnLoginSuccessCallBack(); }
};

}  // namespace game
