// Documents and format texts come from files, downloads and the player's store. Damaged ones may be refused, but must
// neither crash nor hang, and what is accepted must survive being written and read again.
#include <gtest/gtest.h>

#include "engine/geometry/random.h"
#include "engine/text/format.h"
#include "engine/text/json.h"
#include "engine/text/unicode.h"
#include "fuzz/mutated_text.h"

namespace engine {
namespace {

TEST(Fuzz, Documents) {
  const std::vector<std::string> documents = {
      R"({"roleId":0,"createTime":1577691867000,"bIsRegister":true,"PlayerInfo":null,"GameItemInfo":[{"Id":2,"Count":-100}]})",
      R"({"name":"\u7EA2\uD83D\uDE00 \"x\"","list":[1.5e3,-0.25,[],{},[[true,false]]]})",
      "// notes\n{ \"keys\": [[0, 1], [0.5, 2],], /* more */ \"红狐\": \"@sprites/coin\" }",
  };
  Random random(Rounds::Seed());
  int read = 0;
  Rounds rounds(20000);
  while (rounds.Next()) {
    const std::string text = Mutated(documents[size_t(rounds.Done()) % documents.size()], JsonPieces(), random);
    try {
      const Json json = Json::Parse(text);
      ++read;
      ASSERT_EQ(Json::Parse(json.Write()), json) << text;
      ASSERT_EQ(Json::Parse(json.WritePretty()), json) << text;
      ASSERT_EQ(Json::Parse(WriteRecordJson(json)), json) << text;
      Json::Parse(WriteQuotedJson(json));
    } catch (const JsonError& error) {
      ASSERT_GE(error.line, 1);
      ASSERT_GE(error.column, 1);
    }
  }
  EXPECT_GT(read, rounds.Done() / 100);  // the others would otherwise prove little
}

TEST(Fuzz, FormatTexts) {
  const std::vector<std::string> texts = {"￥{0:F2} {1,-8:D3} {{x}} {2:yyyy-MM-dd HH:mm:ss.fff}",
                                          "{3:hh\\:mm\\:ss} {1:#,0.0#}K {0:P} {4}", "{1:X4}{0:R}{2}{3}{1:N0}"};
  const std::vector<std::string> pieces = {"{",  "}",   "{{", "}}", "{0}", ":", ",", "-", "9", "99",   "999999999999",
                                           "\\", "0",   "#",  ".",  ";",   "%", "D", "F", "X", "yyyy", "f",
                                           "红", "\xFF"};
  const FormatArgument arguments[] = {-1234.5678, 65535, DateTime::Of(2026, 1, 5), TimeSpan::Seconds(-90061.5), "红狐"};
  Random random(Rounds::Seed());
  int filled = 0;
  Rounds rounds(20000);
  while (rounds.Next()) {
    const std::string text = Mutated(texts[size_t(rounds.Done()) % texts.size()], pieces, random);
    try {
      ASSERT_LT(FormatList(text, arguments, std::size(arguments)).size(), 100000u) << text;
      ++filled;
    } catch (const FormatError&) {
    }
  }
  EXPECT_GT(filled, rounds.Done() / 100);
}

TEST(Fuzz, DatesNumbersAndCharacters) {
  const std::vector<std::string> texts = {"01/05/2026 09:07:03", "2026-1-5 9:07", "-1234.5e-10", "9223372036854775807",
                                          "a红😀"};
  const std::vector<std::string> pieces = {"/", "-", ":",        "0",   "99",       "e",   ".",
                                           "+", " ", "Infinity", "NaN", "\xF0\x9F", "\xE7"};
  Random random(Rounds::Seed());
  for (Rounds rounds(20000); rounds.Next();) {
    const std::string text = Mutated(texts[size_t(rounds.Done()) % texts.size()], pieces, random);
    DateTime date;
    if (ParseDate(text, date)) {
      DateTime again;
      ASSERT_TRUE(ParseDate(FormatValue(date), again) && again == date) << text;
    }
    double real = 0;
    if (ParseNumber(text, real) && real == real) {
      double again = 0;
      ASSERT_TRUE(ParseNumber(NumberText(real), again) && again == real) << text;
    }
    const size_t units = UnitLength(text);
    ASSERT_LE(UnitLength(CutUnits(text, units / 2)), units / 2) << text;
    std::string written;
    for (char32_t c : Characters(text)) AppendCharacter(written, c);
    ASSERT_TRUE(IsValidUtf8(written)) << text;
  }
}

}  // namespace
}  // namespace engine
