#include "shell/text/image_text_controller.h"

#include <algorithm>
#include <cmath>

#include "engine/interface/image.h"
#include "engine/interface/layout.h"
#include "engine/interface/sprite.h"
#include "engine/objects/scene_object.h"
#include "foundation/text/language_codes.h"
#include "foundation/text/localization_manager.h"

namespace game {

using engine::Image;

CLASS(ImageTextController);
CLASS(AutoImageTextController);

namespace {

bool Shows(const engine::Ref<Image>& image) { return image && image->Node().ActiveSelf(); }

bool WritesDecimalComma() {
  const auto& language = L10n::Language();
  for (const char* code : {LanguageCodes::German, LanguageCodes::Spanish, LanguageCodes::French, LanguageCodes::Italian,
                           LanguageCodes::Portuguese, LanguageCodes::Russian, LanguageCodes::Turkish}) {
    if (language == code) return true;
  }
  return false;
}

}  // namespace

void NumbersWithSlash::Describe(engine::Fields& f) {
  f.Optional("FirstDigits", FirstDigits).Optional("LastDigits", LastDigits);
  f.Optional("Slash", Slash).Optional("SlashSprite", SlashSprite);
}

void ImageTextController::Describe(engine::Fields& f) {
  BaseImageTextController::Describe(f);
  f("AutoLayout", AutoLayout)("DigitWidth", DigitWidth)("CommaWidth", CommaWidth)("Digits", Digits);
  f.Optional("Commas", Commas).Optional("SlashDigits", SlashDigits).Optional("XImage", XImage);
  f.Optional("ShortenerImage", ShortenerImage).Optional("PlusImage", PlusImage).Optional("DotSprite", DotSprite);
  f.Optional("CommaSprite", CommaSprite)("ShouldShortenWithKiloAndMega", ShouldShortenWithKiloAndMega);
}

void ImageTextController::SetValue(int value) {
  if (value == PrevValue) return;
  if (!Inited) CheckAndSetCultureFormat();
  Inited = true;
  PrevValue = value;
  SetSeparatorFormat(TryShorten(value));
  int digitCount = SetDigitsForValue(Digits, value);
  int commaCount = TryEnableCommas(value);
  if (AutoLayout) LayoutDigits(digitCount, commaCount);
}

void ImageTextController::SetValue(float value) { SetValue(engine::TruncateToInt(value)); }

void ImageTextController::SetValue(int first, int second) {
  SetDigitsForValue(SlashDigits.FirstDigits, first);
  SetDigitsForValue(SlashDigits.LastDigits, second);
  SlashDigits.Slash->Node().SetActive(true);
  SlashDigits.Slash->SetSprite(SlashDigits.SlashSprite);
}

void ImageTextController::SetValueWithX(int value) {
  SetDigitsForValue(Digits, value);
  XImage->Node().SetActive(true);
}

void ImageTextController::SetValueWithPlus(int value) {
  SetDigitsForValue(Digits, value);
  PlusImage->Node().SetActive(true);
}

void ImageTextController::SetSeparatorFormat(bool isDecimal) {
  if (std::exchange(IsValueShortenedToDecimal, isDecimal) != isDecimal) SetSeparators();
}

void ImageTextController::SetSeparators() {
  for (auto& comma : Commas)
    comma->SetSprite(IsValueShortenedToDecimal ? CultureDecimalSeparator : CultureThousandSeparator);
}

void ImageTextController::CheckAndSetCultureFormat() {
  if (!ShouldShortenWithKiloAndMega) return;
  CultureDecimalSeparator = DotSprite;
  CultureThousandSeparator = CommaSprite;
  if (WritesDecimalComma()) std::swap(CultureDecimalSeparator, CultureThousandSeparator);
  SetSeparators();
}

bool ImageTextController::TryShorten(int& value) {
  if (!ShouldShortenWithKiloAndMega) return false;
  int mark = value >= 1000000 ? 1 : value >= 10000 ? 0 : -1;
  CommaAmountSeparator = mark == 1 ? 10 : mark == 0 ? 100 : 1000;
  if (mark >= 0) {
    value = int(float(value) * (mark == 1 ? 0.00001f : 0.01f));  // tenths
    ShortenerImage->SetSprite(ShortenerSprites.at(size_t(mark)));
  }
  ShortenerImage->Node().SetActive(mark >= 0);
  Decimals = mark >= 0 ? 1 : 3;
  return mark >= 0;
}

int ImageTextController::TryEnableCommas(int value) {
  int active = 0;
  for (size_t i = 0, n = Commas.size(); i < n; ++i) {
    double from = i + 1 == n ? CommaAmountSeparator : std::pow(1000.0, double(n - i));
    Commas[i]->Node().SetActive(value >= from);
    active += value >= from;
  }
  return active;
}

void ImageTextController::LayoutDigits(int digitCount, int commaCount) {
  const bool xShown = Shows(XImage), kShown = Shows(ShortenerImage);
  const int marks = xShown + 2 * kShown;  // 9,999 and 123.4K have as many digits and separators
  if (digitCount == PrevLayoutDigits && commaCount == PrevLayoutCommas && marks == prevLayoutMarks_) return;
  PrevLayoutDigits = digitCount;
  PrevLayoutCommas = commaCount;
  prevLayoutMarks_ = marks;

  const float width = DigitWidth * float(digitCount + xShown) + CommaWidth * float(commaCount);
  float right = (width + (kShown ? DigitWidth : 0)) / 2;
  auto place = [&](Image& image, float room) {
    SetImagePosition(image, right - room / 2);
    right -= room;
  };
  if (kShown) place(*ShortenerImage, DigitWidth);
  const int separators = int(Commas.size());
  for (int j = 0; j < digitCount; ++j) {
    if (separators && j > 0 && j % Decimals == 0) {
      int k = separators - j / Decimals;
      if (k >= 0 && Shows(Commas[size_t(k)])) place(*Commas[size_t(k)], CommaWidth);
    }
    place(*Digits[Digits.size() - 1 - size_t(j)], DigitWidth);
  }
  if (xShown) place(*XImage, DigitWidth);
}

void ImageTextController::SetImagePosition(Image& image, float x, float y) { image.Area().SetAnchoredPosition({x, y}); }

void AutoImageTextController::Describe(engine::Fields& f) {
  BaseImageTextController::Describe(f);
  f("m_Digits", m_Digits);
}

void AutoImageTextController::StartUp() {
  auto& fitter = Node().GetOrAdd<engine::SizeFitter>();
  fitter.SetMode(engine::Axis::Horizontal, engine::FitMode::Preferred);
  fitter.SetMode(engine::Axis::Vertical, engine::FitMode::Preferred);
}

void AutoImageTextController::SetValue(int value) {
  SetDigitsForValue(m_Digits, value);
  engine::Layout::Rebuild(*Get<engine::UiRect>());
}

}  // namespace game
