#include "shell/overlays/top_panel.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "data/items/rz_item_mgr.h"
#include "engine/interface/text.h"
#include "engine/objects/time.h"
#include "foundation/events/common_events.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/overlays/coin_change_ani_controller.h"

namespace game {

CLASS(TopPanel).MustBind();

namespace {

constexpr float kSteps = 20;  // of a count
constexpr float kStepSeconds = 1 / 60.0f;

// One currency's share of the record.
struct Balance {
  ItemType type;
  int& last;
  int& target;
  int& shown;
  int& step;
};

std::array<Balance, 3> BalancesOf(CoinChangeAniController& d) {
  return {{{ItemType::Gold, d.last_Coin, d.int_CoinTarget, d.int_CurrentCoin, d.int_CoinAddRange},
           {ItemType::Token, d.last_Token, d.int_TokenTarget, d.int_CurrentToken, d.int_TokenAddRange},
           {ItemType::Gems, d.last_Gems, d.int_GemsTarget, d.int_CurrentGems, d.int_GemsAddRange}}};
}

}  // namespace

void TopPanel::Describe(engine::Fields& f) {
  Component::Describe(f);
  f.Optional("lb_gold", lb_gold).Optional("lb_token", lb_token).Optional("lb_jade", lb_jade);
}

void TopPanel::StartUp() {
  Main& root = Main::Instance();
  root.eventBus->AddListener(CommonEvents::RZ_ITEM_DATA_CHANGE, {this, &TopPanel::OnItemChanged});
  CoinData = root.coinChangeAniController;
  CoinData->Init();
}

void TopPanel::OnEnable() {
  CoinData->StartChangeCoin = false;
  CoinData->m_DelayTime = -1;  // the last panel may have been left while it waited
  TakeTargets();
  for (Balance balance : BalancesOf(*CoinData)) balance.shown = balance.last;
  ShowValues();
  ComputeSteps();
}

void TopPanel::SetDelayTime(float seconds) { CoinData->m_DelayTime = seconds; }

void TopPanel::OnItemChanged(const engine::Value& itemId) {
  const auto type = ItemType(itemId.Or(-1));
  if (type >= ItemType::Token && type <= ItemType::Gems) TakeTargets();
}

void TopPanel::TakeTargets() {
  for (Balance balance : BalancesOf(*CoinData)) balance.target = Main::Instance().rzItemMgr->GetCurrency(balance.type);
}

void TopPanel::ComputeSteps() {
  for (Balance balance : BalancesOf(*CoinData))
    balance.step = int(std::ceil(float(balance.target - balance.shown) / kSteps));
}

void TopPanel::FrameTick() {
  CoinChangeAniController& data = *CoinData;
  const auto balances = BalancesOf(data);
  if (std::ranges::any_of(balances, [](Balance b) { return b.shown > b.target; })) return Finish();
  if (std::ranges::all_of(balances, [](Balance b) { return b.shown == b.target; })) return;
  if (data.m_DelayTime < 0 && !data.StartChangeCoin) BeginCount();
  data.m_DelayTime -= engine::Time::Delta();
  while (data.m_DelayTime <= 0 && CountUp()) data.m_DelayTime += kStepSeconds;
}

void TopPanel::BeginCount() {
  CoinChangeAniController& data = *CoinData;
  ComputeSteps();
  data.m_DelayTime = data.m_SetDelayTime;
  data.StartChangeCoin = true;
  data.UpdateData(data.int_CoinTarget, data.int_TokenTarget, data.int_GemsTarget);
}

// The first currency that arrives ends the count of all.
bool TopPanel::CountUp() {
  CoinData->StartChangeCoin = true;
  for (Balance balance : BalancesOf(*CoinData)) {
    if (balance.shown >= balance.target) continue;
    if (balance.step <= 0) ComputeSteps();  // it was gained after the count had begun
    if (balance.target - balance.shown <= balance.step) {
      Finish();
      return false;
    }
    balance.shown += balance.step;
  }
  ShowValues();
  return true;
}

void TopPanel::Finish() {
  for (Balance balance : BalancesOf(*CoinData)) balance.shown = balance.last = balance.target;
  CoinData->StartChangeCoin = false;
  CoinData->m_DelayTime = -1;
  ShowValues();
}

void TopPanel::ShowValues() {
  if (!lb_gold || !lb_token || !lb_jade) return;
  lb_gold->SetText(std::to_string(CoinData->int_CurrentCoin));
  lb_token->SetText(std::to_string(CoinData->int_CurrentToken));
  lb_jade->SetText(std::to_string(CoinData->int_CurrentGems));
}

}  // namespace game
