#pragma once
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class Sprite;
class SpriteRenderer;
}  // namespace engine

namespace game {

// A whole number that stands in the scene, one sprite a digit, centred on a point (@widgets/digits_3d).
class SpriteTextFor3D : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SetText(int value);  // digits without a renderer are dropped; a negative value has none

 private:
  std::vector<engine::Ref<engine::Sprite>> DigitSprites;    // 0 to 9
  std::vector<engine::Ref<engine::SpriteRenderer>> Digits;  // the last one shows the units
  engine::Ref<engine::SceneObject> CenterOfText;
  float DigitsMargin = 0.1f;  // from one digit to the next
};

}  // namespace game
