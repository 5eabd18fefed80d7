#pragma once
// Watches what the player owns while a monkey plays: no stack below nothing, no price without its goods, and after each
// start the record that was saved last. What isn't right is thrown as a std::runtime_error.
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "app/bot/till.h"
#include "engine/objects/object.h"

namespace game {

struct ItemChange;

class Umpire {
 public:
  // For a root that was just made. The login has to find `record`, the text of a save; "" for whatever there is.
  void Begin(std::string record);
  void EndFrame();
  std::function<void()> BeforeSave;  // within the game's call that saves; the disk still has the save before it
  const std::string& SavedRecord() const { return savedRecord_; }  // that the disk has; "" for none

  Till till;

 private:
  using State = std::map<std::string, std::string>;  // keys of the store, members of the record, and stacks of items
  State Now() const;
  static std::string Differences(const State& before, const State& after, bool pricesToo);
  void Loaded();
  void Saves();
  void CheckPurchase();

  std::string expected_;
  bool isLoaded_ = false;
  std::string savedRecord_;
  State lastState_;
  int framesSince_ = 0;
  std::vector<State> savedWhilePaying_;  // in this frame, after a price
  std::string paid_;                     // in this frame
  bool gotItems_ = false;
  bool isFree_ = false;  // a price for something that isn't kept, such as going on with a run
  std::string fault_;    // found within a call of the game
};

}  // namespace game
