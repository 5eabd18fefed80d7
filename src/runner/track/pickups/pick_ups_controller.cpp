#include "runner/track/pickups/pick_ups_controller.h"

#include "characters/mounts/mount_skill_manager.h"
#include "foundation/logging/assert.h"
#include "progression/missions/runner_task_data_manager.h"
#include "publisher/runner_report_record_manager.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/rz_game_manager.h"
#include "runner/effects/effect_controller.h"
#include "runner/effects/particle_system_effect.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/fever_controller.h"
#include "runner/powers/runner_skill_manager.h"
#include "runner/track/pickups/pickup.h"
#include "shell/main.h"

namespace game {

CLASS(PickUpsController);

namespace {
constexpr int kBoxGold = 10;
}  // namespace

void PickUpsController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("RunnerController", runnerController)("ShieldDuration", ShieldDuration);
  f("DefaultMagnetDuration", DefaultMagnetDuration)("DefaultMagnetRange", DefaultMagnetRange);
  f("DoubleCoinsDuration", DoubleCoinsDuration)("ScoreMultiplierDuration", ScoreMultiplierDuration);
}

// --- runs ---

void PickUpsController::SetActiveCharacter(CharacterInstance* character) {
  Assert::State(character, "ActiveCharacter is null");
  const FCCharacterController& figure = *character->characterController;
  Magnet = figure.Magnet;
  Shield = figure.Shield;
  Power = figure.Power;
  CoinPickup = figure.CoinPickup;
  DoubleCoins = figure.DoubleCoin;
}

void PickUpsController::StartRun(RunnerStateData& data) {
  SetActiveCharacter(data.ActiveCharacter.Get());
  Reset();
  if (Shield) Shield->HideExtraParts();
}

// The next run begins without anything of this one: the hit points that would still come and a landing that would win
// it neither.
void PickUpsController::EndRun() {
  Reset();
  BoostsPaused = false;
  StopRecoverHp();
  if (std::exchange(PowerInProgress, false) && Power) Power->DisableEffect(true);
  runnerController->characterPathKinematics->OnHitGround.Remove(this, &PickUpsController::EndLevelAtLanding);
  Magnet = nullptr;
  Shield = DoubleCoins = Power = nullptr;
  CoinPickup = nullptr;
}

void PickUpsController::Reset() {
  OnMagnetEnd(true);
  OnShieldReset(true);
  OnDoubleCoinsEnd(true);
  OnScoreMultiplierEnd();
  DoubleCoinsCurrentDurationLeft = ScoreMultiplierCurrentDurationLeft = 0;
  CurrentPowerSpawnChance = 25;
}

// --- pickups ---

void PickUpsController::PickupBoost(BoostType boost, const std::string& tokenId) {
  RunnerController& run = *runnerController;
  RunnerStateData& data = *run.runnerStateData;
  if (run.characterPathKinematics->GameOver || !data.IsRunning) return;
  ++data.PowerupsPickupCount[boost];
  RunnerReportRecordManager& report = RunnerReportRecordManager::Instance();
  // Once the boss is beaten a blow or a sprint would take the place of the hero's clip that leads on from there.
  const bool tooLate = run.bossFightController->InFinale();
  auto attack = [&](AbilityName ability, ShakeType shake) {
    if (tooLate) return;
    run.characterController->TryExecuteAbility(ability);
    run.ShakeCamera(shake);
  };
  switch (boost) {
    case BoostType::Coin:
      OnGoldCollect(1, false);
      if (auto& display = run.runnerUiController; display && display->mountSkillManager)
        display->mountSkillManager->ChangeGoldAmount(1);
      break;
    case BoostType::Shield:
      Count(GoalType::Shield);
      StartShield(0);
      ++report.ShieldCnt;
      break;
    case BoostType::Magnet:
      StartMagnet(true);
      ++report.MagnetCnt;
      break;
    case BoostType::DoubleCoins:
      StartDoubleCoins();
      ++report.DoubleCnt;
      break;
    case BoostType::ScoreMultiplier:
      StartScoreMultiplier();
      break;
    case BoostType::Power:
      if (tooLate) break;
      StartPower();
      ++report.SprintCnt;
      break;
    case BoostType::CoinBox:
      OnGoldCollect(kBoxGold, true);
      break;
    case BoostType::Token:
      Count(GoalType::Token, 1, tokenId);
      break;
    case BoostType::Kunai:
      attack(AbilityName::Kuani, ShakeType::KunaiItem);
      break;
    case BoostType::KunaiSpecial:
      attack(AbilityName::KunaiSpecial, ShakeType::KunaiItem);
      break;
    case BoostType::HandSword:
      attack(AbilityName::HandSword, ShakeType::KunaiItem);
      break;
    case BoostType::FireBall:
      attack(AbilityName::FireBall, ShakeType::FireBallItem);
      break;
    case BoostType::Sword:
      if (!tooLate) StartSwordAbility();
      break;
    case BoostType::LevelEnd:
      PickUpLevelEnd();
      break;
    case BoostType::Aerobat:
      Count(GoalType::FlyUsingKite);
      break;
    case BoostType::CheckPoint:
      Count(GoalType::CheckPoint);
      break;
    case BoostType::SuperJump:
    case BoostType::BountyBox:
    case BoostType::Sedative:
      break;
  }
  RunnerEvents::Instance().OnPickupCollected(boost);
}

void PickUpsController::TryCollectPickup(Pickup& pickup, ClearType type) {
  bool collects = type != ClearType::SaveMe && type != ClearType::Shield && type != ClearType::RaccoonPushback &&
                  type != ClearType::RaccoonSmash;
  if (collects && (pickup.Boost == BoostType::Coin || pickup.Boost == BoostType::CoinBox)) PickupBoost(pickup.Boost);
}

void PickUpsController::CoinCollected() {
  if (CoinPickup) CoinPickup->Play(nullptr);
}

void PickUpsController::Count(GoalType goal, int amount, const std::string& tokenId) {
  Main::Instance().runnerTaskDataManager->TryToUpdateGoal(goal, amount, tokenId);
}

void PickUpsController::OnGoldCollect(int amount, bool isCoinBox) {
  if (DoubleCoinsOn) amount *= 2;
  runnerController->AddToCoinBalanceAndUpdateUI(amount + Main::Instance().runnerSkillManager->TakeGoldBonus(amount));
  runnerController->feverController->AddEnergyByCoin(amount);
  if (isCoinBox) Count(GoalType::CollectCoinBoxes);
  RZGameManager& game = *Main::Instance().RZGameMgr;
  if (game.IsEndlessRunnerType()) game.CurrentEndlessRewardExp += amount;
}

void PickUpsController::StartSwordAbility() {
  runnerController->characterPathKinematics->StartSwordAbility();
  runnerController->bossFightController->PlaySwordAbilityHited();
  runnerController->ClearAllNearAndFarObstacles({.untilLevelBlockEnd = true, .withVFX = true});
}

// --- the end of a level, which he reaches on his feet ---

void PickUpsController::PickUpLevelEnd() {
  if (!Main::Instance().RZGameMgr->IsLevelRunnerType()) return;
  runnerController->runnerInputController->EnableInput(false);
  CharacterPathKinematics& hero = *runnerController->characterPathKinematics;
  if (hero.IsOnGround) return hero.TriggerEndOfSpecialEvent(true);
  hero.OnHitGround.Remove(this, &PickUpsController::EndLevelAtLanding);
  hero.OnHitGround.Add(this, &PickUpsController::EndLevelAtLanding);
}

void PickUpsController::EndLevelAtLanding() {
  CharacterPathKinematics& hero = *runnerController->characterPathKinematics;
  hero.OnHitGround.Remove(this, &PickUpsController::EndLevelAtLanding);
  hero.TriggerEndOfSpecialEvent(true);
}

}  // namespace game
