#include "progression/rewards/boxes_manager.h"

#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "engine/text/format.h"
#include "foundation/logging/bl_log.h"
#include "foundation/prefs/user_prefs.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"
#include "shell/default_grid_configuration.h"
#include "shell/main.h"

namespace game {

using engine::DateTime;
using engine::TimeSpan;

namespace {

using Reason = GameItemChangedReason;

constexpr const char* IsRaccoonBoxOpeningKey = "raccoonBoxOpening";
constexpr const char* IsPremiumBoxOpeningKey = "premiumBoxOpening";
constexpr const char* RaccoonBoxCrackingEndTimeKey = "raccoonBoxCrackingTime";
constexpr const char* RaccoonBoxOpeningTimesKey = "raccoonBoxOpeningTimes";
constexpr const char* RaccoonsHitKey = "raccoonsHit";
constexpr const char* IsFirstOpenRaccoonBoxKey = "BoxesManager.isFirstOpenRaccoonBox";
constexpr const char* kTimeForm = "MM/dd/yyyy HH:mm:ss";

RZItemMgr& Items() { return *Main::Instance().rzItemMgr; }

// The earliest time stands for none, also in place of a text that can't be read.
DateTime LoadTime(const char* key) {
  DateTime time;
  return engine::ParseDate(UserPrefs::GetString(key), kTimeForm, time) ? time : DateTime();
}

void StoreTime(const char* key, DateTime time) { UserPrefs::SetString(key, engine::FormatValue(time, kTimeForm)); }

// A device's clock that was set back must not lengthen a wait.
void KeepWait(const char* key, DateTime& endTime, int waitSeconds) {
  const DateTime latest = DateTime::Now().AddSeconds(waitSeconds);
  if (endTime <= latest) return;
  endTime = latest;
  StoreTime(key, endTime);
}

void ReportBox(const char* type, const std::string& getType, int freeTimes) {
  SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::GetBox, AliCloudBoxLog(type, getType, freeTimes));
}

void ReportOpening(const char* type, const OpenBoxData& box, const RZRewardBoxsConfig::Rewards& rewards) {
  std::map<RZRewardType, int> got;
  for (const auto& reward : rewards)
    got[reward.Type] = reward.Type == RZRewardType::Skin ? reward.ItemId() : reward.Amount;
  const AliCloudOpenBoxLog record(type, box.BoxOperate, box.QuickenSpeed, got[RZRewardType::Coins],
                                  got[RZRewardType::Gems], got[RZRewardType::Token], got[RZRewardType::Skin]);
  SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::OpenBox, record);
}

}  // namespace

const RZBoxesManagerConfig& BoxesManager::Config() {
  return Main::Instance().defaultGridConfiguration->boxesManagerConfig;
}

void BoxesManager::Init() {
  IsRaccoonBoxOpening = UserPrefs::GetBool(IsRaccoonBoxOpeningKey);
  IsPremiumBoxOpening = UserPrefs::GetBool(IsPremiumBoxOpeningKey);
  RaccoonBoxCrackingEndTime = LoadTime(RaccoonBoxCrackingEndTimeKey);
  RaccoonBoxOpeningTimes = UserPrefs::GetInt(RaccoonBoxOpeningTimesKey, Parameters().RaccoonBoxInBetweenVideo);
  IsFirstOpenRaccoonBox = UserPrefs::GetBool(IsFirstOpenRaccoonBoxKey, true);
  CurRaccoonsHit = UserPrefs::GetInt(RaccoonsHitKey);
  free_.Load();
  premium_.Load();
  OnLateUpdate();
}

void BoxesManager::ResetDefaultConfig() {
  UserPrefs::SetBool(IsRaccoonBoxOpeningKey, false);
  StoreTime(RaccoonBoxCrackingEndTimeKey, {});
  UserPrefs::SetInt(RaccoonBoxOpeningTimesKey, 0);
  UserPrefs::SetBool(IsFirstOpenRaccoonBoxKey, true);
  UserPrefs::SetInt(RaccoonsHitKey, 1);
  Ration{free_.endTimeKey, free_.countKey}.Store();
  Init();
}

void BoxesManager::ForgetFirstBox() { UserPrefs::SetBool(IsFirstOpenRaccoonBoxKey, false); }

void BoxesManager::OnLateUpdate() {
  free_.FollowClock(Parameters().FreeBoxTimeToReceive);
  premium_.FollowClock(Parameters().PremiumBoxTimeToReceive * 60);
  if (IsRaccoonBoxOpening) KeepWait(RaccoonBoxCrackingEndTimeKey, RaccoonBoxCrackingEndTime, CrackingSeconds());
}

int BoxesManager::GetBoxIdByType(BoxType type) {
  return type == BoxType::Premium ? PremiumId : type == BoxType::Raccoon ? RaccoonId : FreeId;
}

int BoxesManager::GetBoxAmountByType(BoxType type) const { return Items().GetItemInfo(GetBoxIdByType(type)).Count; }

// --- raccoon boxes ---

void BoxesManager::SetRaccoonsHit(int amount) {
  if (amount > RaccoonsPerBox())
    BlLog::ErrorT("BoxesManager", "击打怪物的数量超出了上限:{0}/{1},没有奖励宝箱", amount, RaccoonsPerBox());
  CurRaccoonsHit = std::min(amount, RaccoonsPerBox());
  UserPrefs::SetInt(RaccoonsHitKey, CurRaccoonsHit);
}

bool BoxesManager::AddRaccoonBox(int amount, const std::string& getType) {
  if (amount <= 0 || HasMaxRaccoonBoxes()) return false;
  ReportBox("raccoon", getType, 0);
  const int held = GetBoxAmountByType(BoxType::Raccoon);
  // The count is set, not added to: the inventory would open a received box as a gift.
  Items().RefreshItemCount(RaccoonId, held + std::min(amount, MaxRaccoonBoxes - held));
  GameDataManager::SaveAll();
  return true;
}

bool BoxesManager::CanBuyRaccoonBox() const {
  return !HasMaxRaccoonBoxes() && Items().JudgeCurrencyEnnough(ItemType::Gold, RaccoonBoxPrice());
}

void BoxesManager::BuyRaccoonBox() {
  if (!CanBuyRaccoonBox()) return;
  Items().SubCurrency(ItemType::Gold, RaccoonBoxPrice(), Reason::Shop);
  AddRaccoonBox(1, "buy");
}

void BoxesManager::SetRaccoonBoxOpening() {
  if (std::exchange(IsRaccoonBoxOpening, true)) return;
  UserPrefs::SetBool(IsRaccoonBoxOpeningKey, true);
  if (IsFirstOpenRaccoonBox) ForgetFirstBox();
  RaccoonBoxCrackingEndTime = DateTime::Now().AddSeconds(CrackingSeconds());
  StoreTime(RaccoonBoxCrackingEndTimeKey, RaccoonBoxCrackingEndTime);
  GameDataManager::SaveAll();
}

int BoxesManager::CrackingSeconds() const {
  return IsFirstOpenRaccoonBox ? Parameters().FirstRaccoonBoxTimeToOpen : Parameters().RaccoonBoxTimeToOpen * 60;
}

TimeSpan BoxesManager::GetRaccoonBoxOpenNeedTime() const {
  return IsRaccoonBoxOpening ? RaccoonBoxCrackingEndTime - DateTime::Now() : TimeSpan();
}

int BoxesManager::GetOpenNowPrice() const {
  const double minutes = GetRaccoonBoxOpenNeedTime().TotalSeconds() / 60;
  if (minutes <= 0) return 0;
  return int(std::ceil(minutes * Parameters().OpenNowPrice / std::max(Parameters().RaccoonBoxTimeToOpen, 1)));
}

bool BoxesManager::CanPayOpenNow() const { return Items().JudgeCurrencyEnnough(ItemType::Gems, GetOpenNowPrice()); }

void BoxesManager::FinishRaccoonBoxOpenNeedTime() {
  RaccoonBoxCrackingEndTime = {};
  StoreTime(RaccoonBoxCrackingEndTimeKey, RaccoonBoxCrackingEndTime);
}

bool BoxesManager::TakeRaccoonBox(int openingTimes) {
  const int held = GetBoxAmountByType(BoxType::Raccoon);
  if (!IsRaccoonBoxOpening || held < 1) return false;
  Items().RefreshItemCount(RaccoonId, held - 1);
  IsRaccoonBoxOpening = false;
  UserPrefs::SetBool(IsRaccoonBoxOpeningKey, false);
  RaccoonBoxOpeningTimes = openingTimes;
  UserPrefs::SetInt(RaccoonBoxOpeningTimesKey, openingTimes);
  return true;
}

std::optional<OpenBoxData> BoxesManager::FinishRaccoonBoxOpen() {
  if (!(IsRaccoonBoxReady() || IsFirstOpenRaccoonBox) || !TakeRaccoonBox(RaccoonBoxOpeningTimes + 1)) return {};
  return OpenBoxData{BoxType::Raccoon, IsFirstOpenRaccoonBox ? "tutorial" : "cd"};
}

std::optional<OpenBoxData> BoxesManager::FinishRaccoonBoxOpenByGems() {
  const int price = GetOpenNowPrice();
  if (!CanPayOpenNow() || !TakeRaccoonBox(RaccoonBoxOpeningTimes + 1)) return {};
  Items().SubCurrency(ItemType::Gems, price, Reason::BoxRaccoonQuicken);
  FinishRaccoonBoxOpenNeedTime();
  return OpenBoxData{BoxType::Raccoon, "quicken", price};
}

std::optional<OpenBoxData> BoxesManager::FinishRaccoonBoxOpenByVideo() {
  if (!TakeRaccoonBox(0)) return {};
  FinishRaccoonBoxOpenNeedTime();
  return OpenBoxData{BoxType::Raccoon, "video-quicken"};
}

// --- free and premium boxes ---

void BoxesManager::Ration::Load() {
  endTime = LoadTime(endTimeKey);
  takenToday = UserPrefs::GetInt(countKey);
}

void BoxesManager::Ration::Store() const {
  StoreTime(endTimeKey, endTime);
  UserPrefs::SetInt(countKey, takenToday);
}

// The wait after a box that was taken before midnight ends on the next day, whose boxes it must not count for.
void BoxesManager::Ration::FollowClock(int waitSeconds) {
  if (endTime == DateTime()) return;
  KeepWait(endTimeKey, endTime, waitSeconds);
  if (endTime.AddSeconds(-waitSeconds).Date() >= DateTime::Now().Date()) return;
  endTime = {};
  takenToday = 0;
  Store();
}

bool BoxesManager::Ration::Allows(int boxesPerDay) const {
  return takenToday < boxesPerDay && DateTime::Now() >= endTime && SdkCenterManager::Instance().CheckIsHaveViedoCache();
}

bool BoxesManager::CheckIsCanGetFreeBox() const { return free_.Allows(Parameters().MaxFreeBoxes); }
bool BoxesManager::CheckIsCanGetPremiumBox() const { return premium_.Allows(Parameters().MaxPremiumBoxes); }

OpenBoxData BoxesManager::RefreshRewardFree() {
  free_.endTime = DateTime::Now().AddSeconds(Parameters().FreeBoxTimeToReceive);
  ++free_.takenToday;
  free_.Store();
  ReportBox("free", "free", free_.takenToday);
  return {BoxType::Free, "auto"};
}

OpenBoxData BoxesManager::RefreshRewardPremium() {
  ++premium_.takenToday;
  StartPremiumTimer();
  ReportBox("premium", "free", premium_.takenToday);
  return {BoxType::Premium, "auto"};
}

void BoxesManager::SetPremiumBoxOpening() {
  if (IsPremiumBoxOpening) return;
  StartPremiumTimer();
  GameDataManager::SaveAll();
}

void BoxesManager::StartPremiumTimer() {
  IsPremiumBoxOpening = true;
  UserPrefs::SetBool(IsPremiumBoxOpeningKey, true);
  premium_.endTime = DateTime::Now().AddSeconds(Parameters().PremiumBoxTimeToReceive * 60);
  premium_.Store();
}

TimeSpan BoxesManager::GetPremiumBoxOpenNeedTime() const {
  return GetPremiumBoxOpenLastTime() > 0 ? premium_.endTime - DateTime::Now() : TimeSpan();
}

std::optional<OpenBoxData> BoxesManager::BuyPremiumBox() {
  if (!Items().JudgeCurrencyEnnough(ItemType::Gems, PremiumBoxPrice())) return {};
  Items().SubCurrency(ItemType::Gems, PremiumBoxPrice(), Reason::BoxPremium);
  ReportBox("premium", "buy", 0);
  return OpenBoxData{BoxType::Premium, "buy"};
}

// --- opening ---

RZRewardBoxsConfig::Rewards BoxesManager::Open(const OpenBoxData& box) {
  const auto open = [&](const RZRewardBoxsConfig& table, Reason reason, const char* word) {
    auto rewards = table.GetRewardListByBox(Items(), reason);
    GameDataManager::SaveAll();
    ReportOpening(word, box, rewards);
    return rewards;
  };
  switch (box.BoxType) {
    case BoxType::Free:
      return open(Config().FreeBoxRewardConfig, Reason::BoxFree, "free");
    case BoxType::Raccoon:
      return open(Config().RaccoonBoxRewardConfig, Reason::BoxRaccoon, "raccoon");
    case BoxType::Premium:
      return open(Config().PremiumBoxRewardConfig, Reason::BoxPremium, "premium");
    default:
      return {};
  }
}

// --- red dots ---

bool BoxesManager::IsCanShowOpenRaccoonBoxRedPos() const {
  return !IsRaccoonBoxOpening && GetBoxAmountByType(BoxType::Raccoon) > 0;
}

bool BoxesManager::IsCanShowOpenPremiumBoxRedPos() const {
  return GetPremiumBoxOpenLastTime() > 0 && GetPremiumBoxOpenNeedTime().ticks <= 0;
}

bool BoxesManager::IsCanShowOpenBoxRedPos() const {
  return CheckIsCanGetFreeBox() || IsCanShowOpenRaccoonBoxRedPos() || IsRaccoonBoxReady() ||
         IsCanShowOpenPremiumBoxRedPos();
}

}  // namespace game
