#pragma once
// The places on the track where a token may lie. Which one it is, if any, is decided each time the place comes up.
#include "progression/missions/rz_token_collect_mgr.h"
#include "runner/track/pickups/pickup.h"

namespace engine {
class MeshFilter;
}

namespace game {

// Without a token it can't be seen or heard, and does nothing.
class TokenPickup : public Pickup {
 public:
  using TokenInfo = RZTokenCollectMgr::TokenInfo;

  TokenPickup() { Boost = BoostType::Token; }
  void Describe(engine::Fields&) override;
  void OnSpawn(PrefabPoolManager& pool) override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  void OnCustomTriggerEnter() override;
  void HandleClear(ClearType type, engine::Vec3 clearPosition) override;

  const TokenInfo* CurTokenInfo = nullptr;

 protected:
  virtual const TokenInfo* ChooseToken(RZTokenCollectMgr&) { return nullptr; }
  virtual bool CountsForMission() const { return false; }

  std::string TokenID;

 private:
  engine::Ref<engine::MeshFilter> meshFilter;
};

// For the main mission or the daily one, as the queue of slots says.
class MissionToken : public TokenPickup {
 protected:
  const TokenInfo* ChooseToken(RZTokenCollectMgr& tokens) override { return tokens.GetCurrentMissionTokenMesh(); }
  bool CountsForMission() const override { return true; }
};

// Only the debug panel for tokens switches it on, so no track has a place for it. Unused in this edition.
class SpecialEventToken : public TokenPickup {
 protected:
  const TokenInfo* ChooseToken(RZTokenCollectMgr& tokens) override { return tokens.GetSpecialEventTokenMesh(); }
};

// The treasure of the worlds aside: always the token that its template names.
class SpecialWorldToken : public TokenPickup {
 protected:
  const TokenInfo* ChooseToken(RZTokenCollectMgr& tokens) override;
};

}  // namespace game
