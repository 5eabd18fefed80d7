#pragma once
#include <map>

#include "engine/objects/object.h"
#include "runner/track/enums.h"

namespace game {

struct GadgetPrice {
  int Price = 0;
  int Amount = 0;  // gadgets for that price
};

// What gadgets cost, for the gadget screen and the offer within a run. In this edition the player holds none, and a
// remote configuration can't change the prices: it has no name for any gadget.
class GadgetsManager : public engine::Object {
 public:
  const std::map<GadgetType, GadgetPrice>& GetGadgetPrices() const { return GadgetsPrices; }
  const GadgetPrice& GetGadgetPrices(GadgetType kind) const { return GadgetsPrices.at(kind); }
  int GetGadgetBalance(GadgetType) const { return 0; }
  bool IsGadgetAvailable(GadgetType) const { return false; }
  void GiveGadgets(GadgetType, int /*amount*/, std::string_view /*source*/, std::string_view /*screenId*/) {}

  static std::string GetGadgetTypeName(GadgetType kind) {  // in analytics
    if (kind != GadgetType::JetBike) throw std::invalid_argument("Unsupported gadgetType: " + engine::NameOf(kind));
    return "jet-bike";
  }

 private:
  std::map<GadgetType, GadgetPrice> GadgetsPrices{{GadgetType::JetBike, {20, 1}}};
};

}  // namespace game
