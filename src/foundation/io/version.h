#pragma once
#include <compare>
#include <string>
#include <string_view>

namespace game {

struct Version {
  int Major = 0, Minor = 0, Build = 0, Revision = 0;
  friend auto operator<=>(const Version&, const Version&) = default;
};

class VersionUtils {
 public:
  // Two to four numbers with points between them; anything else throws an ArgumentError.
  static Version ParseMissingToZero(std::string_view version);
};

}  // namespace game
