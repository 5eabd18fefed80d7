#pragma once
#include <string>

#include "audio/enums.h"
#include "runner/character/base_animation_events.h"

namespace game {

class MainCharacterAnimationController;

// Whom his clips of a boss's quick-time event call, while there is one.
struct QteCallbacks {
  engine::Delegate<void()> StartQte, QteFail, QteEnd, QteAttackFlagReset, QteShakeCamera;
  engine::Delegate<void()> BossFightMoveStop, BossFightMoveResume;
  engine::Delegate<void(const std::string&, bool)> SetBossFightEffectActiveAction;  // an effect, shown or hidden
};

// What the hero's clips tell the game at their moments. The run waits for some of them: without OnCrashEnd no save-me
// offer comes, without OnIntroEnd he never sets off. The source file lists which event of a clip calls which of them.
class CharacterAnimationEvents : public BaseAnimationEvents {
 public:
  // --- his motion ---
  engine::Event<> OnIntroEnd;              // he may move
  engine::Event<> OnDuckStart, OnDuckEnd;  // between them he fits under slide obstacles
  engine::Event<> OnCrashEnd, OnFallEnd;
  engine::Event<> OnDisableShockwave;
  engine::Event<> OnTransitionStart, OnTransitionUpPeak, OnTransitionUpEnd;  // onto the rooftops, and down again
  engine::Event<float> OnCustomTransitionUpEnd;                              // height
  engine::Event<> OnTransitionGroundTouch, OnTransitionDownEnd;
  engine::Event<> OnDisableAnimatedCamera;
  engine::Event<float, float, float> OnSnapToCamera;  // a point before the camera
  engine::Event<> OnLongJumpEnterCallBack, OnLongJumpOutroEnterCallBack;
  engine::Event<> OnMidAirLongJump, OnMidAirLongJumpThrow, OnMidAirLongJumpBoom;
  engine::Event<> OnEndCraneJump, OnKiteReleased, OnKiteEnd, OnSnowballEnd;

  // --- powers and fights ---
  engine::Event<> OnSuperpowerIntroEnd, OnSuperpowerBurst, OnSuperPowerTunnel, OnSuperpowerForwardEnd;
  engine::Event<> OnSuperpowerBlast, OnSuperpowerTeleportIn, OnSuperpowerTeleportOut, OnSuperpowerEnd;
  engine::Event<bool> OnDonutFloorSmash;  // the last one
  engine::Event<> OnSwordEnd, OnFireBallEnd;
  engine::Event<float, const std::string&> OnDamageBossByEvent;  // amount, kind of attack
  engine::Event<> ResetBossScale;
  engine::Event<> OnSmackStart, OnSmackEnd;
  engine::Event<> OnTackleAction1, OnTackleAction2, OnTackleAction3, OnTackleAction4;
  engine::Event<> OnTracleFeverAciton1, OnTracleFeverAciton2, OnTracleFeverAciton3, OnTracleFeverAciton4,
      OnTracleFeverAciton5, OnTracleFeverAciton6;
  engine::Event<const std::string&, bool> SetEffectActiveAction;   // one of his effects, shown or hidden
  engine::Event<float, float, bool, bool> OnEnableAnimatedCamera;  // blend start and end, follows the curve, clamped
  engine::Event<> OnLandingAfterQTEEnd;
  QteCallbacks qte;
  engine::Delegate<void()> BossDismissCallBack;

  // --- the run ---
  engine::Event<> OnSaveMeEnd, OnEnableInput, OnShowUI, OnLandingStart, OnLandingEnd;
  engine::Event<> OnFloorFallVfx, OnHitVfx, OnRopeSlideStartVfx, OnRopeSlideEndVfx, OnWaterSplash;
  engine::Event<> OnCheckpointChargeVfx, OnCheckpointChargeBroken, OnCheckpointHitVfx, OnCheckPointBreakDoorHitVfx,
      OnCheckpointEndVfx;
  engine::Event<> OnSaveMeChargeVfx, OnEventEndVfx, OnLandingBlast;
  engine::Event<> OnLoadingFever, OnLoadFeverEnd, OnFeverSprintAttack;
  engine::Event<> CharacterOutroStart, CharacterOutroEnd;
  engine::Event<MusicState> OnMusicStateChange;

  engine::Event<> OnRopeSlideEnd, OnSmackVfx, OnNearMissEnd, OnStartCelebrationVfx;

  // --- the hub and menus ---
  engine::Event<> OnHomeToRunnerLoad;                                      // on his way from the hub: the run may load
  engine::Event<MainCharacterAnimationController&> OnIdleAnimationChange;  // his next idle clip is to be chosen
  engine::Event<> OnIntroPreStart, OnIntroStart, OnRouletteCelebrationEnd, OnHomeToRunnerHideShip, OnShowBox;
  engine::Event<> OnIntroStoryTransformation, OnIntroCrystalTransitionStart;
  engine::Event<> OnCharacterTutorialOutline, OnCharacterTutorialOutlineHide;

  engine::Ref<MainCharacterAnimationController> mainCharacterAnimationController;

  // --- events that do something themselves ---
  void PlayCharacterAudioEvent(Sound rufo, Sound bodo, Sound oskar, Sound selka, Sound pimmi);
  void ResetToRunning();
  void ShowGoldCoinsReward();
  void HideGoldCoinsReward();
  void GiveBackCamera();  // a boss's quick-time event is over
  // These write the time and the clip variant of the layer that is being stepped.
  void SetAnimationTime(float min, float max, bool round);
  void SetRandomAnimationIndex(int maximum) { SetRandomAnimationIndex(0, maximum); }
  void SetRandomAnimationIndex(int minimum, int maximum);  // one of `maximum` many, if possible not the last one
  void SwitchAnimationIndex();
  void SetAnimationIndexWithProbability(float p0, float p1, float p2, float p3);
  void RevertAnimationIndex() { ChooseAnimationIndex(-1); }
  void InverseNormalizedTime();
  void ContinueNormalizedTime();

  // --- events that are only passed on ---
  template <auto Callback, class... Arguments>
  void Relay(Arguments... arguments) {
    (this->*Callback)(arguments...);
  }
  template <auto Callback, class... Arguments>
  void RelayQte(Arguments... arguments) {
    if (const auto callback = qte.*Callback) callback(arguments...);  // a copy: it may unregister itself
  }
  void BossDefaultEnd();
  void IdleAnimationChange();

 private:
  void ChooseAnimationIndex(int index);
  int LastAnimationIndex = -1;
};

}  // namespace game
