#pragma once
#include <set>

#include "home/gallery_builder/attraction_controller.h"
#include "home/gallery_builder/builder_performance_settings.h"
#include "home/gallery_builder/builder_state_logic.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

class WorldController;

// Turns the attraction builder's progress into worlds in the scene. A world is set up when it is first needed, as the
// progress is then, and only the shown one and the next can be seen. No state of the game has one: the gallery's
// scenes/gallery/attractions shows what an owner does. Unused in this edition.
class BuilderLogic : public engine::Component {
 public:
  using Record = attractions::BuilderState;

  void Describe(engine::Fields&) override;

  // --- setting up, in this order ---
  void InitData(BuilderData& data);
  void SetPerformanceSettings(const BuilderPerformanceSettings& settings) { PerformanceSettings = settings; }
  void InitWithMetaData(const BuilderData& metaData);
  void SpawnEnvironmentAndWorlds();  // the data's templates must be loaded
  void TryLoadAssetsAndSetupVisibleWorlds(const Record& state, bool allBossesDefeated, int worldIndex);
  void TryLoadAssetsAndSetupWorld(int worldIndex, const Record& state, bool allBossesDefeated);
  void SetWorldVisible(int worldIndex, bool visible, bool allBossesDefeated);
  void SetWorldsVisibility(int visibleWorldIndex);
  void OnUpdate();
  void Despawn();

  // --- upgrades; the record holds the new level already ---
  void OnUpgradeStart(WorldController& world, int attractionIndex);
  void OnUpgradeFinish(int worldIndex, int attractionIndex);
  void HandleRaccoonsAnimationsOnUpgrade(int attractionIndex);
  void SetCurrentStateForOneAttraction(int worldIndex, int attractionIndex);
  void SetBuilderStateForOneAttraction(const Record& state, int worldIndex, int attractionIndex);

  void PlayAllRaccoonsAnimations(RaccoonMode mode);
  void ToggleVisibilityOfRaccoonsShadow(bool visible);
  void PlayMoveShipSequence(bool nextWorld);
  const std::string& GetWorldName(int index) const;
  WorldController& World(int index) const;
  WorldController& CurrentWorld() const { return World(StateLogic.State.CurrentWorldIndex); }

  BuilderStateLogic StateLogic;
  int CurrentWorldIndexVisible = -1;

 private:
  engine::Ref<engine::SceneObject> WorldsPlacholder;
  engine::Ref<sequencing::PloverSequence> ShipMoveSequence;

  std::vector<engine::Ref<WorldController>> WorldInstances;
  engine::Ref<BuilderData> Data;
  BuilderPerformanceSettings PerformanceSettings;
  std::set<int> LoadedWorlds;  // those that are set up
};

}  // namespace game
