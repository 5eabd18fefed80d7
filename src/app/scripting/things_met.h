#pragma once
#include <set>
#include <string>
#include <unordered_set>
#include <vector>

namespace game {

class RunnerController;

// Which kinds of things (content/track/things) the hero has come by, over many runs. It tells the makers of blocks what
// no player gets to see.
class ThingsMet {
 public:
  void Look(const RunnerController& run);  // in each frame
  std::vector<std::string> NeverMet() const;

 private:
  std::set<std::string> placed_;  // the paths of the things in the blocks that he has entered
  // Of all that came near him, also what was drawn by chance or shot at him.
  std::unordered_set<std::string> templates_;
  uint32_t block_ = 0;  // the id of the last block
};

}  // namespace game
