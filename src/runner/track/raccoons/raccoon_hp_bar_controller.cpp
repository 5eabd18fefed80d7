#include "runner/track/raccoons/raccoon_hp_bar_controller.h"

#include "engine/objects/scene_object.h"

namespace game {

CLASS(RaccoonHpBarController).MustBind();

void RaccoonHpBarController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Fill", Fill);
}

void RaccoonHpBarController::InitHpBar(int maxHp) {
  maxHp_ = std::max(maxHp, 1);
  Node().SetActive(maxHp > 1);
  SetHpBar(maxHp);
}

void RaccoonHpBarController::SetHpBar(int currHp) {
  if (currHp <= 0) return Node().SetActive(false);
  Fill->SetLocalScale({engine::Clamp01(float(currHp) / float(maxHp_)), 1, 1});
}

}  // namespace game
