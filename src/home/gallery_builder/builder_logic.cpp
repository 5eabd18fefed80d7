#include "home/gallery_builder/builder_logic.h"

#include "home/gallery_builder/builder_data.h"
#include "home/gallery_builder/world_controller.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(BuilderLogic).MustBind();

void BuilderLogic::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("WorldsPlacholder", WorldsPlacholder)("ShipMoveSequence", ShipMoveSequence);
}

WorldController& BuilderLogic::World(int index) const { return *WorldInstances.at(size_t(index)); }

const std::string& BuilderLogic::GetWorldName(int index) const { return Data->WorldPrefabs.at(size_t(index))->Name(); }

// --- setting up ---

void BuilderLogic::InitData(BuilderData& data) { Data = data; }

void BuilderLogic::InitWithMetaData(const BuilderData& metaData) {
  CurrentWorldIndexVisible = -1;
  LoadedWorlds.clear();
  StateLogic.InitWithMetaData(metaData);
}

void BuilderLogic::SpawnEnvironmentAndWorlds() {
  const int current = StateLogic.State.CurrentWorldIndex;
  for (int i = 0; i < std::ssize(Data->WorldPrefabs); ++i) {
    WorldController& world = engine::Instantiate(*Data->WorldPrefabs[size_t(i)], WorldsPlacholder.Get());
    world.Init(*Data, i > current, i == current, PerformanceSettings);
    WorldInstances.push_back(world);
    if (i < current || (i == current && !StateLogic.MustUnlockWorld()))
      world.HideLockedClouds();
    else if (PerformanceSettings.LockedWorldCloudsAnimated)
      world.RunWorldLockedCloudsClip();
  }
}

void BuilderLogic::TryLoadAssetsAndSetupVisibleWorlds(const Record& state, bool allBossesDefeated, int worldIndex) {
  TryLoadAssetsAndSetupWorld(worldIndex, state, allBossesDefeated);
  if (worldIndex + 1 < StateLogic.WorldsCount()) TryLoadAssetsAndSetupWorld(worldIndex + 1, state, allBossesDefeated);
}

void BuilderLogic::TryLoadAssetsAndSetupWorld(int worldIndex, const Record& state, bool allBossesDefeated) {
  if (!LoadedWorlds.insert(worldIndex).second) return;
  WorldController& world = World(worldIndex);
  if (worldIndex < state.CurrentWorldIndex || allBossesDefeated) {
    world.SetFinalAttractionLevels();
    world.CombineMeshesPerWorld(worldIndex, true, false);
    world.SpawnFulyBuiltWorldIdleEffects();
  } else if (worldIndex == state.CurrentWorldIndex) {
    world.SetAttractionLevels(state.CurrentAttractionLevels);
    if (StateLogic.MustUnlockWorld()) world.LoadAndShowCloudsMeshes();
    world.CombineMeshesPerAttraction(-1);
  } else {
    world.SetInitialAttractionLevels();
    world.LoadAndShowCloudsMeshes();
    world.CombineMeshesPerWorld(worldIndex, false, !PerformanceSettings.LockedWorldCloudsAnimated);
  }
}

void BuilderLogic::SetWorldVisible(int worldIndex, bool visible, bool allBossesDefeated) {
  TryLoadAssetsAndSetupWorld(worldIndex, StateLogic.State, allBossesDefeated);
  World(worldIndex).SetWorldVisibility(visible);
}

void BuilderLogic::SetWorldsVisibility(int visibleWorldIndex) {
  if (std::exchange(CurrentWorldIndexVisible, visibleWorldIndex) == visibleWorldIndex) return;
  for (int i = 0; i < std::ssize(WorldInstances); ++i)
    World(i).SetWorldVisibility(i == visibleWorldIndex || i == visibleWorldIndex + 1);
}

void BuilderLogic::OnUpdate() {
  for (const auto& world : WorldInstances) world->OnUpdate();
}

void BuilderLogic::Despawn() {
  for (; !WorldInstances.empty(); WorldInstances.pop_back()) {
    WorldInstances.back()->Deinit();
    engine::Destroy(&WorldInstances.back()->Node());
  }
  LoadedWorlds.clear();
  CurrentWorldIndexVisible = -1;
}

// --- upgrades ---

void BuilderLogic::OnUpgradeStart(WorldController& world, int attractionIndex) {
  world.DecombineMeshesForAttractionAndShowUpgradeMeshes(attractionIndex,
                                                         StateLogic.GetAttractionLevelIndex(attractionIndex));
  world.OnUpgradeStart(attractionIndex, StateLogic.State.CurrentAttractionLevels);
}

void BuilderLogic::OnUpgradeFinish(int worldIndex, int attractionIndex) {
  World(worldIndex).OnUpgradeFinish(attractionIndex);
  HandleRaccoonsAnimationsOnUpgrade(attractionIndex);
}

void BuilderLogic::HandleRaccoonsAnimationsOnUpgrade(int attractionIndex) {
  CurrentWorld().HandleRaccoonsAnimationsOnUpgrade(attractionIndex,
                                                   StateLogic.GetAttractionLevelIndex(attractionIndex));
}

void BuilderLogic::SetCurrentStateForOneAttraction(int worldIndex, int attractionIndex) {
  SetBuilderStateForOneAttraction(StateLogic.State, worldIndex, attractionIndex);
}

void BuilderLogic::SetBuilderStateForOneAttraction(const Record& state, int worldIndex, int attractionIndex) {
  World(worldIndex).SetAttractionLevels(state.CurrentAttractionLevels);
  World(worldIndex).CombineMeshesPerAttraction(attractionIndex);
}

// --- raccoons and the ship ---

void BuilderLogic::PlayAllRaccoonsAnimations(RaccoonMode mode) {
  CurrentWorld().PlayAllRaccoonsAnimations(mode, StateLogic.State.CurrentAttractionLevels);
}

void BuilderLogic::ToggleVisibilityOfRaccoonsShadow(bool visible) {
  for (int i = 0; i < StateLogic.AttractionsCount(); ++i)
    CurrentWorld().Attractions.at(size_t(i))->SetRaccoonsShadowVisible(visible, StateLogic.GetAttractionLevelIndex(i));
}

void BuilderLogic::PlayMoveShipSequence(bool nextWorld) {
  ShipMoveSequence->SetBoolParameter("NextWorld", nextWorld);
  ShipMoveSequence->Play("Start", false);
}

}  // namespace game
