#include "publisher/sdk/rz_sdk_manager.h"

#include "data/config/data_mgr.h"
#include "data/config/rz_file_manager.h"
#include "data/save/ab_test_manager.h"
#include "data/save/net_mgr.h"
#include "engine/platform/log.h"
#include "foundation/events/common_events.h"
#include "publisher/sdk/rz_sdk.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

void RZSDKManager::InitSdk() {
  RZSDK& sdk = RZSDK::Instance();
  sdk.Bind();
  PayManager.InitPayEvent();
  sdk.Listen("SetListener", {{this, &RZSDKManager::OnLoginSuccess},
                             {this, &RZSDKManager::OnLogoutSuccess},
                             {this, &RZSDKManager::OnLoginError}});
  sdk.Listen("setExitWindowListen", {SdkListener(this, &RZSDKManager::OnExitWindow)});
}

void RZSDKManager::Login() {
  loginAnswered_ = false;
  RZSDK::Instance().Call("showLogin");
}

void RZSDKManager::OnLoginSuccess(const std::string& answer) {
  if (loginAnswered_) return;  // the SDK has two messages for a success, and may send both
  std::string why = "no open_id";
  const auto info = ReadAnswer<RZSDKLoginSuccessInfo>(answer, &why);
  if (!info || info->open_id.empty()) return OnLoginError("a broken answer: " + why);  // it may hold the token
  loginAnswered_ = true;
  m_LoginInfo = *info;
  engine::Json withoutToken = engine::WriteRecord(m_LoginInfo);
  withoutToken.Remove("access_token");
  engine::LogWarning("RZSDK Login Success  result=" + withoutToken.Write());

  if (OnLoginSuccessCallBack) OnLoginSuccessCallBack();
  PayManager.InitPay(NetMgr::ServerId, m_LoginInfo);
  AdManager.InitAd(NetMgr::ServerId);
  RealNameManager.InitRealName();
  RZSDK::Instance().Listen("getABTestVersion", {SdkListener(this, &RZSDKManager::OnABTestVersionCallBack)});
}

void RZSDKManager::OnLoginError(const std::string& text) {
  engine::LogWarning("RZSDK Login Error result=" + text);
  Login();
}

void RZSDKManager::OnExitWindow(const std::string&) { Main::Instance().gameStateManager->OnBackPress(); }

template <class Record>
const Record* RZSDKManager::LastAnswer<Record>::Ask(const char* operation) {
  std::string answer = RZSDK::Instance().Call(operation).ToText();
  if (answer != text) {
    text = std::move(answer);
    std::string why;
    record = ReadAnswer<Record>(text, &why);
    if (!record) engine::LogWarning(std::string("RZSDK ") + operation + " has a broken answer: " + why);
  }
  return record ? &*record : nullptr;
}

const RZSDKUserCenterConfig* RZSDKManager::GetUserCenterConfig() { return config_.Ask("getConfigKeys"); }
const RZSDKPhoneMessages* RZSDKManager::GetPhoneMessages() { return phone_.Ask("getPhoneMessages"); }

void RZSDKManager::OnABTestVersionCallBack(const std::string& answer) {
  try {
    ABTestManager::Instance().InitAb(answer);
    DataMgr& tables = *Main::Instance().dataMgr;
    tables.DownFileFinishCallBack = {this, &RZSDKManager::FireFinishConfigDownCallback};
    RZFileManager::Instance().BeginTableDownload({&tables, &DataMgr::DownFileCallback});
  } catch (const std::exception& error) {
    engine::LogError(std::string("数据异常:") + error.what());
  }
}

void RZSDKManager::FireFinishConfigDownCallback() {
  engine::LogError("==FireFinishConfigDownCallback==" + std::to_string(CommonEvents::RZ_FILE_CONFIG_DOWN_FINISH));
  Main::Instance().eventBus->FireEvent(CommonEvents::RZ_FILE_CONFIG_DOWN_FINISH);
}

}  // namespace game
