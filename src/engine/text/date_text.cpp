// Date-times and spans as text and back.

#include "engine/text/format.h"
#include "engine/text/format_parts.h"

namespace engine {

namespace {

// One step of a form: a field with the number of its letters, or a character that stands for itself.
struct Step {
  char field = 0;
  int letters = 0;
  char literal = 0;
};

// Takes one step off the form and moves `at` past it; `at` must still be inside the form. A run of
// one letter is one field: "yyyy-MM" gives y with 4 letters, the literal "-", then M with 2. A
// backslash makes the next character a literal, even a letter.
Step NextStep(std::string_view form, size_t& at) {
  const char c = form[at++];
  if (c == '\\') {
    if (at == form.size()) throw FormatError("a date form ends with a backslash");
    return {0, 0, form[at++]};
  }
  if ((c < 'a' || c > 'z') && (c < 'A' || c > 'Z')) return {0, 0, c};
  int letters = 1;
  while (at < form.size() && form[at] == c) {
    ++at;
    ++letters;
  }
  // Seven f's reach down to a single tick, a ten-millionth of a second.
  const int most = c == 'y' ? 4 : c == 'f' ? 7 : 2;
  if (std::string_view("yMdHhmsf").find(c) == std::string_view::npos || letters > most || (c == 'y' && letters != 4)) {
    throw FormatError("a date form has the unknown field \"" + std::string(size_t(letters), c) + '"');
  }
  return {c, letters, 0};
}

// Walks the form and asks `part` for the value of each field except f, which comes from the ticks
// directly. `part` throws for a field that its kind of value lacks.
template <class Part>
std::string ByForm(std::string_view form, int64_t ticks, Part part) {
  std::string out;
  for (size_t at = 0; at < form.size();) {
    const Step step = NextStep(form, at);
    if (!step.field) {
      out += step.literal;
    } else if (step.field == 'f') {
      // The added second puts a 1 in front that keeps the leading zeros, and the copy starts
      // behind it. 500000 ticks become "10500000", so "ff" gives "05". Further digits are cut off,
      // not rounded.
      const std::string fraction =
          std::to_string(DateTime::kTicksPerSecond + std::abs(ticks % DateTime::kTicksPerSecond));
      out.append(fraction, 1, size_t(step.letters));
    } else {
      // The letters are a least width: 13 by "H" still prints "13". The sign is dropped here;
      // SpanText writes it for the empty form.
      const std::string digits = std::to_string(std::abs(part(step.field)));
      if (digits.size() < size_t(step.letters)) out.append(size_t(step.letters) - digits.size(), '0');
      out += digits;
    }
  }
  return out;
}

// Reads from `fewest` to `most` digits.
bool ReadDigits(std::string_view text, size_t& at, int fewest, int most, int& out) {
  out = 0;
  int count = 0;
  for (; count < most && at < text.size() && text[at] >= '0' && text[at] <= '9'; ++count) {
    out = out * 10 + (text[at++] - '0');
  }
  return count >= fewest;
}

}  // namespace

std::string DateText(const DateTime& date, std::string_view form) {
  return ByForm(form.empty() ? "MM/dd/yyyy HH:mm:ss" : form, date.ticks, [&](char field) {
    switch (field) {
      case 'y':
        return date.Year();
      case 'M':
        return date.Month();
      case 'd':
        return date.Day();
      case 'H':
        return date.Hour();
      case 'm':
        return date.Minute();
      case 's':
        return date.Second();
      default:
        throw FormatError("a date has hours from 0 to 23: H, not h");
    }
  });
}

std::string SpanText(TimeSpan span, std::string_view form) {
  if (form.empty()) {
    const std::string sign = span.ticks < 0 ? "-" : "";
    // The empty form is put together from calls with explicit ones. Days and fraction appear when
    // they aren't zero: a day, two hours and half a second give "1.02:00:00" and then ".5000000".
    const std::string whole = sign + SpanText(span, span.Days() ? "d.hh:mm:ss" : "hh:mm:ss");
    return span.ticks % DateTime::kTicksPerSecond ? whole + SpanText(span, ".fffffff") : whole;
  }
  return ByForm(form, span.ticks, [&](char field) {
    switch (field) {
      case 'd':
        return span.Days();
      case 'h':
        return span.Hours();
      case 'm':
        return span.Minutes();
      case 's':
        return span.Seconds();
      default:
        throw FormatError("a span has the fields d, h, m, s and f only");
    }
  });
}

// Form and text are walked side by side. Fields that the form lacks keep these starting values, so
// a form with a time alone gives a moment on the first day of year 1. A bad form throws
// FormatError instead of returning false.
bool ParseDate(std::string_view text, std::string_view form, DateTime& out) {
  int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, fraction = 0;
  size_t read = 0;
  for (size_t at = 0; at < form.size();) {
    const Step step = NextStep(form, at);
    // A single letter takes one or two digits, so "M" reads both "7" and "12", while "MM" needs
    // exactly two.
    const int most = step.letters == 1 ? 2 : step.letters;
    bool good = false;
    // NextStep also lets h through; it has no case here, so `good` stays false and the text is
    // refused.
    switch (step.field) {
      case 0:
        good = read < text.size() && text[read++] == step.literal;
        break;
      case 'y':
        good = ReadDigits(text, read, 4, 4, year);
        break;
      case 'M':
        good = ReadDigits(text, read, step.letters, most, month);
        break;
      case 'd':
        good = ReadDigits(text, read, step.letters, most, day);
        break;
      case 'H':
        good = ReadDigits(text, read, step.letters, most, hour);
        break;
      case 'm':
        good = ReadDigits(text, read, step.letters, most, minute);
        break;
      case 's':
        good = ReadDigits(text, read, step.letters, most, second);
        break;
      case 'f':
        good = ReadDigits(text, read, step.letters, step.letters, fraction);
        // Scales what was read to ticks: "5" by "f" becomes 5000000, half a second.
        for (int i = step.letters; i < 7; ++i) fraction *= 10;
        break;
    }
    if (!good) return false;
  }
  // Text left over behind the form is a failure too. `out` is written after this check, so a
  // failed try leaves it alone.
  if (read != text.size() || !DateTime::IsDay(year, month, day) || hour > 23 || minute > 59 || second > 59)
    return false;
  out = DateTime::Of(year, month, day, hour, minute, second) + TimeSpan{fraction};
  return true;
}

bool ParseDate(std::string_view text, DateTime& out) {
  text = Trimmed(text);
  // Each try must match the whole text, so "1/2/2024 10:30" fails with seconds and passes with "
  // H:m". With the year last the month comes first: this is January 2.
  for (std::string day : {"M/d/yyyy", "yyyy/M/d", "yyyy-M-d"}) {
    for (const char* time : {" H:m:s", " H:m", ""}) {
      if (ParseDate(text, day + time, out)) return true;
    }
  }
  return false;
}

}  // namespace engine
