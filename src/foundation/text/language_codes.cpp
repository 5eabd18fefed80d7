/*
 * Maps names of languages to codes, sorts codes into groups, and tells by its bytes whether a text
 * has Chinese characters. The list on offer is kept per root, and All hands out a reference, so
 * what a caller removes is gone for Parse, too.
 */
#include "foundation/text/language_codes.h"

#include "engine/objects/per_root.h"
#include "foundation/util/collection_utils.h"

namespace game {

using namespace engine;

namespace {

struct Offer {
  std::vector<std::string> all{"zh", "zh-hant", "en", "ru", "es", "pt", "tr", "fr", "de", "it", "ko", "ja", "hi"};
};
PerRoot<Offer> offer;

bool IsOneOf(std::string_view code, std::initializer_list<std::string_view> codes) {
  return std::find(codes.begin(), codes.end(), code) != codes.end();
}

}  // namespace

std::vector<std::string>& LanguageCodes::All() { return offer->all; }

std::string LanguageCodes::Parse(std::string_view rawLangCode) {
  std::string name(StringUtils::Trim(rawLangCode));
  for (char& c : name) c = c >= 'A' && c <= 'Z' ? char(c + 32) : c;
  if (name == "chinesesimplified" || name == "chinese") return Chinese;
  // Once its code is off the list, this name falls through to English, not to simplified Chinese.
  if (name == "chinesetraditional" && CollectionUtils::Contains(All(), ChineseTraditional)) return ChineseTraditional;
  return English;
}

bool LanguageCodes::IsEasternLanguage(std::string_view code) {
  return IsHanLanguage(code) || IsOneOf(code, {Arabic, Hindi});
}
bool LanguageCodes::IsHanLanguage(std::string_view code) {
  return IsOneOf(code, {Chinese, ChineseTraditional, Korean, Japanese});
}

bool LanguageCodes::HasChinese(std::string_view text) {
  // In UTF-8 these bytes lead the characters U+3000 to U+9FFF, so kana count as well; later bytes
  // of a character are at most 0xBF. 免 is E5 85 8D and matches by its first byte.
  return std::ranges::any_of(text, [](char c) { return uint8_t(c) >= 0xE3 && uint8_t(c) <= 0xE9; });
}

}  // namespace game
