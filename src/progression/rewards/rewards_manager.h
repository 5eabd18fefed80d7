#pragma once
#include "data/items/reward_type.h"
#include "engine/objects/component.h"

namespace engine {
class Sprite;
}

namespace game {

// The pictures of rewards, on the root's scene object.
class RewardsManager : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  engine::Sprite* GetSpriteForRewardType(RewardType type) const;  // null for what has none

 private:
  engine::Ref<engine::Sprite> CoinSprite, TokenSprite, GemSprite, PremiumBoxSprite, FreeBoxSprite, RaccoonSprite;
  engine::Ref<engine::Sprite> MultiplierBoostSprite, HeadStartBoostSprite;
};

}  // namespace game
