#pragma once
#include "engine/objects/component.h"

namespace game {

// A bar for the hero's health, on the slider beside it. The run's display doesn't use one.
class CharacterHpBarController : public engine::Component {
 public:
  void InitHpBar(int maxHp);  // full
  void AddHpMax(int maxHp);   // the new maximum
  void SetHpBarProgress(int currHp);
};

}  // namespace game
