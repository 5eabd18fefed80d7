#pragma once
#include "engine/content/enum_names.h"

namespace game {

// What a box or a reward video can give.
ENUM(RewardType, None, Coins, Gems, Tokens, MultiplierBoost, HeadStartBoost, SkinPart, RaccoonBox, PremiumBox, FreeBox,
     Skin, JetBike, GadgetBox)

}  // namespace game
