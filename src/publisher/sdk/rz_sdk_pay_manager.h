#pragma once
#include <string>

#include "engine/objects/delegate.h"
#include "engine/objects/routine.h"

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

// Purchases for real money. It starts them, one at a time, and credits the goods on the SDK's word: once for each
// order, whether a shop is still open or not, and also in a later session. A ledger in the store has what was launched.
class RZSDKPayManager : public engine::Object {
 public:
  void InitPayEvent();
  void InitPay(int serverId, const RZSDKLoginSuccessInfo& login);
  void LaunchPayOffLine(const std::string& iapId);  // with an order id of our own making
  // The shop is taken: one was launched in this session, and neither an outcome nor a long silence has followed.
  bool IsAwaited() const { return !awaited_.empty() && !isGivenUp_; }
  void TellFailure() const;

  // Orders that the game server makes and confirms. In this edition it is never asked for one.
  void OnPayOrderInfoRes(const std::string& reply);
  void OnPayFinishOrderRes(const std::string& reply);

  PayCallbacks callbacks;

 private:
  struct Order;
  static void LaunchPay(const Order& order);
  void OnPaySuccess(const std::string& message);
  engine::Routine CreditAfterLogin(std::string message);
  engine::Routine GiveUpOnSilence(std::string order);
  void CloseAwaited();
  void OnPayFail(const std::string& message);
  void OnPayCancel(const std::string&);
  void OnPaying(const std::string&);

  std::string awaited_;     // its order's id
  bool isGivenUp_ = false;  // the shop is free again, whatever becomes of it
};

}  // namespace game
