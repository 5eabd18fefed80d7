#pragma once
#include "engine/objects/component.h"

namespace game {

// The bar of the hero's health in the run's display, on the slider beside it.
class CharacterHpBarController : public engine::Component {
 public:
  void InitHpBar(int maxHp);  // full
  void AddHpMax(int maxHp);   // the new maximum
  void SetHpBarProgress(int currHp);
};

}  // namespace game
