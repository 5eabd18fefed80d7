/*
 * Sells, strengthens and composes gear. A purchase finds its price, checks it, and only then pays,
 * hands over the goods and saves, so a refusal leaves the player's data as it was. CheckCovered is
 * the step that speaks to the player: it opens the popup for whatever is missing. Fragments tie
 * the parts together, since a watched video adds them and PriceOf takes a discount for those that
 * are held.
 */
#include "characters/items/gear_trade.h"

#include "characters/grades/vi_vivor_mgr.h"
#include "characters/weapons/vi_vivor_weapon_mgr.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "foundation/logging/bl_log.h"
#include "popups/alert_state.h"
#include "publisher/reward_video.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

namespace {

using Reason = GameItemChangedReason;

AlertState& Popups() { return Main::Instance().gameStateManager->StateOf<AlertState>(); }

// An empty price is always covered.
bool CheckCovered(const ItemPair& price) {
  if (price.empty()) return true;
  // A price of 500 with 380 held leaves 120 missing, and that is the amount offered for
  // conversion. Zero or less means the price is covered.
  const int missing = price.at(1) - Items().GetItemInfo(price[0]).Count;
  if (missing <= 0) return true;
  if (price[0] == int(ItemType::Token))
    Popups().ShowNotEnoughDiamonds();
  else
    Popups().ShowItemConversion(price[0], missing);
  return false;
}

// Doesn't compare the balance with the price, so CheckCovered has to come first.
void PayCurrency(const ItemPair& price, Reason reason) {
  if (!price.empty()) Items().SubCurrency(RZItemMgr::GetItemData(price[0]).type, price[1], reason);
}

// False means either not sold or not covered, and only the second opens a popup.
bool TryPayFor(const GameItemsData& item, Reason reason) {
  const auto price = PriceOf(item);
  if (!price || !CheckCovered(*price)) return false;
  PayCurrency(*price, reason);
  return true;
}

}  // namespace

int FragmentsHeldOf(const GameItemsData& item) {
  return item.composeitem.empty() ? 0 : Items().GetItemInfo(item.composeitem[0]).Count;
}

std::optional<ItemPair> PriceOf(const GameItemsData& item) {
  // These two ways to unlock have the numbers of their currencies.
  if (item.unlock != int(WeaponUnlock::Tokens) && item.unlock != int(WeaponUnlock::Gold)) return std::nullopt;
  // Each fragment held takes switchitem off the price: parameter 1000, switchitem 50 and 4
  // fragments give 800. The product is made in 64 bits so that large counts can't overflow, and
  // the price stops at 0 instead of going negative.
  const int64_t discount = int64_t(item.switchitem) * FragmentsHeldOf(item);
  return ItemPair{item.unlock, int(std::max<int64_t>(0, item.parameter - discount))};
}

bool CanBuyNewWeapon() {
  for (const GameItemsData& weapon : GameItemsDataMgr::OfType(ItemType::Weapon)) {
    // Owned weapons and those not sold both end as an empty price and are skipped. The counts are
    // compared here because CheckCovered would open a popup for a weapon that costs too much.
    const auto price = Weapons().IsWeaponUnlock(weapon.Id) ? std::nullopt : PriceOf(weapon);
    if (price && Items().GetItemInfo(price->at(0)).Count >= price->at(1)) return true;
  }
  return false;
}

bool TryBuyWeapon(int id) {
  // The order matters: TryPayFor takes the money, so a weapon he already owns must be turned away
  // before it.
  if (Weapons().IsWeaponUnlock(id) || !TryPayFor(RZItemMgr::GetItemData(id), Reason::UnlockWeapon)) return false;
  Weapons().UnlockWeapon(id, false);
  Weapons().SetWearingWeapon(id);
  GameDataManager::SaveAll();
  return true;
}

bool TryStrengthenWeapon(int id) {
  const WeaponInfo* weapon = Weapons().GetWeaponInfo(id);
  if (!weapon) return false;
  // The row of the present level holds the cost of leaving it. The pointer stays on that row after
  // the level goes up, so what is paid below is what was checked.
  const weapon_upgrade* step = ViVivorWeaponMgr::GetWeaponUpgradeConfig(id, weapon->Level);
  if (!step) {
    BlLog::Error("weapon_upgrade Config Error, Id={0}, Level={1}", id, weapon->Level);
    return false;
  }
  // Both costs are checked before either is paid. If both are missing, only the currency's popup
  // opens, as the test stops there.
  if (Weapons().IsMax(id) || !CheckCovered(step->costCurrency) || !CheckCovered(step->costMaterial)) return false;
  Weapons().StrengthenWeapon(id);
  if (!step->costMaterial.empty()) Items().SubItems(step->costMaterial, Reason::StrengthenWeapon);
  PayCurrency(step->costCurrency, Reason::StrengthenWeapon);
  GameDataManager::SaveAll();
  return true;
}

void WearDefaultWeaponIfNone() {
  const int id = ViVivorWeaponMgr::GetDefaultWeaponId();
  // A negative id means that there is no default weapon.
  if (Weapons().GetWearingWeapon() || id < 0) return;
  Weapons().UnlockWeapon(id, false);
  Weapons().SetWearingWeapon(id);
  GameDataManager::SaveAll();
}

bool TryBuyMount(const GameItemsData& mount) {
  if (!TryPayFor(mount, Reason::UnlockFashion)) return false;
  Items().AddItems(mount.Id, 1, Reason::UnlockFashion);
  GameDataManager::SaveAll();
  return true;
}

void WatchVideoForFragments(const GameItemsData& item, ADPositon placement, GameItemChangedReason reason) {
  if (item.composeitem.empty()) return;
  const ItemPair reward{item.composeitem[0], DefaultConfigMgr::Get().EquipmentVideo};
  // The callback holds its own copies of reward and reason, as it may run after this function has
  // returned. Nothing is added unless it is called.
  RewardVideo::Play(placement, Items(), [reward, reason] {
    Items().AddItems(reward, reason);
    GameDataManager::SaveAll();
    Popups().ShowReward(reward, false);
  });
}

std::optional<int> ComposedFrom(int gearId) {
  const equip_synthesis* recipe = equip_synthesisMgr::Find(gearId);
  // A recipe alone isn't enough: its result needs a row in equip_config and one among the items.
  if (!recipe || !equip_configMgr::Find(recipe->id2) || !GameItemsDataMgr::Find(recipe->id2)) return std::nullopt;
  return recipe->id2;
}

bool TryCompose(int gearId) {
  const auto result = ComposedFrom(gearId);
  // Refuses without a popup, unlike the purchases.
  if (!result || !Items().JudgeItemEnnough(gearId, kPiecesToCompose)) return false;
  Items().OnChangeItemByCompositeEquip(gearId, *result);
  GameDataManager::SaveAll();
  return true;
}

}  // namespace game
