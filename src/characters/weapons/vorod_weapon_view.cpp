/*
 * Runs the weapon tab around one piece of state, the id of the selected weapon. InitUI rebuilds
 * the list and then selects a weapon; later actions come in through OnAction and apply to that
 * selection. Selecting, buying and strengthening change the player's data first and then call
 * UpdateWeapon, which redraws the name, the attack, the buttons and the list entries from those
 * data. Nothing is drawn from a copy, so a change that skips UpdateWeapon stays invisible.
 */
#include "characters/weapons/vorod_weapon_view.h"

#include "audio/game_audio_event_manager.h"
#include "characters/grades/vi_vivor_mgr.h"
#include "characters/items/gear_trade.h"
#include "characters/items/raw_image_3d_model_to_ui.h"
#include "characters/weapons/vi_vivor_weapon_mgr.h"
#include "characters/weapons/vorod_weapon_item.h"
#include "data/config/run_tables.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "engine/interface/slider.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "foundation/text/localization_manager.h"
#include "popups/alert_state.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "shell/actions/game_action.h"
#include "shell/lists/scroll_view.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(VorodWeaponView).MustBind();

namespace {

// The worn one, the other owned ones from the newest down, then the rest. Skins have rows in the table, too.
std::vector<int> ListedWeapons() {
  std::vector<int> ids;
  for (const weapon_config& row : weapon_configMgr::List())
    if (RZItemMgr::GetItemData(row.Id).type == ItemType::Weapon) ids.push_back(row.Id);
  // The key is a group and a number within it: 0 for the worn one, 1 for owned, 2 for the rest.
  // Owned ids are negated so that higher ones come first. With 11 worn, 12 and 14 owned, 13 and 15
  // not, the order is 11, 14, 12, 13, 15.
  std::ranges::sort(ids, {}, [](int id) {
    const WeaponInfo* owned = Weapons().GetWeaponInfo(id);
    return owned ? std::pair(owned->IsWearing ? 0 : 1, -id) : std::pair(2, id);
  });
  return ids;
}

std::string WhereItIsWon(const GameItemsData& weapon) {
  const ClientString& texts = ClientStringMgr::Get();
  switch (WeaponUnlock(weapon.unlock)) {
    // The parameter is a level's id here. The text names the level and its world, so it stays
    // empty if either row is missing.
    case WeaponUnlock::Level: {
      const GameLevelData* level = GameLevelDataMgr::Find(weapon.parameter);
      const GameWorldData* world = level ? GameWorldDataMgr::Find(level->chapterId) : nullptr;
      return world ? L10n::Fill(texts.weapon_way, world->worldTitle, level->levelName) : "";
    }
    case WeaponUnlock::PaidGift:
      return texts.fashion_paygift_str;
    case WeaponUnlock::Chest:
      return texts.fashion_chest_str;
    default:
      return {};
  }
}

}  // namespace

void VorodWeaponView::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_MaxButton", m_MaxButton)("m_BuyButton", m_BuyButton)("m_VideoGetButton", m_VideoGetButton);
  f("m_SpecialReasonButton", m_SpecialReasonButton)("m_StrengthenPanel", m_StrengthenPanel);
  f("m_CostBgImage", m_CostBgImage)("m_RawImageModel", m_RawImageModel)("m_WeaponNameLabel", m_WeaponNameLabel);
  f("m_AtkLabel", m_AtkLabel)("m_VideoCountBar", m_VideoCountBar)("m_VideoFreeNumLabel", m_VideoFreeNumLabel);
  f("m_FreeReasonLabel", m_FreeReasonLabel)("m_ReasonLabel", m_ReasonLabel)("m_BuyCostNumCost", m_BuyCostNumCost);
  f("m_StrengthenCostCurrency", m_StrengthenCostCurrency)("m_StrengthenCostMaterial", m_StrengthenCostMaterial);
  f("m_ItemPrefab", m_ItemPrefab)("m_WeaponListRoot", m_WeaponListRoot);
  f("StrengthenEffectObject2", StrengthenEffectObject2);
}

void VorodWeaponView::InitUI(FCGameStateManager& states, bool keepsSelection) {
  // Goes first, because both the order of the list and the selection below depend on which weapon
  // is worn.
  WearDefaultWeaponIfNone();
  InitWeaponList(states);
  const WeaponInfo* worn = Weapons().GetWearingWeapon();
  // The id is -1 until something has been selected, so even with keepsSelection a first opening
  // falls back on the worn weapon.
  if (keepsSelection && SelectedWeaponConfigId >= 0)
    SwitchSelectedWeapon(SelectedWeaponConfigId);
  else if (worn)
    SwitchSelectedWeapon(worn->Id);
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::Vorod_Weapon);
}

void VorodWeaponView::InitWeaponList(FCGameStateManager& states) {
  // InitUI runs again and again, so the nodes and the references to them are both dropped;
  // otherwise the entries would double.
  m_WeaponListRoot->Clear();
  mWeaponList.clear();
  for (int id : ListedWeapons()) {
    engine::SceneObject& entry = engine::Instantiate(*m_ItemPrefab);
    m_WeaponListRoot->AddItem(entry);
    mWeaponList.emplace_back(entry.Get<VorodWeaponItem>())->InitUI(states, id);
  }
}

void VorodWeaponView::OnAction(GameAction action, const engine::Value& data) {
  // The actions below work on the selection, so without one there is nothing to do.
  if (SelectedWeaponConfigId < 0) return;
  switch (action) {
    case GameAction::Buy:
      return UnlockWeaponByBuy();
    case GameAction::SelectedItem:
      // Data without an id select the current weapon again.
      return SwitchSelectedWeapon(data.Or(SelectedWeaponConfigId));
    case GameAction::Strengthen:
      return StrengthenWeapon();
    case GameAction::JumpToReason:
      // The button also serves weapons won in other ways; for those it leads nowhere.
      if (WeaponUnlock(RZItemMgr::GetItemData(SelectedWeaponConfigId).unlock) == WeaponUnlock::Level) {
        FCGameStateManager& states = *Main::Instance().gameStateManager;
        states.RZChangeState(&states.StateOf(GameStates::GameLevel));
      }
      return;
    default:
      return;
  }
}

void VorodWeaponView::SwitchSelectedWeapon(int id) {
  // Set before UpdateWeapon, which reads the selection from here and not from a parameter.
  SelectedWeaponConfigId = id;
  ShowWeaponModel(*m_RawImageModel, id);
  Weapons().SetWearingWeapon(id);  // if it is owned
  // Selecting can change the worn weapon, so the choice is saved at once.
  GameDataManager::SaveAll();
  UpdateWeapon();
}

void VorodWeaponView::UpdateWeapon() {
  m_WeaponNameLabel->SetText(RZItemMgr::GetItemData(SelectedWeaponConfigId).name);
  m_AtkLabel->SetText(WeaponAttackText(SelectedWeaponConfigId));
  SetButtonState();
  // Every entry is refreshed, not just the selected one, since the marks for selected and worn
  // also have to vanish from the entry that had them.
  for (auto& entry : mWeaponList) entry->UpdateInfo(SelectedWeaponConfigId);
}

// Three cases in this order: a weapon that isn't owned shows how to get it, one at its highest
// level shows the max button, and the others show the panel with the costs of the next step.
void VorodWeaponView::SetButtonState() {
  const int id = SelectedWeaponConfigId;
  const WeaponInfo* owned = Weapons().GetWeaponInfo(id);
  if (!owned) return ShowWayToGet(RZItemMgr::GetItemData(id));
  if (Weapons().IsMax(id)) return ShowButton(m_MaxButton.Get());
  ShowButton(m_StrengthenPanel.Get());
  // The row is looked up by the present level. Without a row both prices are empty, which hides
  // their tags.
  const weapon_upgrade* step = ViVivorWeaponMgr::GetWeaponUpgradeConfig(id, owned->Level);
  m_StrengthenCostCurrency->SetUI(step ? step->costCurrency : ItemPair());
  m_StrengthenCostMaterial->SetUI(step ? step->costMaterial : ItemPair());
}

void VorodWeaponView::ShowWayToGet(const GameItemsData& weapon) {
  const auto way = WeaponUnlock(weapon.unlock);
  // A price goes before the way of unlocking: whatever that way is, a weapon with a price gets the
  // buy button.
  if (const auto price = PriceOf(weapon)) {
    ShowButton(m_BuyButton.Get());
    m_BuyCostNumCost->SetUI(*price);
  } else if (way == WeaponUnlock::Videos) {
    constexpr int kWatched = 0;  // the publisher's SDK doesn't count videos
    ShowButton(m_VideoGetButton.Get());
    // With a parameter of 5 the bar runs from 0 to 5 and stands at 0, and the label reads 0/5.
    m_VideoCountBar->SetRange(0, float(weapon.parameter));
    m_VideoCountBar->SetValue(kWatched);
    m_VideoFreeNumLabel->SetText(engine::Format("{0}/{1}", kWatched, weapon.parameter));
    m_FreeReasonLabel->SetText(L10n::Fill(ClientStringMgr::Get().fashion_video_str, weapon.parameter));
  } else {
    // The comparison relies on the order of the enum's values from Level to Other. A way outside
    // that range passes null, which hides all the buttons.
    ShowButton(way >= WeaponUnlock::Level && way <= WeaponUnlock::Other ? m_SpecialReasonButton.Get() : nullptr);
    m_ReasonLabel->SetText(WhereItIsWon(weapon));
  }
}

// Shows one of the five and hides the others by comparing pointers, so null matches none of them.
// The background of the costs goes off only with the max button.
void VorodWeaponView::ShowButton(engine::SceneObject* shown) {
  for (auto& button : {m_MaxButton, m_BuyButton, m_VideoGetButton, m_SpecialReasonButton, m_StrengthenPanel})
    button->SetActive(button.Get() == shown);
  m_CostBgImage->SetActive(shown != m_MaxButton.Get());
}

void VorodWeaponView::UnlockWeaponByBuy() {
  if (!TryBuyWeapon(SelectedWeaponConfigId)) return;
  Main::Instance().gameAudioEventManager->PlayReceiveRwardsSound();
  // Comes before the popup, so the tab beneath it already shows the weapon as owned.
  UpdateWeapon();
  Main::Instance().gameStateManager->StateOf<AlertState>().ShowPrizeReward(SelectedWeaponConfigId);
}

void VorodWeaponView::StrengthenWeapon() {
  if (!TryStrengthenWeapon(SelectedWeaponConfigId)) return;
  Main::Instance().gameAudioEventManager->PlayWeaponUpgradeSound();
  // Removes the effect of the previous upgrade, so that quick upgrades don't pile up effects on
  // the model.
  engine::Destroy(m_CurrentEffectObject);
  m_CurrentEffectObject = engine::Instantiate(*StrengthenEffectObject2, &m_RawImageModel->Node());
  UpdateWeapon();
}

}  // namespace game
