#pragma once
#include <deque>
#include <vector>

#include "data/config/table.h"
#include "shell/states/popup_state.h"
#include "shops/enums.h"

namespace game {

class UIAnimationComponent;

// Plays one of three chests, and fires Confirm when it stands open.
class ZIZShopLotteryUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnUpdate() override;
  void Init(OpenBoxType boxType);
  void Rest();  // stops an opening that another popup has interrupted

 private:
  engine::Routine Open();

  engine::Ref<UIAnimationComponent> m_LotteryEffect1;  // big
  engine::Ref<UIAnimationComponent> m_LotteryEffect2;  // middle
  engine::Ref<UIAnimationComponent> m_LotteryEffect3;  // little
  engine::Ref<UIAnimationComponent> currentEffect;
  AudioEventObject OpeningSound;
  bool standsOpen_ = false;  // and the state hasn't heard of it yet
};

// The screen on which chests open: lottery boxes, gifts, and rewards that only want a show. AlertState queues them.
// Each entry of the state plays the first one in the queue; what it holds is granted when its animation ends, and shown
// in a popup over this screen, whose closing enters it again. With no chest left it goes back.
class ZIZShopLotteryState : public PopupState<ZIZShopLotteryUIController> {
 public:
  using Completion = engine::Delegate<void(const Value&)>;

  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUnload() override;

  // Each queues a chest of the present BoxType. `enterState` is where to go after the last one; while the screen is
  // open it keeps the one it has.
  void AddQueue(bool isLottery, std::vector<int> configs);  // isLottery: a draw of the arena's shop
  void AddLotteries(const std::vector<int>& ids);           // a chest of its own for each that the tables know
  void SetId(int giftId, BaseGameState* enterState, engine::Delegate<void()> onGranted = {});  // no chest for 0
  void SetReward(ItemPairs reward, BaseGameState* enterState);
  // Called once, when the queue is empty, in place of going back.
  void SetQueueComplete(Completion callback, Value argument);
  void SetBoxTypeOf(int itemId);  // by its quality; the big one for all that have no chest of their own
  bool HasChests() const { return !m_Queue.empty() || !unchosen_.empty(); }
  void LoadUnopened();  // those with which the last session ended; they open with the next one

  OpenBoxType BoxType = OpenBoxType::big;

 private:
  struct Chest {
    enum class Kind { Lottery, ArenaDraw, Gift, Rewards };
    Kind kind;
    OpenBoxType size;
    std::vector<int> ids;  // of the lotteries, the arena shop's row, or the gift
    ItemPairs rewards = {};
    engine::Delegate<void()> onGranted = {};  // of a gift
  };
  void Add(Chest chest);
  void StoreUnopened() const;  // the caller saves
  void SetEnterState(BaseGameState* state);
  void GoOn();
  void HandOver(const Chest& chest);
  void OnGiftGranted();
  void Finish();
  bool IsCurrent() const;

  std::deque<Chest> m_Queue;     // the first one is being opened
  std::vector<Chest> unchosen_;  // gifts from which he has yet to choose; a cancelled choice comes again another time
  std::vector<int> withdrawn_;   // unopened gifts that newer tables no longer have; they may come back
  engine::Ref<BaseGameState> mEnterState;
  Completion OnLotteryBoxQueueComplete;
  Value OnLotteryBoxQueueCompleteArg;
};

}  // namespace game
