/*
 * Small pieces for the arena's screens: the bottom tabs, the ticket panel, shop cells and a filler
 * for reward lists. The tabs and the ticket panel take their clicks in different ways. The tabs
 * send actions to the state manager, so the state decides what happens, while the ticket panel
 * handles its own buttons and asks ZIZMainManager for the ticket.
 */
#include "shops/arena/ziz_widgets.h"

#include "characters/items/item_node.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "foundation/text/localization_manager.h"
#include "popups/alert_state.h"
#include "publisher/reward_video.h"
#include "shell/actions/game_action_button.h"
#include "shell/lists/cells.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/states/fc_game_state_manager.h"
#include "shops/arena/ziz_main_manager.h"

namespace game {

CLASS(ZIZCommonBottomTab).MustBind();
CLASS(ZIZMainGetTicket).MustBind();
CLASS(ZIZShopTotalItem).MustBind();
CLASS(ZIZShopItemUI).MustBind();
CLASS(ZIZMainRewardItem);

void ZIZCommonBottomTab::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_ButtonZIZ", m_ButtonZIZ)("m_ButtonShop", m_ButtonShop)("m_ButtonBack", m_ButtonBack)("m_ImageZIZ", m_ImageZIZ);
  f("m_ImageSelectedZIZ", m_ImageSelectedZIZ)("m_ImageShop", m_ImageShop)("m_ImageSelectedShop", m_ImageSelectedShop);
}

void ZIZCommonBottomTab::OnEnable() {
  FCGameStateManager& states = *Main::Instance().gameStateManager;
  m_ButtonZIZ->RegisterClick(states, GameAction::ZIZMain);
  m_ButtonShop->RegisterClick(states, GameAction::ZIZShop);
  m_ButtonBack->RegisterClick(states, GameAction::Close);
}

// The tab of the open screen shows its selected image and can't be pressed: in the shop,
// m_ButtonZIZ responds and m_ButtonShop does not.
void ZIZCommonBottomTab::SetCurrentTab(ZIZTab tab) {
  const bool inShop = tab == ZIZTab::Shop;
  m_ButtonZIZ->SetInteractable(inShop);
  m_ImageZIZ->SetActive(inShop);
  m_ImageSelectedZIZ->SetActive(!inShop);
  m_ButtonShop->SetInteractable(!inShop);
  m_ImageShop->SetActive(!inShop);
  m_ImageSelectedShop->SetActive(inShop);
}

void ZIZMainGetTicket::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_CloseBtn", m_CloseBtn)("m_ShowADBtn", m_ShowADBtn)("m_BuyPrice", m_BuyPrice)("m_BuyIcon", m_BuyIcon);
}

void ZIZMainGetTicket::StartUp() {
  m_CloseBtn->OnClick.Add(this, [this] { Node().SetActive(false); });
  m_ShowADBtn->OnClick.Add(this, &ZIZMainGetTicket::WatchVideo);
}

// Opens the panel as well as filling it. BuyTicket holds the item's id first and its amount
// second.
void ZIZMainGetTicket::InitPanel() {
  const ItemPair& price = DefaultConfigMgr::Get().BuyTicket;
  Node().SetActive(true);
  m_BuyIcon->SetSprite(RZItemMgr::GetItemIconById(price.at(0)));
  m_BuyPrice->SetText(std::to_string(price.at(1)));
}

void ZIZMainGetTicket::WatchVideo() {
  ZIZMainManager& arena = *Main::Instance().zizMainManager;
  // When the manager refuses, the player gets a message, no video starts and the panel stays open.
  if (!arena.CanWatchTicketVideo())
    return CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, L10n::GetText("arena.has_ticket"), 0);
  // The ticket is his also when he has left the arena by then.
  RewardVideo::Play(ADPositon::endlessTicket, arena, [&arena, panel = engine::Ref<ZIZMainGetTicket>(this)] {
    // The panel may be gone when this runs, so it is tested through its Ref; the grant below
    // doesn't depend on it.
    if (panel) panel->Node().SetActive(false);
    Main::Instance().gameStateManager->StateOf<AlertState>().ShowReward(arena.GrantVideoTicket(), false);
  });
}

void ZIZShopTotalItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("btn_recive", btn_recive)("tx_state", tx_state)("Tips", Tips);
}

// The tips stay up only while the item is held down.
void ZIZShopTotalItem::OnPointerDown(engine::PointerEvent&) { Tips->SetActive(true); }
void ZIZShopTotalItem::OnPointerUp(engine::PointerEvent&) { Tips->SetActive(false); }

// Dropping the click handlers keeps a received reward from being claimed again through this
// button.
void ZIZShopTotalItem::SetReciveState() {
  btn_recive->UnregisterAll();
  tx_state->SetText(L10n::GetText("arena.received"));
}

void ZIZShopItemUI::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("bgSelected", bgSelected)("border", border);
}

void ZIZShopItemUI::InitData(const ZIZShopData& row) {
  // Keeps the row's address and not a copy, so the row has to outlive its use here.
  shopData = &row;
  ResetDisplay();
}

void ZIZShopItemUI::ResetDisplay() {
  bgSelected->SetActive(false);
  border->SetActive(false);
}

// Each pair is read as the item's id, then its amount.
void FillRewardCells(engine::SceneObject& parent, const engine::SceneObject& cell, const ItemPairs& rewards) {
  FillCells<ItemNode>(parent, cell, rewards,
                      [](ItemNode& node, const ItemPair& reward) { node.Init(reward.at(0), reward.at(1), false); });
}

}  // namespace game
