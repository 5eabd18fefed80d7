#pragma once
// How quickly a playthrough goes on, against what the game is tuned for.
#include <string>

namespace game {

std::string ClockText(double seconds);  // "4:05:59"

class PlayPace {
 public:
  void EndRun() { ++runs_; }
  void Reach(double now);  // something new; times are seconds from the start
  void Repair(double now) { lastRepair_ = now; }
  void EndMission(double now);

  double SinceNew(double now) const { return now - news_.last; }

  // One block with all figures and what they should be; those of the end only once the game is over. `holds` tells
  // whether all are met.
  std::string Report(double now, bool isOver, bool& holds) const;

 private:
  struct Wait {
    double last = 0, longest = 0, until = 0;
    void End(double now);
  };
  Wait news_, missions_;
  Wait early_;  // in the first half hour, and over more than one run
  int runs_ = 0;
  double lastRepair_ = 0;
};

}  // namespace game
