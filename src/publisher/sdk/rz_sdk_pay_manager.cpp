#include "publisher/sdk/rz_sdk_pay_manager.h"

#include <algorithm>

#include "data/config/item_tables.h"
#include "data/config/shop_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"
#include "engine/platform/date_time.h"
#include "engine/platform/log.h"
#include "foundation/prefs/user_prefs.h"
#include "publisher/log_records.h"
#include "publisher/player_facts.h"
#include "publisher/sdk/device_sheet.h"
#include "publisher/sdk/rz_sdk.h"
#include "publisher/sdk/rz_sdk_behaviour.h"
#include "publisher/sdk/sdk_answers.h"
#include "publisher/sdk_center_manager.h"
#include "shell/main.h"

namespace game {

using engine::LogWarning;

namespace {

// Keys of the store: the ledger, and, with an order's id, that it is credited.
constexpr const char* kLedger = "Pay.Open";
constexpr const char* kCreditedOrder = "Pay.Credited.";

constexpr float kLongestWait = 30;  // seconds of real time

// Such an id says which purchase it is, also when that one had failed before it was paid.
bool IsOfOurMaking(const std::string& orderId) {
  const std::string player = SdkCenterManager::Instance().OpenId();
  return !player.empty() && orderId.starts_with(player);
}

struct Purchase {
  std::string iapId, orderId;  // the order's id is our own
  ItemPairs goods = {};        // as they were offered: newer tables may sell others, or not this product
  bool hasFailed = false;      // or was cancelled; a success may come all the same
  bool hasSheet = false;       // of a desktop, which answers by our id: any other id is another purchase
  DESCRIBE(iapId, orderId, goods, hasFailed, hasSheet)
};

// The SDK may tell a success twice, once without an order's id and once with an id of its own making. Nothing in them
// says that they belong together, so the ledger expects the second one. It is better to give twice than to take money
// for nothing: while another purchase of the product is open, both count.
//
// An id of the SDK's own making closes an open purchase of its product. When that one is told by our id, too, it pays
// nothing more, or an SDK that uses both ids would give everything twice. So an order from elsewhere that is told while
// one is open takes its place, and the player gets nothing for his own. Only on a desktop can the two be told apart.
struct Ledger {
  std::vector<Purchase> open;  // launched and not credited; failed ones until the game or their product starts anew
  std::vector<std::string> toldOnce;  // products that were credited without an order's id, since their last launch
  DESCRIBE(open, toldOnce)

  static Ledger Read() {
    Ledger ledger;
    const engine::Json stored = UserPrefs::GetJson(kLedger);
    return stored.IsObject() && engine::ReadRecord(stored, ledger) ? ledger : Ledger();
  }
  void Write() const { UserPrefs::SetString(kLedger, engine::RecordText(*this)); }

  void ForgetFailed(const std::string& iapId = "") {  // of that product, or all
    std::erase_if(open, [&](const Purchase& each) { return each.hasFailed && (iapId.empty() || each.iapId == iapId); });
  }

  // That order's purchase; for an id that isn't ours, the oldest of that product, those that have failed last.
  std::vector<Purchase>::iterator Find(const std::string& iapId, const std::string& orderId) {
    const auto same = std::ranges::find(open, orderId, &Purchase::orderId);
    if (same != open.end() || IsOfOurMaking(orderId)) return same;
    const auto mayBeMeant = [&](const Purchase& purchase) {
      return purchase.iapId == iapId && (orderId.empty() || !purchase.hasSheet);
    };
    const auto hopeful = std::ranges::find_if(
        open, [&](const Purchase& purchase) { return mayBeMeant(purchase) && !purchase.hasFailed; });
    return hopeful != open.end() ? hopeful : std::ranges::find_if(open, mayBeMeant);
  }

  bool TakeSecondTelling(const std::string& iapId) {
    const auto first = std::ranges::find(toldOnce, iapId);
    if (first == toldOnce.end()) return false;
    toldOnce.erase(first);
    return true;
  }
};

bool IsCredited(const std::string& orderId) { return UserPrefs::HasKey(kCreditedOrder + orderId); }
void MarkCredited(const std::string& orderId) { UserPrefs::SetBool(kCreditedOrder + orderId, true); }

bool IsKnown(const std::string& iapId, const std::string& orderId) {
  Ledger ledger = Ledger::Read();
  return FindPayConfig(iapId) || IsCredited(orderId) || ledger.Find(iapId, orderId) != ledger.open.end();
}

// What a success pays for; nothing when it was told before. Its purchase is closed then.
std::optional<ItemPairs> Book(const std::string& iapId, const std::string& orderId) {
  Ledger ledger = Ledger::Read();
  const auto purchase = ledger.Find(iapId, orderId);
  const bool isLaunched = purchase != ledger.open.end();
  if (orderId.empty() ? !isLaunched : IsCredited(orderId)) {
    // The second telling may also come by our own id, and then the next unknown order is another purchase.
    if (IsOfOurMaking(orderId) && ledger.TakeSecondTelling(iapId)) ledger.Write();
    return std::nullopt;
  }
  const bool isSecondTelling = !isLaunched && !IsOfOurMaking(orderId) && ledger.TakeSecondTelling(iapId);
  const PayConfig* pack = FindPayConfig(iapId);
  ItemPairs goods = isLaunched ? purchase->goods : ItemPairs();
  if (goods.empty() && pack) goods = pack->Goods;  // another device launched it, or an older version of the game
  if (orderId.empty())
    ledger.toldOnce.push_back(iapId);
  else
    MarkCredited(orderId);
  if (isLaunched) {
    MarkCredited(purchase->orderId);  // its success may be told again, by this id
    ledger.open.erase(purchase);
    ledger.ForgetFailed(iapId);
  }
  ledger.Write();
  return isSecondTelling ? std::nullopt : std::optional(goods);
}

struct RZSDKPaySuccessRes {
  std::string order_id, iap_id;
  DESCRIBE(order_id, iap_id)
};

struct RZSDKPayFailRes {
  int code = 0;
  DESCRIBE(code)
};

struct RZSDKPayOrderInfoRes {
  int money = 0, payId = 0;
  std::string orderNo, extraParams;
  DESCRIBE(money, payId, orderNo, extraParams)
};

struct RZSDKPayFinishOrderInfoRes {
  bool completed = false;
  std::vector<std::pair<std::string, ItemInfo>> GameItemInfo;  // what the player has now
  DESCRIBE(completed, GameItemInfo)
};

template <class Body>
struct ServerReply {
  int code = -1;  // 0: success
  Body body;
  DESCRIBE(code, body)
};

// Which spending limit for minors a failure means, if any.
std::optional<Indulge_recharge> LimitOf(int code) {
  constexpr int kOverTheLimit = 1002, kNotAllowedAtThisAge = 1003;
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  using enum Indulge_recharge;
  if (!sdk.isVerified()) return VerificationClose;
  if (code == kNotAllowedAtThisAge) return sdk.Age() <= 8 ? VerificationOpen_8 : VerificationOpen_16;
  if (code == kOverTheLimit) return sdk.Age() <= 15 ? VerificationOpen_16 : VerificationOpen_18;
  return std::nullopt;
}

}  // namespace

// Without a game server the SDK is told of no particular role.
struct RZSDKPayManager::Order {
  std::string iapId, id, extraParams;
  int price;
  std::string goodsName;
  std::string roleId = "1", openId = "1";
  engine::Value roleName = "1";
  int roleCreateTime = 1;
  std::string paymentType = "1";
};

const PayConfig* FindPayConfig(const std::string& iapId) {
  for (const PayConfig& pack : PayConfigMgr::List())
    if (pack.IapId == iapId) return &pack;
  return nullptr;
}

void RZSDKPayManager::InitPayEvent() {
  Ledger ledger = Ledger::Read();
  ledger.ForgetFailed();  // an older success, told again, would be taken for theirs
  ledger.Write();
  RZSDK::Instance().Listen("setPayListener", {{this, &RZSDKPayManager::OnPaySuccess},
                                              {this, &RZSDKPayManager::OnPayFail},
                                              {this, &RZSDKPayManager::OnPayCancel},
                                              {this, &RZSDKPayManager::OnPaying}});
}

void RZSDKPayManager::InitPay(int serverId, const RZSDKLoginSuccessInfo& login) {
  RZSDK::Instance().Call("initPay",
                         {serverId, login.access_token, login.account_type, login.account_name, login.open_id});
}

void RZSDKPayManager::LaunchPayOffLine(const std::string& iapId) {
  const PayConfig* pack = FindPayConfig(iapId);
  if (!pack) return TellFailure();
  const std::string order = SdkCenterManager::Instance().OpenId() + std::to_string(engine::DateTime::UtcNow().ticks);
  Ledger ledger = Ledger::Read();
  ledger.ForgetFailed(iapId);
  ledger.open.push_back({iapId, order, pack->Goods});
  std::erase(ledger.toldOnce, iapId);
  ledger.Write();
  UserPrefs::Save();  // on the disk before any money can be taken
  awaited_ = order;
  isGivenUp_ = false;
  RZSDKBehaviour::Instance()->StartRoutine(GiveUpOnSilence(order));
  LaunchPay({iapId, order, order, pack->Price, pack->Title});
  ledger.open.back().hasSheet = DeviceSheet::IsOpen();
  ledger.Write();
}

// The shop is free again then. The purchase stays in the ledger: its outcome may still come.
engine::Routine RZSDKPayManager::GiveUpOnSilence(std::string order) {
  co_await engine::UnscaledSeconds{kLongestWait};
  if (awaited_ != order || isGivenUp_) co_return;
  LogWarning("RZSDK Pay got no outcome");
  isGivenUp_ = true;
  TellFailure();
}

void RZSDKPayManager::LaunchPay(const Order& order) {
  constexpr int kRoleLevel = 1, kVipLevel = 0;
  RZSDK::Instance().Call("launchPay", {order.iapId, order.id, order.extraParams, order.price, "CNY", NetMgr::ServerId,
                                       order.roleId, order.openId, order.roleName, order.roleCreateTime, kRoleLevel,
                                       kVipLevel, order.paymentType, order.goodsName});
}

// --- what the SDK says ---

void RZSDKPayManager::OnPaySuccess(const std::string& message) {
  LogWarning("RZSDK PaySuccess Msg=" + message);
  if (!message.empty() && !message.starts_with('{')) return;  // only an order's id: its outcome is still to come
  if (!NetMgr::Instance().IsLogin) {                          // of an earlier session; the player's record isn't there
    RZSDKBehaviour::Instance()->StartRoutine(CreditAfterLogin(message));
    return;
  }
  const auto paid = ReadAnswer<RZSDKPaySuccessRes>(message);
  if (!paid || !IsKnown(paid->iap_id, paid->order_id)) {
    isGivenUp_ = true;
    return TellFailure();
  }
  // The SDK has two messages for a success, and may repeat them in a later session.
  const auto goods = Book(paid->iap_id, paid->order_id);
  if (!goods) return UserPrefs::Save();  // the ledger has learnt that it was told
  isGivenUp_ = true;  // it may have been an older purchase: a failure of the awaited one still has to close that
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  for (const ItemPair& good : *goods) {
    if (good.empty() || GameItemsDataMgr::Find(good[0]))
      items.AddItems(good, GameItemChangedReason::Shop);
    else  // newer tables have withdrawn it, and may bring it back
      items.GetItemInfo(good[0]).Count += good.back();
  }
  for (const ItemPair& good : *goods)
    if (!good.empty()) items.RefreshItemCount(good[0], items.GetItemInfo(good[0]).Count);
  GameDataManager::SaveAll();
  if (const auto success = callbacks.success) success(paid->iap_id);
}

engine::Routine RZSDKPayManager::CreditAfterLogin(std::string message) {
  co_await engine::Until([] { return NetMgr::Instance().IsLogin; });
  OnPaySuccess(message);
}

// The awaited purchase has come to nothing.
void RZSDKPayManager::CloseAwaited() {
  Ledger ledger = Ledger::Read();
  const auto purchase = std::ranges::find(ledger.open, awaited_, &Purchase::orderId);
  if (purchase != ledger.open.end()) {
    purchase->hasFailed = true;
    ledger.Write();
    GameDataManager::SaveAll();
  }
  awaited_.clear();
}

void RZSDKPayManager::OnPayFail(const std::string& message) {
  LogWarning("RZSDK PayFail Msg=" + message);
  const int code = ReadAnswer<RZSDKPayFailRes>(message).value_or(RZSDKPayFailRes{}).code;
  if (const auto limit = LimitOf(code))
    SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::indulge_recharge,
                                                      AliCloudLimitRechargeLog(*limit));
  CloseAwaited();
  TellFailure();
}

void RZSDKPayManager::TellFailure() const {
  if (callbacks.failed) callbacks.failed();
}

void RZSDKPayManager::OnPayCancel(const std::string&) {
  CloseAwaited();
  if (callbacks.cancel) callbacks.cancel();
}

void RZSDKPayManager::OnPaying(const std::string&) {
  if (callbacks.paying) callbacks.paying();
}

// --- orders of the game server ---

void RZSDKPayManager::OnPayOrderInfoRes(const std::string& text) {
  const auto reply = ReadAnswer<ServerReply<RZSDKPayOrderInfoRes>>(text);
  if (!reply || reply->code != 0) return;
  const RZSDKPayOrderInfoRes& made = reply->body;
  const PayConfig* pack = PayConfigMgr::Find(made.payId);
  if (!pack) return LogWarning("RZSDK Pay Config NotFind Id=" + std::to_string(made.payId));
  Order order{std::to_string(made.payId), made.orderNo, made.extraParams, made.money, pack->Title};
  order.roleId = PlayerFacts::RoleId();
  order.openId = SdkCenterManager::Instance().OpenId();
  order.roleName = PlayerFacts::RoleName().AsText();
  order.roleCreateTime = PlayerFacts::RoundedCreateTime();
  order.paymentType = "";
  LaunchPay(order);
}

void RZSDKPayManager::OnPayFinishOrderRes(const std::string& text) {
  LogWarning("RZSDK Pay Finish Order Msg=" + text);
  const auto reply = ReadAnswer<ServerReply<RZSDKPayFinishOrderInfoRes>>(text);
  if (!reply || reply->code != 0 || !reply->body.completed) return;
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  ItemPairs gains;
  for (const auto& [key, item] : reply->body.GameItemInfo) {
    gains.push_back({item.Id, item.Count - items.GetItemInfo(item.Id).Count});
    items.RefreshItemCount(item.Id, item.Count);
  }
  GameDataManager::SaveAll();
  items.PayFinishData(gains);
}

}  // namespace game
