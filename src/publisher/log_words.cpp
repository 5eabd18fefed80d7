#include "publisher/log_records.h"

namespace game {

const char* AliCloudInfoUtil::GetStrCurrencyType(ItemType type) {
  switch (type) {
    case ItemType::Level:
      return "level";
    case ItemType::Token:
      return "token";
    case ItemType::Gold:
      return "gold";
    case ItemType::Gems:
      return "gem";
    case ItemType::Exp:
      return "exp";
    case ItemType::Box:
      return "box";
    case ItemType::skin:
      return "skin";
    case ItemType::skinchip:
      return "skinchip";
    default:
      return "";
  }
}

const char* AliCloudInfoUtil::GetStrReason(GameItemChangedReason reason) {
  using R = GameItemChangedReason;
  switch (reason) {
    case R::RoleInit:
      return "roleInitial";
    case R::Endless:
      return "run";
    case R::ArenaSeason:
      return "rank";
    case R::BuyItem:
      return "iap";
    case R::BuySkin:
      return "skin_buy";
    case R::LvAward:
      return "level";
    case R::UpgradeLevel:
      return "task";
    case R::ItemConversion:
      return "store";
    case R::UnlockFashion:
      return "skinshop";
    case R::SaveMe:
      return "saveme";
    case R::Video:
      return "video";
    case R::Sign:
      return "sign";
    case R::Shop:
      return "store";
    case R::skinchipVideo:
      return "video";
    case R::UpgradeBuilder:
      return "bulid";  // the service's own spelling
    case R::Box:
      return "box";
    case R::BoxFree:
      return "free";
    case R::BoxRaccoon:
      return "raccoon";
    case R::BoxPremium:
      return "premium";
    case R::BoxRaccoonQuicken:
      return "quicken";
    case R::SpecialEvent:
      return "special";
    case R::MainMission:
      return "MainMission";
    default:
      return "";
  }
}

}  // namespace game
