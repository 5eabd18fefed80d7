/*
 * Cuts a script's line into words and fits them to a form, which is cut by the same function. What
 * fills the open places is kept as text and turned into a number or JSON only when a command or
 * condition asks for it, so a wrong word fails there and not in the matching.
 */
#include "app/scripting/script_words.h"

#include <cctype>
#include <sstream>
#include <stdexcept>

#include "engine/text/format.h"
#include "engine/text/json.h"

namespace game {

Words SplitWords(std::string_view line) {
  std::istringstream stream{std::string(line)};
  Words words;
  for (std::string word; stream >> word && word[0] != '#';) words.push_back(word);
  return words;
}

std::optional<ScriptArguments> ScriptArguments::Match(std::string_view form, const Words& words) {
  ScriptArguments arguments;
  auto next = words.begin();
  for (const std::string& place : SplitWords(form)) {
    const bool mayBeLeftOut = place[0] == '[';
    if (next == words.end() && !mayBeLeftOut) return std::nullopt;
    // Words that stand for themselves aren't counted: in "device NAME always JSON..." the JSON is
    // argument 1. The cast is needed because isupper isn't defined for negative chars.
    if (!mayBeLeftOut && !std::isupper(static_cast<unsigned char>(place[0]))) {
      if (*next++ != place) return std::nullopt;
      continue;
    }
    std::string value = next == words.end() ? "" : *next++;
    while (place.find("...") != place.npos && next != words.end()) value += " " + *next++;
    arguments.values_.push_back(std::move(value));
  }
  // Words left over mean no fit, which lets a later form have them.
  if (next != words.end()) return std::nullopt;
  return arguments;
}

double ScriptArguments::Number(size_t place) const {
  double number = 0;
  if (!engine::ParseNumber((*this)[place], number)) throw std::invalid_argument((*this)[place] + " is no number");
  return number;
}

engine::Json ScriptArguments::Json(size_t place) const {
  return (*this)[place].empty() ? engine::Json() : engine::Json::Parse((*this)[place]);
}

}  // namespace game
