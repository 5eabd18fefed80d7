#pragma once
#include <optional>

#include "data/config/table.h"
#include "data/enums.h"
#include "publisher/enums.h"

namespace game {

// Buying, strengthening and composing gear. Each saves price and goods in one piece. When something is missing nothing
// changes: the player is told of missing magatama, and is offered to buy anything else.

struct GameItemsData;

// [currency, amount], less what the fragments that are held take off. Nothing for what isn't sold.
std::optional<ItemPair> PriceOf(const GameItemsData& item);
int FragmentsHeldOf(const GameItemsData& item);

bool CanBuyNewWeapon();     // he has the price of one that isn't his yet
bool TryBuyWeapon(int id);  // and wears it
bool TryStrengthenWeapon(int id);
void WearDefaultWeaponIfNone();  // the only way to get the first weapon
bool TryBuyMount(const GameItemsData& mount);
void WatchVideoForFragments(const GameItemsData& item, ADPositon placement, GameItemChangedReason reason);

constexpr int kPiecesToCompose = 3;
std::optional<int> ComposedFrom(int gearId);  // nothing when the tables have no such result
bool TryCompose(int gearId);

}  // namespace game
