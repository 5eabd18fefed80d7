#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "foundation/threading/singleton.h"

namespace game {

class BaseGameState;
struct RZSDKAdStatusInfo;

// Decides when an interstitial shows, and in which states the banner does, by the first rows of the two ad tables; a
// table without a row means no such ads. States are known by their names.
class RZADMgr : public Singleton<RZADMgr> {
 public:
  void InitDelegate();       // each time the SDK's ad configuration has loaded
  void InitTutorialCount();  // protects a player who hasn't played for long yet from interstitials

  void OnStateEnter(const BaseGameState& state, const BaseGameState* previousState);  // of all states but the hub
  // Shows what is due at that change of states. The previous one is "" for the first of all.
  void OnStateEntered(std::string_view previousState, std::string_view enteredState);

  bool CheckIsCanShowInterstitial(std::string_view previousState, std::string_view enteredState) const;
  bool CanShowInterstitialADWithCD() const { return ShowInterstitialADFlag; }  // the last one is long enough ago
  void InterestitialAD_Show();  // unless the player is protected, the last one was too recent, or none is fetched
  void BannerAD_Show(float = 0);
  void HideBanner();
  bool IsCanShowBanner() const { return m_IsCanShowBanner && IsBannerFetchSuccess && !TutorialProtectBanner_NoAD; }

  // What the SDK says of the ads.
  void InterstitialFetchCallback(bool success) { IsInterstitialFetchSuccess = success; }
  void InterstitialShowCallback(bool success);
  void InterstitialCloseCallback();
  void BannerFetchCallback(bool success, const RZSDKAdStatusInfo& status);
  void BannerShowCallback(const RZSDKAdStatusInfo& status);
  void BannerAdCloseCallBack();

  // A new player sees no interstitial, and no banner. The hub decides both at each entry.
  bool TutorialProtectTime_NoAD = true;
  bool TutorialProtectBanner_NoAD = true;
  std::vector<std::string> StateList_Banner;
  int m_BannerHeight = 135;  // units of the interface; headers move down by it

 private:
  void StartCoolDown();
  void RefreshInterstitialADShowFlag(float);
  engine::Routine CloseAtTap();
  void ShowBannerAd();
  void ShowBanner(bool isShow);
  void FetchBannerAD(float = 0);
  void KeepFetchingBanners();

  std::vector<std::string> FromList_Interstitial, ToList_Interstitial;
  bool ShowInterstitialADFlag = false;  // the cool-down is over
  bool IsInterstitialFetchSuccess = false;
  bool IsBannerFetchSuccess = false;
  bool IsFirstFetch = true;        // no banner was asked for yet
  bool m_IsCanShowBanner = false;  // the present state wants one
  int m_BannerWidth = 720;         // pixels, until the SDK says better
  std::string bannerPlacement_;    // of the one that was fetched last
};

}  // namespace game
