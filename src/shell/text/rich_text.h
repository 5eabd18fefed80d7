#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/interface/text.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace game {

// A text with pictures in it: "+ 50 <0>" shows the first of them behind the amount. Each takes the next image child.
class RichText : public engine::Text {
 public:
  struct SpriteInfo {
    int SpriteIndex = 0;     // into Sprites
    engine::Vec2 Offset{0};  // in sizes of the picture
    float Scale = 1;         // to the text's size
    void Describe(engine::Fields&);
  };

  ~RichText() override;
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void OnEnable() override;
  void OnDisable() override;
  const std::string& GetText() const override { return unformatted_ ? *unformatted_ : Text::GetText(); }
  void SetText(std::string text) override;
  void MarkShape() override;
  void SetSpriteInfo(int index, engine::Vec2 offset, std::optional<float> scale = {});

  std::vector<SpriteInfo> SpritesInfo;  // "<0>" is the first
  std::vector<engine::Ref<engine::Image>> ImageComponents;
  std::vector<engine::Ref<engine::Sprite>> Sprites;
  bool ParseImages = true;

 private:
  std::string ParseImagesInText(std::string text);
  void PositionIcons();
  std::optional<std::string> unformatted_;  // as it was set
  struct Placed {
    size_t at;  // byte of the text that is shown
    int info;
  };
  std::vector<Placed> placed_;
  bool waits_ = false;  // to place the images before the next drawing
};

}  // namespace game
