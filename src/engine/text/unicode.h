#pragma once
// Text is UTF-8. Lengths that the game states count 16-bit units, so a character beyond U+FFFF counts twice.
#include <string>
#include <string_view>
#include <vector>

namespace engine {

size_t UnitLength(std::string_view utf8);
std::string_view CutUnits(std::string_view utf8, size_t mostUnits);  // never splits a character
// Reads the character at `at` and moves past it; U+FFFD for a broken sequence, of which it skips one byte.
char32_t NextCharacter(std::string_view utf8, size_t& at);
void AppendCharacter(std::string& out, char32_t character);
std::vector<char32_t> Characters(std::string_view utf8);
bool IsValidUtf8(std::string_view text);

}  // namespace engine
