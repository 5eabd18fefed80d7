#pragma once
#include <functional>
#include <map>
#include <random>
#include <string>

#include "app/bot/bot.h"
#include "app/player.h"

namespace game {

// Plays the whole game as a person does who was never told anything: he looks at the screen, and touches what he wants
// most of what he sees there. He runs as well as an ordinary player, follows the guide and the red dots, watches no
// video and buys nothing for money. In a run he also uses the arrow keys.
class Newcomer {
 public:
  // `frame` lets the game go on by one frame.
  Newcomer(std::function<void()> frame, uint32_t seed);

  void GoOn();  // a moment's running, one touch, or a wait

  const std::string& LastDeed() const { return lastDeed_; }  // what he answered to, for whoever asks why he is stuck

 private:
  struct Wish;
  static const Wish kWishes[];

  bool Follow(const Wish& wish);
  bool Answer(const Wish& wish);
  static engine::SceneObject* FirstNotDone(const Wish& wish);
  bool TouchOneOf(std::string_view path);
  void Run();
  void Wait(float seconds);

  std::function<void()> frame_;
  Player player_;
  Bot bot_;
  std::minstd_rand luck_;
  int runs_ = 0;                           // runs begun on the hub
  std::map<std::string, int> followedIn_;  // by the wish's sight: how many those were when he last followed it
  std::string lastDeed_;
};

}  // namespace game
