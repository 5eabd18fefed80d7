#include "engine/text/unicode.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Unicode, CountsAndCutsUnits) {
  constexpr std::string_view text = "a红😀b";
  EXPECT_EQ(UnitLength(text), 5u);
  struct {
    size_t most;
    std::string_view cut;
  } cases[] = {{0, ""}, {1, "a"}, {2, "a红"}, {3, "a红"}, {4, "a红😀"}, {5, text}, {99, text}};
  for (auto& c : cases) EXPECT_EQ(CutUnits(text, c.most), c.cut) << c.most;
}

TEST(Unicode, ReadsWhatItWrites) {
  const std::vector<char32_t> characters = {0, 0x7F, 0x80, 0x7FF, 0x800, 0xD7FF, 0xE000, 0xFFFF, 0x10000, 0x10FFFF};
  std::string text;
  for (char32_t c : characters) AppendCharacter(text, c);
  EXPECT_EQ(Characters(text), characters);
  EXPECT_TRUE(IsValidUtf8(text));
  EXPECT_TRUE(IsValidUtf8("\xEF\xBF\xBD"));
}

TEST(Unicode, SkipsBrokenBytesOneByOne) {
  const std::string broken[] = {"\x80", "\xC0\x80",    "\xE7\xBA", "\xED\xA0\x80", "\xF4\x90\x80\x80",
                                "\xF8", "\xE0\x80\x80"};
  for (const std::string& bytes : broken) {
    EXPECT_FALSE(IsValidUtf8(bytes));
    std::vector<char32_t> expected(bytes.size(), 0xFFFD);
    expected.push_back('z');
    EXPECT_EQ(Characters(bytes + "z"), expected);
  }
}

}  // namespace
}  // namespace engine
