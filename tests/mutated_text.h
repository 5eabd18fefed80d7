#pragma once
// Damaged texts from good ones, the same for the same seed.
#include <cstdlib>
#include <string>
#include <vector>

#include "engine/geometry/random.h"

// More than the usual rounds for a long search: MUTATIONS=10000000 build/sanitize/test_engine --gtest_filter='Mutated*'
inline int Rounds() {
  const char* asked = std::getenv("MUTATIONS");
  return asked ? std::atoi(asked) : 20000;
}

inline std::string Mutated(std::string text, const std::vector<std::string>& pieces, engine::Random& random) {
  for (int changes = random.Range(1, 6); changes > 0; --changes) {
    const size_t at = size_t(random.Range(0, int(text.size()) + 1));
    const size_t length = size_t(random.Range(0, 8));
    switch (random.Range(0, 4)) {
      case 0:
        text.erase(at, length);
        break;
      case 1:
        text.insert(at, text.substr(size_t(random.Range(0, int(text.size()) + 1)), length));
        break;
      case 2:
        text.insert(at, pieces[size_t(random.Range(0, int(pieces.size())))]);
        break;
      default:
        text.insert(at, 1, char(random.Range(0, 256)));
    }
  }
  return text;
}

// What hurts readers of JSON most.
inline const std::vector<std::string>& JsonPieces() {
  // clang-format off
  static const std::vector<std::string> pieces = {
      "[", "]", "{", "}", ",", ":", "\"", "\\", "//", "/*", "*/", "\n", "\\u", "\\uD800", "e", "-", ".", "1e308",
      "99999999999999999999", "null", "tru", "\"a\":", std::string(1, '\0'), "\xEF\xBB\xBF", "\xED\xA0\x80",
      std::string(150, '[')};
  // clang-format on
  return pieces;
}
