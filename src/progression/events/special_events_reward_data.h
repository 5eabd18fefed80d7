#pragma once
#include <optional>
#include <vector>

#include "engine/content/describe.h"

namespace game {

struct SpecialEventsRewardInfo {
  std::vector<int> RewardProbList;  // a weight for each row of SpecialEventReward
  bool IsFristReward = true;        // the list of first rewards is still handed out
  int FristRewardCount = 0;         // how many of them were
  int StarsToOpen = 0;              // that the last run won
  DESCRIBE(RewardProbList, IsFristReward, FristRewardCount, StarsToOpen)
};

struct SpecialEventsRewardItemInfo {
  int ItemId = 0, amound = 0;
};

// What a star of the special event pays. A player's first ones follow a fixed list; later ones are drawn by weights
// that grow with every draw, so that the rare prize comes in the end. An owned skin is never drawn. The weights begin
// anew with each start of the app.
class SpecialEventsRewardData {
 public:
  static constexpr const char* PrefsRewardBuffer = "SpecialEventsRewardData.PrefsRewardBuffer";

  void Init();                     // pays for stars that a player left unopened; a chest shows it
  void SetStarsToOpen(int stars);  // the caller saves
  SpecialEventsRewardItemInfo GetSpecialEventRewardItemId();  // draws, pays and saves; item 0 when nothing is left
  static std::vector<int> GetMaybeRewardList();               // what screens promise: the best three he lacks
  void FollowNewerTables() { SetWeights(growths_); }

  SpecialEventsRewardInfo SERewardBuffer;

 private:
  void SaveToPrefs() const;
  void ResetProp() { SetWeights(0); }
  void RefreshProp() { SetWeights(growths_ + 1); }
  void SetWeights(int growths);
  void CheckCanGetRewardProp();
  std::optional<SpecialEventsRewardItemInfo> TakeFirstReward();
  std::optional<size_t> DrawRow() const;

  int growths_ = 0;  // how often the weights have grown since they began anew
};

}  // namespace game
