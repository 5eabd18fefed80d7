#include "shell/text/atlas_text.h"

#include <algorithm>
#include <cmath>

#include "engine/interface/sprite.h"
#include "engine/objects/scene_object.h"
#include "engine/text/unicode.h"
#include "foundation/logging/assert.h"
#include "foundation/logging/bl_log.h"
#include "shell/images/canvas_atlas.h"

namespace game {

CLASS(AtlasText);
CLASS(AtlasInt);
CLASS(AtlasFloat);

namespace {

constexpr const char *kGroupSeparator = "Number Group (Thousands) Separator sprite doesn't exist",
                     *kDecimalSeparator = "Number Decimal Separator sprite doesn't exist";

void LogTooFewImages(const char* tag) { BlLog::ErrorT(tag, "Not enough AtlasImages for characters"); }

char32_t DigitOf(int64_t value) { return U'0' + char32_t(value % 10); }

}  // namespace

void AbstractAtlasText::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("DifferentAtlasSprites", DifferentAtlasSprites)("CharacterSprites", CharacterSprites);
  f("TextCharacters", TextCharacters)("AtlasImages", AtlasImages);
}

void AbstractAtlasText::StartUp() {
  Sprites = CharacterSprites;
  Characters = engine::Characters(TextCharacters);
}

void AbstractAtlasText::SetCharacterSprites(SpriteList sprites) {
  Sprites = std::move(sprites);
  OnSpriteInfoChanged();
}

void AbstractAtlasText::SetTextCharacters(std::string_view characters) {
  Characters = engine::Characters(characters);
  OnSpriteInfoChanged();
}

int AbstractAtlasText::IndexOf(char32_t character) const {
  auto found = std::find(Characters.begin(), Characters.end(), character);
  return found == Characters.end() ? -1 : int(found - Characters.begin());
}

engine::Sprite* AbstractAtlasText::SpriteOf(char32_t character) const {
  return Sprites.at(size_t(IndexOf(character))).Get();
}

AtlasImage& AbstractAtlasText::Show(size_t image) const {
  AtlasImages.at(image)->Node().SetActive(true);
  return *AtlasImages.at(image);
}

void AbstractAtlasText::Hide(size_t image) const { AtlasImages.at(image)->Node().SetActive(false); }

void AbstractAtlasText::HideAll() const {
  for (size_t i = 0; i < AtlasImages.size(); ++i) Hide(i);
}

int AbstractAtlasText::SeparatorIndex(const char* message) const {
  const int index = IndexOf(U'.');
  Assert::State(index >= 0, message);
  return index;
}

void AtlasText::SetText(std::string_view text) { SetChars(engine::Characters(text)); }

void AtlasText::SetChars(const std::vector<char32_t>& characters) {
  for (size_t i = 0; i < AtlasImages.size(); ++i) {
    if (i < characters.size())
      Show(i).SetSprite(SpriteOf(characters[i]));
    else
      Hide(i);
  }
  if (characters.size() > AtlasImages.size()) LogTooFewImages("AtlasText");
}

void AtlasInt::Describe(engine::Fields& f) {
  AbstractAtlasText::Describe(f);
  f("UseNumberGroupSeparator", UseNumberGroupSeparator);
}

void AtlasInt::StartUp() {
  AbstractAtlasText::StartUp();
  if (UseNumberGroupSeparator) NumberGroupSeparatorIndex = SeparatorIndex(kGroupSeparator);
}

void AtlasInt::SetNumber(int value) {
  if (std::exchange(PreviousValue, value) == value) return;
  size_t separator = 0;  // the place of the last one, counted from the right
  for (size_t place = 1, count = AtlasImages.size(); place <= count; ++place) {
    const size_t image = count - place;
    if (value < 0 || (value == 0 && place > 1)) {
      Hide(image);
    } else if (UseNumberGroupSeparator && place == separator + 4) {
      Show(image).SetSprite(Sprites.at(size_t(NumberGroupSeparatorIndex)));
      separator = place;
    } else {
      if (DifferentAtlasSprites)
        Show(image).SetSpriteAndMaterialWithSprite(SpriteOf(DigitOf(value)));
      else
        Show(image).SetSprite(SpriteOf(DigitOf(value)));
      value /= 10;
    }
  }
  if (value != 0) LogTooFewImages("AtlasInt");
}

void AtlasFloat::Describe(engine::Fields& f) {
  AbstractAtlasText::Describe(f);
  f("UseNumberGroupSeparator", UseNumberGroupSeparator)("DecimalNumbers", DecimalNumbers);
}

void AtlasFloat::StartUp() {
  AbstractAtlasText::StartUp();
  if (UseNumberGroupSeparator) NumberGroupSeparatorIndex = SeparatorIndex(kGroupSeparator);
  NumberDecimalSeparatorIndex = SeparatorIndex(kDecimalSeparator);
}

void AtlasFloat::SetNumber(float value) {
  if (std::exchange(PreviousValue, value) == value) return;
  if (!(value >= 0)) {
    HideAll();
    return LogTooFewImages("AtlasFloat");
  }
  const float unit = std::pow(10.0f, float(DecimalNumbers));
  auto whole = int64_t(std::trunc(value));
  int64_t decimals = 0;
  if (value != float(whole))  // large whole numbers would get decimals by rounding
    decimals = int64_t(engine::RoundHalfEven(value * (unit * 10) / 10)) - int64_t(unit) * whole;
  whole += decimals / int64_t(unit);  // 1.999 reads 2.00
  decimals %= int64_t(unit);

  size_t image = AtlasImages.size();
  for (int i = 0; i < DecimalNumbers; ++i, decimals /= 10) Show(--image).SetSprite(SpriteOf(DigitOf(decimals)));
  Show(--image).SetSprite(Sprites.at(size_t(NumberDecimalSeparatorIndex)));
  for (int j = 0; image > 0; ++j) {
    --image;
    if (whole == 0 && j > 0) {
      Hide(image);
    } else if (UseNumberGroupSeparator && j % 4 == 3) {
      Show(image).SetSprite(Sprites.at(size_t(NumberGroupSeparatorIndex)));
    } else {
      Show(image).SetSprite(SpriteOf(DigitOf(whole)));
      whole /= 10;
    }
  }
  if (whole != 0) LogTooFewImages("AtlasFloat");
}

}  // namespace game
