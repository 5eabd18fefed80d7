#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/text/format.h"
#include "engine/text/format_parts.h"

namespace engine {

Decimal::Decimal(float v) {
  char text[32];
  Read(text, std::to_chars(text, text + sizeof text, v, std::chars_format::scientific).ptr);
}
Decimal::Decimal(double v) {
  char text[32];
  Read(text, std::to_chars(text, text + sizeof text, v, std::chars_format::scientific).ptr);
}
Decimal::Decimal(uint64_t magnitude, bool negative) : negative(negative) {
  if (magnitude) digits = std::to_string(magnitude);
  point = int(digits.size());
}

void Decimal::Read(const char* text, const char* end) {
  negative = *text == '-';
  const char* exponent = std::find(text, end, 'e');
  std::copy_if(text, exponent, std::back_inserter(digits), [](char c) { return c >= '0' && c <= '9'; });
  if (digits == "0") {
    digits.clear();
    return;
  }
  int power = 0;
  std::from_chars(exponent + (exponent[1] == '+' ? 2 : 1), end, power);
  point = power + 1;
}

void Decimal::RoundToPlaces(int places) { RoundToDigits(point + places); }

void Decimal::RoundToDigits(int count) {
  if (count >= int(digits.size())) return;
  const bool up = count >= 0 && digits[size_t(count)] >= '5';
  digits.resize(size_t(std::max(count, 0)));
  while (up && !digits.empty() && digits.back() == '9') digits.pop_back();
  if (up && digits.empty()) {
    digits = "1";
    ++point;
  } else if (up) {
    ++digits.back();
  }
  while (!digits.empty() && digits.back() == '0') digits.pop_back();
  if (digits.empty()) {
    negative = false;
    point = 0;
  }
}

std::string Decimal::Text() const {
  std::string text = negative ? "-" : "";
  const int count = int(digits.size());
  if (count == 0) return text + "0";
  if (point > 15 || point < -3) {
    text += digits[0];
    if (count > 1) text.append(1, '.').append(digits, 1);
    const std::string power = std::to_string(std::abs(point - 1));
    return text + (point > 0 ? "E+" : "E-") + (power.size() < 2 ? "0" : "") + power;
  }
  if (point <= 0) return text.append("0.").append(size_t(-point), '0') + digits;
  if (point >= count) return text.append(digits).append(size_t(point - count), '0');
  return text.append(digits, 0, size_t(point)).append(1, '.').append(digits, size_t(point));
}

std::string_view Trimmed(std::string_view text) {
  constexpr std::string_view spaces = " \t\n\v\f\r";
  const size_t begin = text.find_first_not_of(spaces);
  return begin == text.npos ? "" : text.substr(begin, text.find_last_not_of(spaces) - begin + 1);
}

namespace {

template <class Real>
std::string RealText(Real v) {
  if (std::isfinite(v)) return Decimal(v).Text();
  return std::isnan(v) ? "NaN" : v > 0 ? "Infinity" : "-Infinity";
}

template <class Number>
bool ParseWhole(std::string_view text, Number& out) {
  text = Trimmed(text);
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  Number value{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  out = value;
  return true;
}

// Only the words that NumberText writes: the library also takes "inf", "nan(…)" and other spellings.
template <class Real>
bool ParseReal(std::string_view text, Real& out) {
  text = Trimmed(text);
  const std::string_view word = text.substr(text.starts_with('-'));
  if (word.empty() || word[0] == 'I' || word[0] == 'N') {
    if (text != "Infinity" && text != "-Infinity" && text != "NaN") return false;
  } else if (word.find_first_not_of("0123456789.eE+-") != word.npos) {
    return false;
  }
  return ParseWhole(text, out);
}

}  // namespace

std::string NumberText(float v) { return RealText(v); }
std::string NumberText(double v) { return RealText(v); }

bool ParseNumber(std::string_view text, int& out) { return ParseWhole(text, out); }
bool ParseNumber(std::string_view text, int64_t& out) { return ParseWhole(text, out); }
bool ParseNumber(std::string_view text, float& out) { return ParseReal(text, out); }
bool ParseNumber(std::string_view text, double& out) { return ParseReal(text, out); }

}  // namespace engine
