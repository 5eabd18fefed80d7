#pragma once
// What the player must hear of although no screen of the game says it, such as a disk that takes no save.
#include <string>

namespace engine {

struct Notices {
  // Writes the sentence to the error output, each time. Any thread may call it.
  static void Tell(const std::string& sentence);
  // Shows a message box of the system for each sentence that is new in this process, and waits until it is closed.
  // Whoever owns the window calls it between frames.
  static void ShowNew();
};

}  // namespace engine
