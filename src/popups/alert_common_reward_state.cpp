#include "popups/alert_common_reward_state.h"

#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "popups/alert_state.h"
#include "popups/ziz_shop_lottery_state.h"
#include "progression/rewards/treasure_state.h"
#include "publisher/reward_video.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"

namespace game {

STATE_DATA(AlertCommonReward, ItemPairs);

namespace {

ADPositon PlacementOf(RewardVideoType type) {
  switch (type) {
    case RewardVideoType::Sign:
      return ADPositon::signIn;
    case RewardVideoType::EndlessBox:
      return ADPositon::endlessBox;
    default:
      return ADPositon::commonReward;
  }
}

}  // namespace

void AlertCommonRewardState::OnLoad(BaseGameState* previousState, const Value& data) {
  PopupState::OnLoad(previousState, data);
  ShowList(data.Or(ItemPairs()));
}

void AlertCommonRewardState::ShowList(const ItemPairs& rewards) {
  offer_ = std::make_shared<Offer>(Offer{rewards});
  Screen().Init(rewards, UIType, ShowVideo, gameStateManager->StateOf<ZIZShopLotteryState>().BoxType);
}

void AlertCommonRewardState::AddRewards(const ItemPairs& rewards) { Screen().AddRewards(rewards); }

void AlertCommonRewardState::AddRewardQueue(const ItemPairs& rewards) { ShowQueueReward.push_back(rewards); }

void AlertCommonRewardState::SetShowFadeOutMask(bool show) {
  if (uiController) Screen().ShowFadeOutMask(show);
}

void AlertCommonRewardState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::Close || action == GameAction::BackButton) Close();
  if (action == GameAction::VideoRewards) WatchVideo(true);
  if (action == GameAction::WatchVideo) WatchVideo(false);
}

void AlertCommonRewardState::Close() {
  const auto callback = std::exchange(RewardCloseCallBack, nullptr);  // first: it may set the next one
  if (ShowQueueReward.empty()) {
    GoBack();
  } else {
    ShowList(ShowQueueReward.front());
    ShowQueueReward.pop_front();
  }
  if (callback) callback();
}

void AlertCommonRewardState::WatchVideo(bool opensBox) {
  if (offer_->isTaken) return;
  const auto watched = [this, offer = offer_, opensBox] { OnVideoWatched(*offer, opensBox); };
  RewardVideo::Play(PlacementOf(RewardType), *this, watched);
}

void AlertCommonRewardState::OnVideoWatched(Offer& offer, bool opensBox) {
  if (std::exchange(offer.isTaken, true)) return;
  if (uiController && &offer == offer_.get()) Screen().ShowVideoButtons(false);
  constexpr auto kReason = GameItemChangedReason::Video;
  AlertState& popups = gameStateManager->StateOf<AlertState>();
  if (opensBox) {
    const std::vector box{DefaultConfigMgr::Get().OneMoreBox};
    const ItemPairs drawn = gameStateManager->StateOf<TreasureState>().TryOpenGameLottey(box, kReason, false);
    popups.ShowReward(drawn, CommonRewardUIType::BoxPanel, false);
  } else {
    const ItemPairs rewards = Main::Instance().rzItemMgr->JudgeDebrisExchange(offer.rewards);
    popups.ShowReward(rewards, CommonRewardUIType::CommonPanel, false);
    Main::Instance().rzItemMgr->AddItems(rewards, kReason);  // afterwards: a box in it opens over the list
  }
  GameDataManager::SaveAll();
}

}  // namespace game
