// Portals: the picture turns white, the track makes way for another world's, and the run goes on there.
#include "engine/time.h"
#include "engine/world.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/collision_controller.h"
#include "runner/core/road_behaviour.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/world_streaming_controller.h"
#include "runner/hud/runner_ui_controller.h"

namespace game {

namespace {
constexpr float kTurnsWhite = 0.5f, kStaysWhite = 0.33f, kClearsUp = 0.5f;  // seconds
}

void RunnerController::TriggerPortal(WorldData* nextWorld, PortalConfigType type, bool) {
  if (characterPathKinematics->GameOver || IsTeleporting()) return;
  RunnerStateData& data = *runnerStateData;
  if (type == PortalConfigType::Boss || type == PortalConfigType::BossCrazy) {
    data.IsBossFightActive = false;
    return engine::Unbuilt("portals to bosses");
  }
  if (data.PreviousWorld) {
    TeleportingToPreviousWorld = true;
  } else if (nextWorld) {
    TeleportingToNewWorld = true;
    WorldToTeleportTo = nextWorld;
  } else {
    return;
  }
  PortType = type;
  teleportTime_ = 0;
  characterPathKinematics->PauseInput();
  characterPathKinematics->CanMove = false;
}

void RunnerController::TryTriggerTeleportToGadgetStage() {}
void RunnerController::StartRooftopTransition(bool, engine::Vec3) {}
void RunnerController::OnRooftopTransitionGroundTouch() {}
void RunnerController::EndRooftopTransition(bool, engine::Vec3) {}
void RunnerController::StartFadingSpecialHorizon() {}

void RunnerController::UpdateTeleport() {
  teleportTime_ += engine::Time::Delta();
  if (teleportTime_ >= kTurnsWhite + kStaysWhite) EndTeleport();
}

void RunnerController::ShowWhite() {
  if (!runnerUiController) return;
  if (!IsTeleporting()) whiteLeft_ = std::max(whiteLeft_ - engine::Time::Delta(), 0.0f);
  runnerUiController->SetWhite(IsTeleporting() ? engine::Clamp01(teleportTime_ / kTurnsWhite) : whiteLeft_ / kClearsUp);
}

void RunnerController::EndTeleport() {
  RunnerStateData& data = *runnerStateData;
  RoadBehaviour::SetLaneCount(3);
  characterPathKinematics->ResetInput();
  if (TeleportingToPreviousWorld) {
    WorldData& world = *data.PreviousWorld;
    worldStreamingController->StartRun(world, false);
    SwitchWorld(world, false, data.SpeedAtPreviousWorldEnter());
  } else {
    WorldData& world = *WorldToTeleportTo;
    const bool side = PortType == PortalConfigType::SideWorld;
    if (side) data.SavePreSP(CurrentSpeed());
    const int speed = data.SpeedAtPreviousWorldEnter();
    SwitchWorld(world, side,
                PortType == PortalConfigType::IncreaseDefault ? world.GetTargetStageSpeedByBSpeed(speed)
                                                              : world.GetTargetStageSpeedByEBSpeed(speed));
    if (side) data.PreviousWorld = nullptr;
  }
  RemoveTeleportEffects();
  whiteLeft_ = kClearsUp;
  characterPathKinematics->CanMove = true;
}

void RunnerController::SwitchWorld(WorldData& world, bool runStart, int speed) {
  characterPathKinematics->ClearDynamicTriggers();
  collisionController->ClearTriggers();
  RemoveAllLevelBlocks();
  OffsetTo000();
  LastCheckpointLevelBlockIndex = LastLoadedLevelBlockIndex;
  worldStreamingController->SwitchToNewWorld(world, runStart, speed, false);
  LoadInitialWorldLevelBlock(nullptr);
  SetCurrentSpeed(speed);
}

void RunnerController::RemoveTeleportEffects() {
  TeleportingToNewWorld = TeleportingToPreviousWorld = false;
  WorldToTeleportTo = nullptr;
}

}  // namespace game
