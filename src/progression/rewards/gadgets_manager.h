#pragma once
#include <map>

#include "engine/objects/world.h"
#include "runner/track/enums.h"

namespace game {

struct GadgetPrice {
  int Price = 0;
  int Amount = 0;  // gadgets for that price
};

// What gadgets cost.
class GadgetsManager : public engine::Object {
 public:
  void Init() { engine::Unbuilt("the prices of gadgets"); }
  const GadgetPrice& GetGadgetPrices(GadgetType kind) const { return GadgetsPrices.at(kind); }
  int GetGadgetBalance(GadgetType) const { return 0; }
  bool IsGadgetAvailable(GadgetType kind) const { return GetGadgetBalance(kind) > 0; }

 private:
  std::map<GadgetType, GadgetPrice> GadgetsPrices{{GadgetType::JetBike, {20, 1}}};
};

}  // namespace game
