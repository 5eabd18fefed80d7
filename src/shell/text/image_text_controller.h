#pragma once
#include "shell/text/base_image_text_controller.h"

namespace game {

// Two numbers with a slash between them.
struct NumbersWithSlash {
  BaseImageTextController::Images FirstDigits, LastDigits;
  engine::Ref<engine::Image> Slash;
  engine::Ref<engine::Sprite> SlashSprite;
  void Describe(engine::Fields&);
};

// A whole number in pictures, as balances, prices and scores show it: with separators between its groups, or shortened
// to thousands and millions with one decimal. It lays its images out itself, centred on its node. Setting the value
// that it shows costs nothing.
class ImageTextController : public BaseImageTextController {
 public:
  void Describe(engine::Fields&) override;

  void SetValue(int value);
  void SetValue(float value);  // without its fraction
  void SetValue(int first, int second);
  void SetValueWithX(int value);  // these two leave the layout alone
  void SetValueWithPlus(int value);
  int GetCurrentValue() const { return PrevValue; }
  void SetSeparatorFormat(bool isDecimal);

  bool AutoLayout = true;
  float DigitWidth = 30, CommaWidth = 15;
  Images Digits, Commas;  // from left to right
  NumbersWithSlash SlashDigits;
  engine::Ref<engine::Image> XImage, ShortenerImage, PlusImage;
  engine::Ref<engine::Sprite> DotSprite, CommaSprite;
  bool ShouldShortenWithKiloAndMega = false;

 private:
  void CheckAndSetCultureFormat();
  void SetSeparators();
  bool TryShorten(int& value);
  int TryEnableCommas(int value);
  void LayoutDigits(int digitCount, int commaCount);
  static void SetImagePosition(engine::Image& image, float x, float y = 0);

  int PrevValue = -1;
  bool IsValueShortenedToDecimal = false;
  bool Inited = false;  // the separators are chosen
  int PrevLayoutDigits = -1, PrevLayoutCommas = -1, prevLayoutMarks_ = -1;
  int Decimals = 3;                 // digits between separators
  int CommaAmountSeparator = 1000;  // from which value on the last separator shows
  engine::Ref<engine::Sprite> CultureDecimalSeparator, CultureThousandSeparator;
};

// The same without separators; layout components place the images. Unused in this edition.
class AutoImageTextController : public BaseImageTextController {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void SetValue(int value);

  Images m_Digits;
};

}  // namespace game
