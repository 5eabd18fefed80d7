#include "progression/missions/token_pickups.h"

#include "engine/drawing/mesh.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/objects/scene_object.h"
#include "runner/core/runner_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/main.h"

namespace game {

CLASS(TokenPickup);
CLASS(MissionToken);
CLASS(SpecialEventToken);
CLASS(SpecialWorldToken);

void TokenPickup::Describe(engine::Fields& f) {
  Pickup::Describe(f);
  f("MeshFilter", meshFilter)("TokenID", TokenID);
}

void TokenPickup::OnSpawn(PrefabPoolManager& pool) {
  Pickup::OnSpawn(pool);
  const TokenInfo* token = ChooseToken(*Main::Instance().RZTokenCollectManager);
  CurTokenInfo = token && token->mesh ? token : nullptr;
  meshFilter->mesh = CurTokenInfo ? CurTokenInfo->mesh.Get() : nullptr;
  Look->SetActive(CurTokenInfo != nullptr);
}

void TokenPickup::OnDeSpawn(PrefabPoolManager& pool) {
  Pickup::OnDeSpawn(pool);
  CurTokenInfo = nullptr;
}

void TokenPickup::OnCustomTriggerEnter() {
  if (!CurTokenInfo) return;
  AudioTrigger::OnCustomTriggerEnter();
  PlayDestroyVFX();
  runnerController->pickUpsController->PickupBoost(Boost, CountsForMission() ? CurTokenInfo->Id : std::string());
  Main::Instance().RZTokenCollectManager->AddTokenCollect(CurTokenInfo->Id);
  RemovePickup();
}

void TokenPickup::HandleClear(ClearType type, engine::Vec3 clearPosition) {
  if (CurTokenInfo)
    Pickup::HandleClear(type, clearPosition);
  else
    AudioTrigger::HandleClear(type, clearPosition);
}

const TokenPickup::TokenInfo* SpecialWorldToken::ChooseToken(RZTokenCollectMgr& tokens) {
  tokens.SetGreatRewardTokenMesh(TokenID);
  return tokens.GetGreatRewardTokenMesh();
}

}  // namespace game
