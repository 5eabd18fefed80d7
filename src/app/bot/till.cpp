#include "app/bot/till.h"

#include <stdexcept>

#include "data/config/shop_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/net_mgr.h"
#include "engine/text/format.h"
#include "publisher/reward_video.h"
#include "publisher/sdk/rz_sdk.h"
#include "publisher/sdk/rz_sdk_pay_manager.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"

namespace game {

using engine::Json;

namespace {
const std::string kSeason = "the arena's season";  // stands among the orders
}

void Till::Begin() {
  paidVideos_.clear();
  due_ = got_ = 0;
  RewardVideo::OnPaid().Add({Main::Instance().eventBus.Get(), [this](int request) {
                               ++videos_;
                               if (!paidVideos_.insert(request).second)
                                 throw std::runtime_error("a video has paid twice");
                             }});
  for (const auto& [order, product] : orders_) {
    constexpr float kSecondsUntilTheSdkIsBound = 5;
    const Json text = Json::Members{{"iap_id", product}, {"order_id", order}};
    engine::Device::Send(RZSDK::kReceiver, "paySuccess", text.Write(), kSecondsUntilTheSdkIsBound);
  }
}

void Till::Hear(const std::string& logLine) {
  static const std::string success = "RZSDK PaySuccess Msg=";
  if (!logLine.starts_with(success) || !NetMgr::Instance().IsLogin) return;  // before the login it is told once more
  Json message;
  try {
    message = Json::Parse(logLine.substr(success.size()));
  } catch (const engine::JsonError&) {
    return;
  }
  const std::string product = message["iap_id"].AsText(), order = message["order_id"].AsText();
  const PayConfig* pack = FindPayConfig(product);
  if (!pack) return;
  orders_[order] = product;
  if (!credited_.insert(order).second) return;
  for (const ItemPair& good : pack->Goods) due_ += good.at(1);
}

void Till::Count(const ItemChange& change) {
  // A box has the same reason for its price.
  if (change.reason == GameItemChangedReason::Shop && change.count > 0) got_ += change.count;
  if (change.reason != GameItemChangedReason::ArenaSeason || std::exchange(isSeasonPaid_, true)) return;
  if (!credited_.insert(kSeason).second) throw std::runtime_error(kSeason + " has paid twice");
}

void Till::EndFrame() {
  isSeasonPaid_ = false;
  const int due = std::exchange(due_, 0), got = std::exchange(got_, 0);
  if (due != got) throw std::runtime_error(engine::Format("real money paid for {0} pieces and brought {1}", due, got));
}

Json Till::Write() const {
  Json orders = Json::NewObject(), credited = Json::NewArray();
  for (const auto& [order, product] : orders_) orders.Set(order, product);
  for (const std::string& order : saved_) credited.Add(order);
  return Json::Members{{"orders", orders}, {"credited", credited}, {"videos", videos_}};
}

void Till::Read(const Json& written) {
  for (const auto& [order, product] : written["orders"].GetMembers()) orders_[order] = product.AsText();
  for (const Json& order : written["credited"].GetItems()) credited_.insert(order.AsText());
  saved_ = credited_;
  videos_ = int(written["videos"].AsInteger());
}

std::string Till::Report() const { return engine::Format("{0} orders, {1} paid videos", orders_.size(), videos_); }

}  // namespace game
