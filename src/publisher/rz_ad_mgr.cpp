#include "publisher/rz_ad_mgr.h"

#include <algorithm>
#include <utility>

#include "audio/game_audio_event_manager.h"
#include "data/config/text_tables.h"
#include "data/save/app_const.h"
#include "data/save/login_body.h"
#include "engine/drawing/screen.h"
#include "engine/platform/input.h"
#include "engine/platform/log.h"
#include "engine/text/format.h"
#include "foundation/threading/timer_manager.h"
#include "publisher/sdk/rz_sdk.h"
#include "publisher/sdk/rz_sdk_behaviour.h"
#include "publisher/sdk/sdk_answers.h"
#include "publisher/sdk_center_manager.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/base_game_state.h"
#include "shell/states/game_states.h"

namespace game {

using engine::Format;

namespace {

struct RZSDKAdViewInfo {
  int width = 0, height = 0;
  DESCRIBE(width, height)
};

// Without a row its lists of states are empty.
template <class Row>
Row FirstRow() {
  const auto rows = Table<Row>::List();
  return rows.empty() ? Row() : rows[0];
}

bool Lists(const std::vector<std::string>& states, std::string_view state) {
  return std::ranges::find(states, state) != states.end();
}

void Trace(const std::string& step) { engine::LogWarning("RZADMgr====" + step); }

void Request(EmRZSDKAdType type, ADPositon placement) {
  if (AppConst::Get().IsAd) SdkCenterManager::Instance().ShowAd(type, std::to_string(int(placement)));
}

}  // namespace

void RZADMgr::InitDelegate() {
  const auto interstitials = FirstRow<InterstitialADConfig>();
  FromList_Interstitial = interstitials.FromState;
  ToList_Interstitial = interstitials.ToState;
  StateList_Banner = FirstRow<BannerADConfig>().States;
  StartCoolDown();
}

void RZADMgr::InitTutorialCount() {
  TutorialProtectTime_NoAD = FirstRow<InterstitialADConfig>().TutorialDuration >= Record().totalOnlineTime;
}

void RZADMgr::OnStateEnter(const BaseGameState& state, const BaseGameState* previousState) {
  if (state.GameState == GameStates::Home) return;  // the hub asks by itself, after it has set the protections
  OnStateEntered(previousState ? engine::NameOf(previousState->GameState) : "", engine::NameOf(state.GameState));
}

void RZADMgr::OnStateEntered(std::string_view previousState, std::string_view enteredState) {
  if (!previousState.empty() && previousState != "RZLoading" && CheckIsCanShowInterstitial(previousState, enteredState))
    InterestitialAD_Show();
  if (Lists(StateList_Banner, enteredState))
    BannerAD_Show();
  else
    HideBanner();
}

// --- interstitials ---

bool RZADMgr::CheckIsCanShowInterstitial(std::string_view previousState, std::string_view enteredState) const {
  return Lists(ToList_Interstitial, enteredState) &&
         (Lists(FromList_Interstitial, "AllState") || Lists(FromList_Interstitial, previousState));
}

void RZADMgr::InterestitialAD_Show() {
  Trace(Format(
      "InterestitialAD_Show==TutorialProtectTime_NoAD:{0}, ShowInterstitialADFlag:{1}, IsInterstitialFetchSuccess:{2}",
      TutorialProtectTime_NoAD, ShowInterstitialADFlag, IsInterstitialFetchSuccess));
  if (TutorialProtectTime_NoAD || !ShowInterstitialADFlag || !IsInterstitialFetchSuccess) return;
  Trace("InterestitialAD_Show==");
  ShowInterstitialADFlag = false;
  Request(EmRZSDKAdType::interstitial, ADPositon::Interstitial);
  StartCoolDown();
}

void RZADMgr::StartCoolDown() {
  TimerManager::Instance().DoTimer(float(FirstRow<InterstitialADConfig>().PreShowCD),
                                   {this, &RZADMgr::RefreshInterstitialADShowFlag}, 1);
}

void RZADMgr::RefreshInterstitialADShowFlag(float) {
  Trace(Format("RefreshInterstitialADShowFlag==ShowInterstitialADFlag:{0}", ShowInterstitialADFlag));
  ShowInterstitialADFlag = true;
}

// The SDK may tell the showing and the closing twice.
void RZADMgr::InterstitialShowCallback(bool success) {
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  if (!success || audio.IsMusicHeld) return;
  audio.SetMusicState(MusicState::StopAll);
  audio.IsMusicHeld = true;
  RZSDKBehaviour::Instance()->StartRoutine(CloseAtTap());
}

void RZADMgr::InterstitialCloseCallback() {
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  if (audio.IsMusicHeld) audio.RevertMusicState();
}

// No tap reaches the game through an interstitial, so the first one says that it is gone, whether the SDK does or not.
engine::Routine RZADMgr::CloseAtTap() {
  co_await engine::Until([] { return engine::Input::MousePressed(0); });
  InterstitialCloseCallback();
}

// --- the banner ---

void RZADMgr::BannerAD_Show(float) {
  m_IsCanShowBanner = true;
  ShowBannerAd();
  Trace(Format("BannerAD_Show={0}", IsBannerFetchSuccess));
}

void RZADMgr::HideBanner() {
  if (TutorialProtectBanner_NoAD) return;
  m_IsCanShowBanner = false;
  if (IsBannerFetchSuccess) ShowBanner(false);
}

// Places it; the SDK then tells its size, and only after that it is made visible.
void RZADMgr::ShowBannerAd() {
  Trace(Format("ShowBannerAd==TutorialProtectBanner_NoAD:{0}, m_IsCanShowBanner:{1}, IsBannerFetchSuccess:{2}",
               TutorialProtectBanner_NoAD, m_IsCanShowBanner, IsBannerFetchSuccess));
  if (TutorialProtectBanner_NoAD || !m_IsCanShowBanner) return;
  if (std::exchange(IsFirstFetch, false)) return FetchBannerAD();
  if (!IsBannerFetchSuccess || !AppConst::Get().IsAd) return;

  SdkCenterManager& sdk = SdkCenterManager::Instance();
  if (sdk.IsNotchScreen()) {  // in the middle, below the notch
    const int x = m_BannerWidth == 0 ? 0 : (engine::Screen::Instance().Size().x - m_BannerWidth) / 2;
    const int y = int(sdk.GetNotchScreenSize().y);
    Trace(Format("showBannerAd=={0},{1}", x, y));
    RZSDK::Instance().Call("showBannerAd", {x, y, bannerPlacement_});
  } else {
    RZSDK::Instance().Call("showBannerAd", {int(EmRZSDKAdBannerAdPosition::Default), bannerPlacement_});
  }
  Trace("showBannerAd=1=" + bannerPlacement_);
}

void RZADMgr::ShowBanner(bool isShow) {
  Trace(Format("ShowBanner==IsBannerFetchSuccess:{0}, IsCanShowBanner:{1}, isShow:{2},TutorialProtectBanner_NoAD:{3}",
               IsBannerFetchSuccess, IsCanShowBanner(), isShow, TutorialProtectBanner_NoAD));
  if (IsBannerFetchSuccess && AppConst::Get().IsAd) RZSDK::Instance().Call("isShowBannerAd", {isShow});
}

void RZADMgr::FetchBannerAD(float) {
  Trace("FetchBannerAD==");
  Request(EmRZSDKAdType::banner, ADPositon::Banner);
}

// For the rest of the app's life: a later success doesn't end it.
void RZADMgr::KeepFetchingBanners() {
  if (const int period = FirstRow<BannerADConfig>().loadOutCD; period > 0)
    TimerManager::Instance().DoTimer(float(period), {this, &RZADMgr::FetchBannerAD}, 0);
}

void RZADMgr::BannerFetchCallback(bool success, const RZSDKAdStatusInfo& status) {
  Trace("BannerFetchCallback==");
  if (!success) return KeepFetchingBanners();
  IsBannerFetchSuccess = true;
  bannerPlacement_ = status.ad_position_id;
  ShowBannerAd();
}

void RZADMgr::BannerShowCallback(const RZSDKAdStatusInfo& status) {
  std::string why;
  const auto view = ReadAnswer<RZSDKAdViewInfo>(status.ad_view_config, &why);
  if (!view) return engine::LogError("解析错误:" + why);
  m_BannerWidth = view->width;
  ShowBanner(IsCanShowBanner());
}

void RZADMgr::BannerAdCloseCallBack() {
  Trace("BannerAdCloseCallBack==");
  KeepFetchingBanners();
}

}  // namespace game
