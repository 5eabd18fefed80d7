#pragma once
#include "engine/objects/component.h"

namespace game {

// The bar over a raccoon that takes more than one blow. It is made of meshes, so that it bends away with the road.
class RaccoonHpBarController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitHpBar(int maxHp);  // full; hidden for a raccoon that falls at the first blow
  void SetHpBar(int currHp);  // hidden at 0

 private:
  engine::Ref<engine::SceneObject> Fill;  // its pivot is its left end
  int maxHp_ = 1;
};

}  // namespace game
