/*
 * Maps a reward type to the sprite that pictures it. Describe ties each sprite reference to its
 * name in the content, and the lookup hands out the pointer that the matching reference holds.
 */
#include "progression/rewards/rewards_manager.h"

#include "engine/interface/sprite.h"

namespace game {

CLASS(RewardsManager).MustBind();

void RewardsManager::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("CoinSprite", CoinSprite)("TokenSprite", TokenSprite)("GemSprite", GemSprite);
  f("PremiumBoxSprite", PremiumBoxSprite)("FreeBoxSprite", FreeBoxSprite)("RaccoonSprite", RaccoonSprite);
  f("MultiplierBoostSprite", MultiplierBoostSprite)("HeadStartBoostSprite", HeadStartBoostSprite);
}

engine::Sprite* RewardsManager::GetSpriteForRewardType(RewardType type) const {
  switch (type) {
    case RewardType::Coins:
      return CoinSprite.Get();
    case RewardType::Gems:
      return GemSprite.Get();
    case RewardType::Tokens:
      return TokenSprite.Get();
    case RewardType::RaccoonBox:
      return RaccoonSprite.Get();
    case RewardType::PremiumBox:
      return PremiumBoxSprite.Get();
    case RewardType::FreeBox:
      return FreeBoxSprite.Get();
    case RewardType::MultiplierBoost:
      return MultiplierBoostSprite.Get();
    case RewardType::HeadStartBoost:
      return HeadStartBoostSprite.Get();
    // Callers must be ready for null here. A new reward type needs a field, an entry in Describe
    // and a case above.
    default:
      return nullptr;
  }
}

}  // namespace game
