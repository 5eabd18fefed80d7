#include "shell/text/sprite_text_for_3d.h"

#include "engine/interface/sprite.h"
#include "engine/interface/sprite_renderer.h"
#include "engine/objects/scene_object.h"

namespace game {

CLASS(SpriteTextFor3D).MustBind();

void SpriteTextFor3D::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("DigitSprites", DigitSprites)("Digits", Digits)("CenterOfText", CenterOfText)("DigitsMargin", DigitsMargin);
}

void SpriteTextFor3D::SetText(int value) {
  int used = 0;
  bool more = value >= 0;
  for (size_t i = Digits.size(); i-- > 0;) {
    Digits[i]->Node().SetActive(more);
    if (!more) continue;
    Digits[i]->SetSprite(DigitSprites.at(size_t(value % 10)));
    ++used;
    value /= 10;
    more = value > 0;
  }
  engine::Vec3 place = CenterOfText->LocalPosition();
  place.x += float(used - 1) * 0.5f * DigitsMargin;
  for (size_t i = Digits.size(); i-- > 0; place.x -= DigitsMargin) Digits[i]->Node().SetLocalPosition(place);
}

}  // namespace game
