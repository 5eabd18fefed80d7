#pragma once
// Virtual currencies as named accounts, with every change of a balance announced on the bus. The game keeps its own
// currencies in the inventory; these serve an owner that brings a store.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/object.h"
#include "engine/text/json.h"

namespace game {

class EventBus;

// Unused in this edition.
struct CurrencyAccount {
  std::string Id;
  int Balance = 0;  // may go below 0
  void Credit(int amount) { Balance += amount; }
  void Debit(int amount) { Balance -= amount; }
  bool CanDebit(int amount) const;
  std::string ToText() const;
};

// Unused in this edition.
struct CurrencyBalanceChangeEvent {
  std::shared_ptr<CurrencyAccount> Account;  // after the change
  int OldBalance = 0;
  std::string ToText() const;
};

// Copies share the accounts. Unused in this edition.
struct CurrencyState {
  using Account = std::shared_ptr<CurrencyAccount>;
  CurrencyState() = default;
  explicit CurrencyState(const std::vector<Account>& accounts, bool paidUser = false,
                         bool pushSubscribeRewarded = false, bool youTubeSubscribeRewarded = false);
  explicit CurrencyState(const engine::Json& node);
  engine::Json ToJson() const;
  std::string ToText() const;

  const Account& GetAccount(const std::string& id) const { return IdAccounts.at(id); }
  int GetBalance(const std::string& id) const { return GetAccount(id)->Balance; }

  std::map<std::string, Account> IdAccounts;
  bool PaidUser = false;  // has paid real money once
  bool PushSubscribeRewarded = false;
  bool YouTubeSubscribeRewarded = false;
};

struct CurrencyStateStore {
  virtual ~CurrencyStateStore() = default;
  virtual std::shared_ptr<CurrencyState> LoadCurrencyState() = 0;
  virtual void SaveCurrencyState(const CurrencyState& state) = 0;
};

// Each change is saved at once when `write` says so, else with the next write. The announcement comes after the save.
// Unused in this edition.
class CurrencyManager : public engine::Object {
 public:
  using Account = CurrencyState::Account;
  void Init();
  void RestoreState(std::shared_ptr<CurrencyState> state, bool write);  // who paid once stays a paying player
  bool TrySetPaidUser(bool paid, bool write);                           // false when it is so already

  bool AreChanges() const { return areChanges_; }
  bool WriteChanges(bool force);  // whether it saved
  void ClearChanges() { areChanges_ = false; }

  // All return the new balance. With `createEvent` there is a receipt, which needs its id.
  void PurchasedNonCurrency(const std::string& id, bool paid, const std::string& receiptData, bool write,
                            bool createEvent);
  int PurchasedCurrency(const Account& account, int amount, const std::string& id, bool paid,
                        const std::string& receiptData, bool write, bool createEvent);
  int GotFreeCurrency(const Account& account, int amount, bool write) { return AdjustCurrency(account, amount, write); }
  int TakeCurrency(const Account& account, int amount, const std::string& receiptData, const std::string& eventId,
                   const std::string& eventItemId, bool write, bool createEvent);  // ask CanDebit first
  int AdjustCurrency(const Account& account, int amount, bool write);
  // The accounts' changes take an id as well, which must exist.
  const Account& GetAccount(const std::string& id) const { return currencyState->GetAccount(id); }
  template <class... A>
  int PurchasedCurrency(const std::string& accountId, int amount, const A&... more) {
    return PurchasedCurrency(GetAccount(accountId), amount, more...);
  }
  template <class... A>
  int TakeCurrency(const std::string& accountId, int amount, const A&... more) {
    return TakeCurrency(GetAccount(accountId), amount, more...);
  }
  int GotFreeCurrency(const std::string& accountId, int amount, bool write) {
    return GotFreeCurrency(GetAccount(accountId), amount, write);
  }
  int AdjustCurrency(const std::string& accountId, int amount, bool write) {
    return AdjustCurrency(GetAccount(accountId), amount, write);
  }

  std::shared_ptr<CurrencyState> currencyState;
  engine::Ref<EventBus> eventBus;
  CurrencyStateStore* currencyStateStore = nullptr;  // the owner's; outlives this

 protected:
  virtual void AddReceiptEvent(const std::string& /*receiptData*/, const std::string& /*itemId*/) {}

 private:
  void Change(CurrencyAccount& account, int amount);
  int Announce(const Account& account, int oldBalance) const;
  bool areChanges_ = false;
};

}  // namespace game
