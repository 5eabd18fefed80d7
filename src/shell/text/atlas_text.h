#pragma once
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class Sprite;
}

namespace game {

class AtlasImage;

// Base of texts that are made of pictures: a row of images, one for each character, and a set of characters with their
// pictures. A character without a picture is an error. Unused in this edition.
class AbstractAtlasText : public engine::Component {
 public:
  using SpriteList = std::vector<engine::Ref<engine::Sprite>>;
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void SetCharacterSprites(SpriteList sprites);
  void SetTextCharacters(std::string_view characters);

  bool DifferentAtlasSprites = false;  // each needs the material of its own atlas, too
  SpriteList CharacterSprites;
  std::string TextCharacters;  // in the order of their pictures
  std::vector<engine::Ref<AtlasImage>> AtlasImages;

 protected:
  virtual void OnSpriteInfoChanged() {}
  int IndexOf(char32_t character) const;  // -1 when it isn't there
  engine::Sprite* SpriteOf(char32_t character) const;
  AtlasImage& Show(size_t image) const;
  void Hide(size_t image) const;
  void HideAll() const;
  int SeparatorIndex(const char* message) const;  // of "."; an error with that message when there is none
  SpriteList Sprites;                             // in use
  std::vector<char32_t> Characters;
};

// Any text, from the left.
class AtlasText : public AbstractAtlasText {
 public:
  void SetText(std::string_view text);
  void SetChars(const std::vector<char32_t>& characters);
};

// A whole number, from the right. Negative ones can't be shown. Unused in this edition.
class AtlasInt : public AbstractAtlasText {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void SetNumber(int number);
  bool UseNumberGroupSeparator = false;

 protected:
  void OnSpriteInfoChanged() override { PreviousValue = kNone; }

 private:
  static constexpr int kNone = std::numeric_limits<int>::min();
  int NumberGroupSeparatorIndex = kNone, PreviousValue = kNone;
};

// A number with so many decimals, from the right. Negative ones can't be shown. Unused in this edition.
class AtlasFloat : public AbstractAtlasText {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void SetNumber(float number);
  bool UseNumberGroupSeparator = false;
  int DecimalNumbers = 2;

 protected:
  void OnSpriteInfoChanged() override { PreviousValue = kNone; }

 private:
  static constexpr float kNone = std::numeric_limits<float>::lowest();
  int NumberGroupSeparatorIndex = std::numeric_limits<int>::min(),
      NumberDecimalSeparatorIndex = std::numeric_limits<int>::min();
  float PreviousValue = kNone;
};

}  // namespace game
