#include "popups/ziz_shop_lottery_state.h"

#include "data/config/item_tables.h"
#include "data/config/shop_tables.h"
#include "data/save/game_data_manager.h"
#include "engine/objects/scene_object.h"
#include "popups/alert_state.h"
#include "progression/rewards/treasure_state.h"
#include "progression/stored_record.h"
#include "publisher/sdk_center_manager.h"
#include "shell/actions/game_action.h"
#include "shell/images/ui_animation.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(ZIZShopLotteryUIController).MustBind();

namespace {
constexpr const char* kAtRest = "baoxing01";
constexpr const char* kOpening = "baoxing02";

constexpr const char* kUnopened = "Chests.Unopened";  // a key of the store

// Item ids. Arena draws are paid for when they open, and shown rewards are granted already: neither can be lost.
struct UnopenedChests {
  std::vector<int> lotteries, gifts;
  DESCRIBE(lotteries, gifts)
};
}  // namespace

// --- the queue ---

void ZIZShopLotteryState::SetBoxTypeOf(int itemId) {
  const GameItemsData* item = GameItemsDataMgr::Find(itemId);
  const bool hasOwnChest = item && item->quality >= int(OpenBoxType::little) && item->quality <= int(OpenBoxType::big);
  BoxType = hasOwnChest ? OpenBoxType(item->quality) : OpenBoxType::big;
}

void ZIZShopLotteryState::AddQueue(bool isLottery, std::vector<int> configs) {
  Add({isLottery ? Chest::Kind::ArenaDraw : Chest::Kind::Lottery, BoxType, std::move(configs)});
}

void ZIZShopLotteryState::AddLotteries(const std::vector<int>& ids) {
  for (int id : ids) {
    if (!GameLotteyMgr::Find(id)) continue;
    SetBoxTypeOf(id);
    AddQueue(false, {id});
  }
}

void ZIZShopLotteryState::SetId(int giftId, BaseGameState* enterState, engine::Delegate<void()> onGranted) {
  if (giftId != 0) Add({Chest::Kind::Gift, BoxType, {giftId}, {}, std::move(onGranted)});
  SetEnterState(enterState);
}

void ZIZShopLotteryState::SetReward(ItemPairs reward, BaseGameState* enterState) {
  Add({Chest::Kind::Rewards, BoxType, {}, std::move(reward)});
  SetEnterState(enterState);
}

void ZIZShopLotteryState::Add(Chest chest) {
  m_Queue.push_back(std::move(chest));
  StoreUnopened();
}

void ZIZShopLotteryState::StoreUnopened() const {
  UnopenedChests unopened;
  unopened.gifts = withdrawn_;
  for (const Chest& gift : unchosen_) unopened.gifts.push_back(gift.ids.at(0));
  for (const Chest& chest : m_Queue) {
    if (chest.kind == Chest::Kind::Lottery)
      unopened.lotteries.insert(unopened.lotteries.end(), chest.ids.begin(), chest.ids.end());
    else if (chest.kind == Chest::Kind::Gift && !chest.onGranted)  // else its giver offers it again
      unopened.gifts.push_back(chest.ids.at(0));
  }
  UserPrefs::SetString(kUnopened, engine::RecordText(unopened));
}

void ZIZShopLotteryState::LoadUnopened() {
  UnopenedChests unopened;
  LoadStoredRecord(kUnopened, unopened, [](const UnopenedChests&) { return true; });
  AddLotteries(unopened.lotteries);
  for (int id : unopened.gifts) {
    if (!GameGiftMgr::Find(id)) {
      withdrawn_.push_back(id);
      continue;
    }
    SetBoxTypeOf(id);
    SetId(id, nullptr);
  }
  StoreUnopened();
}

void ZIZShopLotteryState::SetEnterState(BaseGameState* state) {
  if (!gameStateManager->IsActive(*this)) mEnterState = state;
}

void ZIZShopLotteryState::SetQueueComplete(Completion callback, Value argument) {
  OnLotteryBoxQueueComplete = std::move(callback);
  OnLotteryBoxQueueCompleteArg = std::move(argument);
  mEnterState = nullptr;
}

// --- opening ---

bool ZIZShopLotteryState::IsCurrent() const { return gameStateManager->CurrentState == this; }

void ZIZShopLotteryState::OnLoad(BaseGameState* previousState, const Value& data) {
  PopupState::OnLoad(previousState, data);
  m_Queue.insert(m_Queue.end(), unchosen_.begin(), unchosen_.end());
  unchosen_.clear();
}

void ZIZShopLotteryState::OnEnter(BaseGameState* previousState, const Value& data) {
  PopupState::OnEnter(previousState, data);
  SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::box_open);
  GoOn();
}

void ZIZShopLotteryState::GoOn() {
  if (!IsCurrent()) return;
  if (m_Queue.empty()) return Finish();
  Screen().Init(m_Queue.front().size);
}

void ZIZShopLotteryState::OnAction(GameAction action, const Value&) {
  if ((action != GameAction::Confirm && action != GameAction::BackButton) || m_Queue.empty()) return;
  const Chest chest = std::move(m_Queue.front());
  m_Queue.pop_front();
  BoxType = chest.size;  // the reward popup shows its picture
  HandOver(chest);
  StoreUnopened();
  GameDataManager::SaveAll();
  GoOn();  // when no popup has opened
}

void ZIZShopLotteryState::HandOver(const Chest& chest) {
  TreasureState& treasure = gameStateManager->StateOf<TreasureState>();
  AlertState& popups = gameStateManager->StateOf<AlertState>();
  switch (chest.kind) {
    case Chest::Kind::Lottery: {
      const ItemPairs drawn = treasure.TryOpenGameLottey(chest.ids, GameItemChangedReason::Endless, false);
      if (!drawn.empty()) popups.ShowReward(drawn, CommonRewardUIType::BoxPanel, true, true);
      return;
    }
    case Chest::Kind::ArenaDraw:
      ChangeState(GameStates::ZIZShopLotteryRewards, chest.ids.at(0));
      return;
    case Chest::Kind::Gift:
      if (chest.onGranted)
        return treasure.TryOpenGameGift(chest.ids.at(0), CommonRewardUIType::BoxPanel, chest.onGranted);
      unchosen_.push_back(chest);
      return treasure.TryOpenGameGift(chest.ids.at(0), CommonRewardUIType::BoxPanel,
                                      {this, &ZIZShopLotteryState::OnGiftGranted});
    case Chest::Kind::Rewards:
      return popups.ShowReward(chest.rewards, CommonRewardUIType::BoxPanel, false, true);
  }
}

// One choice at a time is open, and its gift was handed over last.
void ZIZShopLotteryState::OnGiftGranted() {
  unchosen_.pop_back();
  StoreUnopened();
}

void ZIZShopLotteryState::Finish() {
  const Completion callback = std::exchange(OnLotteryBoxQueueComplete, nullptr);
  const Value argument = std::exchange(OnLotteryBoxQueueCompleteArg, {});
  if (!callback) {
    ChangeState(mEnterState.Get());  // without one, to the state below
    return;
  }
  callback(argument);
  GoOn();  // unless it has led elsewhere
}

void ZIZShopLotteryState::OnExit(BaseGameState*, const Value&) {
  if (uiController) Screen().Rest();
}

// Chests that weren't opened stay for the next time.
void ZIZShopLotteryState::OnUnload() { SetQueueComplete(nullptr, {}); }

// --- the screen ---

void ZIZShopLotteryUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_LotteryEffect1", m_LotteryEffect1)("m_LotteryEffect2", m_LotteryEffect2)("m_LotteryEffect3", m_LotteryEffect3);
  f("OpeningSound", OpeningSound);
}

void ZIZShopLotteryUIController::Init(OpenBoxType boxType) {
  Rest();
  currentEffect = boxType == OpenBoxType::little   ? m_LotteryEffect3
                  : boxType == OpenBoxType::middle ? m_LotteryEffect2
                                                   : m_LotteryEffect1;
  for (const auto& effect : {m_LotteryEffect1, m_LotteryEffect2, m_LotteryEffect3})
    effect->Node().SetActive(effect == currentEffect);
  StartRoutine(Open());
}

engine::Routine ZIZShopLotteryUIController::Open() {
  co_await engine::EndOfFrame{};
  currentEffect->Play(kOpening);
  OpeningSound.Play();
}

void ZIZShopLotteryUIController::Rest() {
  StopRoutines();
  standsOpen_ = false;
  if (currentEffect) currentEffect->Play(kAtRest);
}

void ZIZShopLotteryUIController::OnUpdate() {
  if (currentEffect && currentEffect->IsAniEnd(kOpening)) {
    currentEffect->Play(kAtRest);
    standsOpen_ = true;
  }
  // Refused in a frame that has had another action: then it is tried again.
  if (standsOpen_ && gameStateManager->FireAction(GameAction::Confirm)) standsOpen_ = false;
}

}  // namespace game
