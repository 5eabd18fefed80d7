#pragma once
// Damaged texts from good ones, the same for the same seed.
#include <chrono>
#include <cstdlib>
#include <string>
#include <vector>

#include "engine/geometry/random.h"

// Counts the tries of one reader: a few in the tests, and in a long search all that fit into its time:
//   PRESET=sanitize FUZZ_SECONDS=300 FUZZ_SEED=2 ./test fuzz
class Rounds {
 public:
  explicit Rounds(int usual) : usual_(usual) {}
  bool Next() { return (seconds_ > 0 ? std::chrono::steady_clock::now() < end_ : done_ < usual_) && ++done_ > 0; }
  int Done() const { return done_; }
  static uint64_t Seed() { return uint64_t(Setting("FUZZ_SEED")) + 1; }

 private:
  static int Setting(const char* name) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : 0;
  }
  int usual_, done_ = 0;
  int seconds_ = Setting("FUZZ_SECONDS");
  std::chrono::steady_clock::time_point end_ = std::chrono::steady_clock::now() + std::chrono::seconds(seconds_);
};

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
