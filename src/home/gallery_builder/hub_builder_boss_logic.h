#pragma once
#include "engine/objects/component.h"
#include "runner/boss/enums.h"

namespace game {

class BossCharacterManager;
class BossData;
struct IBossAnimationCRMSource;

// Unused in this edition.
struct BossAnimationsConfig {
  float FarAnimationInterval = 7;          // seconds between two draws for a fly-by
  float FarAnimationInitialChance = 0.7f;  // at the first draw
  float FarAnimationChance = 0.3f;         // at each later one
  float CloseLoop1Chance = 1, CloseLoop2Chance = 1, CloseAction1Chance = 0.1f;  // weights
  DESCRIBE(FarAnimationInterval, FarAnimationInitialChance, FarAnimationChance, CloseLoop1Chance, CloseLoop2Chance,
           CloseAction1Chance)

  BossBuilderLoopAnimation PickRandomHUBAnimation() const { return Pick(0); }
  BossBuilderLoopAnimation PickRandomBuilderAnimation() const { return Pick(CloseAction1Chance); }
  float GetChanceForAnimation(BossBuilderLoopAnimation animation) const;

 private:
  BossBuilderLoopAnimation Pick(float actionChance) const;
};

ENUM(BossLoopModeType, Builder, Hub)

// Keeps a world's boss around the attraction builder or the hub: his welcome, his fly-bys in the distance, and his
// visits up close. BuilderEvents tell when one of them has ended. Its owner calls OnUpdate. Unused in this edition.
class HubBuilderBossLogic : public engine::Component {
 public:
  enum class State {
    NotSpawned,
    Spawned,
    Welcome,
    ShouldCheckFarAnimation,  // hidden until the next draw
    WaitToPlayFarAnimation,   // the wait begins in the next frame
    Far,
    CloseIntro,
    CloseLoop,
    CloseOutro,
    DisableAfterAnimation,  // he is hidden in the next frame
    ShouldCallCloseOutroCallbackNextFrame
  };

  void Describe(engine::Fields&) override;
  void Init(BossCharacterManager& bossCharacterManager);
  void SetCRMSource(engine::Component* source);  // one that is an IBossAnimationCRMSource
  void OnUpdate();

  State CurrentState() const { return state_; }
  bool IsInClosePosition() const { return state_ == State::CloseIntro || state_ == State::CloseLoop; }
  bool IsPlayingOutroAnimation() const {
    return state_ == State::CloseOutro || state_ == State::ShouldCallCloseOutroCallbackNextFrame;
  }

  void TrySpawnBoss(BossData* bossData, int worldIndex);  // hidden
  void TryDespawnBoss();
  void HideBoss();

  // Without a boss the welcome, the intro and the outro still tell of their end.
  void PlayWelcomeAnimation(bool onHUB);
  void PlayFarAnimationsFromTimeToTime(bool firstEnter);
  void PlayFarAnimation();
  void WaitToPlayFarAnimation() { state_ = State::WaitToPlayFarAnimation; }
  void StopPlayingFarAnimationsFromTimeToTime() { state_ = State::Spawned; }
  void PlayCloseIntroAnimation();
  void PlayRandomCloseLoopAnimation();  // and another after it, until something else is played
  void PlayCloseOutroAnimation();
  void DisableAfterAnimation();
  void PlayAnimation(BossFightAnimationAction action);

 private:
  void Play(BossFightAnimationAction action, State state, void (HubBuilderBossLogic::*atEnd)());
  void SetSwitchCallback(engine::Delegate<void()> callback);
  void SetPosition(int farIndex);  // -1: close
  void OnWelcomeAnimationFinished();
  void OnHUBIntroAnimationFinished();
  void OnFarAnimationFinished();
  void OnBossCloseIntroAnimationFinished();
  void OnBossCloseOutroAnimationFinished() { state_ = State::ShouldCallCloseOutroCallbackNextFrame; }

  BossAnimationsConfig AnimationsConfig;
  BossLoopModeType LoopMode = BossLoopModeType::Builder;

  engine::Ref<BossCharacterManager> boss_;
  engine::Ref<BossData> bossData_;
  engine::Ref<engine::Component> CRMSource;
  State state_ = State::NotSpawned;
  double timeToCheckFarAnimation = 0;
};

}  // namespace game
