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
};

}  // namespace game
