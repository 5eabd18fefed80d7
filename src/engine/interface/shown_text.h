#pragma once
#include <string>

namespace engine {

// What text components draw in place of what they were given, which stays as it is for whoever reads it back. A game
// that has texts in one language only translates them here. Set before the program starts.
inline std::string (*shownText)(const std::string& text) = [](const std::string& text) { return text; };

}  // namespace engine
