#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/content/resources.h"
#include "engine/interface/shown_text.h"
#include "engine/test_world.h"
#include "foundation/logging/assert.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/text/language_codes.h"
#include "foundation/text/localization_manager.h"

namespace game {
namespace {

using namespace engine;
using ::testing::HasSubstr;

const TestFile kTables[] = {{"Localizations/key.json", R"({"class": "LocalizationAsset", "Language": "key"})"},
                            {"Localizations/zh.json", R"({"class": "LocalizationAsset", "Language": "zh"})"},
                            {"Localizations/en.json", R"({"class": "LocalizationAsset", "Language": "en"})"}};

TEST(L10n, JoinsTheFeaturesTexts) {
  TestWorld world{kTables[0],
                  kTables[1],
                  kTables[2],
                  {"texts/home.json", R"({"home.free": "免费", "time": {"zh": "{0}分{1}秒", "en": "{0} min {1} s"}})"},
                  {"texts/shop.json", R"({"shop.buy": "购买"})"}};
  L10nIniter::InitAppLanguage();
  EXPECT_EQ(L10n::Language(), "zh");
  EXPECT_EQ(L10n::GetText("shop.buy"), "购买");
  EXPECT_EQ(L10n::GetText("time", 2, 30), "2分30秒");
  EXPECT_EQ(L10n::GetText("no {0} such key", 1), "no {0} such key");
  EXPECT_EQ(world.Errors(), "");
  EXPECT_EQ(L10n::GetText("time", 2), "{0}分{1}秒") << "a text with a fault is shown as it stands";
  EXPECT_THAT(world.Errors(), HasSubstr("{0}分{1}秒"));

  L10n::LocalizationManagerInstance().AddRZKeyTranslations("shop.buy", "抢购");
  L10n::LocalizationManagerInstance().AddRZKeyTranslations("shop.buy", "late");
  EXPECT_EQ(L10n::GetText("shop.buy"), "抢购");

  L10n::ChangeLanguage("English", true);
  EXPECT_EQ(L10n::GetText("time", 2, 30), "2 min 30 s");
  EXPECT_EQ(L10n::GetText("home.free"), "免费");
}

TEST(L10n, AKeyBelongsToOneFile) {
  TestWorld world{kTables[0],
                  kTables[1],
                  {"texts/a.json", R"({"one": "甲", "two": "乙"})"},
                  {"texts/b.json", "{\"three\": \"丙\",\n\"one\": \"丁\"}"}};
  L10nIniter::InitAppLanguage();
  EXPECT_THAT(world.Errors(), HasSubstr("texts/b.json:2: one: another file has a text of this key"));
  EXPECT_EQ(L10n::GetText("one"), "甲");
  EXPECT_EQ(L10n::GetText("three"), "丙");
}

// The longest part wins, and texts that a player wrote stay.
TEST(L10n, ShowsTheTextsOfTablesInAnotherLanguage) {
  TestWorld world{kTables[0], kTables[1], kTables[2], {"texts/tables.json", R"({
    "宝石": {"zh": "宝石", "en": "gems"}, "宝石盒": {"zh": "宝石盒", "en": "gem box"},
    "送{0}": {"zh": "送{0}", "en": "{0} more"}})"}};
  L10nIniter::InitAppLanguage();
  EXPECT_EQ(engine::shownText("60宝石"), "60宝石");
  L10n::ChangeLanguage("en", true);
  for (auto [given, shown] : {std::pair{"宝石", "gems"}, {"60 宝石, 宝石盒", "60 gems, gem box"}, {"小明", "小明"}})
    EXPECT_EQ(engine::shownText(given), shown);
  EXPECT_EQ(L10n::Fill("送{0}", 3), "3 more");
}

TEST(L10n, NeedsTablesOfOneLength) {
  TestWorld world{{"Localizations/key.json", R"({"class": "LocalizationAsset", "Values": ["a", "b"]})"},
                  {"Localizations/zh.json", R"({"class": "LocalizationAsset", "Values": ["甲"]})"}};
  EXPECT_THROW(L10nIniter::InitAppLanguage(), ArgumentError);
  EXPECT_THROW(L10n::ChangeLanguage("English", true), ArgumentError);
}

TEST(L10n, RemembersWhatThePlayerChose) {
  TestWorld world;
  LocalizationManager& manager = L10n::LocalizationManagerInstance();
  manager.ChangeLanguage("Chinese", false);
  manager.ChangeToNextOverriddenLanguage(LanguageCodes::All(), false);
  EXPECT_EQ(UserPrefs::GetString("LocalizationManager.OverriddenLanguage"), "zh-hant");
  EXPECT_EQ(manager.Language(), "en");
  world.Restart();
  EXPECT_EQ(L10n::LocalizationManagerInstance().OverriddenLanguage(), "zh-hant");
}

TEST(L10n, PicksALanguageFromADocument) {
  TestWorld world;
  Json onlyEnglish = Json::Parse(R"({"en": "Hi {0}"})"), onlyChinese = Json::Parse(R"({"zh": "你好"})");
  EXPECT_EQ(L10n::GetTextOf(onlyChinese), std::nullopt) << "the language is still English";
  L10n::ChangeLanguage("Chinese", false);
  EXPECT_EQ(L10n::GetTextOf(onlyEnglish, "Rufo"), "Hi Rufo");
  EXPECT_EQ(L10n::GetTextOf(onlyChinese), "你好");
}

TEST(LanguageCodes, ParsesNamesOfLanguages) {
  TestWorld world;
  for (auto [name, code] : {std::pair{" ChineseSimplified ", "zh"},
                            {"CHINESE", "zh"},
                            {"ChineseTraditional", "zh-hant"},
                            {"", "en"},
                            {"zh", "en"},
                            {"English", "en"}}) {
    EXPECT_EQ(LanguageCodes::Parse(name), code) << name;
  }
  std::erase(LanguageCodes::All(), "zh-hant");
  EXPECT_EQ(LanguageCodes::Parse("ChineseTraditional"), "en");
}

TEST(LocalizationHelper, SeesWhetherAFontHasTheCharacters) {
  auto latinOnly = [](std::string_view) { return 0.0f; };
  EXPECT_EQ(LocalizationHelper::CheckLanguageRendering("ko", latinOnly), "en");
  EXPECT_EQ(LocalizationHelper::CheckLanguageRendering("fr", latinOnly), "fr");
}

}  // namespace
}  // namespace game
