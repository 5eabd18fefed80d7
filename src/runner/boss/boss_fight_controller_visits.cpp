// The ship outside of a fight: it passes by, or leaves unbeaten.
#include "engine/objects/scene_object.h"
#include "progression/missions/runner_task_data_manager.h"
#include "runner/boss/boss_animation_events.h"
#include "runner/boss/boss_character_manager.h"
#include "runner/boss/boss_data.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/boss/boss_ship_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/rz_game_manager.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

using Action = BossFightAnimationAction;
using Events = BossAnimationEvents;

// --- he passes by ---

void BossFightController::StartFlyby(bool fromIntroStory, bool animationCancel) {
  // The story's welcome goes ahead even when animationCancel is set; the ordinary visit is dropped
  // by it.
  if (!bossData || (animationCancel && !fromIntroStory)) return;
  Ships().SpawnBoss(*bossData);
  ShipEvents().Listen(Events::OnHubEndAnimationEnd, {this, &BossFightController::OnFlybyAnimationEnd});
  // The welcome starts at once. The other visit first waits FlybyDelay seconds in a routine, and
  // CurrentState changes only when that wait is over.
  if (fromIntroStory)
    ShowPassing(Action::IntroStoryRunnerWelcome);
  else
    StartRoutine(Flyby());
}

// This needs a scene that is already set up and spawns no ship itself. The end of the passing clip
// leads to StartRun here, where StartFlyby has it ask for the clean-up.
void BossFightController::PlayBossFlybyAnimtion() {
  if (!Scene) return;
  ShipEvents().Listen(Events::OnHubEndAnimationEnd, {this, &BossFightController::StartRun});
  StartRoutine(Flyby());
}

void BossFightController::PlayIntroSpawnAnimation() {
  if (!bossData) return;
  Ships().SpawnBoss(*bossData);
  ShipEvents().Listen(Events::OnIntroStorySpawnEnd, {this, &BossFightController::OnFlybyAnimationEnd});
  ShowPassing(Action::IntroStoryTutorialSpawn);
}

// Both callers share this wait and clip. What follows depends on the listener they put on
// OnHubEndAnimationEnd beforehand.
engine::Routine BossFightController::Flyby() {
  co_await engine::Seconds{FlybyDelay};
  ShowPassing(Action::HubEnd);
}

engine::Routine BossFightController::HideBoss() {
  co_await engine::Seconds{BossHideDelay};
  Ships().SetBossVisible(false);
}

// With CurrentState no longer None, NeedsUpdate() holds and the run controller steps the visit.
// The ship is put in front of the hero before its clip starts.
void BossFightController::ShowPassing(Action action) {
  CurrentState = State::Flyby;
  CanMove = true;
  PlaceInFrontOfHero();
  StartAnimatingBoss(action);
}

// --- he leaves ---

void BossFightController::PlayOutro() {
  // The ship shown leaving is NextWorldBossData, not bossData. Without one, or with a BountyBox,
  // there is no clip to wait for, so the end state is reached at once.
  if (NextWorldBossData && NextWorldBossData->Type != BossSubType::BountyBox) {
    CurrentState = State::Outro;
    CanMove = true;
    Ships().SpawnBoss(*NextWorldBossData);
    Ships().SubscribeForAnimationEvents({this, &BossFightController::OnEndStateReached});
    PlaceInFrontOfHero();
    StartAnimatingBoss(Action::FightOutro);
  } else {
    OnEndStateReached();
  }
  // Both branches come here straight away, so boosts pause and the fight is left while the outro
  // clip may still be playing.
  runnerController->pickUpsController->PauseBoosts(false, true);
  OnBossFightExit();
}

// The ship goes in the next step: now its machine is in the midst of its own.
void BossFightController::OnEndStateReached() {
  CurrentState = State::End;
  HubEndCleanUpTrigger = true;
}

void BossFightController::TimeOut() {
  Main& root = Main::Instance();
  OnStopBossFightLeftCDTime();
  if (root.RZGameMgr->IsLevelRunnerType()) root.gameStateManager->FireAction(GameAction::GameLevelFailed);
  // Only an endless run whose boss has health left goes on to the departure. At health 0 his
  // defeat is already being played, and TimeOver must not cut into it.
  if (!root.RZGameMgr->IsEndlessRunnerType() || !CanShoot()) return;
  Ship().StopCrazyEffects();
  ShipEvents().Listen(Events::OnOutroExit, {this, &BossFightController::LeaveAfterTimeOut});
  Ships().SetBossAnimation(Action::TimeOver);
}

// The portal leads back into the current world, whereas BossNextState sends the hero on to the
// boss's nextWorld.
void BossFightController::LeaveAfterTimeOut() {
  EndRun();
  runnerController->PortalToBossStage(false);
  runnerController->TriggerPortal(runnerController->runnerStateData->CurrentWorld.Get(), PortalConfigType::Default,
                                  false);
}

void BossFightController::FinishBossSpecialEvent() {
  if (!BossSaveState) return;
  CurrentState = State::End;
  Display().SetState(RunnerUIController::State::NoUI);
  // BossSaveState points into the vector that DeleteBossState erases from, so it is cleared first.
  // From then on GetBossHp() gives 0, InFinale() is false and a second call returns at the top.
  BossSaveState = nullptr;
  BossFightSaveState->DeleteBossState(bossData->Name());
  SaveBossHealth();
  ShipEvents().Listen(
      Events::OnCagelessWinToBossSpecialCrash,
      {this, [] { Main::Instance().runnerTaskDataManager->TryToUpdateGoal(GoalType::DefeatRaccoonBoss, 1); }});
  Ships().SetBossAnimation(Action::CagelessWin);
}

}  // namespace game
