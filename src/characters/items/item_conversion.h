#pragma once
// Buying an item that is missing, at the ratio of its row in ItemPro.

namespace game {

struct ItemPro;

int ConversionPrice(const ItemPro& ratio, int count);  // rounded up
// Pays and adds the items. When the player can't pay nothing changes, and missing magatama are told by a toast.
bool TryConvertItem(const ItemPro& ratio, int count);

}  // namespace game
