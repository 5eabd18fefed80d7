#pragma once
#include <deque>
#include <memory>
#include <optional>

#include "engine/objects/component.h"
#include "engine/objects/routine.h"
#include "runner/boss/boss_fight_persistent_state.h"
#include "runner/boss/qte_data.h"

namespace game {

class BossAnimationEvents;
class BossCharacterManager;
class BossData;
class BossFightScene;
class BossShipController;
class CharacterPathKinematics;
class CountdownTimer;
class MainCharacterAnimationController;
class RunnerController;
class RunnerUIController;

// The boss fights of a run, one at a time. The ship keeps ahead of the running hero, who wears it down with what he
// picks up. At health 0 the boss's quick-time windows play in turn, led by the events of the hero's clips; then the
// ship crashes and the road goes on. It lives in the run's scene, and the run controller steps it.
//
//   boss_fight_controller.cpp         set-up, flight, damage, attacks, clean-up
//   boss_fight_controller_end.cpp     from his defeat to the road behind him
//   boss_fight_controller_visits.cpp  the ship passes by, or leaves unbeaten
class BossFightController : public engine::Component {
 public:
  enum class State { None, Flyby, RunnerNormal, Outro, End };  // the final sequence is part of RunnerNormal
  struct StageProgress {
    BossFightAnimationStage stage;
    float percent;  // of the health within it
  };

  BossFightController();
  ~BossFightController() override;
  void Describe(engine::Fields&) override;
  void OnAppPause(bool paused) override;
  void OnAppQuit() override { SaveBossHealth(); }

  // --- for the run controller ---
  void Init(BossData* worldBoss, bool isBossFightActive);  // a run begins
  void IniActiveBossData();                                // prepares the fight with the current stage's boss
  void StartRun();                                         // and begins it
  void EndRun();                                           // the fight is over, won or not
  void CleanupScene();
  void CleanAllCallback();
  bool NeedsUpdate() const { return CurrentState != State::None; }
  void OnUpdate(float deltaTime);
  void OnLateUpdate();
  void ResetBossPositionToCharacterPosition();  // the world was moved back to the origin
  void OnStartUIBossFightLeftTime();
  void OnStopBossFightLeftCDTime();

  // --- his health ---
  bool isBossShow() const { return bool(Scene); }  // a fight is set up
  float GetBossHp() const { return BossSaveState ? BossSaveState->CurrentHealth : 0; }
  bool CanShoot() const { return GetBossHp() > 0; }
  bool IsBossDead() const { return !CanShoot(); }
  bool InFinale() const { return BossSaveState && IsBossDead(); }  // from his defeat until the road goes on
  float GetBossHealthOnEnd() const;                                // as a share; 1 outside of a fight
  void DamageBoss(float damage, const std::string& attack);        // "KunaiProjectile", "SwordProjectile" or nothing
  void DamageBossWithoughHitAnim(float damage);
  void FakeDamageBoss();  // he only flinches
  void DebugChangeBossHealth();
  static StageProgress Calculate3Stages(float healthPercent);

  // --- for weapons and what stands on his blocks ---
  void Shoot();
  void FireProjectile();
  void DropWeapon(WeaponType type);
  void PlayFlyingDirection(bool left);
  void PlaySwordAbilityHited();
  void ResetBossToInitScale();
  void ToCrazy(int health);  // at the boss's threshold or below, his wild blocks come
  void ToNormal();
  void PlayCharacterQTEAttackDefend(int index);
  void PlayCharacterQteAttackDefendSuccess(int index);

  // --- the final sequence ---
  void HandleQteSuccess() { EndWindow(true); }
  void HandleQteFailed() { EndWindow(false); }
  void QteAgain();   // after a save-me
  void resumeRun();  // hero and ship move, and swipes count

  // --- visits ---
  void StartFlyby(bool fromIntroStory, bool animationCancel);
  void PlayBossFlybyAnimtion();  // he passes by, and then the fight begins
  void PlayIntroSpawnAnimation();
  engine::Routine HideBoss();  // after a while; for visitors who stay in the picture
  void PlayOutro();            // the run left his world through a portal
  void TimeOut();
  void FinishBossSpecialEvent();

  State CurrentState = State::None;
  bool BossPlayIn = false;                           // a fight has begun and isn't over
  bool CanMove = false;                              // the ship flies on by itself
  bool QTEState = false;                             // the final sequence is under way
  bool BossQteFail = false;                          // the hero died in it
  float BossFightDuration = 0;                       // seconds
  std::unique_ptr<CountdownTimer> GameLimitedTimer;  // of a fight with a time limit

 private:
  CharacterPathKinematics& Hero() const;
  MainCharacterAnimationController& HeroAnimation() const;
  RunnerUIController& Display() const;
  static BossCharacterManager& Ships();
  static BossShipController& Ship();
  static BossAnimationEvents& ShipEvents();

  void ListenToShip();
  engine::Routine ShowIntro();
  void ShowYard(bool on);
  void StartAnimatingBoss(BossFightAnimationAction action);
  float GetBossDistance() const;
  void PlaceInFrontOfHero();
  void MoveShip(float deltaTime);
  void AwaitHero();
  bool CanBeHurt() const;
  void TakeDamage(float damage);
  void SpawnProjectile();
  void BossPlaySound(SoundType type);
  void ShowExtraParts(float blendStart, float animationEnd, bool followCurve);
  void HideExtraParts();
  void ShowLeftTime(float);
  void SaveBossHealth();
  void OnBossFightExit();

  void OnDefeat();
  void StartQte();
  void HoldEverything();
  void CallBackResumeBossFightMove();
  void CallBackstartQteUI();
  void EndWindow(bool success);
  void CallBackMakeCharacterDie();
  void CallBackMoveIntoNextStep();
  void CallBackShakeCamera();
  void SetQTEEffectActive(const std::string& effect, bool on);
  void OnEnableAnimatedCamera(float blendStart, float blendEnd, bool followCurve, bool clamped);
  void FinishBossWithDefaultAnim();
  void BossDismiss();
  void CountKill();
  void ReportVictory();
  void BossNextState();
  void ToEndRun();

  engine::Routine Flyby();
  void ShowPassing(BossFightAnimationAction action);
  void OnFlybyAnimationEnd() { HubEndCleanUpTrigger = true; }
  void OnEndStateReached();
  void LeaveAfterTimeOut();

  engine::Ref<RunnerController> runnerController;
  engine::Ref<engine::SceneObject> BossFightScenePrefab;
  float FlybyDelay = 1, BossHideDelay = 6;  // seconds

  engine::Ref<BossData> bossData, NextWorldBossData;  // whom he fights; who is seen leaving
  engine::Ref<BossFightScene> Scene;
  std::optional<BossFightPersistentState> BossFightSaveState;              // during a fight
  BossFightPersistentState::BossPersistentState* BossSaveState = nullptr;  // his entry in it
  std::deque<QTEData> BossQteQueue;                                        // the first is the present one
  bool windowOpen_ = false;
  bool HubEndCleanUpTrigger = false;  // a visit is over: the next step cleans up
  bool isCrazying = false;
  int mTimeId = 0;  // the timer that shows the time left
  // What he hasn't said yet in this fight.
  bool DamageByKunaiFirstTime = true, DamageBySpecialAttackFirstTime = true, HealthLowerLimitedFirstTime = true;
};

}  // namespace game
