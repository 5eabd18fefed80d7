#pragma once
// The bridge to the publisher's SDK on the device side. Its operations are the rows of rz_sdk_operations.cpp:
//
//   RZSDK::Instance().Call("showRewardAd", {placement});
//   RZSDK::Instance().Listen("getABTestVersion", {{this, &RZSDKManager::OnABTestVersionCallBack}});
//
// What the SDK has to say later comes to RZSDKBehaviour, which hands it to the listener in one of the slots. Features
// don't use the bridge: they ask SdkCenterManager.
#include <array>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/device.h"
#include "foundation/threading/singleton.h"

namespace game {

using SdkListener = engine::Delegate<void(const std::string&)>;

enum class SdkSlot {
  onloginSuccessAction,
  onlogoutSuccessAction,
  onloginErrorAction,
  onExitAction,
  onadFeedBackAction,
  onLoad_ad_config_success,
  onLoad_ad_config_fail,
  onpayverifySuccess,
  onpayverifyFail,
  onpayverifyCancel,
  onpayverifyPaying,
  onshareSuccess,
  onshareCancel,
  onshareError,
  onShareCallBack,
  onloaderSuccess,
  onloaderFail,
  ongetFriendsListAction,
  onGravityMsgListion,
  onGyroscopeMsgListion,
  onLocationData,
  onPHOTO_Msg_Action,
  PUSH_MSG,
  onIs_first_run,
  OnGetHotUpdateConfig,
  onGetABTestVersionCallBack,
  onVerifyResultAction,
  onStartVerify_Success,
  onStartVerify_Failed,
  onVerifyIDCardCallback,
  onVerifyIDCardFailed,
  onRemainingTimeCallback,
  onRealNameResultCallback,
  onCancelAccountDataCallback,
  onrequestPermissionCallBack,
  ongetSubscriptionListCallBack,
  Count
};

struct SdkOperation {
  static constexpr const char* kNoCall = "";

  std::string_view name;
  // A letter for each argument: i and l for 32 and 64 bits, f and d for reals, b for a flag, s for a text, and - for a
  // text that is taken but not passed on. The device side tells its methods apart by these kinds.
  std::string_view arguments = "";
  std::vector<SdkSlot> slots = {};  // the slots for its listeners
  const char* method = nullptr;     // on the device side, where its name there is another
  engine::Value result = {};        // of the kind that it answers; also the answer while nothing is bound
};
std::span<const SdkOperation> SdkOperations();

class RZSDK : public Singleton<RZSDK> {
 public:
  static constexpr const char* kReceiver = "RZSdk";  // the scene object that the SDK sends its messages to

  void Bind();  // makes the receiver and finds the SDK; until then no call reaches it

  // The operation of that name whose row fits the arguments and listeners. That there is none is a mistake and throws.
  engine::Value Call(std::string_view operation, std::vector<engine::Value> arguments = {},
                     const std::vector<SdkListener>& listeners = {});
  void Listen(std::string_view operation, const std::vector<SdkListener>& listeners) { Call(operation, {}, listeners); }

  void SetListener(SdkSlot slot, const SdkListener& listener) { slots_[size_t(slot)] = listener; }
  void Deliver(SdkSlot slot, const std::string& text) const;  // dropped when nobody listens

  bool bIsCollcetLog = true;  // errors in the log go to the SDK

 private:
  engine::Ref<engine::SceneObject> cssdkObj;
  engine::DeviceObject tovricCallImpl;  // the SDK's entry object
  std::array<SdkListener, size_t(SdkSlot::Count)> slots_;
};

}  // namespace game
