#pragma once
// What the files behind format.h share.
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/platform/date_time.h"

namespace engine {

// A number as its decimal digits.
struct Decimal {
  bool negative = false;
  std::string digits;  // without leading zeros; empty for zero
  int point = 0;       // how many digits stand before the decimal point; may be negative

  explicit Decimal(float v);  // the shortest digits that read back; only for finite numbers
  explicit Decimal(double v);
  Decimal(uint64_t magnitude, bool negative);

  // Halves go away from zero; what becomes zero loses its sign.
  void RoundToPlaces(int places);  // digits behind the decimal point
  void RoundToDigits(int count);
  // "0.001", "1500", "1.5E+20": exponents for what is very large or small.
  std::string Text() const;

 private:
  void Read(const char* scientific, const char* end);
};

std::string_view Trimmed(std::string_view text);  // without blanks and line ends around it
std::string DateText(const DateTime&, std::string_view form);
std::string SpanText(TimeSpan, std::string_view form);

}  // namespace engine
