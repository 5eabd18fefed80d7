#include "foundation/util/string_utils.h"

#include <algorithm>

#include "engine/text/unicode.h"
#include "foundation/logging/assert.h"

namespace game {

using namespace engine;

namespace {

bool IsSpace(char32_t c) {
  return c == ' ' || (c >= 0x09 && c <= 0x0D) || c == 0x85 || c == 0xA0 || c == 0x1680 ||
         (c >= 0x2000 && c <= 0x200A) || c == 0x2028 || c == 0x2029 || c == 0x202F || c == 0x205F || c == 0x3000;
}

size_t LastCharacter(std::string_view text) {  // where it begins
  size_t at = text.size() - 1;
  while (at > 0 && (text[at] & 0xC0) == 0x80) --at;
  return at;
}

}  // namespace

std::string_view StringUtils::Trim(std::string_view text) {
  while (!text.empty()) {
    size_t next = 0;
    if (!IsSpace(NextCharacter(text, next))) break;
    text.remove_prefix(next);
  }
  while (!text.empty()) {
    size_t last = LastCharacter(text), at = last;
    if (!IsSpace(NextCharacter(text, at))) break;
    text = text.substr(0, last);
  }
  return text;
}

std::vector<std::string> StringUtils::Split(std::string_view text, std::string_view delimiters, bool trimTokens,
                                            bool ignoreEmptyTokens, std::string_view quoteChars) {
  if (delimiters.empty()) return {std::string(text)};
  const std::vector<char32_t> splitters = Characters(delimiters), quotes = Characters(quoteChars);
  Assert::IsTrue(quotes.size() % 2 == 0, "the number of quote characters must be even");

  std::vector<std::string> tokens;
  auto add = [&](std::string_view token) {
    if (trimTokens) token = Trim(token);
    if (!token.empty() || !ignoreEmptyTokens) tokens.emplace_back(token);
  };
  size_t start = 0, pair = 0;
  int depth = 0;
  for (size_t at = 0; at < text.size();) {
    const size_t here = at;
    const char32_t c = NextCharacter(text, at);
    if (depth > 0) {
      if (c == quotes[pair + 1])
        --depth;
      else if (c == quotes[pair])
        ++depth;
    } else if (std::find(splitters.begin(), splitters.end(), c) != splitters.end()) {
      add(text.substr(start, here - start));
      start = at;
    } else {
      for (pair = 0; pair < quotes.size() && quotes[pair] != c; pair += 2) {
      }
      if (pair < quotes.size()) depth = 1;
    }
  }
  add(text.substr(start));
  return tokens;
}

std::vector<std::string> StringUtils::QuoteDelimitedListToStringList(std::string_view text, char quote, char delimiter,
                                                                     bool trim) {
  std::vector<std::string> tokens;
  size_t start = 0;
  bool quoted = false;
  for (size_t at = 0; at <= text.size(); ++at) {
    if (at == text.size()) {
      if (start == at) break;
    } else if (text[at] == quote) {
      quoted = !quoted;
      continue;
    } else if (text[at] != delimiter || quoted) {
      continue;
    }
    const std::string_view token = text.substr(start, at - start);
    tokens.emplace_back(trim ? Trim(token) : token);
    start = at + 1;
  }
  return tokens;
}

std::string StringUtils::StripFirstAndLastCharacter(std::string_view text) {
  if (UnitLength(text) <= 2) return {};
  size_t second = 0;
  NextCharacter(text, second);
  return std::string(text.substr(second, LastCharacter(text) - second));
}

std::string StringUtils::ConvertEscapedCharacters(std::string_view text) {
  std::string out;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] != '\\') {
      out += text[i];
      continue;
    }
    if (++i == text.size()) throw ArgumentRangeError("The text ends with a backslash.", "text");
    switch (text[i]) {
      case 't':
        out += '\t';
        break;
      case 'r':
        out += '\r';
        break;
      case 'n':
        out += '\n';
        break;
      case '\\':
        out += '\\';
        break;
      default:
        out.append(1, '\\').append(1, text[i]);
    }
  }
  return out;
}

std::string StringUtils::UnQuote(std::string_view value) {
  value = Trim(value);
  std::string text(value);
  if (value.starts_with('"') && value.ends_with('"')) text = StripFirstAndLastCharacter(value);
  for (size_t at = 0; (at = text.find("\"\"", at)) != text.npos; ++at) text.erase(at, 1);
  return std::string(Trim(ConvertEscapedCharacters(text)));
}

std::string StringUtils::CombineStringWithCount(std::string_view value, int count) {
  Assert::IsTrue(count > 0, "count must be >= 1");
  Assert::IsTrue(value.find('=') == value.npos, "value must not contain '='");
  return count == 1 ? std::string(value) : Format("{0}={1}", value, count);
}

bool StringUtils::TryParsingCombinedStringWithCount(std::string_view combined, std::string& value, int& count) {
  value = combined.substr(0, combined.find('='));
  count = 0;
  if (combined.empty()) return false;
  if (value.size() == combined.size()) {
    count = 1;
    return true;
  }
  std::string_view number = combined.substr(value.size() + 1);
  return ParseNumber(number.substr(0, number.find('=')), count);
}

std::string StringUtils::GetMiddleString(std::string_view text, std::string_view left, std::string_view right,
                                         bool isLast) {
  if (left.empty() || right.empty()) return {};
  size_t start = text.find(left);
  if (start == text.npos) return {};
  start += left.size();
  size_t end = isLast ? text.rfind(right) : text.find(right, start);
  if (end == text.npos) return {};
  if (end < start) throw ArgumentRangeError("The last right text stands before the middle.", "right");
  return std::string(text.substr(start, end - start));
}

}  // namespace game
