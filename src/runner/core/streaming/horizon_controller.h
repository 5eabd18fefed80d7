#pragma once
#include "engine/objects/component.h"
#include "runner/effects/environment_config.h"

namespace game {

class RunnerController;
class UniverseData;
class WorldData;

// The backdrop of the run: sky, clouds, far scenery. Every world has its own, some a second one for passages over
// rooftops. It stays with the hero and drifts sideways as he runs.
class HorizonController : public engine::Component {
 public:
  void Init(const UniverseData& universe, RunnerController& run);  // builds those of all worlds
  void Reset();                                                    // a run begins: the next one is shown afresh
  void SetEnvironmentConfig(const EnvironmentConfig& config);      // shows that of the configuration's world
  void OnUpdate(float deltaTime);

  bool CurrentWorldHasSpecialHorizon() const;
  void ToggleSpecialHorizont(bool isSpecial);
  void StartFadingSpecialHorizon(float seconds);  // over the world's own one

 private:
  struct Horizon {
    std::string id;  // the world's name
    engine::Ref<WorldData> world;
    engine::Ref<engine::SceneObject> normal, special;
  };
  void AddWorldHorizon(WorldData* world);
  engine::SceneObject* CreateHorizon(const std::vector<HorizonElement>& elements);
  void Show(engine::SceneObject& root, const std::vector<HorizonElement>& elements);
  void SetTransparencyOfActiveHorizon(float alpha);
  void MoveHorizonHorizontally(float deltaTime);
  void TryToFadeSpecialHorizon(float deltaTime);

  engine::Ref<RunnerController> runnerController;
  std::vector<Horizon> Horizons;
  const Horizon* shown_ = nullptr;
  engine::Ref<engine::SceneObject> ActiveHorizon;
  const std::vector<HorizonElement>* elements_ = nullptr;  // of the active one, which has a child for each
  float SpecialHorizonFadeTimer = -1;                      // -1: no fade
  float fadeTime_ = 1;
};

}  // namespace game
