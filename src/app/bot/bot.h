#pragma once
#include <optional>
#include <random>

#include "app/bot/way_finder.h"

namespace game {

class RunnerController;

// How well a bot plays. Times are seconds.
struct BotSkill {
  float quickest = 0, slowest = 0;  // from deciding on a move to the swipe; he reckons with the mean of the two
  float between = 0;                // two swipes, at least
  float margin = 0;                 // the room that he likes to leave to an obstacle
  float sight = 0;                  // how far he looks ahead
  float slips = 0;                  // the share of his swipes that go askew at top speed; fewer when he is slower

  // Overlooks nothing: scripts and tests get through the track with it.
  static constexpr BotSkill Flawless() { return {.between = 0.35f, .margin = 0.1f, .sight = 2.5f}; }
  // Stands for an ordinary player when the game is tuned.
  static constexpr BotSkill Human() {
    return {.quickest = 0.3f, .slowest = 0.5f, .between = 0.4f, .margin = 0.15f, .sight = 1.6f, .slips = 0.35f};
  }
};

// Plays a run: it reads the blocks ahead, looks for a way through that follows the gold, and presses the
// arrow keys. At a boss it collects the weapons and parries. Its luck is its own, so the track is the same whoever
// plays it.
class Bot {
 public:
  explicit Bot(BotSkill skill = BotSkill::Flawless(), uint32_t seed = 1) : skill_(skill), luck_(seed) {}

  void Play(const RunnerController& run);  // once before each frame

 private:
  void ReadTrack(const RunnerController& run);
  Stance StanceOf(const RunnerController& run, float rise) const;
  void Plan(const Stance& stance);
  void Swipe(const RunnerController& run);
  float Roll() { return float(luck_() % 1000) / 1000; }

  BotSkill skill_;
  std::minstd_rand luck_;
  Course course_;
  std::vector<float> trackRead_;  // where the course's blocks end, and their speeds
  float lastHeight_ = 0;

  // Seconds are those of the run's clock, counted from now.
  std::optional<Way::Move> next_;
  bool decided_ = false;  // the next move is on its way to his finger
  float untilPlan_ = 0;
  float untilReady_ = 0;  // for another swipe
  float slideLeft_ = 0;
};

}  // namespace game
