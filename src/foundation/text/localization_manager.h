#pragma once
// The texts of the current language by their keys. Everyone asks L10n.
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/text/format.h"
#include "engine/text/json.h"

namespace game {

struct TextHash {
  using is_transparent = void;  // looks up without making a text
  size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};
using KeyTranslations = std::unordered_map<std::string, std::string, TextHash, std::equal_to<>>;

class LocalizationManager {
 public:
  LocalizationManager();
  const std::string& Language() const { return language_; }
  const std::string& DefaultLanguage() const { return defaultLanguage_; }
  const std::optional<std::string>& OverriddenLanguage() const { return overriddenLanguage_; }  // what the player chose

  void ChangeLanguage(std::string_view langCode, bool loadLocalizations);
  void ChangeOverriddenLanguage(const std::string& langCode, bool loadLocalizations);
  void ChangeToNextOverriddenLanguage(const std::vector<std::string>& langs, bool loadLocalizations);

  // Null when no table holds the key.
  const std::string* Find(std::string_view key) const;
  void AddRZKeyTranslations(std::string key, std::string value);  // comes before the table; the first value stays

 private:
  std::string defaultLanguage_, language_;
  std::optional<std::string> overriddenLanguage_;
  KeyTranslations rzKeyTranslations_, keyTranslations_;
  std::string keyTranslationsLanguage_;  // "" before the first table
};

class LocalizationHelper {
 public:
  static std::string GetLocalizationAssetPath(std::string_view lang) { return "Localizations/" + std::string(lang); }
  static KeyTranslations LoadLocalizationAssets(std::string_view langCode);
  // From an object that maps language codes to texts; null when it has neither.
  static const std::string* FindText(const engine::Json& langMap, std::string_view langCode,
                                     std::string_view defaultLangCode);

  // Whether the font has a language's characters. `width` tells how wide a text is drawn.
  using TextWidth = std::function<float(std::string_view)>;
  static bool TryLanguageRendering(std::string_view langCode, const TextWidth& width);
  static std::string CheckLanguageRendering(std::string_view langCode, const TextWidth& width);
};

class L10n {
 public:
  static LocalizationManager& LocalizationManagerInstance();
  static const std::string& Language() { return LocalizationManagerInstance().Language(); }
  static bool IsLanguage(std::string_view code) { return Language() == code; }
  static bool IsEasternLanguage();
  static bool IsHanLanguage();
  static bool IsArabicLanguage();
  static void ChangeLanguage(std::string_view langCode, bool loadLocalizations);
  static void ChangeToNextOverriddenLanguage();

  // The text of a key, filled with the arguments; the key itself when it has none.
  template <class... A>
  static std::string GetText(std::string_view key, const A&... args) {
    const std::string* text = LocalizationManagerInstance().Find(key);
    return text ? Fill(*text, args...) : std::string(key);
  }
  // The same for a value of a document: { "zh": "…", "en": "…" }.
  template <class... A>
  static std::optional<std::string> GetTextOf(const engine::Json& langMap, const A&... args) {
    const std::string* text = Find(langMap);
    return text ? std::optional(Fill(*text, args...)) : std::nullopt;
  }
  // The same for a text of a table. Tables are downloaded, too: a text with a fault mustn't end the game.
  template <class... A>
  static std::string Fill(const std::string& text, const A&... args) {
    if constexpr (sizeof...(A) == 0) {
      return text;
    } else {
      const engine::FormatArgument list[] = {engine::FormatArgument(args)...};
      return FillList(text, list, sizeof...(A));
    }
  }

 private:
  static const std::string* Find(const engine::Json& langMap);
  static std::string FillList(const std::string& text, const engine::FormatArgument* args, size_t count);
};

class L10nIniter {
 public:
  static void InitAppLanguage(const LocalizationHelper::TextWidth& width = {});  // Simplified Chinese
};

}  // namespace game
