#pragma once
// What the player must hear of although no screen of the game says it, such as a disk that takes no save.
#include <initializer_list>
#include <map>
#include <string>

namespace engine {

struct Notices {
  // The code says its sentences in English. A game in another language hands in its own, by the English ones, before it
  // opens the store.
  static void Translate(std::map<std::string, std::string> sentences);
  // Writes the sentence to the error output, each time, with the arguments in place of "{0}" and so on. Any thread may
  // call it.
  static void Tell(const std::string& sentence, std::initializer_list<std::string> arguments = {});
  // Shows a message box of the system for each sentence that is new in this process, and waits until it is closed.
  // Whoever owns the window calls it between frames.
  static void ShowNew();
};

}  // namespace engine
