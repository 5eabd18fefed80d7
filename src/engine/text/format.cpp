/*
 * Fills format texts with values. FormatList copies the plain stretches and hands each braced item
 * to ReadItem and AppendItem, which lets FormatValue make the text and then pads it. Numbers go on
 * to NumberByForm: there they become decimal digits, are rounded, and are laid out by Fixed,
 * either directly or through ByPattern; Hexadecimal works on the integer's bits instead. A
 * FormatError from any of these steps passes through FormatList, which adds the whole format text
 * to its message.
 */
#include "engine/text/format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

#include "engine/text/format_parts.h"
#include "engine/text/unicode.h"

namespace engine {

namespace {

constexpr int kWidestField = 1000;  // a typing error in a text must not eat the memory

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

// The digits that people see; `number` has been rounded already.
std::string Fixed(const Decimal& number, int leastWhole, int leastPlaces, bool grouped) {
  const int count = int(number.digits.size());
  // Places outside the stored digits read as zeros. So "15" with point 4 prints 1500, and "5" with
  // point -1 prints 0.05.
  auto digit = [&](int i) { return i >= 0 && i < count ? number.digits[size_t(i)] : '0'; };
  std::string text;
  for (int left = std::max(number.point, leastWhole); left > 0; --left) {
    text += digit(number.point - left);
    // `left` counts the digits still to come, this one included: in 1234567 the commas follow the
    // digits where it is 7 and 4.
    if (grouped && left > 1 && left % 3 == 1) text += ',';
  }
  // Digits beyond leastPlaces are printed as well, so the caller has to round first.
  const int places = std::max(count - number.point, leastPlaces);
  if (places > 0) text += '.';
  for (int i = 0; i < places; ++i) text += digit(number.point + i);
  return text;
}

// "#,0.0", "0.##%": digits with text around them.
std::string ByPattern(Decimal number, std::string_view pattern) {
  // Text before the first digit sign goes to `before`, text behind it to `after`. A digit sign
  // once `after` has text would begin a second number and throws.
  std::string before, after;
  int leastWhole = 0, leastPlaces = 0, places = 0;
  bool grouped = false, point = false, digits = false;
  for (size_t i = 0; i < pattern.size(); ++i) {
    const char c = pattern[i];
    // A comma ahead of the first digit sign is plain text.
    if (c == '0' || c == '#' || c == '.' || (c == ',' && digits)) {
      if (!after.empty() || (c == '.' && point)) throw FormatError("a number form has digits in two places");
      digits = true;
      if (c == '.') point = true;
      if (c == ',') grouped = true;
      // Once a 0 has been seen, a # behind it counts as a needed digit too: "0#" prints 7 as "07",
      // "#0" prints it as "7".
      if (c == '0' || c == '#') point ? ++places : leastWhole += c == '0' || leastWhole > 0;
      // The last 0 behind the point sets the least places: "0.0#" prints 1.5 as "1.5" and 1.25 as
      // "1.25".
      if (c == '0' && point) leastPlaces = places;
      continue;
    }
    if (c == ';') throw FormatError("a number form has one part only");
    // Moving the point multiplies by 100, and the % itself still lands in the text. Zero has no
    // digits and must keep its point, or it would print as "00%".
    if (c == '%' && !number.digits.empty()) number.point += 2;
    if (c == '\\' && ++i == pattern.size()) throw FormatError("a number form ends with a backslash");
    (digits ? after : before) += pattern[i];
  }
  // Rounding comes after the percent shift and before the sign is read: -0.01 by "0.0" becomes
  // zero and prints without a minus.
  number.RoundToPlaces(places);
  return (number.negative ? "-" : "") + before + Fixed(number, leastWhole, leastPlaces, grouped) + after;
}

std::string Hexadecimal(int64_t value, int width, bool lower) {
  // A small negative number has been a 32-bit one.
  const bool narrow = value < 0 && value >= std::numeric_limits<int32_t>::min();
  // So -1 prints as FFFFFFFF, not as sixteen F's.
  const uint64_t bits = narrow ? uint32_t(value) : uint64_t(value);
  char digits[16];
  char* end = std::to_chars(digits, std::end(digits), bits, 16).ptr;
  // A missing precision arrives as -1 and adds no zeros.
  std::string text(size_t(std::max<int64_t>(0, width - (end - digits))), '0');
  text.append(digits, end);
  if (!lower)
    std::transform(text.begin(), text.end(), text.begin(), [](char c) { return c >= 'a' ? char(c - 32) : c; });
  return text;
}

Decimal Digits(const FormatArgument& value) {
  // Taken as a float, 0.1f has the single digit 1; as a double it would bring the digits of its
  // rounding error along.
  if (value.kind == FormatArgument::Kind::Float) return Decimal(float(value.real));
  if (value.kind == FormatArgument::Kind::Double) return Decimal(value.real);
  const bool negative = value.kind == FormatArgument::Kind::Integer && value.integer < 0;
  // Negating the unsigned value also works for the smallest 64-bit integer, whose magnitude no
  // int64_t can hold.
  return Decimal(negative ? -uint64_t(value.integer) : uint64_t(value.integer), negative);
}

std::string NumberByForm(const FormatArgument& value, std::string_view form) {
  const bool isFloat = value.kind == FormatArgument::Kind::Float;
  const bool isReal = isFloat || value.kind == FormatArgument::Kind::Double;
  if (isReal && !std::isfinite(value.real)) return NumberText(value.real);
  Decimal number = Digits(value);
  // Clearing that bit makes a letter upper case. The G merely stands in for an empty form, which
  // returns before the letters are told apart.
  const char letter = form.empty() ? 'G' : char(form[0] & ~0x20);
  // Integers leave here with their full digits, before any rounding.
  if (!isReal && (form.empty() || letter == 'R')) return (number.negative ? "-" : "") + Fixed(number, 1, 0, false);
  if (letter == 'R') return number.Text();
  if (isReal) number.RoundToDigits(std::max(isFloat ? 7 : 15, number.point));  // whole digits always stay
  if (form.empty()) return number.negative && number.digits.empty() ? "0" : number.Text();

  const bool isLetter = letter >= 'A' && letter <= 'Z';
  // A letter with up to two digits is a named form such as "F2"; anything else is a pattern.
  if (!isLetter || form.size() > 3 || !std::all_of(form.begin() + 1, form.end(), IsDigit)) {
    return ByPattern(std::move(number), form);
  }
  // Stays -1 when no digits follow the letter, which later means two places, or no padding for D
  // and X.
  int precision = -1;
  std::from_chars(form.data() + 1, form.data() + form.size(), precision);
  if (isReal && (letter == 'D' || letter == 'X')) throw FormatError("a real number can't have the form D or X");
  if (letter == 'X') return Hexadecimal(value.integer, precision, form[0] == 'x');
  if (letter == 'P' && !number.digits.empty()) number.point += 2;
  const int places = letter == 'D' ? 0 : precision < 0 ? 2 : precision;
  number.RoundToPlaces(places);
  const std::string sign = number.negative ? "-" : "";
  switch (letter) {
    case 'D':
      return sign + Fixed(number, std::max(precision, 1), 0, false);
    case 'F':
      return sign + Fixed(number, 1, places, false);
    case 'N':
      return sign + Fixed(number, 1, places, true);
    case 'P':
      return sign + Fixed(number, 1, places, true) + " %";
    default:
      throw FormatError("there is no number form \"" + std::string(form) + '"');
  }
}

// One item of a format text: "{index,width:form}".
struct Item {
  size_t index = 0;
  int width = 0;  // negative: aligned to the left
  std::string_view form;
};

// Splits at the first colon, so "{0,-8:HH:mm}" has the form "HH:mm". The comma is looked for in
// front of that colon, which leaves the one in "{0:#,0}" to the form.
Item ReadItem(std::string_view inside) {
  Item item;
  const size_t colon = std::min(inside.find(':'), inside.size());
  if (colon < inside.size()) item.form = inside.substr(colon + 1);
  const std::string_view place = inside.substr(0, colon);
  const size_t comma = std::min(place.find(','), place.size());
  int index = -1;
  // ParseNumber allows spaces around a number, so the first character is checked too. It is read
  // last: by then a number was found and `place` isn't empty.
  const bool isIndex = ParseNumber(place.substr(0, comma), index) && index >= 0 && IsDigit(place[0]);
  const bool isWidth = comma == place.size() || ParseNumber(place.substr(comma + 1), item.width);
  if (!isIndex || !isWidth || item.width > kWidestField || item.width < -kWidestField) {
    throw FormatError("there is no item {" + std::string(inside) + "}");
  }
  item.index = size_t(index);
  return item;
}

void AppendItem(std::string& out, const Item& item, const FormatArgument* arguments, size_t count) {
  if (item.index >= count) {
    throw FormatError("there is no argument for {" + std::to_string(item.index) + "}, only " + std::to_string(count));
  }
  const std::string text = FormatValue(arguments[item.index], item.form);
  // The length is capped before the cast, so a huge text can't overflow the int. A text wider than
  // its field is not cut.
  const int missing = item.width ? std::abs(item.width) - int(std::min<size_t>(UnitLength(text), kWidestField)) : 0;
  const std::string blanks(size_t(std::max(missing, 0)), ' ');
  out += item.width > 0 ? blanks + text : text + blanks;
}

}  // namespace

// The text of a char argument points at the `character` inside its own object. A copy must point
// at its own, or it would dangle once the source is gone.
FormatArgument& FormatArgument::operator=(const FormatArgument& other) {
  kind = other.kind;
  integer = other.integer;
  real = other.real;
  date = other.date;
  character = other.character;
  text = other.text.data() == &other.character ? std::string_view(&character, 1) : other.text;
  return *this;
}

std::string FormatValue(const FormatArgument& value, std::string_view form) {
  switch (value.kind) {
    case FormatArgument::Kind::None:
      return "";
    case FormatArgument::Kind::Bool:
      return value.integer ? "True" : "False";
    case FormatArgument::Kind::Text:
      return std::string(value.text);
    case FormatArgument::Kind::Date:
      return DateText(value.date, form);
    case FormatArgument::Kind::Span:
      return SpanText({value.integer}, form);
    default:
      return NumberByForm(value, form);
  }
}

// The try covers the whole body, so errors from reading, formatting and padding get the same
// addition.
std::string FormatList(std::string_view format, const FormatArgument* arguments, size_t count) try {
  std::string out;
  out.reserve(format.size());  // short results need no memory
  for (size_t at = 0;;) {
    const size_t brace = std::min(format.find_first_of("{}", at), format.size());
    out += format.substr(at, brace - at);
    if (brace == format.size()) return out;
    // "{{{0}}}" with 5 gives "{5}": the doubled brace is taken first, then the item, then the
    // closing pair.
    if (brace + 1 < format.size() && format[brace + 1] == format[brace]) {
      out += format[brace];
      at = brace + 2;
      continue;
    }
    // An item ends at the first closing brace, so its form can't contain one.
    const size_t end = format.find('}', brace);
    if (format[brace] == '}' || end == format.npos) throw FormatError("a single brace must be doubled");
    AppendItem(out, ReadItem(format.substr(brace + 1, end - brace - 1)), arguments, count);
    at = end + 1;
  }
} catch (const FormatError& error) {
  throw FormatError(error.what() + (" in \"" + std::string(format) + '"'));
}

}  // namespace engine
