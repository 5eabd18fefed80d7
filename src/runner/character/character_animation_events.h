#pragma once
#include <string>

#include "audio/enums.h"
#include "engine/objects/delegate.h"

namespace game {

// Whom his clips of a boss's quick-time event call, while there is one.
struct QteCallbacks {
  engine::Delegate<void()> StartQte, QteFail, QteEnd, QteAttackFlagReset, QteShakeCamera;
  engine::Delegate<void()> BossFightMoveStop, BossFightMoveResume;
  engine::Delegate<void(const std::string&, bool)> SetBossFightEffectActiveAction;  // an effect, shown or hidden
};

// What the hero's clips tell the game at their moments. The run waits for some of them: without OnCrashEnd no save-me
// offer comes, without OnIntroEnd he never sets off.
struct CharacterAnimationEvents {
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
  engine::Event<const std::string&, bool> SetEffectActiveAction;  // one of his effects, shown or hidden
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

  void StopLoopAudioEvent(int /*slot*/) {}  // of the four looping sounds that his clips can play
  void PauseAllLoopAudioEvents(bool /*pause*/) {}
};

}  // namespace game
