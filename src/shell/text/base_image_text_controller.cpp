#include "shell/text/base_image_text_controller.h"

#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/objects/scene_object.h"

namespace game {

void BaseImageTextController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("DigitSprites", DigitSprites).Optional("ShortenerSprites", ShortenerSprites)("ShowLeadingZeros", ShowLeadingZeros);
}

int BaseImageTextController::SetDigitsForValue(const Images& images, int value) const {
  size_t left = images.size();
  if (value >= 0) {
    for (bool more = true; more && left > 0; value /= 10) {
      engine::Image& image = *images[--left];
      image.Node().SetActive(true);
      image.SetSprite(DigitSprites.at(size_t(value % 10)));
      image.SetNativeSize();
      more = value > 9 || ShowLeadingZeros;
    }
  }
  int shown = int(images.size() - left);
  if (!ShowLeadingZeros) {
    while (left > 0) images[--left]->Node().SetActive(false);
  }
  return shown;
}

}  // namespace game
