#pragma once
#include <deque>
#include <memory>

#include "popups/alert_common_reward_ui_controller.h"
#include "shell/states/popup_state.h"

namespace game {

// The list of what the player just received; AlertState::ShowReward opens it, with the ItemPairs as data. It grants
// nothing but what its video gives: the same once more, or one more box.
class AlertCommonRewardState : public PopupState<AlertCommonRewardUIController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

  void AddRewards(const ItemPairs& rewards);      // to the open list
  void AddRewardQueue(const ItemPairs& rewards);  // shown when the player closes that
  void SetShowFadeOutMask(bool show);

  CommonRewardUIType UIType = CommonRewardUIType::CommonPanel;
  bool ShowVideo = true;
  RewardVideoType RewardType = RewardVideoType::None;  // the video's placement; stays as it was last set
  engine::Delegate<void()> RewardCloseCallBack;        // once, when the player closes a list

 private:
  // A list with its one video. The answer keeps it, for it may come late, or twice.
  struct Offer {
    ItemPairs rewards;
    bool isTaken = false;
  };
  void ShowList(const ItemPairs& rewards);
  void Close();
  void WatchVideo(bool opensBox);
  void OnVideoWatched(Offer& offer, bool opensBox);

  std::shared_ptr<Offer> offer_;
  std::deque<ItemPairs> ShowQueueReward;
};

}  // namespace game
