#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace game {

class LanguageCodes {
 public:
  static constexpr const char* Arabic = "ar";
  static constexpr const char* English = "en";
  static constexpr const char* Chinese = "zh";
  static constexpr const char* ChineseTraditional = "zh-hant";
  static constexpr const char* French = "fr";
  static constexpr const char* German = "de";
  static constexpr const char* Hindi = "hi";
  static constexpr const char* Italian = "it";
  static constexpr const char* Japanese = "ja";
  static constexpr const char* Korean = "ko";
  static constexpr const char* Portuguese = "pt";
  static constexpr const char* Russian = "ru";
  static constexpr const char* Spanish = "es";
  static constexpr const char* Turkish = "tr";

  static std::vector<std::string>& All();  // those on offer; the root takes some out

  // From a system's name of a language ("ChineseSimplified") to a code. Whatever isn't Chinese is "en", codes too: the
  // folders of localised pictures rely on it.
  static std::string Parse(std::string_view rawLangCode);
  static bool IsEasternLanguage(std::string_view code);
  static bool IsHanLanguage(std::string_view code);
  static bool HasChinese(std::string_view text);  // a character at least
};

}  // namespace game
