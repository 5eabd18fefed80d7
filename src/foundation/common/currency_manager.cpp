/*
 * Keeps the player's accounts and reward flags in one CurrencyState, loaded from a store and saved
 * back when something changed. Each balance operation follows one path: note the old balance,
 * change the account, save if asked, record a receipt if asked, then announce the new balance.
 * Callers pass the account itself, so it must belong to the current state for its change to be
 * saved.
 */
#include "foundation/common/currency_manager.h"

#include "foundation/events/common_events.h"
#include "foundation/events/event_bus.h"
#include "foundation/logging/assert.h"
#include "foundation/util/simple_json_utils.h"

namespace game {

using namespace engine;

// An amount of 0 passes even when the balance is negative. A negative amount fails the assertion.
bool CurrencyAccount::CanDebit(int amount) const {
  Assert::IsTrue(amount >= 0, "amount must be >= 0");
  return amount == 0 || Balance >= amount;
}
std::string CurrencyAccount::ToText() const { return Format("[CurrencyAccount: Id={0}, Balance={1}]", Id, Balance); }
std::string CurrencyBalanceChangeEvent::ToText() const {
  return Format("[CurrencyBalanceChangeEvent: Account={0}, OldBalance={1}]", Account->ToText(), OldBalance);
}

// The accounts are shared with the caller and not copied. If two have the same id, the later one
// is kept.
CurrencyState::CurrencyState(const std::vector<Account>& accounts, bool paidUser, bool pushSubscribeRewarded,
                             bool youTubeSubscribeRewarded)
    : PaidUser(paidUser),
      PushSubscribeRewarded(pushSubscribeRewarded),
      YouTubeSubscribeRewarded(youTubeSubscribeRewarded) {
  for (const Account& account : accounts) IdAccounts[account->Id] = account;
}

// Reads the keys that ToJson writes; a key renamed on one side only would lose that value at the
// next load.
CurrencyState::CurrencyState(const Json& node)
    : PaidUser(SimpleJsonUtils::IsTrue(node["paidUser"])),
      PushSubscribeRewarded(SimpleJsonUtils::IsTrue(node["pushRewarded"])),
      YouTubeSubscribeRewarded(SimpleJsonUtils::IsTrue(node["youtubeRewarded"])) {
  for (const Json& item : SimpleJsonUtils::EnsureJsonArray(node["accounts"])) {
    // The balance starts at 0 and the number is then parsed into it.
    auto account = std::make_shared<CurrencyAccount>(CurrencyAccount{ScalarText(item["id"]), 0});
    ParseNumber(ScalarText(item["balance"]), account->Balance);
    IdAccounts[account->Id] = account;
  }
}

Json CurrencyState::ToJson() const {
  Json accounts = Json::NewArray();
  for (auto& [id, account] : IdAccounts) accounts.Add(Json::Members{{"id", id}, {"balance", account->Balance}});
  return Json::Members{{"accounts", std::move(accounts)},
                       {"paidUser", PaidUser},
                       {"pushRewarded", PushSubscribeRewarded},
                       {"youtubeRewarded", YouTubeSubscribeRewarded}};
}

std::string CurrencyState::ToText() const {
  std::vector<std::string> accounts;
  for (auto& [id, account] : IdAccounts) accounts.push_back(account->ToText());
  return Format("[CurrencyState: Accounts={0}, PaidUser={1}, PushSubscribeRewarded={2}, YouTubeSubscribeRewarded={3}]",
                StringUtils::CollectionToCommaDelimitedString(accounts), PaidUser, PushSubscribeRewarded,
                YouTubeSubscribeRewarded);
}

// A state that is already there stays, so calling this after RestoreState does not replace the
// restored one with the store's.
void CurrencyManager::Init() {
  if (currencyState) return;
  currencyState = currencyStateStore->LoadCurrencyState();
  Assert::NotNull(currencyState, "CurrencyState");
}

// Paid status is never lost by a restore: if either the current or the incoming state has it, the
// result has it. Balances and reward flags come from the incoming state alone.
void CurrencyManager::RestoreState(std::shared_ptr<CurrencyState> state, bool write) {
  Assert::NotNull(state, "currencyState");
  // Must be worked out before the move below, which replaces the current state and empties the
  // pointer passed in.
  const bool paid = (currencyState && currencyState->PaidUser) || state->PaidUser;
  currencyState = std::move(state);
  areChanges_ = true;
  // Passes false so that the restored state and the paid flag go out in one save.
  if (paid) TrySetPaidUser(true, false);
  if (write) WriteChanges(false);
}

// Returns whether the value changed. An unchanged value is not saved, even with write, so other
// pending changes keep waiting then.
bool CurrencyManager::TrySetPaidUser(bool paid, bool write) {
  if (currencyState->PaidUser == paid) return false;
  currencyState->PaidUser = paid;
  areChanges_ = true;
  if (write) WriteChanges(false);
  return true;
}

// The flag is cleared after the save, so if the store throws, the next call tries again.
bool CurrencyManager::WriteChanges(bool force) {
  if (!force && !areChanges_) return false;
  currencyStateStore->SaveCurrencyState(*currencyState);
  areChanges_ = false;
  return true;
}

void CurrencyManager::PurchasedNonCurrency(const std::string& id, bool paid, const std::string& receiptData, bool write,
                                           bool createEvent) {
  if (paid) TrySetPaidUser(true, write);
  if (!createEvent) return;
  Assert::HasText(id, "id");
  AddReceiptEvent(receiptData, id);
}

// Purchases with a balance of 100 and an amount of 50 return 150 and announce 100 as the old
// balance. The paid flag is set before the save and the event fires after it, so listeners run
// when the store has been given the new balance.
int CurrencyManager::PurchasedCurrency(const Account& account, int amount, const std::string& id, bool paid,
                                       const std::string& receiptData, bool write, bool createEvent) {
  const int oldBalance = account->Balance;
  Change(*account, amount);
  if (paid) TrySetPaidUser(true, false);
  if (write) WriteChanges(false);  // one save for both
  if (createEvent) {
    Assert::HasText(id, "id");
    AddReceiptEvent(receiptData, id);
  }
  return Announce(account, oldBalance);
}

// Takes a positive amount and turns its sign for Change: 30 from 100 leaves 70. CanDebit is not
// asked here, so a caller that needs the balance to cover the amount asks it first.
int CurrencyManager::TakeCurrency(const Account& account, int amount, const std::string& receiptData,
                                  const std::string& eventId, const std::string& eventItemId, bool write,
                                  bool createEvent) {
  const int oldBalance = account->Balance;
  Change(*account, -amount);
  if (write) WriteChanges(false);
  if (createEvent) {
    Assert::HasText(eventId, "eventId");
    AddReceiptEvent(receiptData, eventItemId);
  }
  return Announce(account, oldBalance);
}

int CurrencyManager::AdjustCurrency(const Account& account, int amount, bool write) {
  const int oldBalance = account->Balance;
  Change(*account, amount);
  if (write) WriteChanges(false);
  return Announce(account, oldBalance);
}

// Works for both directions, as the amount carries the sign. Zero returns early, so it does not
// cause a save by itself.
void CurrencyManager::Change(CurrencyAccount& account, int amount) {
  if (amount == 0) return;
  account.Credit(amount);
  areChanges_ = true;
}

// Compares balances instead of amounts, so an operation that changed nothing fires no event. The
// event carries the account itself, so its balance is the live one and only OldBalance stays
// fixed. The bus must be set before a balance changes.
int CurrencyManager::Announce(const Account& account, int oldBalance) const {
  if (account->Balance != oldBalance)
    eventBus->FireEvent(CommonEvents::CURRENCY_BALANCE_CHANGE,
                        Value::Of(CurrencyBalanceChangeEvent{account, oldBalance}));
  return account->Balance;
}

}  // namespace game
