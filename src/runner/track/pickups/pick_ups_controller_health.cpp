/*
 * Pickups change the hero's health here: one heal worth a share of base health, the same heal
 * repeated by a timer, or a higher maximum. Both kinds of change end in RunningBeHit, and the bar
 * is then set from InGameHp, so it shows what the attributes really hold.
 */
#include <algorithm>
#include <cmath>

#include "characters/items/player_attribute_manager.h"
#include "foundation/threading/timer_manager.h"
#include "runner/core/runner_controller.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/buff_ui_controller.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/main.h"

namespace game {

void PickUpsController::RecoverHp(int percent) {
  RunnerAttributeMgr& attributes = *Main::Instance().runnerAttributeMgr;
  // Health above the maximum counts as nothing missing, so the heal can't turn negative.
  const int missing = std::max(0, attributes.MaxGameHp() - attributes.InGameHp());
  // The share is of m_BaseHp, not of the current maximum: 5 percent of 130 offers 6.5, rounded up
  // to 7, but with 4 missing only 4 is given.
  const float offered = float(percent) / 100 * float(Main::Instance().playerAttributeManager->m_BaseHp);
  attributes.RunningBeHit(int(std::ceil(std::min(double(missing), double(offered)))));
  runnerController->runnerUiController->SetHpBarProgress(attributes.InGameHp());
}

void PickUpsController::PersistRecoverHp(int ticks, int percent) {
  recoverHp = percent;
  // With no ticks the percentage is stored but no timer starts.
  if (ticks > 0) TimerManager::Instance().DoTimer(1, {this, &PickUpsController::RecoverTick}, ticks);
}

void PickUpsController::RecoverTick(float) { RecoverHp(recoverHp); }

void PickUpsController::StopRecoverHp() {
  // Object and method together name the timer, so this pair must match the one given to DoTimer.
  TimerManager::Instance().Remove({this, &PickUpsController::RecoverTick});
  if (auto* panel = BuffUIController::Instance()) panel->ShowBuffIcon(BUFFTYPE::HEAL, 0);
}

void PickUpsController::AddHpMax(int value) {
  RunnerAttributeMgr& attributes = *Main::Instance().runnerAttributeMgr;
  RunnerUIController& display = *runnerController->runnerUiController;
  attributes.AddTempHp(value);
  display.RefreshHpBarProgress(attributes.MaxGameHp());
  attributes.RunningBeHit(value);
  display.SetHpBarProgress(attributes.InGameHp());
}

}  // namespace game
