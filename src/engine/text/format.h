#pragma once
// The game's texts carry positional items: "{0}", "{1:F2}", "{0:#,0.0}", "{0,8}", doubled braces. Format texts come
// from content, so a missing argument or a bad item raises FormatError and never reads past its arguments.
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/platform/date_time.h"

namespace engine {

class FormatError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// What can stand in a text. Booleans print "True" and "False", nothing prints "". Texts are read by people, so reals
// are rounded to what a float (7 digits) or a double (15) surely holds: 0.1 + 0.2 prints "0.3". NumberText() is exact.
class FormatArgument {
 public:
  enum class Kind : uint8_t { None, Bool, Integer, Unsigned, Float, Double, Text, Date, Span };
  FormatArgument() = default;
  FormatArgument(std::nullptr_t) {}
  FormatArgument(bool v) : kind(Kind::Bool), integer(v) {}
  FormatArgument(char v) : kind(Kind::Text), text(&character, 1), character(v) {}
  FormatArgument(short v) : FormatArgument(int64_t(v)) {}
  FormatArgument(int v) : FormatArgument(int64_t(v)) {}
  FormatArgument(long v) : kind(Kind::Integer), integer(v) {}
  FormatArgument(long long v) : kind(Kind::Integer), integer(v) {}
  FormatArgument(unsigned v) : kind(Kind::Integer), integer(v) {}
  FormatArgument(unsigned long v) : kind(Kind::Unsigned), integer(int64_t(v)) {}
  FormatArgument(unsigned long long v) : kind(Kind::Unsigned), integer(int64_t(v)) {}
  FormatArgument(float v) : kind(Kind::Float), real(v) {}
  FormatArgument(double v) : kind(Kind::Double), real(v) {}
  FormatArgument(const char* v) : kind(v ? Kind::Text : Kind::None), text(v ? v : "") {}
  FormatArgument(std::string_view v) : kind(Kind::Text), text(v) {}
  FormatArgument(const std::string& v) : kind(Kind::Text), text(v) {}
  FormatArgument(const std::optional<std::string>& v)
      : kind(v ? Kind::Text : Kind::None), text(v ? std::string_view(*v) : std::string_view()) {}
  FormatArgument(DateTime v) : kind(Kind::Date), date(v) {}
  FormatArgument(TimeSpan v) : kind(Kind::Span), integer(v.ticks) {}
  FormatArgument(const FormatArgument& other) { *this = other; }
  FormatArgument& operator=(const FormatArgument& other);

  Kind kind = Kind::None;
  int64_t integer = 0;
  double real = 0;
  std::string_view text;
  DateTime date;

 private:
  char character = 0;
};

std::string FormatList(std::string_view format, const FormatArgument* arguments, size_t count);

// Format("￥{0:F} {1:D2} {2:P}", 6, 7, 0.1234) gives "￥6.00 07 12.34 %".
template <class... Args>
std::string Format(std::string_view format, const Args&... args) {
  if constexpr (sizeof...(Args) == 0) {
    return FormatList(format, nullptr, 0);
  } else {
    const FormatArgument list[] = {FormatArgument(args)...};
    return FormatList(format, list, sizeof...(Args));
  }
}

// One value by one form: "D2", "F", "N0", "P", "X4", "R", "#,0.0", "yyyy-MM-dd HH:mm:ss.fff", "hh\:mm\:ss". Halves are
// rounded away from zero. Texts and booleans ignore the form.
std::string FormatValue(const FormatArgument& value, std::string_view form = {});

// Numbers for storage: the shortest digits that read back; "Infinity", "-Infinity", "NaN".
std::string NumberText(float v);
std::string NumberText(double v);
// Whole texts only, spaces around allowed; false leaves `out` alone.
bool ParseNumber(std::string_view text, int& out);
bool ParseNumber(std::string_view text, int64_t& out);
bool ParseNumber(std::string_view text, float& out);
bool ParseNumber(std::string_view text, double& out);

// "MM/dd/yyyy HH:mm:ss" and the like, exactly; false when the text has another form or no such day exists.
bool ParseDate(std::string_view text, std::string_view form, DateTime& out);
// As people write tables: month/day/year or year first, with "/" or "-", the time may be missing.
bool ParseDate(std::string_view text, DateTime& out);

}  // namespace engine
