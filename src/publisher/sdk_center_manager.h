#pragma once
#include <memory>
#include <optional>
#include <string>

#include "foundation/threading/singleton.h"
#include "publisher/enums.h"
#include "publisher/sdk_events.h"

namespace game {

class AliCloudLogBase;
class RZSDKManager;
struct RZSDKPhoneNotchInfo;
struct RZSDKUserCenterConfig;

// The game's one way to the publisher's SDK: login, analytics, ads, payment, and what it knows of the player. Until the
// SDK is active, reports are dropped, questions get a harmless answer, and what the player asks for fails: he is told.
class SdkCenterManager : public Singleton<SdkCenterManager> {
 public:
  using Callback = engine::Delegate<void()>;
  using TextCallback = engine::Delegate<void(const std::string&)>;

  SdkCenterManager();
  ~SdkCenterManager() override;

  // --- login ---
  void InitSdk();
  void Login();  // the answer comes in a later frame; after an error the SDK is asked again
  void Logout();
  bool IsLogining() const { return _islogining; }  // the answer is still to come
  bool IsActivity() const { return IsInit && IsLogined; }
  void OnLoginError(int code, const std::string& message);  // gives the login up
  engine::Event<> OnLoginSuccessCallBack;
  engine::Event<int, const std::string&> OnLoginErrorCallBack;  // code, message

  // --- who plays, and on what ---
  std::string OpenId() const;
  int AccountType() const;
  const RZSDKUserCenterConfig* GetUserCenterConfig();  // or null
  std::string AppId();                                 // these three are known before the login, too
  std::string PlatformId();
  std::string GetVersionNumber();
  int GetPlatformId();  // the channel, as AppConst names them; 1 when it isn't known
  bool IsNotchScreen();
  engine::Vec2 GetNotchScreenSize();  // pixels

  // --- analytics ---
  void ReportAliCloudEvent(AliCloudEvent event, const AliCloudLogBase& record);
  void ReportAliCloudEvent2(AliCloudEvent2 event, const AliCloudLogBase& record);
  void ReportClick(AliCloudClickEvent click);
  void ReportSdkEvent(LorvekSdkEvent event, const LorvekSdkCustomizeEventBaseInfo& payload);
  void ReportSdkEvent177(LorvekSdkEvent event, const LorvekSdkLoginState& progress);  // before the login, too

  // --- ads; screens use RewardVideo ---
  // One of the two is called, perhaps before this returns; after a long silence `failure`, and `success` if the video
  // then comes nevertheless. The player is told why a video can't be played.
  void ShowAd(EmRZSDKAdType type, const std::string& placement, Callback success = {}, Callback failure = {});
  bool CheckIsHaveViedoCache() const;  // a video is ready
  void LeaveVideo();                   // the player sees the game again, whether the SDK told of the end or not

  // --- payment ---
  void Pay(const std::string& iapId);  // one that can't start is a failure; nothing happens while another is under way
  bool IsPaying() const;
  // The goods are credited and saved before `success` gets the product's id, and also when nobody is registered.
  void RegisterPayCallBack(TextCallback success, Callback failed, Callback cancel, Callback paying = {});
  void UnRegisterPayCallBack() { RegisterPayCallBack({}, {}, {}); }

  // --- real name, and the limits for minors ---
  bool VerificationOpen() const;
  bool isVerified() const;
  int Age() const;
  int remainTime() const;  // -1 before the login
  bool limit_open() const;
  std::string start_time() const;  // "20:00:00": the hours in which a minor may play
  std::string end_time() const;
  int day_type() const;
  bool isShowIDCardView() const;

  // --- the SDK's own windows ---
  void showIDCardView() const;
  void startVerifyActivity() const;
  void showRemainTimeView(int time) const;  // not for a verified player
  void showPrivacyAgreement(const std::string& name) const;
  void setPermissionsManagement() const;
  void cancelAccountData(TextCallback answered) const;  // gets JSON, with "code" 0 when the account is gone
  void oppoLeisure() const;

 private:
  void OnLoginSuccess();
  bool CheckLogin() const;  // for what the player asks for: without a login he is told that it needs one
  void OnAppPause(const engine::Value&);
  void OnAppResume(const engine::Value&);
  void ReportSdkLogoutEvent();
  const RZSDKPhoneNotchInfo* Notch();

  std::unique_ptr<RZSDKManager> m_Rz;
  std::unique_ptr<RZSDKPhoneNotchInfo> NotchScreenInfo;  // the first answer stays
  std::optional<int> m_PlatformId;                       // likewise
  bool IsInit = false;
  bool IsLogined = false;
  bool _islogining = false;
};

}  // namespace game
