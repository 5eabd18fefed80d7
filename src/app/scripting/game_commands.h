#pragma once
// The lines of a script that speak of the game: its states, events, items and the player's record.
#include <optional>
#include <string>
#include <vector>

namespace game {

class GameCommands {
 public:
  using Words = std::vector<std::string>;

  void ListenFor(int event);
  void RootStarted();                                                     // events come from a new bus
  bool Do(const Words& words);                                            // false when it is no command of the game
  std::optional<bool> Holds(const Words& condition, std::string* found);  // nothing when it is no condition of the game

 private:
  bool HappenedNext(const std::string& event, std::string* found);
  std::vector<int> eventIds_;
  std::vector<std::string> events_;  // "-10093 Home", as they came
  size_t nextEvent_ = 0;             // those before it were asked for already
};

}  // namespace game
