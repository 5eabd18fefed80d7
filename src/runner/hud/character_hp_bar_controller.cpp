#include "runner/hud/character_hp_bar_controller.h"

#include "engine/interface/slider.h"
#include "engine/objects/scene_object.h"

namespace game {

CLASS(CharacterHpBarController);

void CharacterHpBarController::InitHpBar(int maxHp) {
  AddHpMax(maxHp);
  SetHpBarProgress(maxHp);
}

void CharacterHpBarController::AddHpMax(int maxHp) { Get<engine::Slider>()->SetRange(0, float(maxHp)); }
void CharacterHpBarController::SetHpBarProgress(int currHp) { Get<engine::Slider>()->SetValue(float(currHp)); }

}  // namespace game
