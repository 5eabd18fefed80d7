// What the hero's clips and the track show on him, and what they count.
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state_data.h"

namespace game {

void RunnerController::OnSideHitVfx() {}
void RunnerController::OnHitVfx() {}
void RunnerController::OnGoldVfx() {}
void RunnerController::StopGoldVfx() {}
void RunnerController::IniCheckPointEffect() {}
void RunnerController::ResetCheckPointEffectState() {}
void RunnerController::ShakeCamera(ShakeType) {}
void RunnerController::ShowGuide(GuideFun, float) {}
void RunnerController::HideGuide() {}
void RunnerController::TriggerFever() {}
void RunnerController::OnLaneChange(bool) {}
void RunnerController::AddToRaccoonBalanceAndUpdateUI(int amount) { runnerStateData->RaccoonsHit += amount; }
void RunnerController::AddToCoinBalanceAndUpdateUI(int amount) { runnerStateData->GoldBarsCollected += amount; }

}  // namespace game
