#include "publisher/sdk/rz_sdk_ad_manager.h"

#include <algorithm>

#include "data/config/text_tables.h"
#include "data/save/rz_time_date_mgr.h"
#include "engine/text/format.h"
#include "foundation/threading/timer_manager.h"
#include "publisher/rz_ad_mgr.h"
#include "publisher/sdk/rz_sdk_behaviour.h"
#include "publisher/sdk/sdk_answers.h"
#include "publisher/sdk_center_manager.h"

namespace game {

using engine::Format;
using engine::LogWarning;
using AdType = EmRZSDKAdType;

namespace {

constexpr int kUsualPrefetchSeconds = 8;
constexpr float kLongestSilence = 10;  // seconds of real time: whoever waits for a video may have stopped the clock

struct RZSDKAdConst {
  static constexpr std::string_view AD_FETCH_SUCCESS = "adFetchSuccess";
  static constexpr std::string_view AD_FETCH_FAIL = "adFetchFail";
  static constexpr std::string_view AD_SHOW_SUCCESS = "adShowSuccess";
  static constexpr std::string_view AD_SHOW_FAIL = "adShowFail";
  static constexpr std::string_view AD_CLOSE = "adClose";
  static constexpr std::string_view AD_CLICK = "adClick";
  static constexpr std::string_view AD_SHOW_COMPLETE = "adShowCmplete";  // the SDK's own spelling
};

struct RZSDKLoadAdSuccessInfo {      // placements, and for whom and when they hold
  int start_time = 0, end_time = 0;  // Unix seconds, both included
  std::string platform_id, app_id;
  std::vector<std::string> server_id;
  std::string ad_position;  // JSON: for each placement its "ad_type" and "channel_ad"
  DESCRIBE(start_time, end_time, platform_id, app_id, server_id, ad_position)
};

struct RZSDKLoadAdSuccessInfoTemp {
  std::vector<RZSDKLoadAdSuccessInfo> data;
  DESCRIBE(data)
};

bool CheckAdInfo(const RZSDKLoadAdSuccessInfo& entry, int serverId) {
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  const int now = RZTimeDateMgr::GetNowTimeSpan(true);
  return entry.start_time <= now && now <= entry.end_time && entry.app_id == sdk.AppId() &&
         entry.platform_id == sdk.PlatformId() && std::ranges::count(entry.server_id, std::to_string(serverId)) > 0;
}

void Report(LorvekSdkEvent event, const std::string& style, const std::string& placement) {
  SdkCenterManager::Instance().ReportSdkEvent(event, LorvekSdkADState(style, placement));
}

void TellPolicy(AdType type, const RZSDKAdStatusInfo& info) {
  using Status = RZSDKAdConst;
  RZADMgr& policy = RZADMgr::Instance();
  const std::string& status = info.ad_status;
  const bool isFetch = status == Status::AD_FETCH_SUCCESS || status == Status::AD_FETCH_FAIL;
  const bool isShow = status == Status::AD_SHOW_SUCCESS || status == Status::AD_SHOW_FAIL;
  const bool success = status == Status::AD_FETCH_SUCCESS || status == Status::AD_SHOW_SUCCESS;
  if (type == AdType::interstitial) {
    if (isFetch) policy.InterstitialFetchCallback(success);
    if (isShow) policy.InterstitialShowCallback(success);
    if (status == Status::AD_CLOSE) policy.InterstitialCloseCallback();
  } else if (type == AdType::banner) {
    if (isFetch) policy.BannerFetchCallback(success, info);
    if (isShow) policy.BannerShowCallback(info);
    if (status == Status::AD_CLOSE) policy.BannerAdCloseCallBack();
  }
}

}  // namespace

void AdCallbacks::Tell(bool succeeded) const {
  if (const auto& callback = succeeded ? success : failure) callback();
}

const RZSDKAdManager::Placement* RZSDKAdManager::Ads::Find(const std::string& id) const {
  const auto found = std::ranges::find(placements, id, &Placement::id);
  return found == placements.end() ? nullptr : &*found;
}

// --- configuration ---

void RZSDKAdManager::InitAd(int serverId) {
  serverId_ = serverId;
  RZSDK& sdk = RZSDK::Instance();
  sdk.Listen("SetAdListener", {SdkListener(this, &RZSDKAdManager::OnAdStatus)});
  sdk.Call("initAd", {std::to_string(serverId)},
           {{this, &RZSDKAdManager::OnLoadAdSuccess}, {this, &RZSDKAdManager::OnLoadAdFail}});
}

void RZSDKAdManager::OnLoadAdFail(const std::string& text) { LogWarning("RZSDK AdManager LoadAdFail :" + text); }

void RZSDKAdManager::OnLoadAdSuccess(const std::string& answer) {
  LogWarning("RZSDK AdManager LoadAdSuccess :" + answer);
  std::string why;
  const auto configuration = ReadAnswer<RZSDKLoadAdSuccessInfoTemp>(answer, &why);
  if (!configuration) return engine::LogError("解析异常:" + why);
  for (auto& [type, ads] : ads_) ads.placements.clear();
  for (const RZSDKLoadAdSuccessInfo& entry : configuration->data)
    if (CheckAdInfo(entry, serverId_)) AddPlacements(entry.ad_position);

  const auto rows = InterstitialADConfigMgr::List();
  const int period = rows.empty() ? kUsualPrefetchSeconds : rows[0].PreFetchCD;
  TimerManager::Instance().DoTimer(float(period), {this, &RZSDKAdManager::CheckADCache}, 0);
  CheckADCache();  // the timer fires only after its first period
  RZADMgr::Instance().InitDelegate();
}

// Of two entries for one placement the first holds.
void RZSDKAdManager::AddPlacements(const std::string& json) {
  try {
    const engine::Json placements = engine::Json::Parse(json);
    for (const auto& [id, info] : placements.GetMembers()) {
      const std::string typeText = engine::ScalarText(info["ad_type"]);
      LogWarning(Format("RZSDK AdManager Add AdInfo To Dict Postion={0},{1}", id, typeText));
      int type = 0;
      if (!engine::ParseNumber(typeText, type)) continue;
      Ads& ads = ads_[AdType(type)];
      if (!ads.Find(id)) ads.placements.push_back({id, engine::ScalarText(info["channel_ad"])});
    }
  } catch (const engine::JsonError& error) {
    engine::LogError(std::string("解析异常:") + error.what());
  }
}

// --- fetching and showing ---

bool RZSDKAdManager::ViedoCache() const { return ads_.contains(AdType::video) && ads_.at(AdType::video).ready > 0; }

void RZSDKAdManager::CheckADCache(float) {
  for (AdType type : {AdType::interstitial, AdType::video}) {
    Ads& ads = ads_[type];
    if (ads.ready == 0 && !ads.placements.empty())
      Fetch(type, ads.placements[ads.nextToFetch++ % ads.placements.size()]);
  }
}

void RZSDKAdManager::Fetch(AdType type, const Placement& placement) {
  const char* operation = type == AdType::video    ? "fetchRewardAd"
                          : type == AdType::banner ? "fetchBannerAd"
                                                   : "fetchInterAd";
  RZSDK::Instance().Call(operation, {placement.id, placement.channel_ad});
  Report(LorvekSdkEvent::Adfetch, engine::NameOf(type), placement.id);
}

bool RZSDKAdManager::ShowAd(AdType type, const std::string& id, const AdCallbacks& callbacks) {
  Ads& ads = ads_[type];
  const Placement* placement = ads.Find(id);
  if (!placement) {
    LogWarning(ads.placements.empty() ? Format("RZSDK AdManager ShowAd NotFind type={0}", engine::NameOf(type))
                                      : "RZSDK AdManager ShowAd NotFind position=" + id);
    return false;
  }
  const bool isFetchedAhead = type != AdType::banner;
  if ((ads.waiting.number != 0 && !ads.waiting.givenUp) || (isFetchedAhead && ads.ready == 0)) return false;

  ads.waiting = {};
  if (callbacks.success || callbacks.failure) {
    ads.waiting = {++requests_, callbacks};
    RZSDKBehaviour::Instance()->StartRoutine(FailOnSilence(type, requests_));
  }
  if (isFetchedAhead) {
    --ads.ready;
    RZSDK::Instance().Call(type == AdType::video ? "showRewardAd" : "showInterAd", {id});
    CheckADCache();
  } else {
    Fetch(type, *placement);  // RZADMgr places it once it has come
  }
  LogWarning(Format("RZSDK AdManager ShowAd FetchBannerAd Type={0}  Position={1}  AdId={2}", engine::NameOf(type), id,
                    placement->channel_ad));
  return true;
}

void RZSDKAdManager::GiveUp(Request& request) {
  if (request.number != 0 && !std::exchange(request.givenUp, true)) AdCallbacks(request.callbacks).Tell(false);
}

void RZSDKAdManager::LeaveVideo() {
  if (Request& waiting = ads_[AdType::video].waiting; waiting.heardOf) GiveUp(waiting);
}

engine::Routine RZSDKAdManager::FailOnSilence(AdType type, int request) {
  co_await engine::UnscaledSeconds{kLongestSilence};
  Request& waiting = ads_[type].waiting;
  if (waiting.number != request || waiting.heardOf) co_return;
  LogWarning(std::string("RZSDK AdManager ShowAd got no status, type=") + engine::NameOf(type));
  GiveUp(waiting);
}

// --- what the SDK says ---

void RZSDKAdManager::OnAdStatus(const std::string& message) {
  using Status = RZSDKAdConst;
  std::string why;
  const auto info = ReadAnswer<RZSDKAdStatusInfo>(message, &why);
  if (!info) return engine::LogError("解析字符串异常：" + why);
  LogWarning("RZSDK AdManager AdStatus :" + message);

  const std::string style = info->ad_type == "reward" ? "video" : info->ad_type;
  const std::optional<AdType> type = engine::EnumValue<AdType>(style);
  const std::string& status = info->ad_status;
  if (status == Status::AD_FETCH_SUCCESS && (type == AdType::video || type == AdType::interstitial))
    ++ads_[*type].ready;
  if (type) TellPolicy(*type, *info);

  if (status == Status::AD_FETCH_SUCCESS) Report(LorvekSdkEvent::AdfetchSuccess, style, info->ad_position_id);
  if (status == Status::AD_SHOW_SUCCESS) Report(LorvekSdkEvent::AdShow, style, info->ad_position_id);
  if (status == Status::AD_CLICK) Report(LorvekSdkEvent::AdClick, style, info->ad_position_id);
  if (status == Status::AD_SHOW_COMPLETE) Report(LorvekSdkEvent::AdDone, style, info->ad_position_id);
  if (type) Settle(*type, *info);
}

// Ends the waiting request of that type, when the status is its outcome.
void RZSDKAdManager::Settle(AdType type, const RZSDKAdStatusInfo& info) {
  using Status = RZSDKAdConst;
  Ads& ads = ads_[type];
  const std::string& status = info.ad_status;
  // Only a banner is fetched for its request: any other fetch is for the next one.
  if (type != AdType::banner && (status == Status::AD_FETCH_SUCCESS || status == Status::AD_FETCH_FAIL)) return;
  const bool isLastOfTheOneBefore = status == Status::AD_CLOSE && ads.isCloseDue;
  if (status == Status::AD_CLOSE || status == Status::AD_SHOW_SUCCESS) ads.isCloseDue = false;
  if (status == Status::AD_SHOW_COMPLETE) ads.isCloseDue = true;
  if (isLastOfTheOneBefore || ads.waiting.number == 0) return;

  ads.waiting.heardOf = true;
  const bool watched = status == Status::AD_SHOW_COMPLETE || (status == Status::AD_CLOSE && info.is_complete);
  if (!watched && status != Status::AD_CLOSE && status != Status::AD_SHOW_FAIL && status != Status::AD_FETCH_FAIL)
    return;
  const Request ended = std::exchange(ads.waiting, {});
  if (watched || !ended.givenUp) ended.callbacks.Tell(watched);
}

}  // namespace game
