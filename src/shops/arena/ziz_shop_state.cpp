/*
 * Runs the arena's shop from a button press to the results screen. A draw button reaches
 * TryStartLottery, which checks the price and starts the chest. The screen's OnUpdate waits for
 * the animation and fires Confirm with the draw's id, and OnAction then opens the results popup
 * with it. In between, a nonzero m_nConfigID marks the pending draw. A milestone button either
 * claims its reward or shows a preview of it.
 */
#include "shops/arena/ziz_shop_state.h"

#include <algorithm>
#include <stdexcept>

#include "characters/items/item_node.h"
#include "data/config/shop_tables.h"
#include "data/config/table.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/slider.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "foundation/events/common_events.h"
#include "foundation/text/localization_manager.h"
#include "popups/alert_state.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/images/ui_animation.h"
#include "shell/lists/cells.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "shops/arena/ziz_shop_manager.h"
#include "shops/arena/ziz_widgets.h"

namespace game {

CLASS(ZIZShopUICtroller).MustBind();

namespace {
constexpr const char *kChestAtRest = "baoxing01", *kChestOpening = "baoxing03";  // the chest's states
ZIZShopManager& Shop() { return *Main::Instance().zizShopManager; }
}  // namespace

void ZIZShopState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  Screen().Init();
}

void ZIZShopState::OnAction(GameAction action, const Value& data) {
  const int* number = data.As<int>();
  switch (action) {
    // The back key first closes an open preview; without one it leaves the shop like Close.
    case GameAction::BackButton:
      if (Screen().HideRewardPreview()) return;
      [[fallthrough]];
    case GameAction::Close:
      return void(ChangeState(GameStates::Home));
    case GameAction::ZIZMain:
      return void(ChangeState(GameStates::ZIZMain));
    case GameAction::ShowTips:
      return void(ChangeState(GameStates::ZIZShopDes));
    case GameAction::Hide:
      Screen().HideRewardPreview();
      return;
    case GameAction::LotteryOnce:
      return void(TryStartLottery(int(ShopLotteryType::Once)));
    case GameAction::LotteryFive:
      return void(TryStartLottery(int(ShopLotteryType::Five)));
    case GameAction::SelectedItem:
      if (number) OnMilestone(*number);
      return;
    case GameAction::Confirm:
      if (number) ShowOpenShopLotteryBox(*number);
      return;
    default:
      return;
  }
}

// The check here decides whether the chest plays. TryLottery repeats it when it pays, so a balance
// that has dropped meanwhile yields no draw. Returns false after offering the way to the arena's
// main screen.
bool ZIZShopState::TryStartLottery(int configId) {
  if (Shop().CanAfford(configId)) {
    Screen().PlayBoxEffect(configId);
    return true;
  }
  gameStateManager->StateOf<AlertState>().ShowDialog(ClientStringMgr::Get().ziz_shop_cost_tips,
                                                     {this, [this](bool confirmed) {
                                                        if (confirmed) ChangeState(GameStates::ZIZMain);
                                                      }});
  return false;
}

void ZIZShopState::ShowOpenShopLotteryBox(int configId) {
  // Checked before the change of state, so an unknown id throws here with the shop still in front.
  if (!ZIZShopDataMgr::Find(configId))
    throw std::out_of_range("GameLottey 竞技场商店表不存在该数据 Id=" + std::to_string(configId));
  ChangeState(GameStates::ZIZShopLotteryRewards, configId);
}

void ZIZShopState::OnMilestone(int button) {
  // Buttons count from 0 and milestone ids from 1, so the first button means milestone 1. The
  // table's rows must therefore have the ids 1, 2, 3 and so on in the buttons' order, as
  // UpdateLotteryReward pairs them by position.
  const int id = button + 1;
  if (!ZIZShopRewardDataMgr::Find(id) || Shop().IsRewardReceived(id)) return;
  const ItemPairs rewards = Shop().TryReceiveReward(id);
  if (rewards.empty()) return Screen().ShowRewardPreview(button, id);
  // All the buttons are redrawn, since claiming the last milestone opens the others again.
  Screen().UpdateLotteryReward();
  gameStateManager->StateOf<AlertState>().ShowReward(rewards, CommonRewardUIType::CommonPanel, true);
}

// The cost pair holds the item's id and then the amount: {5, 100} shows the icon of item 5 and the
// text 100.
void ShowDrawPrice(ShopLotteryType draw, engine::Image& icon, engine::Text& amount) {
  const ItemPair& cost = ZIZShopManager::GetZIZShopData(int(draw)).Cost;
  icon.SetSprite(RZItemMgr::GetItemIconById(cost.at(0)));
  amount.SetText(std::to_string(cost.at(1)));
}

// --- the screen ---

void ZIZShopUICtroller::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_BottomTab", m_BottomTab)("m_ButtonShow", m_ButtonShow)("m_ButtonLotteryOnce", m_ButtonLotteryOnce);
  f("m_ButtonLotteryFive", m_ButtonLotteryFive)("m_ButtonPreviewRewardMask", m_ButtonPreviewRewardMask);
  f("m_RewardButtons", m_RewardButtons)("RewardNumText", RewardNumText)("m_RewardReceiveTips", m_RewardReceiveTips);
  f("m_RewardButtonSprites1", m_RewardButtonSprites1)("m_RewardButtonSprites2", m_RewardButtonSprites2);
  f("m_Slider", m_Slider)("m_RewardTip", m_RewardTip)("m_RewardRoot", m_RewardRoot)("m_ItemPrefab", m_ItemPrefab);
  f("m_TextLotteryOnce", m_TextLotteryOnce)("m_TextLotteryFive", m_TextLotteryFive)("zizCoinText", zizCoinText);
  f("ImageLotteryOnce", ImageLotteryOnce)("ImageLotteryFive", ImageLotteryFive)("zizCoinIcon", zizCoinIcon);
  f("uiAni", uiAni);
}

void ZIZShopUICtroller::OnAwake() {
  m_BottomTab->SetCurrentTab(ZIZTab::Shop);
  m_ButtonShow->RegisterClick(*gameStateManager, GameAction::ShowTips);
  m_ButtonLotteryOnce->RegisterClick(*gameStateManager, GameAction::LotteryOnce);
  m_ButtonLotteryFive->RegisterClick(*gameStateManager, GameAction::LotteryFive);
  m_ButtonPreviewRewardMask->RegisterClick(*gameStateManager, GameAction::Hide);
  for (size_t i = 0; i < m_RewardButtons.size(); ++i)
    m_RewardButtons[i]->RegisterClick(*gameStateManager, GameAction::SelectedItem, int(i));
  zizCoinIcon->SetSprite(RZItemMgr::GetItemIconById(ZIZShopManager::kCoinItem));
  Main::Instance().eventBus->AddListener(CommonEvents::RZ_ITEM_DATA_CHANGE, {this, &ZIZShopUICtroller::RefreshCoins});
}

// Also ends an opening that another screen has interrupted.
void ZIZShopUICtroller::Init() {
  // With 0 here OnUpdate no longer fires, so an interrupted draw is neither shown nor paid.
  m_nConfigID = 0;
  uiAni->Play(kChestAtRest);
  ShowDrawPrice(ShopLotteryType::Once, *ImageLotteryOnce, *m_TextLotteryOnce);
  ShowDrawPrice(ShopLotteryType::Five, *ImageLotteryFive, *m_TextLotteryFive);
  RefreshCoins();
  HideRewardPreview();
  UpdateLotteryReward();
}

void ZIZShopUICtroller::RefreshCoins(const engine::Value&) {
  zizCoinText->SetText(std::to_string(Main::Instance().rzItemMgr->GetItemInfo(ZIZShopManager::kCoinItem).Count));
}

void ZIZShopUICtroller::UpdateLotteryReward() {
  const auto rows = ZIZShopRewardDataMgr::List();
  // The loop uses a row's position as the index into the button lists, so a table of another
  // length leaves the milestones as they are.
  if (rows.size() != m_RewardButtons.size()) return;
  int most = 0;
  for (size_t i = 0; i < rows.size(); ++i) {
    const bool claimed = Shop().IsRewardReceived(rows[i].Id);
    RewardNumText[i]->SetText(L10n::GetText("arena.draws", rows[i].Num));
    m_RewardButtons[i]->SetInteractable(!claimed);
    m_RewardButtons[i]->Get<engine::Image>()->SetSprite(claimed ? m_RewardButtonSprites2[i]
                                                                : m_RewardButtonSprites1[i]);
    m_RewardReceiveTips[i]->SetActive(Shop().CanReceiveReward(rows[i].Id));
    most = std::max(most, rows[i].Num);
  }
  // The largest threshold sets the end of the bar: with 10, 30 and 50, a count of 20 stands at two
  // fifths.
  m_Slider->SetRange(0, float(most));
  m_Slider->SetValue(float(Shop().LotteryNum()));
}

void ZIZShopUICtroller::ShowRewardPreview(int button, int milestoneId) {
  m_ButtonPreviewRewardMask->Node().SetActive(true);
  m_RewardTip->SetActive(true);
  m_RewardTip->SetPosition(m_RewardButtons.at(size_t(button))->Node().Position());
  FillCells<BottomNumItemNode>(
      *m_RewardRoot, *m_ItemPrefab, ZIZShopManager::GetZIZShopRewardData(milestoneId).Rewards,
      [](BottomNumItemNode& cell, const ItemPair& reward) { cell.Init(reward[0], reward[1]); });
}

bool ZIZShopUICtroller::HideRewardPreview() {
  // Read before the panel is hidden, as OnAction needs to know whether the back key had something
  // to close.
  const bool isShown = m_RewardTip->ActiveSelf();
  m_ButtonPreviewRewardMask->Node().SetActive(false);
  m_RewardTip->SetActive(false);
  ClearCells(*m_RewardRoot);
  return isShown;
}

void ZIZShopUICtroller::PlayBoxEffect(int configId) {
  // Setting the id is what arms OnUpdate. A later call replaces it, so just the last draw chosen
  // is made.
  m_nConfigID = configId;
  uiAni->Play(kChestOpening);
}

// Fires in every frame until it is accepted: the player's own action in the same frame would refuse it.
void ZIZShopUICtroller::OnUpdate() {
  // Three things must hold: a draw is pending, its opening has played to the end, and this screen
  // belongs to the current state.
  if (m_nConfigID == 0 || !uiAni->IsAniEnd(kChestOpening) || gameStateManager->CurrentState->uiController != this)
    return;
  // The id is cleared only after the action was accepted; cleared earlier, the next frame would
  // have nothing left to send.
  if (!gameStateManager->FireAction(GameAction::Confirm, m_nConfigID)) return;
  m_nConfigID = 0;
  uiAni->Play(kChestAtRest);
}

}  // namespace game
