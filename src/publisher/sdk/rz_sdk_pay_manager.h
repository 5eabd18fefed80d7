#pragma once
#include <string>

#include "engine/objects/delegate.h"

namespace game {

struct PayConfig;
struct RZSDKLoginSuccessInfo;

// Those of the shop that is open. Any may be left empty.
struct PayCallbacks {
  engine::Delegate<void(const std::string&)> success;  // gets the product's id; the goods are the player's by then
  engine::Delegate<void()> failed, cancel;
  engine::Delegate<void()> paying;  // the order is still under way
};

const PayConfig* FindPayConfig(const std::string& iapId);  // the first such row, or null

// Purchases for real money. It starts them, and credits the goods on the SDK's word: once for each order, and whether a
// shop is still open or not.
class RZSDKPayManager : public engine::Object {
 public:
  void InitPayEvent();
  void InitPay(int serverId, const RZSDKLoginSuccessInfo& login);
  void LaunchPayOffLine(const std::string& iapId);  // with an order id of our own making
  void TellFailure() const;

  // Orders that the game server makes and confirms. In this edition it is never asked for one.
  void OnPayOrderInfoRes(const std::string& reply);
  void OnPayFinishOrderRes(const std::string& reply);

  PayCallbacks callbacks;

 private:
  struct Order;
  static void LaunchPay(const Order& order);
  void OnPaySuccess(const std::string& message);
  void OnPayFail(const std::string& message);
  void OnPayCancel(const std::string&);
  void OnPaying(const std::string&);
};

}  // namespace game
