#include "progression/rewards/boxes_manager.h"

#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "engine/text/format.h"
#include "foundation/logging/bl_log.h"
#include "foundation/prefs/stored_time.h"
#include "foundation/prefs/user_prefs.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "publisher/log_records.h"
#include "publisher/reward_video.h"
#include "publisher/sdk_center_manager.h"
#include "shell/default_grid_configuration.h"
#include "shell/main.h"
#include "shell/player_data.h"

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

void ReportBox(const char* type, const std::string& getType, int freeTimes) {
  SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::GetBox, AliCloudBoxLog(type, getType, freeTimes));
}

void ReportOpening(const char* type, const OpenBoxData& box) {
  std::map<RZRewardType, int> got;
  for (const auto& reward : box.Rewards)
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
  if (IsRaccoonBoxOpening)
    KeepWait(RaccoonBoxCrackingEndTimeKey, RaccoonBoxCrackingEndTime, DateTime::Now().AddSeconds(CrackingSeconds()));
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
  if (!IsRaccoonBoxOpening || held < 1 || RewardVideo::HoldsBack(ADPositon::boxAtOnce)) return false;
  gemsForLastBox_ = 0;
  Items().RefreshItemCount(RaccoonId, held - 1);
  IsRaccoonBoxOpening = false;
  UserPrefs::SetBool(IsRaccoonBoxOpeningKey, false);
  if (std::exchange(IsFirstOpenRaccoonBox, false)) ForgetFirstBox();
  RaccoonBoxOpeningTimes = openingTimes;
  UserPrefs::SetInt(RaccoonBoxOpeningTimesKey, openingTimes);
  return true;
}

std::optional<OpenBoxData> BoxesManager::FinishRaccoonBoxOpen() {
  const char* operate = IsFirstOpenRaccoonBox ? OpenBoxData::kFirstBox : "cd";
  if (!(IsRaccoonBoxReady() || IsFirstOpenRaccoonBox) || !TakeRaccoonBox(RaccoonBoxOpeningTimes + 1)) return {};
  return Open({BoxType::Raccoon, operate});
}

std::optional<OpenBoxData> BoxesManager::FinishRaccoonBoxOpenByGems() {
  const int price = GetOpenNowPrice();
  if (!CanPayOpenNow() || !TakeRaccoonBox(RaccoonBoxOpeningTimes + 1)) return {};
  gemsForLastBox_ = price;
  Items().SubCurrency(ItemType::Gems, price, Reason::BoxRaccoonQuicken);
  FinishRaccoonBoxOpenNeedTime();
  return Open({BoxType::Raccoon, "quicken", price});
}

std::optional<OpenBoxData> BoxesManager::FinishRaccoonBoxOpenByVideo() {
  if (!TakeRaccoonBox(0)) {
    if (gemsForLastBox_ == 0) return {};
    Items().AddCurrency(ItemType::Gems, std::exchange(gemsForLastBox_, 0), Reason::BoxRaccoonQuicken);
    GameDataManager::SaveAll();
    return {};
  }
  FinishRaccoonBoxOpenNeedTime();
  return Open({BoxType::Raccoon, "video-quicken"});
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
  KeepWait(endTimeKey, endTime, DateTime::Now().AddSeconds(waitSeconds));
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
  return Open({BoxType::Free, "auto"});
}

OpenBoxData BoxesManager::RefreshRewardPremium() {
  ++premium_.takenToday;
  StartPremiumTimer();
  ReportBox("premium", "free", premium_.takenToday);
  return Open({BoxType::Premium, "auto"});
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
  return Open({BoxType::Premium, "buy"});
}

// --- opening ---

OpenBoxData BoxesManager::Open(OpenBoxData box) {
  const auto open = [&](const RZRewardBoxsConfig& table, Reason reason, const char* word) {
    // However it was opened: the guide would wait for ever for a box that gems or a video have opened.
    const bool isGuideBox = box.BoxType == BoxType::Raccoon &&
                            Main::Instance().viVivorGuideMgr->CheckMissionFinish(GuideMissionType::OpenBox);
    box.Rewards = table.GetRewardListByBox(Items(), reason, isGuideBox);
    GameDataManager::SaveAll();
    ReportOpening(word, box);
  };
  if (box.BoxType == BoxType::Free) open(Config().FreeBoxRewardConfig, Reason::BoxFree, "free");
  if (box.BoxType == BoxType::Raccoon) open(Config().RaccoonBoxRewardConfig, Reason::BoxRaccoon, "raccoon");
  if (box.BoxType == BoxType::Premium) open(Config().PremiumBoxRewardConfig, Reason::BoxPremium, "premium");
  return box;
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

BoxesManager& Boxes() { return *Main::Instance().boxesManager; }

}  // namespace game
