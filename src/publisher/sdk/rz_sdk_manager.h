#pragma once
#include <optional>
#include <string>

#include "publisher/sdk/rz_sdk_ad_manager.h"
#include "publisher/sdk/rz_sdk_pay_manager.h"
#include "publisher/sdk/rz_sdk_real_name_manager.h"
#include "publisher/sdk/sdk_answers.h"

namespace game {

// The publisher's SDK behind its facade, SdkCenterManager, which owns it. It sees the login through, asking again until
// one succeeds, and then starts payment, ads and real-name verification.
class RZSDKManager : public engine::Object {
 public:
  void InitSdk();
  void Login();

  // Null when the SDK gives none. They are asked for every analytics record, so an unchanged answer is read only once.
  const RZSDKUserCenterConfig* GetUserCenterConfig();
  const RZSDKPhoneMessages* GetPhoneMessages();

  // The SDK's answer after each login: the player's A/B group. It starts the search for newer tables.
  void OnABTestVersionCallBack(const std::string& answer);

  engine::Delegate<void()> OnLoginSuccessCallBack;
  RZSDKLoginSuccessInfo m_LoginInfo;  // empty before the login
  RZSDKAdManager AdManager;
  RZSDKPayManager PayManager;
  RZSDKRealNameManager RealNameManager;

 private:
  template <class Record>
  struct LastAnswer {
    const Record* Ask(const char* operation);
    std::string text;
    std::optional<Record> record;
  };

  void OnLoginSuccess(const std::string& answer);
  void OnLoginError(const std::string& text);
  void OnLogoutSuccess(const std::string&) { Login(); }
  void OnExitWindow(const std::string&);
  void FireFinishConfigDownCallback();

  bool loginAnswered_ = false;  // with a success, since the login was last shown
  LastAnswer<RZSDKUserCenterConfig> config_;
  LastAnswer<RZSDKPhoneMessages> phone_;
};

}  // namespace game
