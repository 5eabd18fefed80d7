#include "progression/missions/rz_token_collect_mgr.h"

#include "data/config/run_tables.h"
#include "data/config/text_tables.h"
#include "engine/content/resources.h"
#include "engine/drawing/mesh.h"
#include "engine/platform/log.h"

namespace game {

void RZTokenCollectMgr::InitTokenData() {
  RefreshTokenInfoMap();
  ResetALL();
  SetMainFeatureQueue(DefaultConfigMgr::Get().MissionTokenConfig);
}

void RZTokenCollectMgr::RefreshTokenInfoMap() {
  for (const TokenConfiguration& row : TokenConfigurationMgr::List()) {
    auto* mesh = engine::Resources::Load<engine::Mesh>("TokenMesh/" + row.Model);
    if (!mesh) engine::LogError("TokenMesh not Exist:" + row.TokenId);
    TokenInfoMap[row.TokenId] = {row.TokenId, mesh, row.RewardItemId, row.RewardNum};
  }
}

void RZTokenCollectMgr::ResetALL() {
  Dic_TokenCollect.clear();
  for (const auto& [id, token] : TokenInfoMap) Dic_TokenCollect[id] = 0;
  MissionTokenIndex = 0;
}

const RZTokenCollectMgr::TokenInfo* RZTokenCollectMgr::Find(std::string_view tokenId) const {
  const auto found = TokenInfoMap.find(tokenId);
  return found == TokenInfoMap.end() ? nullptr : &found->second;
}

const RZTokenCollectMgr::TokenInfo* RZTokenCollectMgr::ReturnTokenInfoWithID(const std::string& tokenId) const {
  const TokenInfo* token = Find(tokenId);
  if (!token) engine::LogError("TokenId not in Map:" + tokenId);
  return token;
}

void RZTokenCollectMgr::SetMainFeatureQueue(std::string queue) {
  MissionSpawnQueue = std::move(queue);
  MissionTokenIndex = 0;
}

void RZTokenCollectMgr::AddMissionIndex() {
  if (++MissionTokenIndex >= MissionSpawnQueue.size()) MissionTokenIndex = 0;
}

const RZTokenCollectMgr::TokenInfo* RZTokenCollectMgr::GetCurrentMissionTokenMesh() {
  if (MissionSpawnQueue.empty()) return nullptr;
  MissionTokenIndex %= MissionSpawnQueue.size();  // the queue may have become shorter
  const char slot = MissionSpawnQueue[MissionTokenIndex];
  AddMissionIndex();
  return slot == 'M' ? GetMainMissionTokenMesh() : slot == 'D' ? GetDailyMissionTokenMesh() : nullptr;
}

int RZTokenCollectMgr::GetTokenCollect(const std::string& tokenId) const {
  const auto found = Dic_TokenCollect.find(tokenId);
  return found == Dic_TokenCollect.end() ? 0 : found->second;
}

}  // namespace game
