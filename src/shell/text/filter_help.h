#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace game {

// Whether a name that a player chose can stand. The listed words are those of content/Filter.txt, one a line; they are
// read when first asked for.
class FilterHelp {
 public:
  static bool LoadText();                             // false when the list can't be read; then no word is refused
  static bool OnValueChanged(std::string_view text);  // holds a listed word
  static bool CheckValueIsHaveOtherChar(std::string_view text);  // holds a sign that is neither letter nor digit
  // What to tell the player about a name that can't be taken; "" for a good one.
  static std::string_view RefusalOf(std::string_view name);
  static std::vector<std::string> Words(std::string_view list);  // lines may end as on any system
};

}  // namespace game
