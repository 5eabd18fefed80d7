#pragma once
// The words of a script's line, and the forms by which commands and conditions are known.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Json;
}

namespace game {

using Words = std::vector<std::string>;

Words SplitWords(std::string_view line);  // up to a word that begins with "#"

// What a line has in the places that its form leaves open, counted from 0. Asking for what a word is not throws.
class ScriptArguments {
 public:
  // Nothing when the words don't fit. In a form such as "device NAME always JSON...", small words stand for themselves
  // and capitals for any word. The last may take the rest of the line ("TEXT...") or be left out ("[TEXT...]").
  static std::optional<ScriptArguments> Match(std::string_view form, const Words& words);

  const std::string& operator[](size_t place) const { return values_.at(place); }  // "" for one that was left out
  double Number(size_t place) const;
  int Int(size_t place) const { return int(Number(place)); }
  engine::Json Json(size_t place) const;  // null for one that was left out

 private:
  Words values_;
};

}  // namespace game
