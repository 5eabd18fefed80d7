#pragma once
// Texts as lists and back, in the forms that stored and remote data have. White space is Unicode's.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/text/format.h"

namespace game {

class StringUtils {
 public:
  static std::string_view Trim(std::string_view text);
  static bool HasText(std::string_view text) { return !Trim(text).empty(); }
  static bool IsNullOrEmpty(std::string_view text) { return !HasText(text); }

  // Every character of `delimiters` splits. `quoteChars` lists pairs of an opening and a closing character; within them
  // nothing splits, and they stay in the tokens. Without delimiters the text is the only token.
  static std::vector<std::string> Split(std::string_view text, std::string_view delimiters, bool trimTokens = false,
                                        bool ignoreEmptyTokens = false, std::string_view quoteChars = {});
  static std::vector<std::string> CommaDelimitedListToStringList(std::string_view text) {
    return Split(text, ",", false, false, "\"\"");
  }
  static std::vector<std::string> DelimitedListToStringList(std::string_view text, std::string_view delimiters) {
    return Split(text, delimiters);
  }
  // Splits at one character outside quotes; a delimiter at the very end adds no empty token.
  static std::vector<std::string> QuoteDelimitedListToStringList(std::string_view text, char quote, char delimiter,
                                                                 bool trim);

  // The elements as messages show them, without quoting. Numbers, texts, what format.h takes.
  template <class C>
  static std::string CollectionToDelimitedString(const C& collection, std::string_view delimiter) {
    std::string all;
    bool first = true;
    for (const auto& element : collection) {
      if (!std::exchange(first, false)) all += delimiter;
      all += engine::FormatValue(element);
    }
    return all;
  }
  template <class C>
  static std::string CollectionToCommaDelimitedString(const C& collection) {
    return CollectionToDelimitedString(collection, ",");
  }

  static std::string StripFirstAndLastCharacter(std::string_view text);  // "" for up to two characters
  static std::string ConvertEscapedCharacters(std::string_view text);    // \t \r \n \\; others stay as they are
  static std::string UnQuote(std::string_view value);                    // the content of "a ""quoted"" value"

  // "gem=3"; a count of 1 is left out.
  static std::string CombineStringWithCount(std::string_view value, int count);
  static bool TryParsingCombinedStringWithCount(std::string_view combined, std::string& value, int& count);

  // Numbers for stored and sent texts: they read back exactly, whatever the locale.
  static std::string ToUniString(int v) { return std::to_string(v); }
  static std::string ToUniString(int64_t v) { return std::to_string(v); }
  static std::string ToUniString(bool v) { return v ? "true" : "false"; }
  static std::string ToUniString(float v) { return engine::NumberText(v); }
  static std::string ToUniString(double v) { return engine::NumberText(v); }

  // What stands between the first `left` and the next `right` behind it, or the text's last `right`.
  static std::string GetMiddleString(std::string_view text, std::string_view left, std::string_view right, bool isLast);
};

}  // namespace game
