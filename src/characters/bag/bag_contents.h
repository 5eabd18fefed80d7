#pragma once
#include <vector>

namespace game {

// One cell of the bag. The piece that is worn has a cell of its own, beside the rest of its kind.
struct ItemData {
  int Id = 0;
  int Count = 0;
  bool IsEquiped = false;
};

std::vector<ItemData> GetEquipDatas();     // what is worn first, then the best, then the highest id
std::vector<ItemData> GetMaterialDatas();  // the highest id first

}  // namespace game
