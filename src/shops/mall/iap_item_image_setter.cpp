/*
 * Chooses a pack's picture by comparing the product id with ids built from each pack's position.
 */
#include "shops/mall/iap_item_image_setter.h"

#include "engine/interface/image.h"
#include "engine/interface/sprite.h"

namespace game {

CLASS(IapItemImageSetter).MustBind();

void IapItemImageSetter::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Image", image_)("Token20", packs_[0])("Token50", packs_[1])("Token200", packs_[2]);
  f("Token400", packs_[3])("Token600", packs_[4])("Token1000", packs_[5]);
}

void IapItemImageSetter::SetImage(std::string_view productId) {
  size_t pack = 0;
  const auto productOf = [](size_t index) {
    // Ids count from one, packs_ from zero: pack_3 stops the search at index 2, the Token200
    // sprite.
    return "com.brightloom.ferncrest.tokens.pack_" + std::to_string(index + 1);
  };
  while (pack + 1 < packs_.size() && productId != productOf(pack)) ++pack;
  image_->SetSprite(packs_[pack]);
}

}  // namespace game
