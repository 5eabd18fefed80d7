#pragma once
#include <string>

namespace engine {

// What text components draw in place of what the game gave them, which stays as it is for whoever reads it back. A game
// that has texts in one language only translates them here. What a player wrote, a text without markup, doesn't come
// here. Set before the program starts.
inline std::string (*shownText)(const std::string& text) = [](const std::string& text) { return text; };

}  // namespace engine
