#include "foundation/common/add_on_item.h"

#include "foundation/logging/assert.h"

namespace game {

using namespace engine;

namespace {

std::string TextOf(const std::optional<Version>& version) {
  if (!version) return {};
  return Format("{0}.{1}.{2}.{3}", version->Major, version->Minor, version->Build, version->Revision);
}

}  // namespace

AddOnItem::AddOnItem(AddOnDefinition definition) : AddOnDefinition(std::move(definition)) {
  Assert::HasText(Id, "id");
  Assert::HasText(DefaultName, "defaultName");
  Assert::HasText(CurrencyId, "currencyId");
  Assert::IsTrue(Price >= 0, "price must be >= 0");
  Assert::IsTrue(DiscountPercentage >= 0 && DiscountPercentage <= 100, "discountPercentage must be in [0, 100]");
}

void AddOnItem::Update(const AddOnDefinition& definition) {
  std::string id = std::move(Id);
  AddOnDefinition::operator=(definition);
  Id = std::move(id);
}

void AddOnItem::SetStock(int stock) {
  Assert::IsTrue(stock >= 0, "stock must be >= 0");
  stock_ = stock;
}

std::string AddOnItem::ToText() const {
  return Format(
      "[AddOnItem: Id={0}, DefaultName={1}, NameL10nMap={2}, DefaultDescription={3}, DescriptionL10nMap={4}, "
      "CurrencyId={5}, Price={6}, DiscountPercentage={7}, UnlockLevel={8}, Booster={9}, MeterGain={10}, "
      "MinAppVersion={11}, MaxAppVersion={12}, BlackListedPlatformRegex={13}, IsIgnored={14}, Position={15}, "
      "State={16}, Stock={17}]",
      Id, DefaultName, NameL10nMap.IsNull() ? "" : NameL10nMap.Write(), DefaultDescription,
      DescriptionL10nMap.IsNull() ? "" : DescriptionL10nMap.Write(), CurrencyId, Price, DiscountPercentage, UnlockLevel,
      Booster, MeterGain, TextOf(MinAppVersion), TextOf(MaxAppVersion),
      BlackListedPlatformRegex ? BlackListedPlatformRegex->Text() : "", IsIgnored, Position, NameOf(State), stock_);
}

}  // namespace game
