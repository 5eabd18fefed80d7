#pragma once
#include <map>
#include <string>

#include "data/config/run_tables.h"
#include "engine/objects/world.h"

namespace game {

// The tokens collected in a run.
class RZTokenCollectMgr : public engine::Object {
 public:
  void InitTokenData() { engine::Unbuilt("mission tokens"); }
  const TokenConfiguration* ReturnTokenInfoWithID(const std::string& tokenId) const {
    for (const TokenConfiguration& row : TokenConfigurationMgr::List())
      if (row.TokenId == tokenId) return &row;
    return nullptr;
  }
  void ResetALL() {
    for (auto& [token, count] : Dic_TokenCollect) count = 0;
  }

  std::map<std::string, int> Dic_TokenCollect;

  struct TokenInfo {
    std::string Id;
  };
  void SetSpecialEventTokenMesh(std::string_view) { engine::Unbuilt("mission tokens"); }
  const TokenInfo* GetSpecialEventTokenMesh() const { return nullptr; }
  void SetMainMissionTokenMesh(std::string_view) { engine::Unbuilt("mission tokens"); }
  const TokenInfo* GetMainMissionTokenMesh() const { return nullptr; }
  void SetDailyMissionTokenMesh(std::string_view) { engine::Unbuilt("mission tokens"); }
  const TokenInfo* GetDailyMissionTokenMesh() const { return nullptr; }
  void SetGreatRewardTokenMesh(std::string_view) { engine::Unbuilt("mission tokens"); }
  const TokenInfo* GetGreatRewardTokenMesh() const { return nullptr; }
  std::string MissionSpawnQueue;
  bool SpecialEventEnable = false, MainMissionEnable = false, DailyMissionEnable = false, GreatRewardEnable = false;
};

}  // namespace game
