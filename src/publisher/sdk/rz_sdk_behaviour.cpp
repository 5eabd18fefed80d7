#include "publisher/sdk/rz_sdk_behaviour.h"

#include <algorithm>
#include <filesystem>

#include "engine/drawing/screen.h"
#include "engine/storage/files.h"
#include "engine/text/unicode.h"
#include "foundation/util/scoped_value.h"

namespace game {

using engine::LogType;
using enum SdkSlot;

CLASS(RZSDKBehaviour)
    .Call("onLoginSuccess", &RZSDKBehaviour::PassTo<onloginSuccessAction>)
    .Call("loginSuccess", &RZSDKBehaviour::PassTo<onloginSuccessAction>)
    .Call("loginError", &RZSDKBehaviour::PassTo<onloginErrorAction>)
    .Call("logoutSuccess", &RZSDKBehaviour::PassTo<onlogoutSuccessAction>)
    .Call("onLogoutSuccess", &RZSDKBehaviour::Ignore)
    .Call("onLogoutFailed", &RZSDKBehaviour::Ignore)
    .Call("isExitWindow", &RZSDKBehaviour::PassTo<onExitAction>)
    .Call("adStatus", &RZSDKBehaviour::PassTo<onadFeedBackAction>)
    .Call("load_ad_config_success", &RZSDKBehaviour::PassTo<onLoad_ad_config_success>)
    .Call("load_ad_config_fail", &RZSDKBehaviour::PassTo<onLoad_ad_config_fail>)
    .Call("paySuccess", &RZSDKBehaviour::PassTo<onpayverifySuccess>)
    .Call("onPayVerifySuccess", &RZSDKBehaviour::PassTo<onpayverifySuccess>)
    .Call("payFail", &RZSDKBehaviour::PassTo<onpayverifyFail>)
    .Call("onPayVerifyFail", &RZSDKBehaviour::PassTo<onpayverifyFail>)
    .Call("order_id", &RZSDKBehaviour::order_id)
    .Call("payCancel", &RZSDKBehaviour::PassTo<onpayverifyCancel>)
    .Call("paying", &RZSDKBehaviour::PassTo<onpayverifyPaying>)
    .Call("verifyResultCallback", &RZSDKBehaviour::PassTo<onVerifyResultAction>)
    .Call("remainingTimeCallback", &RZSDKBehaviour::PassTo<onRemainingTimeCallback>)
    .Call("startVerifyActivityCallback", &RZSDKBehaviour::PassTo<onStartVerify_Success>)
    .Call("startVerifyActivityFailed", &RZSDKBehaviour::PassTo<onStartVerify_Failed>)
    .Call("verifyIDCardCallback", &RZSDKBehaviour::PassTo<onVerifyIDCardCallback>)
    .Call("verifyIDCardFailed", &RZSDKBehaviour::PassTo<onVerifyIDCardFailed>)
    .Call("realNameResultCallback", &RZSDKBehaviour::PassTo<onRealNameResultCallback>)
    .Call("cancelAccountDataCallback", &RZSDKBehaviour::PassTo<onCancelAccountDataCallback>)
    .Call("getABTestVersionCallBack", &RZSDKBehaviour::PassTo<onGetABTestVersionCallBack>)
    .Call("is_first_run", &RZSDKBehaviour::PassTo<onIs_first_run>)
    .Call("getHotUpdateConfigCallback", &RZSDKBehaviour::PassTo<OnGetHotUpdateConfig>)
    .Call("shareSuccess", &RZSDKBehaviour::PassTo<onshareSuccess>)
    .Call("shareCancel", &RZSDKBehaviour::PassTo<onshareCancel>)
    .Call("shareError", &RZSDKBehaviour::PassTo<onshareError>)
    .Call("TOVRIC_SHARE_CALLBACK", &RZSDKBehaviour::PassTo<onShareCallBack>)
    .Call("loaderSuccess", &RZSDKBehaviour::PassTo<onloaderSuccess>)
    .Call("loaderFail", &RZSDKBehaviour::PassTo<onloaderFail>)
    .Call("getFriendsList", &RZSDKBehaviour::PassTo<ongetFriendsListAction>)
    .Call("gravityMsg", &RZSDKBehaviour::PassTo<onGravityMsgListion>)
    .Call("gyroscopeMsg", &RZSDKBehaviour::PassTo<onGyroscopeMsgListion>)
    .Call("locationMsg", &RZSDKBehaviour::PassTo<onLocationData>)
    .Call("photoAlbumSuccess", &RZSDKBehaviour::PassTo<onPHOTO_Msg_Action>)
    .Call("photoAlbumError", &RZSDKBehaviour::PassTo<onPHOTO_Msg_Action>)
    .Call("pushMsg", &RZSDKBehaviour::PassTo<PUSH_MSG>)
    .Call("pushToken", &RZSDKBehaviour::PassTo<PUSH_MSG>)
    .Call("pushErrorMsg", &RZSDKBehaviour::PassTo<PUSH_MSG>)
    .Call("permissionRequestResult", &RZSDKBehaviour::PassTo<onrequestPermissionCallBack>)
    .Call("getSubscriptionList", &RZSDKBehaviour::PassTo<ongetSubscriptionListCallBack>)
    .Call("getCapture", &RZSDKBehaviour::getCapture);

namespace {

engine::PerRoot<engine::Ref<RZSDKBehaviour>> receiver;

// As the SDK's error log knows them; null for what isn't posted.
const char* PrefixOf(LogType type) {
  if (type == LogType::Error) return "Error: ";
  if (type == LogType::Assert) return "Assert: ";
  return type == LogType::Exception ? "nException: " : nullptr;
}

// A character that the cut goes through becomes the replacement character.
std::string CutForTheSdk(std::string text) {
  constexpr size_t kMostBytes = 10240;
  if (text.size() <= kMostBytes) return text;
  size_t end = kMostBytes;
  while (end > 0 && (text[end] & 0xC0) == 0x80) --end;
  text.resize(end);
  if (end < kMostBytes) engine::AppendCharacter(text, U'\uFFFD');
  return text;
}

// The SDK names its pictures as it likes, also in Chinese or with blanks.
bool StaysInItsFolder(const std::filesystem::path& path) {
  return path.is_relative() && path.has_filename() && std::find(path.begin(), path.end(), "..") == path.end();
}

}  // namespace

RZSDKBehaviour* RZSDKBehaviour::Instance() { return receiver->Get(); }

void RZSDKBehaviour::StartUp() {
  if (!*receiver) *receiver = this;
  bridge_ = RZSDK::Instance();
  mainThread_ = std::this_thread::get_id();
  listener_ = engine::AddLogListener([this](const engine::LogMessage& message) { HandleMessage(message); });
}

void RZSDKBehaviour::OnDestroy() { engine::RemoveLogListener(listener_); }

void RZSDKBehaviour::order_id(const std::string& id) {
  RZSDK::Instance().Deliver(id.empty() ? onpayverifyFail : onpayverifySuccess, id);
}

void RZSDKBehaviour::HandleMessage(const engine::LogMessage& message) {
  if (std::this_thread::get_id() != mainThread_ || posting_ || !bridge_ || !bridge_->bIsCollcetLog) return;
  if (message.text.empty() && message.stack.empty()) return;
  if (message.type == last_.type && message.text == last_.text && message.stack == last_.stack) return;
  last_ = message;
  const char* prefix = PrefixOf(message.type);
  if (!prefix) return;
  ScopedValue<bool> posting(posting_, true);
  bridge_->Call("postErrorLog", {CutForTheSdk(prefix + message.text + "\nstack trace: " + message.stack)});
}

void RZSDKBehaviour::getCapture(const std::string& name) {
  if (!StaysInItsFolder(name)) return engine::LogWarning("RZSDK getCapture refused the file name " + name);
  StartRoutine(CaptureScreenshot2(engine::AppFolders().persistent + "/captures/" + name));
}

engine::Routine RZSDKBehaviour::CaptureScreenshot2(std::string path) {
  co_await engine::EndOfFrame{};
  if (engine::Screen::Instance().SavePicture(path)) bridge_->Call("screenshot", {path});
}

}  // namespace game
