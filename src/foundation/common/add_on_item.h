#pragma once
// What the catalogue of add-ons sells.
#include <optional>
#include <string>

#include "engine/text/json.h"
#include "foundation/common/enums.h"
#include "foundation/io/version.h"
#include "foundation/text/localization_manager.h"
#include "foundation/util/remote_pattern.h"

namespace game {

// The part that a download may replace.
struct AddOnDefinition {
  std::string Id;
  std::string DefaultName;   // when the map has no text for the language
  engine::Json NameL10nMap;  // texts by language code, or null
  std::string DefaultDescription;
  engine::Json DescriptionL10nMap;
  std::string CurrencyId;  // the account that pays
  int Price = 0;
  int DiscountPercentage = 0;
  int UnlockLevel = 0;  // of the player
  int Booster = 0;      // counts while it is bought
  int MeterGain = 0;
  std::optional<Version> MinAppVersion, MaxAppVersion;
  std::optional<RemotePattern> BlackListedPlatformRegex;  // where it isn't offered
  bool IsIgnored = false;                                 // hidden while it isn't bought
  int Position = 0;                                       // in its source list
};

// Unused in this edition.
class AddOnItem : public AddOnDefinition {
 public:
  explicit AddOnItem(AddOnDefinition definition);
  void Update(const AddOnDefinition& definition);  // all but the id

  bool IsBought() const { return State != AddOnItemState::NotBought; }
  bool IsEnabled() const { return State == AddOnItemState::Enabled; }
  bool IsLockedForLevel(int level) const { return level < UnlockLevel; }
  int Stock() const { return stock_; }  // one-off purchases have 1
  void SetStock(int stock);
  std::string ToText() const;

  template <class... A>
  std::string GetLocalizedName(const A&... args) const {
    return L10n::GetTextOf(NameL10nMap, args...).value_or(DefaultName);
  }
  template <class... A>
  std::string GetLocalizedDescription(const A&... args) const {
    return L10n::GetTextOf(DescriptionL10nMap, args...).value_or(DefaultDescription);
  }

  AddOnItemState State = AddOnItemState::NotBought;

 private:
  int stock_ = 0;
};

}  // namespace game
