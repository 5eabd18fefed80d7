#pragma once
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace game {

// Base of the numbers that are made of pictures: one image a digit, the last one for the units.
class BaseImageTextController : public engine::Component {
 public:
  using Images = std::vector<engine::Ref<engine::Image>>;
  void Describe(engine::Fields&) override;

  // Shows the digits from the last image backwards and hides what is left over; returns how many it shows. What has no
  // image is dropped; a negative value has no digits.
  int SetDigitsForValue(const Images& images, int value) const;

  std::vector<engine::Ref<engine::Sprite>> DigitSprites;      // 0 to 9
  std::vector<engine::Ref<engine::Sprite>> ShortenerSprites;  // thousands, millions
  bool ShowLeadingZeros = false;
};

}  // namespace game
