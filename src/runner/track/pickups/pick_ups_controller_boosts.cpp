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
void ClearIcon(BUFFTYPE type) {
  if (auto* panel = BuffUIController::Instance()) panel->ShowBuffIcon(type, 0);
}
void LetIconRun(BUFFTYPE type, bool run) {
  if (auto* panel = BuffUIController::Instance()) run ? panel->RestartSingleSkill(type) : panel->PauseSingleSkill(type);
}

}  // namespace

void PickUpsController::OnUpdate(float deltaTime) {
  if (runnerController->characterPathKinematics->GameOver) return;
  auto isOver = [&](bool runs, float& left) {
    if (!runs) return false;
    if (left < 0) return true;
    left -= deltaTime;
    return false;
  };
  if (isOver(ShieldInProgress && !BoostsPaused, ShieldDurationLeft)) OnShieldReset(false);
  if (isOver(MagnetInProgress && !BoostsPaused, MagnetCurrentDurationLeft)) OnMagnetEnd(false);
  UpdateDoubleCoins(deltaTime);
  if (isOver(ScoreMultiplierOn && !BoostsPaused, ScoreMultiplierCurrentDurationLeft)) OnScoreMultiplierEnd();
  if (PowerInProgress && Power) Power->UpdateShaderAnimation(deltaTime);
  if (isOver(PowerInProgress, PowerDurationLeft)) {
    PowerInProgress = false;
    Disable(Power.Get(), false);
  }
  if (ShieldInProgress && Shield) Shield->OnUpdate(ShieldDurationLeft);
  if (MagnetInProgress && Magnet) Magnet->OnUpdate(MagnetCurrentDurationLeft);
}

void PickUpsController::UpdateDoubleCoins(float deltaTime) {
  auto* panel = BuffUIController::Instance();
  const bool counting = panel && panel->IsCounting(BUFFTYPE::DOUBLE_BUFF);
  if (!DoubleCoinsOn || BoostsPaused) {
    if (counting) panel->PauseSingleSkill(BUFFTYPE::DOUBLE_BUFF);
    return;
  }
  if (DoubleCoins) DoubleCoins->UpdateShaderAnimation(deltaTime);
  if (DoubleCoinsCurrentDurationLeft < 0) return OnDoubleCoinsEnd(false);
  DoubleCoinsCurrentDurationLeft -= deltaTime;
  // In the last step the icon may be through already: then it would begin anew.
  if (DoubleCoinsCurrentDurationLeft > 0 && !counting) LetIconRun(BUFFTYPE::DOUBLE_BUFF, true);
}

// --- the shield ---

void PickUpsController::StartShield(int seconds) {
  ShieldInProgress = true;
  ShieldDurationLeft = std::max(ShieldDurationLeft, seconds ? float(seconds) : ShieldDuration);
  if (Shield) {
    Shield->SetShaderColors();
    Shield->StartEffect();
  }
  if (auto* panel = BuffUIController::Instance()) panel->ShowBuffIcon(BUFFTYPE::SHIELD_BUFF, ShieldDurationLeft);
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
  ClearIcon(BUFFTYPE::SHIELD_BUFF);
}

void PickUpsController::PauseShield(bool pause) {
  if (pause ? !ShieldInProgress : ShieldDurationLeft <= 0) return;
  ShieldInProgress = !pause;
  if (pause)
    Disable(Shield.Get(), false);
  else if (Shield)
    Shield->StartEffect();
  LetIconRun(BUFFTYPE::SHIELD_BUFF, !pause);
}

// --- the magnet ---

void PickUpsController::StartMagnet(bool isPickup) {
  MagnetInProgress = true;
  MagnetCurrentDurationLeft = DefaultMagnetDuration;
  if (Magnet) {
    Glow(*Magnet);
    Magnet->StartEffect(isPickup);
  }
  LetIconRun(BUFFTYPE::MAGNET_BUFF, true);
  Count(GoalType::PickupMagnets);
}

void PickUpsController::OnMagnetEnd(bool immediate) {
  Disable(Magnet.Get(), immediate);
  MagnetInProgress = false;
  MagnetCurrentDurationLeft = 0;
  ClearIcon(BUFFTYPE::MAGNET_BUFF);
}

// --- double coins ---

void PickUpsController::StartDoubleCoins() {
  DoubleCoinsOn = true;
  DoubleCoinsCurrentDurationLeft = DoubleCoinsDuration;
  if (DoubleCoins) {
    Glow(*DoubleCoins);
    DoubleCoins->StartEffect();
  }
  LetIconRun(BUFFTYPE::DOUBLE_BUFF, true);
  runnerController->OnDoubleCoins(true);
  Count(GoalType::DoubleCoins);
}

void PickUpsController::OnDoubleCoinsEnd(bool immediate) {
  runnerController->OnDoubleCoins(false);
  DoubleCoinsOn = false;
  Disable(DoubleCoins.Get(), immediate);
  ClearIcon(BUFFTYPE::DOUBLE_BUFF);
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
  if (std::exchange(BoostsPaused, pause) == pause || (pause && visible)) return;
  if (pause) {
    Disable(Magnet.Get(), true);
    if (ShieldInProgress && Shield) Shield->HideExtraParts();
    Disable(Shield.Get(), true);
    LetIconRun(BUFFTYPE::SHIELD_BUFF, false);
    LetIconRun(BUFFTYPE::MAGNET_BUFF, false);
    return;
  }
  if (MagnetInProgress) {
    if (Magnet) Magnet->EffectController::StartEffect();
    LetIconRun(BUFFTYPE::MAGNET_BUFF, true);
  }
  if (ShieldInProgress) {
    if (Shield) Shield->StartEffect();
    LetIconRun(BUFFTYPE::SHIELD_BUFF, true);
  }
}

}  // namespace game
