#include "publisher/sdk_center_manager.h"

#include "data/save/app_const.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"
#include "data/save/rz_time_date_mgr.h"
#include "engine/platform/http.h"
#include "engine/platform/log.h"
#include "foundation/events/common_events.h"
#include "foundation/text/localization_manager.h"
#include "publisher/log_records.h"
#include "publisher/sdk/ali_cloud_log_manager.h"
#include "publisher/sdk/publisher_settings.h"
#include "publisher/sdk/rz_sdk.h"
#include "publisher/sdk/rz_sdk_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/overlays/create_show_msg_manager.h"

namespace game {

using engine::LogWarning;

namespace {

void CustomizeEvent(LorvekSdkEvent event, engine::Json payload) {
  LogWarning(std::string("RZSDK CustomizeEvent: evtId=") + engine::NameOf(event));
  payload.Set("event_id", int(event));
  const std::string json = payload.Write();
  RZSDK::Instance().Call("customizeEvent", {int(event), json});
  LogWarning("RZSDK CustomizeEvent Success: json=" + json);
}

// What tells of the player goes over an encrypted connection, unless it stays on this machine.
bool IsPrivate(std::string_view address) {
  if (address.find('@') != std::string_view::npos) return false;  // http://localhost:1@host leads to that host
  for (std::string_view here : {"http://localhost", "http://127.0.0.1"})
    if (address.starts_with(here) &&
        (address.size() == here.size() || std::string_view(":/").find(address[here.size()]) != std::string_view::npos))
      return true;
  return address.starts_with("https://");
}

void Say(const char* textKey) { CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, L10n::GetText(textKey), 0); }

void Refuse(const AdCallbacks& callbacks, const char* textKey) {
  Say(textKey);
  callbacks.Tell(false);
}

}  // namespace

SdkCenterManager::SdkCenterManager() : m_Rz(std::make_unique<RZSDKManager>()) {}
SdkCenterManager::~SdkCenterManager() = default;

// --- login ---

void SdkCenterManager::InitSdk() {
  if (std::exchange(IsInit, true)) return;
  LogWarning("SDK: Init SDK");
  m_Rz->InitSdk();
  m_Rz->OnLoginSuccessCallBack = {this, &SdkCenterManager::OnLoginSuccess};
  AliCloudLogManager::HandOverKeys();
}

void SdkCenterManager::Login() {
  LogWarning("SDK: Start Login");
  if (!IsLogined && !std::exchange(_islogining, true)) m_Rz->Login();
}

void SdkCenterManager::Logout() { RZSDK::Instance().Call("logout"); }

void SdkCenterManager::OnLoginSuccess() {
  LogWarning("SDK: Login Success");
  const bool isFirst = !std::exchange(IsLogined, true);
  _islogining = false;
  OnLoginSuccessCallBack();
  if (!isFirst) return;
  EventBus& bus = *Main::Instance().eventBus;
  bus.AddListener(CommonEvents::APP_PAUSE, {this, &SdkCenterManager::OnAppPause});
  bus.AddListener(CommonEvents::APP_RESUME, {this, &SdkCenterManager::OnAppResume});
}

void SdkCenterManager::OnLoginError(int code, const std::string& message) {
  LogWarning("SDK: Login Error message=" + message);
  _islogining = false;
  OnLoginErrorCallBack(code, message);
}

bool SdkCenterManager::CheckLogin() const {
  if (!IsActivity()) Say("sdk.no_login");
  return IsActivity();
}

// --- who plays, and on what ---

std::string SdkCenterManager::OpenId() const { return m_Rz->m_LoginInfo.open_id; }
int SdkCenterManager::AccountType() const { return m_Rz->m_LoginInfo.account_type; }

const RZSDKUserCenterConfig* SdkCenterManager::GetUserCenterConfig() {
  return IsActivity() ? m_Rz->GetUserCenterConfig() : nullptr;
}

std::string SdkCenterManager::AppId() {
  const RZSDKUserCenterConfig* config = m_Rz->GetUserCenterConfig();
  return config ? config->app_id : "";
}

std::string SdkCenterManager::PlatformId() {
  const RZSDKUserCenterConfig* config = m_Rz->GetUserCenterConfig();
  return config ? config->platform_id : "";
}

std::string SdkCenterManager::GetVersionNumber() {
  const RZSDKPhoneMessages* phone = m_Rz->GetPhoneMessages();
  return phone ? phone->android_version_name : "";
}

int SdkCenterManager::GetPlatformId() {
  if (IsActivity() && !m_PlatformId) {
    const RZSDKPhoneMessages* phone = m_Rz->GetPhoneMessages();
    m_PlatformId = phone ? phone->platform_id : 1;
  }
  return m_PlatformId.value_or(1);
}

const RZSDKPhoneNotchInfo* SdkCenterManager::Notch() {
  if (NotchScreenInfo) return NotchScreenInfo.get();
  const std::string answer = RZSDK::Instance().Call("getPhoneNotchInfo").ToText();
  if (auto notch = ReadAnswer<RZSDKPhoneNotchInfo>(answer))
    NotchScreenInfo = std::make_unique<RZSDKPhoneNotchInfo>(*notch);
  return NotchScreenInfo.get();
}

bool SdkCenterManager::IsNotchScreen() {
  const RZSDKPhoneNotchInfo* notch = Notch();
  return notch && notch->is_notch_screen;
}

engine::Vec2 SdkCenterManager::GetNotchScreenSize() {
  const RZSDKPhoneNotchInfo* notch = IsActivity() ? Notch() : nullptr;
  return notch ? engine::Vec2(notch->notch_width, notch->notch_height) : engine::Vec2(0);
}

// --- analytics ---

void SdkCenterManager::ReportAliCloudEvent(AliCloudEvent event, const AliCloudLogBase& record) {
  if (IsActivity()) AliCloudLogManager::SendEvent(event, record);
}

void SdkCenterManager::ReportAliCloudEvent2(AliCloudEvent2 event, const AliCloudLogBase& record) {
  if (IsActivity()) AliCloudLogManager::SendEvent2(event, record);
}

void SdkCenterManager::ReportClick(AliCloudClickEvent click) {
  ReportAliCloudEvent2(AliCloudEvent2::user_event, AliCloudLogClick(click));
}

void SdkCenterManager::ReportSdkEvent(LorvekSdkEvent event, const LorvekSdkCustomizeEventBaseInfo& payload) {
  if (IsActivity()) CustomizeEvent(event, payload.fields);
}

void SdkCenterManager::ReportSdkEvent177(LorvekSdkEvent event, const LorvekSdkLoginState& progress) {
  CustomizeEvent(event, progress.fields);
}

void SdkCenterManager::OnAppPause(const engine::Value&) {
  if (NetMgr::Instance().IsLogin) ReportSdkLogoutEvent();
}

void SdkCenterManager::OnAppResume(const engine::Value&) { SdkUiVisitManager::Instance().Reset(); }

// A player who leaves the app may not come back, so every pause counts as a logout.
void SdkCenterManager::ReportSdkLogoutEvent() {
  SdkUiVisitManager::Instance().UpdateCurrentUiTime();
  const PublisherSettings& settings = PublisherSettings::Get();
  const std::string& server = AppConst::Get().IsRelease ? settings.ReportRelease : settings.ReportTest;
  const RZSDKUserCenterConfig* config = GetUserCenterConfig();
  if (!config || !IsPrivate(server) || settings.SigningKey.empty()) return;

  const std::string appId = config->app_id;
  const std::string time = std::to_string(RZTimeDateMgr::GetNowTimeSpan(true));
  engine::Device& device = engine::Device::Current();
  const engine::Value signature = device.Call(device.New(settings.SigningPlugin, {}), "GetSignature",
                                              {appId + time, settings.SigningKey, "HmacSHA1"});
  const NetMgr::Headers headers = {
      {"x-pxlw1-sign", signature.ToText()}, {"x-pxlw1-timestamp", time}, {"x-pxlw1-appId", appId}};
  for (const auto& [name, value] : headers)
    LogWarning("RZSDK Http Header K=" + name + "  V=" + (name == "x-pxlw1-sign" ? "(left out)" : value));
  const engine::Json body = engine::Json::Items{LorvekSdkLogoutInfo(*config).fields};
  NetMgr::Instance().PostHttp(server + "/v2/logs/common/" + engine::EncodeSegment(appId) + "/roleLogout", body.Write(),
                              headers);
}

// --- ads ---

void SdkCenterManager::ShowAd(EmRZSDKAdType type, const std::string& placement, Callback success, Callback failure) {
  const AdCallbacks callbacks{std::move(success), std::move(failure)};
  if (!AppConst::Get().IsAd) return callbacks.Tell(true);
  if (GameDataManager::Instance().HttpError) return Refuse(callbacks, "ad.no_network");
  const bool isVideo = type == EmRZSDKAdType::video;  // the player asked for it; other ads come by themselves
  if (isVideo ? !CheckLogin() : !IsActivity()) return callbacks.Tell(false);
  if (isVideo && CheckIsHaveViedoCache()) ReportClick(AliCloudClickEvent::look_adv_video);
  if (m_Rz->AdManager.ShowAd(type, placement, callbacks)) return;
  isVideo ? Refuse(callbacks, "ad.not_ready") : callbacks.Tell(false);
}

bool SdkCenterManager::CheckIsHaveViedoCache() const { return !AppConst::Get().IsAd || m_Rz->AdManager.ViedoCache(); }

void SdkCenterManager::LeaveVideo() { m_Rz->AdManager.LeaveVideo(); }

// --- payment ---

bool SdkCenterManager::IsPaying() const { return m_Rz->PayManager.IsAwaited(); }

void SdkCenterManager::Pay(const std::string& iapId) {
  if (IsPaying()) return;
  if (CheckLogin())
    m_Rz->PayManager.LaunchPayOffLine(iapId);
  else
    m_Rz->PayManager.TellFailure();
}

void SdkCenterManager::RegisterPayCallBack(TextCallback success, Callback failed, Callback cancel, Callback paying) {
  m_Rz->PayManager.callbacks = {std::move(success), std::move(failed), std::move(cancel), std::move(paying)};
}

// --- real name: nothing is known of it before the login ---

bool SdkCenterManager::VerificationOpen() const { return m_Rz->RealNameManager.isVerificationOpen; }
bool SdkCenterManager::isVerified() const { return m_Rz->RealNameManager.isVerified; }
int SdkCenterManager::Age() const { return m_Rz->RealNameManager.age; }
int SdkCenterManager::remainTime() const { return IsActivity() ? m_Rz->RealNameManager.remainTime : -1; }
bool SdkCenterManager::limit_open() const { return m_Rz->RealNameManager.limit_open; }
std::string SdkCenterManager::start_time() const { return m_Rz->RealNameManager.start_time; }
std::string SdkCenterManager::end_time() const { return m_Rz->RealNameManager.end_time; }
int SdkCenterManager::day_type() const { return m_Rz->RealNameManager.day_type; }

bool SdkCenterManager::isShowIDCardView() const {
  return IsActivity() && RZSDK::Instance().Call("isShowIDCardView").Or(false);
}

// --- the SDK's own windows ---

void SdkCenterManager::showIDCardView() const {
  if (IsActivity()) RZSDK::Instance().Call("showIDCardView");
}

void SdkCenterManager::startVerifyActivity() const {
  if (IsActivity()) RZSDK::Instance().Listen("startVerifyActivity", {nullptr, nullptr});  // its outcome isn't needed
}

void SdkCenterManager::showRemainTimeView(int time) const {
  if (IsActivity() && !isVerified()) RZSDK::Instance().Call("showRemainTimeView", {time});
}

void SdkCenterManager::showPrivacyAgreement(const std::string& name) const {
  if (CheckLogin()) RZSDK::Instance().Call("showPrivacyAgreement", {name});
}

void SdkCenterManager::setPermissionsManagement() const {
  if (CheckLogin()) RZSDK::Instance().Call("setPermissionsManagement");
}

void SdkCenterManager::cancelAccountData(TextCallback answered) const {
  if (CheckLogin()) RZSDK::Instance().Listen("cancelAccountData", {std::move(answered)});
}

void SdkCenterManager::oppoLeisure() const {
  if (CheckLogin()) RZSDK::Instance().Call("oppoLeisure");
}

}  // namespace game
