#include "runner/core/runner_controller.h"

#include "engine/world.h"
#include "progression/tutorial/runner_tutorials_controller.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/collision_controller.h"
#include "runner/core/horizon_controller.h"
#include "runner/core/prefab_pool_manager.h"
#include "runner/core/runner_physics_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/world_streaming_controller.h"
#include "runner/effects/vfx_manager.h"
#include "runner/track/pick_ups_controller.h"
#include "runner/track/runner_gadgets_controller.h"

namespace game {

CLASS(RunnerController);

RunnerController::RunnerController()
    : worldStreamingController(std::make_unique<WorldStreamingController>(*this)),
      runnerTutorialsController(std::make_unique<RunnerTutorialsController>()) {}
RunnerController::~RunnerController() = default;

void RunnerController::Describe(engine::Fields& f) {
  SceneController::Describe(f);
  f("PrefabPoolManager", prefabPoolManager)("CollisionController", collisionController);
  f("CharacterPathKinematics", characterPathKinematics)("PickUpsController", pickUpsController);
  f("RunnerPhysicsController", runnerPhysicsController)("BossFightController", bossFightController);
  f("RunnerGadgetsController", runnerGadgetsController)("HorizonController", horizonController)("VfxManager",
                                                                                                vfxManager);
}

void RunnerController::SwitchEnvironmentConfig() {
  horizonController->SetWorld(*worldStreamingController->CurrentWorldData);
}

void RunnerController::AddToCoinBalanceAndUpdateUI(int amount) { runnerStateData->GoldBarsCollected += amount; }

bool RunnerController::TryRemoveObstacle(CollidableObject&, engine::Vec3, float, bool&, LevelBlockBehaviour*, bool,
                                         ClearType, bool) {
  engine::Unbuilt("clearing obstacles");
  return false;
}

void RunnerController::TriggerPortal(WorldData*, PortalConfigType, bool) { engine::Unbuilt("portals"); }
void RunnerController::IniCheckPointEffect() {}
void RunnerController::ResetCheckPointEffectState() {}

}  // namespace game
