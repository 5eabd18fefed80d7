#pragma once
#include <memory>
#include <string>
#include <string_view>

namespace game {

// A regular expression, which may come out of a remote document. Letter case and white space in it don't count.
class RemotePattern {
 public:
  explicit RemotePattern(std::string pattern);  // throws an ArgumentError when it is none
  // Somewhere in the text. A pattern that tries too many ways matches nothing: it must not hold up the game.
  bool Matches(std::string_view text) const;
  const std::string& Text() const { return pattern_; }

 private:
  std::string pattern_;
  std::shared_ptr<void> code_;
};

}  // namespace game
