#pragma once
#include <array>

#include "runner/boss/enums.h"
#include "runner/character/base_animation_events.h"
#include "runner/character/enums.h"

namespace game {

// Hears what a boss's clips tell. Most of it is passed on only after the machine's step, so that a listener may change
// the machine or destroy the ship; effects, camera and voice go at once.
class BossAnimationEvents : public BaseAnimationEvents {
 public:
  // The moments that wait; clips call them by these names. Cleanup forgets the listeners of those before OnAttack.
  enum Moment {
    FireAndClearBuilderSwitchCallback,  // its listener hears it once
    OnFadeOutTransitionBackground,
    OnRunnerTransitionToQteIntroAnimation,
    OnCageOpenToTransformationAnimation,
    OnTransformationTransitionToBossCrashAnimation,
    OnTransformationSwapCharacters,
    OnCagelessWinToBossSpecialCrash,
    OnShipDestroyed,
    OnLeftFootJumpDirt,
    OnRightFootJumpDirt,
    OnHubEndAnimationEnd,
    OnIntroStorySpawnEnd,
    OnAttack,
    OnQteExpireTransitionToRunnerAnimation,
    OnSpecialAttack,
    OnOutroExit,
    ResetToRunning,
    HideExtraParts,
    HideBossCallback,
    MoveIntoBossNextStep,
    kMoments
  };

  void OnUpdate() override;  // passes on what waits
  void Cleanup();
  void Listen(Moment moment, engine::Delegate<void()> listener) { listeners_[moment] = std::move(listener); }

  template <Moment moment>
  void Tell() {
    if (listeners_[moment]) CallbacksToCall.push_back(listeners_[moment]);
    if (moment == FireAndClearBuilderSwitchCallback) listeners_[moment] = {};
  }
  void ShowExtraParts(float blendStart, float animationEnd, bool followCurve);
  void ShowBossEffect(int index);
  void HideBossEffect(int index);
  void PlayBossTalkSound(SoundType type);
  void PlayCharacterAudioEvent(Sound rufo, Sound bodo, Sound oskar, Sound selka, Sound pimmi);  // the hero's

  engine::Delegate<void(float, float, bool)> ShowExtraPartsCallback;
  engine::Delegate<void(int)> ShowBossFVX, HideBossFVX;
  engine::Delegate<void(SoundType)> PlayBossSound;
  game::CharacterType CharacterType = game::CharacterType::None;  // whom he fights

 private:
  std::array<engine::Delegate<void()>, kMoments> listeners_;
  std::vector<engine::Delegate<void()>> CallbacksToCall;
};

}  // namespace game
