// The timed boosts. Each ends in the first step that finds its time below zero.
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/effects/effect_controller.h"
#include "runner/powers/buff_ui_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"

namespace game {

namespace {

constexpr float kPowerDuration = 2;  // seconds

// A hero without these effects has the boosts all the same.
void Glow(EffectController& effect) {
  effect.SetShaderColors();
  effect.SetShaderParameters();
}
void Disable(EffectController* effect, bool immediate) {
  if (effect) effect->DisableEffect(immediate);
}
void ShowIcon(BUFFTYPE type, float seconds) {
  if (auto* panel = BuffUIController::Instance()) panel->ShowBuffIcon(type, seconds);
}

}  // namespace

void PickUpsController::OnUpdate(float deltaTime) {
  if (runnerController->characterPathKinematics->GameOver) return KeepIconsInStep();
  auto isOver = [&](bool runs, float& left) {
    if (!runs) return false;
    if (left < 0) return true;
    left -= deltaTime;
    return false;
  };
  if (!BoostsPaused && std::exchange(stoodStill_, false)) GoOn();
  if (isOver(ShieldInProgress && !BoostsPaused, ShieldDurationLeft)) OnShieldReset(false);
  if (isOver(MagnetInProgress && !BoostsPaused, MagnetCurrentDurationLeft)) OnMagnetEnd(false);
  if (DoubleCoinsOn && !BoostsPaused && DoubleCoins) DoubleCoins->UpdateShaderAnimation(deltaTime);
  if (isOver(DoubleCoinsOn && !BoostsPaused, DoubleCoinsCurrentDurationLeft)) OnDoubleCoinsEnd(false);
  if (isOver(ScoreMultiplierOn && !BoostsPaused, ScoreMultiplierCurrentDurationLeft)) OnScoreMultiplierEnd();
  if (PowerInProgress && Power) Power->UpdateShaderAnimation(deltaTime);
  if (isOver(PowerInProgress, PowerDurationLeft)) {
    PowerInProgress = false;
    Disable(Power.Get(), false);
  }
  if (ShieldInProgress && Shield) Shield->OnUpdate(ShieldDurationLeft);
  if (MagnetInProgress && Magnet) Magnet->OnUpdate(MagnetCurrentDurationLeft);
  KeepIconsInStep();
}

// An icon stands still whenever its boost does, also from a crash until a save-me.
void PickUpsController::KeepIconsInStep() {
  auto* panel = BuffUIController::Instance();
  if (!panel) return;
  const bool go = !BoostsPaused && !runnerController->characterPathKinematics->GameOver;
  auto keep = [&](BUFFTYPE icon, bool on, float left) {
    if (left <= 0) return;
    if (on && go)
      panel->RestartSingleSkill(icon);
    else
      panel->PauseSingleSkill(icon);
  };
  keep(BUFFTYPE::SHIELD_BUFF, ShieldInProgress, ShieldDurationLeft);
  keep(BUFFTYPE::MAGNET_BUFF, MagnetInProgress, MagnetCurrentDurationLeft);
  keep(BUFFTYPE::DOUBLE_BUFF, DoubleCoinsOn, DoubleCoinsCurrentDurationLeft);
}

// --- the shield ---

void PickUpsController::StartShield(int seconds) {
  ShieldInProgress = true;
  ShieldDurationLeft = std::max(ShieldDurationLeft, seconds ? float(seconds) : ShieldDuration);
  if (Shield && !BoostsPaused) {
    Shield->SetShaderColors();
    Shield->StartEffect();
  }
  ShowIcon(BUFFTYPE::SHIELD_BUFF, ShieldDurationLeft);
}

bool PickUpsController::CheckShieldCrash() {
  if (!ShieldInProgress) return false;
  runnerController->ClearObstaclesWithShield();
  OnShieldEnd(false, false);
  return true;
}

void PickUpsController::OnShieldEnd(bool immediate, bool fallDown) {
  OnShieldReset(immediate);
  if (!fallDown && Shield) Shield->ShowExtraEffect();
}

void PickUpsController::OnShieldReset(bool immediate) {
  ShieldDurationLeft = 0;
  ShieldInProgress = false;
  Disable(Shield.Get(), immediate);
  ShowIcon(BUFFTYPE::SHIELD_BUFF, 0);
}

void PickUpsController::PauseShield(bool pause) {
  if (pause ? !ShieldInProgress : ShieldDurationLeft <= 0) return;
  ShieldInProgress = !pause;
  if (pause)
    Disable(Shield.Get(), false);
  else if (Shield && !BoostsPaused)
    Shield->StartEffect();
}

// --- the magnet ---

void PickUpsController::StartMagnet(bool isPickup) {
  MagnetInProgress = true;
  MagnetCurrentDurationLeft = DefaultMagnetDuration;
  if (Magnet && !BoostsPaused) {
    Glow(*Magnet);
    Magnet->StartEffect(isPickup);
  }
  ShowIcon(BUFFTYPE::MAGNET_BUFF, MagnetCurrentDurationLeft);
  Count(GoalType::PickupMagnets);
}

void PickUpsController::OnMagnetEnd(bool immediate) {
  Disable(Magnet.Get(), immediate);
  MagnetInProgress = false;
  MagnetCurrentDurationLeft = 0;
  ShowIcon(BUFFTYPE::MAGNET_BUFF, 0);
}

// --- double coins ---

void PickUpsController::StartDoubleCoins() {
  DoubleCoinsOn = true;
  DoubleCoinsCurrentDurationLeft = DoubleCoinsDuration;
  if (DoubleCoins) {
    Glow(*DoubleCoins);
    DoubleCoins->StartEffect();
  }
  ShowIcon(BUFFTYPE::DOUBLE_BUFF, DoubleCoinsCurrentDurationLeft);
  runnerController->OnDoubleCoins(true);
  Count(GoalType::DoubleCoins);
}

void PickUpsController::OnDoubleCoinsEnd(bool immediate) {
  runnerController->OnDoubleCoins(false);
  DoubleCoinsOn = false;
  Disable(DoubleCoins.Get(), immediate);
  ShowIcon(BUFFTYPE::DOUBLE_BUFF, 0);
}

void PickUpsController::StartScoreMultiplier() {
  ScoreMultiplierOn = ScoreMultiplierUIOn = true;
  ScoreMultiplierCurrentDurationLeft = ScoreMultiplierDuration;
}

// --- the sprint that begins a superpower ---

void PickUpsController::StartPower() {
  if (!std::exchange(PowerInProgress, true)) Count(GoalType::PickupSuperPowers);
  PowerDurationLeft = kPowerDuration;
  runnerController->StartSuperpower();
  if (!Power) return;
  Glow(*Power);  // after the other boosts have stepped back, and their glow with them
  Power->StartEffect();
}

// --- pauses ---

void PickUpsController::PauseBoosts(bool pause, bool visible) {
  if (BoostsPaused == pause) return;
  BoostsPaused = pause;
  if (pause) StandStill(visible);
}

void PickUpsController::PauseWhile(Lock& lock) {
  const bool paused = BoostsPaused;
  lock.Take(BoostsPaused);
  if (!paused) StandStill(false);
}

// What is started meanwhile shows only when they go on.
void PickUpsController::StandStill(bool visible) {
  stoodStill_ = true;
  KeepIconsInStep();
  if (visible) return;
  Disable(Magnet.Get(), true);
  if (ShieldInProgress && Shield) Shield->HideExtraParts();
  Disable(Shield.Get(), true);
}

void PickUpsController::GoOn() {
  if (MagnetInProgress && Magnet) Magnet->EffectController::StartEffect();
  if (ShieldInProgress && Shield) Shield->StartEffect();
}

}  // namespace game
