#include "popups/alert_state.h"

#include <stdexcept>

#include "characters/items/item_conversion.h"
#include "data/config/shop_tables.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "foundation/text/localization_manager.h"
#include "popups/alert_common_reward_state.h"
#include "popups/alert_dialog_state.h"
#include "popups/alert_select_reward_state.h"
#include "popups/ziz_shop_lottery_state.h"
#include "progression/rewards/treasure_state.h"
#include "publisher/sdk_center_manager.h"
#include "shell/main.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

// --- questions and messages ---

void AlertState::ShowDialog(const std::optional<std::string>& title, const std::string& content, Answer method,
                            bool showCancelButton, int time) {
  const std::string heading = title.value_or(ClientStringMgr::Get().common_title);
  ChangeState(GameStates::AlertDialog,
              Value::Of(AlertDialogInfo{heading, content, std::move(method), showCancelButton, time}));
}

void AlertState::ShowDialog(const std::string& content, Answer method, bool showCancelButton, int time) {
  ShowDialog(std::nullopt, content, std::move(method), showCancelButton, time);
}

void AlertState::ShowNotEnoughDiamonds() { CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, "勾玉不足", 0); }

bool AlertState::ShowCurrencyNotEnough(ItemType type, int) {
  if (type != ItemType::Token) return false;
  ShowNotEnoughDiamonds();
  return true;
}

bool AlertState::ShowItemConversion(const ItemPair& item) {
  const ItemPro* ratio = item.size() == 2 ? ItemProMgr::Find(item[0]) : nullptr;
  if (!ratio) return false;
  const int count = item[1];
  const std::string question = L10n::Fill(ClientStringMgr::Get().itemConversion, ConversionPrice(*ratio, count), count,
                                          RZItemMgr::GetItemData(ratio->Id).name);
  ShowDialog(question, Answer(this, [offer = *ratio, count](bool agreed) {
               if (agreed) TryConvertItem(offer, count);
             }));
  return true;
}

void AlertState::ShowNetTip() { ChangeState(GameStates::RZNetTip); }

// --- rewards ---

void AlertState::ShowReward(const ItemPairs& rewards, CommonRewardUIType type, bool showVideo, bool isShowFadeOutMask) {
  // A video's answer can come late. Its reward counts, but a run can't be entered again from a popup.
  if (gameStateManager->CurrentState->GameState == GameStates::Runner) return;
  SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::getreward_open);
  AlertCommonRewardState& popup = gameStateManager->StateOf<AlertCommonRewardState>();
  popup.ShowVideo = showVideo;
  if (popup.IsVisible) return popup.AddRewards(rewards);
  if (gameStateManager->IsActive(popup)) return popup.AddRewardQueue(rewards);  // a chest opens over it
  popup.UIType = type;
  ChangeState(&popup, Value::Of(rewards));
  popup.SetShowFadeOutMask(isShowFadeOutMask);
}

void AlertState::ShowReward(const ItemPair& reward, bool showVideo) {
  ShowReward(ItemPairs{reward}, CommonRewardUIType::CommonPanel, showVideo);
}

void AlertState::RewardCloseCallBack(engine::Delegate<void()> callback) {
  gameStateManager->StateOf<AlertCommonRewardState>().RewardCloseCallBack = std::move(callback);
}

void AlertState::ShowSelectReward(int selectNum, const ItemPairs& rewards,
                                  engine::Delegate<void(const ItemPairs&)> method) {
  if (int(rewards.size()) < selectNum) return;
  ChangeState(GameStates::AlertSelectReward, Value::Of(AlertSelectRewardInfo{selectNum, rewards, std::move(method)}));
}

void AlertState::ShowPrizeReward(int itemId) { ChangeState(GameStates::AlertPrize, itemId); }

void AlertState::ShowFunOpen(int featureId) { ChangeState(GameStates::AlertOpenFun, featureId); }

// --- chests ---

bool AlertState::ShowOpenLotteryBox(const std::vector<int>& lotteryIds) {
  for (int id : lotteryIds) {
    if (!GameLotteyMgr::Find(id)) throw std::out_of_range("GameLottey 宝箱表不存在该数据 Id=" + std::to_string(id));
  }
  if (!lotteryIds.empty()) QueueLottery(false, lotteryIds);
  return true;
}

bool AlertState::ShowOpenShopLotteryBox(int configId) {
  if (!ZIZShopDataMgr::Find(configId))
    throw std::out_of_range("GameLottey 竞技场商店表不存在该数据 Id=" + std::to_string(configId));
  QueueLottery(true, {configId});
  return true;
}

void AlertState::QueueLottery(bool isArenaDraw, const std::vector<int>& ids) {
  ZIZShopLotteryState& chests = gameStateManager->StateOf<ZIZShopLotteryState>();
  chests.SetBoxTypeOf(ids.front());
  chests.AddQueue(isArenaDraw, ids);
  ChangeState(&chests);
}

void AlertState::ShowOpenGiftBox(int itemId, engine::Delegate<void()> onGranted) {
  ZIZShopLotteryState& chests = gameStateManager->StateOf<ZIZShopLotteryState>();
  chests.SetBoxTypeOf(itemId);
  // A run can't be entered again from a popup, so the boxes that it wins wait for a later screen.
  if (gameStateManager->CurrentState->GameState == GameStates::Runner) return chests.SetId(itemId, nullptr, onGranted);
  chests.SetId(itemId, OrCurrent(nullptr), onGranted);
  // A box that comes out of another one waits until the player has closed the list that it is in.
  if (!gameStateManager->IsActive(chests)) ChangeState(&chests);
}

void AlertState::ChangePreState(BaseGameState* state) {
  gameStateManager->StateOf<ZIZShopLotteryState>().SetId(0, OrCurrent(state));
}

void AlertState::PlayerEffect(const ItemPairs& reward, BaseGameState* state) {
  ZIZShopLotteryState& chests = gameStateManager->StateOf<ZIZShopLotteryState>();
  chests.SetReward(reward, OrCurrent(state));
  ChangeState(&chests);
}

void AlertState::OpenLotteryBoxAndAward(const std::vector<int>& lotteryIds, const ItemPair& award) {
  constexpr auto kReason = GameItemChangedReason::MallShopping;
  ItemPairs rewards = gameStateManager->StateOf<TreasureState>().TryOpenGameLottey(lotteryIds, kReason, false);
  Main::Instance().rzItemMgr->AddItems(award, kReason);
  rewards.push_back(award);
  GameDataManager::SaveAll();
  PlayerEffect(rewards);
}

BaseGameState* AlertState::OrCurrent(BaseGameState* state) const {
  return state ? state : gameStateManager->CurrentState.Get();
}

}  // namespace game
