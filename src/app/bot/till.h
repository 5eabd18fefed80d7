#pragma once
// Compares what the player gets with what the publisher's SDK told: each order is credited exactly once, over restarts
// and kills; each request for a video pays at most once, and so does the arena's season. What isn't right is thrown as
// a std::runtime_error.
#include <map>
#include <set>
#include <string>

#include "engine/text/json.h"

namespace game {

struct ItemChange;

class Till {
 public:
  // For a root that was just made. The SDK tells of all orders again, for a kill may have come before the goods were
  // saved.
  void Begin();
  void Hear(const std::string& logLine);
  void Count(const ItemChange& change);
  void Saves() { saved_ = credited_; }
  void Forget() {  // the player had his record deleted
    credited_.clear();
    saved_.clear();
  }
  void EndFrame();

  engine::Json Write() const;  // as the disk has it, for the process after a kill
  void Read(const engine::Json& written);
  std::string Report() const;

 private:
  std::map<std::string, std::string> orders_;  // that the SDK told of, with their products
  std::set<std::string> credited_, saved_;     // of them; the latter are those that the disk has
  std::set<int> paidVideos_;                   // the requests of this root
  int due_ = 0, got_ = 0;                      // pieces of goods in this frame
  bool isSeasonPaid_ = false;                  // in this frame
  int videos_ = 0;                             // that paid, in all
};

}  // namespace game
