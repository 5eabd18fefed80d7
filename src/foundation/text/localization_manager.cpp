/*
 * Holds the texts of the current language and puts them in place of keys or of Chinese phrases.
 * ChangeLanguage parses the name, loads the key and translation tables into one map, and derives
 * from it the phrases that Translate uses. Find looks up whole texts, FillList fills in arguments,
 * and Translate is installed as the hook for shown texts. The map and the phrases must change
 * together, which is why ChangeLanguage refreshes both.
 */
#include "foundation/text/localization_manager.h"

#include <algorithm>

#include "engine/interface/shown_text.h"
#include "engine/objects/per_root.h"
#include "foundation/logging/assert.h"
#include "foundation/logging/bl_log.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/text/language_codes.h"
#include "foundation/text/localization_asset.h"

namespace game {

using namespace engine;

namespace {

constexpr const char* kOverriddenLanguage = "LocalizationManager.OverriddenLanguage";
PerRoot<LocalizationManager> manager;

// Tables, and some code, hold their texts in Chinese, which are keys, too. Here are those of another language that is
// shown, the longest first; none while Chinese is.
PerRoot<std::vector<std::pair<std::string, std::string>>> phrases;

void FindPhrases(const KeyTranslations& texts, std::string_view language) {
  phrases->clear();
  if (language == LanguageCodes::Chinese) return;
  for (auto& [key, text] : texts)
    if (LanguageCodes::HasChinese(key)) phrases->emplace_back(key, text);
  // Longest first, by bytes, so a short phrase can't break up a longer one that contains it. Equal
  // lengths go by content, which makes the order independent of the table's.
  std::ranges::sort(*phrases, [](auto& a, auto& b) {
    return a.first.size() != b.first.size() ? a.first.size() > b.first.size() : a.first < b.first;
  });
}

std::string Translate(const std::string& text) {
  if (phrases->empty() || !LanguageCodes::HasChinese(text)) return text;
  if (const std::string* whole = manager->Find(text)) return *whole;
  std::string result = text;
  for (const auto& [phrase, own] : *phrases) {
    // The search goes on behind the inserted text, so a translation that contains its own phrase
    // can't loop forever. If 免费 (6 bytes) at 0 becomes "Free", it goes on at 4.
    for (size_t at = 0; (at = result.find(phrase, at)) != std::string::npos; at += own.size())
      result.replace(at, phrase.size(), own);
  }
  return result;
}

[[maybe_unused]] const bool translatesShownTexts = [] {
  shownText = Translate;
  return true;
}();

}  // namespace

// The saved override is only remembered here; the language stays English until ChangeLanguage
// runs.
LocalizationManager::LocalizationManager()
    : defaultLanguage_(LanguageCodes::English),
      language_(LanguageCodes::English),
      overriddenLanguage_(UserPrefs::FindString(kOverriddenLanguage)) {}

void LocalizationManager::ChangeLanguage(std::string_view langCode, bool loadLocalizations) {
  language_ = LanguageCodes::Parse(langCode);
  // The language changes even when its tables aren't loaded. keyTranslationsLanguage_ tells which
  // ones are, so a later call with loading catches up.
  if (!loadLocalizations || keyTranslationsLanguage_ == language_) return;
  keyTranslations_ = LocalizationHelper::LoadLocalizationAssets(language_);
  // Set after the load, so that a load that throws is tried again by the next call.
  keyTranslationsLanguage_ = language_;
  FindPhrases(keyTranslations_, language_);
}

void LocalizationManager::ChangeOverriddenLanguage(const std::string& langCode, bool loadLocalizations) {
  ChangeLanguage(langCode, loadLocalizations);
  if (overriddenLanguage_ == langCode) return;
  overriddenLanguage_ = langCode;
  UserPrefs::SetString(kOverriddenLanguage, langCode);
  UserPrefs::SaveDelayed();
}

void LocalizationManager::ChangeToNextOverriddenLanguage(const std::vector<std::string>& langs,
                                                         bool loadLocalizations) {
  const auto current = std::find(langs.begin(), langs.end(), language_);
  // After the last comes the first: index 12 of 13 gives 13 % 13 = 0. A language that isn't in the
  // list leads to 0, too; with an empty list, at throws.
  const size_t next = current == langs.end() ? 0 : size_t(current - langs.begin() + 1) % langs.size();
  ChangeOverriddenLanguage(langs.at(next), loadLocalizations);
}

const std::string* LocalizationManager::Find(std::string_view key) const {
  // The added texts win over the loaded ones. A pointer into the loaded table doesn't outlive the
  // loading of another language.
  for (const KeyTranslations* table : {&rzKeyTranslations_, &keyTranslations_}) {
    if (auto found = table->find(key); found != table->end()) return &found->second;
  }
  return nullptr;
}

void LocalizationManager::AddRZKeyTranslations(std::string key, std::string value) {
  rzKeyTranslations_.emplace(std::move(key), std::move(value));
}

KeyTranslations LocalizationHelper::LoadLocalizationAssets(std::string_view langCode) {
  auto* keys = Resources::Load<LocalizationAsset>(GetLocalizationAssetPath("key"));
  Assert::IsTrue(keys != nullptr, "Invalid localization key asset");
  auto* translations = Resources::Load<LocalizationAsset>(GetLocalizationAssetPath(langCode));
  Assert::IsTrue(translations != nullptr, "Invalid localization translation asset for language={0}", langCode);
  const size_t count = keys->Values.size();
  Assert::IsTrue(count == translations->Values.size(), "{0} {1} Number of keys does not match number of translations!",
                 count, translations->Values.size());
  KeyTranslations map(count);
  for (size_t i = 0; i < count; ++i) {
    // The strings are moved out of the assets, so both are released below and not read again. The
    // message names the index, as the key may already be moved away.
    const bool isNew = map.emplace(std::move(keys->Values[i]), std::move(translations->Values[i])).second;
    Assert::IsTrue(isNew, "The localization key {0} exists twice", i);
  }
  Resources::Release(keys);
  Resources::Release(translations);
  return map;
}

const std::string* LocalizationHelper::FindText(const Json& langMap, std::string_view langCode,
                                                std::string_view defaultLangCode) {
  // The default is asked only when there is no own text: {"en": "Sale"} asked for "fr" with the
  // default "en" gives "Sale".
  for (std::string_view code : {langCode, defaultLangCode}) {
    if (const Json& text = langMap[code]; !text.IsNull()) return &text.AsText();
  }
  return nullptr;
}

bool LocalizationHelper::TryLanguageRendering(std::string_view langCode, const TextWidth& width) {
  const char* sample = langCode == LanguageCodes::Chinese || langCode == LanguageCodes::ChineseTraditional ? "特价"
                       : langCode == LanguageCodes::Korean                                                 ? "침실"
                       : langCode == LanguageCodes::Japanese                                               ? "ッシ"
                                                                                                           : nullptr;
  // A width of about zero is taken to mean that the sample can't be drawn. Languages without a
  // sample pass unmeasured.
  return !sample || std::abs(width(sample)) >= 0.01f;
}
std::string LocalizationHelper::CheckLanguageRendering(std::string_view langCode, const TextWidth& width) {
  return std::string(TryLanguageRendering(langCode, width) ? langCode : LanguageCodes::English);
}

LocalizationManager& L10n::LocalizationManagerInstance() { return *manager; }
bool L10n::IsEasternLanguage() { return LanguageCodes::IsEasternLanguage(Language()); }
bool L10n::IsHanLanguage() { return LanguageCodes::IsHanLanguage(Language()); }
bool L10n::IsArabicLanguage() { return IsLanguage(LanguageCodes::Arabic); }
void L10n::ChangeLanguage(std::string_view langCode, bool loadLocalizations) {
  manager->ChangeLanguage(langCode, loadLocalizations);
}
void L10n::ChangeToNextOverriddenLanguage() { manager->ChangeToNextOverriddenLanguage(LanguageCodes::All(), true); }

const std::string* L10n::Find(const Json& langMap) {
  return LocalizationHelper::FindText(langMap, Language(), manager->DefaultLanguage());
}

// A text that asks for more than it gets is a fault in content: it is shown as it stands, and the log says so.
std::string L10n::FillList(const std::string& text, const FormatArgument* args, size_t count) {
  try {
    // Without phrases, as with Chinese, the text itself is the format.
    const std::string* own = phrases->empty() ? nullptr : manager->Find(text);
    return FormatList(own ? *own : text, args, count);
  } catch (const FormatError& error) {
    BlLog::ErrorT("L10n", error, text);
    return text;
  }
}

void L10nIniter::InitAppLanguage(const LocalizationHelper::TextWidth& width) {
  // A system's name and not a code, as Parse knows only names: this one becomes "zh", while "zh"
  // itself would become "en".
  std::string name = "ChineseSimplified";
  if (width) name = LocalizationHelper::CheckLanguageRendering(name, width);
  L10n::ChangeLanguage(name, true);
}

}  // namespace game
