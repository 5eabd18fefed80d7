#pragma once
#include <array>
#include <string_view>

#include "engine/objects/component.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace game {

// Shows the picture of a pack of magatama.
class IapItemImageSetter : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SetImage(std::string_view productId);  // an unknown product gets the largest pack's picture

 private:
  engine::Ref<engine::Image> image_;
  std::array<engine::Ref<engine::Sprite>, 6> packs_;  // the smallest first
};

}  // namespace game
