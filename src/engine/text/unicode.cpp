#include "engine/text/unicode.h"

namespace engine {

namespace {
constexpr char32_t kReplacement = 0xFFFD;
}

char32_t NextCharacter(std::string_view utf8, size_t& at) {
  auto byte = [&](size_t i) { return i < utf8.size() ? uint8_t(utf8[i]) : 0u; };
  const unsigned first = byte(at++);
  if (first < 0x80) return first;
  const size_t more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
  if (first < 0xC2 || first > 0xF4) return kReplacement;
  char32_t character = first & (0x3F >> more);
  for (size_t i = 0; i < more; ++i) {
    const unsigned next = byte(at + i);
    if ((next & 0xC0) != 0x80) return kReplacement;
    character = character << 6 | (next & 0x3F);
  }
  constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
  const bool surrogate = character >= 0xD800 && character < 0xE000;
  if (character < smallest[more] || character > 0x10FFFF || surrogate) return kReplacement;
  at += more;
  return character;
}

void AppendCharacter(std::string& out, char32_t c) {
  if (c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) c = kReplacement;
  if (c < 0x80) {
    out += char(c);
    return;
  }
  if (c < 0x800) {
    out += char(0xC0 | c >> 6);
  } else {
    if (c < 0x10000) {
      out += char(0xE0 | c >> 12);
    } else {
      out += char(0xF0 | c >> 18);
      out += char(0x80 | (c >> 12 & 0x3F));
    }
    out += char(0x80 | (c >> 6 & 0x3F));
  }
  out += char(0x80 | (c & 0x3F));
}

size_t UnitLength(std::string_view utf8) {
  size_t units = 0;
  for (size_t at = 0; at < utf8.size();) units += NextCharacter(utf8, at) > 0xFFFF ? 2 : 1;
  return units;
}

std::string_view CutUnits(std::string_view utf8, size_t mostUnits) {
  if (utf8.size() <= mostUnits) return utf8;  // no character has more units than bytes
  size_t units = 0, end = 0;
  for (size_t at = 0; at < utf8.size(); end = at) {
    units += NextCharacter(utf8, at) > 0xFFFF ? 2 : 1;
    if (units > mostUnits) break;
  }
  return utf8.substr(0, end);
}

std::vector<char32_t> Characters(std::string_view utf8) {
  std::vector<char32_t> characters;
  characters.reserve(utf8.size());
  for (size_t at = 0; at < utf8.size();) characters.push_back(NextCharacter(utf8, at));
  return characters;
}

bool IsValidUtf8(std::string_view text) {
  for (size_t at = 0; at < text.size();) {
    const size_t start = at;
    if (NextCharacter(text, at) == kReplacement && text.substr(start, at - start) != "\xEF\xBF\xBD") return false;
  }
  return true;
}

}  // namespace engine
