// Everything that the publisher's SDK can be asked, whether the game asks it or only the SDK's test panel.
#include "publisher/sdk/rz_sdk.h"

namespace game {

std::span<const SdkOperation> SdkOperations() {
  using enum SdkSlot;
  constexpr const char* kNoCall = SdkOperation::kNoCall;  // for other systems' SDKs, or no longer there

  // server, role id and name, creation time, level, VIP rest and level, super VIP rest, paid so far, party, balances,
  // VIP type
  constexpr const char* kRole = "issiiiiiiisi";
  // server, role id, level, VIP level, party, product, price, currency, order, payment type, amount bought
  constexpr const char* kPayment = "isiiisisssi";
  // level, role id and name, party, server, VIP level, amount, type, description, balance, reason
  constexpr const char* kVirtualCurrency = "issiiiiisis";

  static const SdkOperation kOperations[] = {
      // login and account
      {"SetListener", "", {onloginSuccessAction, onlogoutSuccessAction, onloginErrorAction}, "setLoginListener"},
      {"setExitWindowListen", "", {onExitAction}, kNoCall},
      {"showLogin"},
      {"logout"},
      {.name = "checkCanLogout", .result = false},
      {"appLogin", "isiii-", {}, "login"},  // server, role id, level, VIP level, party, role name
      {"appRegister", "isiii-", {}, "signUp"},
      {"showPrivacyAgreement", "s"},
      {"setPermissionsManagement"},
      {"cancelAccountData", "", {onCancelAccountDataCallback}},
      {"roleLogin", kRole},
      {"roleRegister", kRole},
      {"roleLogout", "isiii"},

      // payment
      {"setPayListener", "", {onpayverifySuccess, onpayverifyFail, onpayverifyCancel, onpayverifyPaying}},
      {"SetPayVerifyListener",
       "",
       {onpayverifySuccess, onpayverifyFail, onpayverifyCancel, onpayverifyPaying},
       kNoCall},
      {"SetPayVerifyListener", "", {onpayverifySuccess, onpayverifyFail}, kNoCall},
      {"initPay", "isiss"},             // server, access token, account type and name, open id
      {"launchPay", "sssisisssiiiss"},  // see RZSDKPayManager::LaunchPay
      {"launchPay", "sssisisssiis"},    // without the role's creation time and the goods' name
      {"toPay", "sssisisssiiis"},       // without the payment type
      {"payRequest", kPayment},
      {"paySuccess", kPayment},
      {"payFail", kPayment},
      {"payCancel", kPayment},
      {"setSubscribeListener", "", {ongetSubscriptionListCallBack}},
      {"obtainVirtualCurrency", kVirtualCurrency, {}, kNoCall},
      {"consumeVirtualCurrency", kVirtualCurrency, {}, kNoCall},
      {"LaunchPurchase", "issiiissiisss", {}, kNoCall},
      {"iosRestoreInAppPurchase", "", {}, kNoCall},

      // real names and minors' play time
      {.name = "isSupportPushVerify", .result = false},
      {"isRealNameVerifyUseCache", "", {onVerifyResultAction}},
      {"isRealNameVerify", "", {onVerifyResultAction}},
      {.name = "supportCustomWindow", .result = false},
      {"setRemainingTimeListener", "", {onRemainingTimeCallback}},
      {"showRemainTimeView", "i"},
      {"startVerifyActivity", "", {onStartVerify_Success, onStartVerify_Failed}},
      {.name = "isShowIDCardView", .result = false},
      {"showIDCardView"},
      {"idCardVerification", "ss", {onVerifyIDCardCallback, onVerifyIDCardFailed}},  // name, card number
      {"setRealNameSuccessListener", "", {onRealNameResultCallback}},
      {"accountAuthToGameTime"},
      {"iosGetRealNameInfo", "", {}, kNoCall},

      // ads: a fetch names the placement and the ad network's unit, a show the placement
      {"SetAdListener", "", {onadFeedBackAction}, kNoCall},
      {"initAd", "s", {onLoad_ad_config_success, onLoad_ad_config_fail}},  // server
      {"initAd"},
      {"fetchBannerAd", "ss"},
      {"fetchBannerAd", "ssii"},  // with width and height
      {"fetchBannerAd"},
      {"fetchInterAd", "ss"},
      {"fetchInterAd", "sss"},  // with the sub-type
      {"fetchInterAd"},
      {"fetchRewardAd", "ss"},
      {"fetchRewardAd"},
      {"fetchNativeAd", "sss"},
      {"iosFetchRewardAd", "sss", {}, kNoCall},
      {"fetchFullScreenAd", "ss", {}, kNoCall},
      {.name = "isOpeningAd", .arguments = "s", .result = false},
      {"isShowBannerAd", "b"},
      {"isShowBannerAd", "bs"},
      {"isShowNativeAd", "bs"},
      {"showBannerAd", "is"},   // at one of the SDK's locations
      {"showBannerAd", "iis"},  // at x and y, in pixels
      {"showBannerAd", "i"},
      {"showBannerAd", "ii"},
      {"closeBannerAd", "", {}, kNoCall},
      {"showInterAd", "s"},
      {"showInterAd", "ss"},
      {"showInterAd"},
      {"showRewardAd", "s"},
      {"showRewardAd"},
      {"showNativeAd", "sss"},
      {"showFullScreenAd", "s", {}, kNoCall},
      {"isOpenSplashAd", "b"},
      {"adCustomizeEvent", "i"},
      {"adCustomizeEvent", "is"},
      {"iosADDeviceRotation", "", {}, kNoCall},

      // events
      {"customizeEvent", "is"},  // id, JSON
      {"customizeEvent", "i"},
      {"eventBus", "s"},
      {"stepStart", "isi"},  // id, name, time used
      {"stepEnd", "isi"},
      {"taskStart", "isiii"},  // id, name, time used, status, type
      {"taskFinish", "isiii"},
      {"taskProcessing", "isiiii"},  // with the step after the name
      {"alterCurrency", "issisiiiiisis"},
      {"operateFinal", "is"},
      {"logCompletedTutorialEvent", "sb"},
      {"logPurchasedEvent", "sisssd"},
      {"logAchievedLevelEvent", "s"},
      {"logJoinGroupEvent", "sss"},
      {"logCreateGroupEvent", "ssss"},
      {"appflyerCustomEvent", "ss"},  // name, JSON
      {"firebaseAnalyticsCustomEvent", "ss"},
      {"facebookCustomEvent", "ss"},
      {"blAddEvent", "ssssllslsb"},
      {"blAddEventPoint", "sssssssssb"},
      {.name = "getBlMessage", .result = ""},
      {"IosSendGameTask", "issiiiisiiii", {}, kNoCall},

      // logs and configuration
      {"initAliyunParameter", "sss"},  // endpoint, key id, secret
      {"sendAliyun", "sssss"},         // project, logstore, topic, source, JSON
      {"postErrorLog", "s"},
      {"postCrashLog", "s"},
      {"setLogFileEnable", "bi"},
      {"setIsOpenCollcetLog", "b", {}, kNoCall},
      {"getABTestVersion", "", {onGetABTestVersionCallBack}},
      {"getHotUpdateConfig", "i", {OnGetHotUpdateConfig}},
      {"SetIsFirstRun", "", {onIs_first_run}, kNoCall},
      {.name = "getConfigKeys", .result = ""},
      {.name = "getPhoneNotchInfo", .result = ""},
      {.name = "getPhoneMessages", .result = ""},

      // sensors, vibration and location
      {"setSensorListener", "", {onGravityMsgListion, onGyroscopeMsgListion}},
      {"startGravitySensor"},
      {"startGyroscopeSensor"},
      {"startVibrate", "l"},  // milliseconds
      {"iosStartVibrate", "i", {}, kNoCall},
      {"initMap", "", {onLocationData}},
      {"startLocation", "ibiibbbibbbi"},
      {"stopLocation"},
      {"iosGoGetPosition", "bf", {}, kNoCall},

      // pictures
      {"screenshot", "s", {}, "getCaptureCompleted"},
      {"getCaptureCompleted", "s"},
      {"jumpPhotoAlbum"},
      {"jumpPhotoAlbum", "ii"},      // width and height of the cut
      {"jumpPhotoAlbum", "bi"},      // a round cut, its radius
      {"jumpPhotoAlbum", "iiiiii"},  // then the picture's width and height, quality, alpha
      {"jumpPhotoAlbum", "biiiii"},
      {"setPhotoAlbumListener", "", {onPHOTO_Msg_Action}},

      // push messages and the SDK's own views
      {"initPush"},
      {"setPushListener", "", {PUSH_MSG}},
      {.name = "getTovricPlayerViewHeight", .result = 0},
      {.name = "getTovricPlayerViewWidth", .result = 0},
      {"setTovricPlayerViewHeight", "i"},
      {"setTovricPlayerViewWidth", "i"},
      {"goToWeb", "si"},
      {"goToWebDialog", "si"},
      {"setFloatViewLocation", "i"},
      {"showFloatView"},
      {"hiddenFloatView"},
      {"showTipView"},

      // permissions, sharing and the rest
      {"requestPermission", "s", {onrequestPermissionCallBack}},
      {.name = "checkPermissionGranted", .arguments = "s", .result = ""},
      {"share", "isssssss", {onShareCallBack}},
      {"SetShareListener", "", {onshareSuccess, onshareCancel, onshareError}, "setOnShareListener"},
      {"googleShare", "sss"},  // text, picture, address
      {"twitterShare", "sss"},
      {"facebookShare", "ss"},  // text, address
      {"facebookShare", "s"},   // picture
      {"getFriendList", "", {ongetFriendsListAction}},
      {"setLoaderListener", "", {onloaderSuccess, onloaderFail}},
      {"restartApp"},
      {"oppoLeisure"},
      {"iosActivateCdkey", "s", {}, kNoCall},
      {"iosToTheGameHall", "", {}, kNoCall},
      {"iosGetUpdateInfo", "i", {}, kNoCall},
  };
  return kOperations;
}

}  // namespace game
