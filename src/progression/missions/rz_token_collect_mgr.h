#pragma once
#include <map>
#include <string>

#include "engine/objects/world.h"

namespace engine {
class Mesh;
}

namespace game {

// The tokens that may lie on the track: how they look and what they pay, which one a slot shows, and how many of each
// the run has collected. The root owns it; the run manager pays the tally at the end of an endless run.
class RZTokenCollectMgr : public engine::Object {
 public:
  struct TokenInfo {
    std::string Id;
    engine::Ref<engine::Mesh> mesh;  // a token without one never shows
    int RewardItemId = 0, RewardNum = 0;
  };

  void InitTokenData();
  void ResetALL();                                                           // the tally, and the place in the queue
  const TokenInfo* ReturnTokenInfoWithID(const std::string& tokenId) const;  // null after an error line

  // The token for each use; an unknown id chooses none.
  void SetSpecialEventTokenMesh(std::string_view tokenId) { SpecialEvent_TokenInfo = Find(tokenId); }
  void SetMainMissionTokenMesh(std::string_view tokenId) { MainMission_TokenInfo = Find(tokenId); }
  void SetDailyMissionTokenMesh(std::string_view tokenId) { DailyMission_TokenInfo = Find(tokenId); }
  void SetGreatRewardTokenMesh(std::string_view tokenId) { GreatReward_TokenInfo = Find(tokenId); }
  const TokenInfo* GetSpecialEventTokenMesh() const { return SpecialEventEnable ? SpecialEvent_TokenInfo : nullptr; }
  const TokenInfo* GetMainMissionTokenMesh() const { return MainMissionEnable ? MainMission_TokenInfo : nullptr; }
  const TokenInfo* GetDailyMissionTokenMesh() const { return DailyMissionEnable ? DailyMission_TokenInfo : nullptr; }
  const TokenInfo* GetGreatRewardTokenMesh() const { return GreatReward_TokenInfo; }

  // One letter for each slot, over and over: "M" shows the main mission's token, "D" the daily one's, others nothing.
  const std::string& GetMissionQueue() const { return MissionSpawnQueue; }
  void SetMainFeatureQueue(std::string queue);
  void AddMissionIndex();
  const TokenInfo* GetCurrentMissionTokenMesh();  // for the next slot

  void AddTokenCollect(const std::string& tokenId) { ++Dic_TokenCollect[tokenId]; }
  int GetTokenCollect(const std::string& tokenId) const;

  std::map<std::string, int> Dic_TokenCollect;
  std::string MissionSpawnQueue;
  bool SpecialEventEnable = false, MainMissionEnable = false, DailyMissionEnable = false, GreatRewardEnable = false;

 private:
  void RefreshTokenInfoMap();
  const TokenInfo* Find(std::string_view tokenId) const;

  std::map<std::string, TokenInfo, std::less<>> TokenInfoMap;  // entries stay where they are
  const TokenInfo* SpecialEvent_TokenInfo = nullptr;
  const TokenInfo* MainMission_TokenInfo = nullptr;
  const TokenInfo* DailyMission_TokenInfo = nullptr;
  const TokenInfo* GreatReward_TokenInfo = nullptr;

  size_t MissionTokenIndex = 0;
};

}  // namespace game
