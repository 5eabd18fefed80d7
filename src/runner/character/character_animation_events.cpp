/*
 * Connects the events in a hero's clips with the game. A table binds each event name to a
 * function: some go through Relay or RelayQte with the callback member they concern, and others
 * call methods defined below or inherited helpers. Those methods choose the sound for the hero's
 * voice, serve boss fights, and set the time and variant of clips through
 * mainCharacterAnimationController. The variants share LastAnimationIndex, which lets a random
 * choice avoid the previous one and a switch alternate. Steps that concern a run first look it up
 * through the camera and do nothing when there is none.
 */
#include "runner/character/character_animation_events.h"

#include "animation/animation_state_machine.h"
#include "engine/objects/world.h"
#include "foundation/util/static_random.h"
#include "runner/boss/boss_character_manager.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/boss/boss_ship_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/hud/runner_ui_controller.h"
#include "shell/main.h"

namespace game {

using engine::With;
using Events = CharacterAnimationEvents;
using Text = const std::string&;

// An event is found by the string, not by the member's name, and the two often differ: "EndSword"
// leads to OnSwordEnd. A string must therefore stay as the clips spell it, even where the spelling
// is odd. Types after a member are the parameters that the event brings, so "SnapToCamera" brings
// three floats. With picks one overload by its parameters, which is how "SetRandomAnimationIndex"
// can stand here with one int and with two, and "SetAnimationIndex" shares the overload with one.
// Each name under Needs also has its Call above, so renaming an event means changing both places.
CLASS(CharacterAnimationEvents)
    .Call("IntroEnd", &Events::Relay<&Events::OnIntroEnd>)
    .Call("CrashEnd", &Events::Relay<&Events::OnCrashEnd>)
    .Call("FallEnd", &Events::Relay<&Events::OnFallEnd>)
    .Call("DuckStart", &Events::Relay<&Events::OnDuckStart>)
    .Call("DuckEnd", &Events::Relay<&Events::OnDuckEnd>)
    .Call("DisableShockwave", &Events::Relay<&Events::OnDisableShockwave>)
    .Call("EndSuperpower", &Events::Relay<&Events::OnSuperpowerEnd>)
    .Call("BurstSuperpower", &Events::Relay<&Events::OnSuperpowerBurst>)
    .Call("SuperPowerTunnel", &Events::Relay<&Events::OnSuperPowerTunnel>)
    .Call("SuperpowerForwardDash", &Events::Relay<&Events::OnSuperpowerIntroEnd>)
    .Call("SuperpowerForwardDashEnd", &Events::Relay<&Events::OnSuperpowerForwardEnd>)
    .Call("BlastSuperPower", &Events::Relay<&Events::OnSuperpowerBlast>)
    .Call("SuperpowerTeleportIn", &Events::Relay<&Events::OnSuperpowerTeleportIn>)
    .Call("SuperpowerTeleportOut", &Events::Relay<&Events::OnSuperpowerTeleportOut>)
    .Call("BodoSuperpowerDonutSmash", &Events::Relay<&Events::OnDonutFloorSmash, bool>)
    .Call("EndSword", &Events::Relay<&Events::OnSwordEnd>)
    .Call("EndFireBall", &Events::Relay<&Events::OnFireBallEnd>)
    .Call("DamageBoss", &Events::Relay<&Events::OnDamageBossByEvent, float, Text>)
    .Call("ResetBossOrignByEvent", &Events::Relay<&Events::ResetBossScale>)
    .Call("TransitionStart", &Events::Relay<&Events::OnTransitionStart>)
    .Call("TransitionUpEnd", &Events::Relay<&Events::OnTransitionUpEnd>)
    .Call("TransitionUpPeak", &Events::Relay<&Events::OnTransitionUpPeak>)
    .Call("TransitionDownEnd", &Events::Relay<&Events::OnTransitionDownEnd>)
    .Call("TransitionGroundTouch", &Events::Relay<&Events::OnTransitionGroundTouch>)
    .Call("TransitionCustomUpEnd", &Events::Relay<&Events::OnCustomTransitionUpEnd, float>)
    .Call("OnLongJumpOutroEnter", &Events::Relay<&Events::OnLongJumpOutroEnterCallBack>)
    .Call("OnLongJumpEnter", &Events::Relay<&Events::OnLongJumpEnterCallBack>)
    .Call("OnLongJumpMidAir", &Events::Relay<&Events::OnMidAirLongJump>)
    .Call("OnLongJumpThrow", &Events::Relay<&Events::OnMidAirLongJumpThrow>)
    .Call("OnLongJumpBoom", &Events::Relay<&Events::OnMidAirLongJumpBoom>)
    .Call("OnCraneJumpEnd", &Events::Relay<&Events::OnEndCraneJump>)
    .Call("SnapToCamera", &Events::Relay<&Events::OnSnapToCamera, float, float, float>)
    .Call("DisableAnimatedCamera", &Events::Relay<&Events::OnDisableAnimatedCamera>)
    .Call("EnableAnimatedCamera", &Events::Relay<&Events::OnEnableAnimatedCamera, float, float, bool, bool>)
    .Call("ReleaseKite", &Events::Relay<&Events::OnKiteReleased>)
    .Call("EndKite", &Events::Relay<&Events::OnKiteEnd>)
    .Call("EndSnowball", &Events::Relay<&Events::OnSnowballEnd>)
    .Call("SmackStart", &Events::Relay<&Events::OnSmackStart>)
    .Call("SmackEnd", &Events::Relay<&Events::OnSmackEnd>)
    .Call("SmackVfx", &Events::Relay<&Events::OnSmackVfx>)
    .Call("TackleAction1", &Events::Relay<&Events::OnTackleAction1>)
    .Call("TackleAction2", &Events::Relay<&Events::OnTackleAction2>)
    .Call("TackleAction3", &Events::Relay<&Events::OnTackleAction3>)
    .Call("TackleAction4", &Events::Relay<&Events::OnTackleAction4>)
    .Call("TackleFeverAction1", &Events::Relay<&Events::OnTracleFeverAciton1>)
    .Call("TackleFeverAction2", &Events::Relay<&Events::OnTracleFeverAciton2>)
    .Call("TackleFeverAction3", &Events::Relay<&Events::OnTracleFeverAciton3>)
    .Call("TackleFeverAction4", &Events::Relay<&Events::OnTracleFeverAciton4>)
    .Call("TackleFeverAction5", &Events::Relay<&Events::OnTracleFeverAciton5>)
    .Call("TackleFeverAction6", &Events::Relay<&Events::OnTracleFeverAciton6>)
    .Call("SetCharacterEffectActive", &Events::Relay<&Events::SetEffectActiveAction, Text, bool>)
    .Call("EnableInput", &Events::Relay<&Events::OnEnableInput>)
    .Call("EndSaveMe", &Events::Relay<&Events::OnSaveMeEnd>)
    .Call("ShowRunnerUI", &Events::Relay<&Events::OnShowUI>)
    .Call("StartLanding", &Events::Relay<&Events::OnLandingStart>)
    .Call("EndLanding", &Events::Relay<&Events::OnLandingEnd>)
    .Call("LandingBlast", &Events::Relay<&Events::OnLandingBlast>)
    .Call("FloorFallVfx", &Events::Relay<&Events::OnFloorFallVfx>)
    .Call("HitVfx", &Events::Relay<&Events::OnHitVfx>)
    .Call("RopeSlideStartVfx", &Events::Relay<&Events::OnRopeSlideStartVfx>)
    .Call("RopeSlideEndVfx", &Events::Relay<&Events::OnRopeSlideEndVfx>)
    .Call("RopeSlideEnd", &Events::Relay<&Events::OnRopeSlideEnd>)
    .Call("WaterSplash", &Events::Relay<&Events::OnWaterSplash>)
    .Call("CheckpointCharge", &Events::Relay<&Events::OnCheckpointChargeVfx>)
    .Call("CheckpointChargeBroken", &Events::Relay<&Events::OnCheckpointChargeBroken>)
    .Call("CheckpointHit", &Events::Relay<&Events::OnCheckpointHitVfx>)
    .Call("CheckPointHitBreakDoor", &Events::Relay<&Events::OnCheckPointBreakDoorHitVfx>)
    .Call("CheckpointEnd", &Events::Relay<&Events::OnCheckpointEndVfx>)
    .Call("SaveMeCharge", &Events::Relay<&Events::OnSaveMeChargeVfx>)
    .Call("EventEnd", &Events::Relay<&Events::OnEventEndVfx>)
    .Call("LoadingFever", &Events::Relay<&Events::OnLoadingFever>)
    .Call("LoadFeverEnd", &Events::Relay<&Events::OnLoadFeverEnd>)
    .Call("FeverSprintAttack", &Events::Relay<&Events::OnFeverSprintAttack>)
    .Call("OutroStart", &Events::Relay<&Events::CharacterOutroStart>)
    .Call("OutroEnd", &Events::Relay<&Events::CharacterOutroEnd>)
    .Call("SetMusicState", &Events::Relay<&Events::OnMusicStateChange, MusicState>)
    .Call("LoadRunner", &Events::Relay<&Events::OnHomeToRunnerLoad>)
    .Call("LandingAfterQTEEnd", &Events::Relay<&Events::OnLandingAfterQTEEnd>)
    .Call("IntroPreStart", &Events::Relay<&Events::OnIntroPreStart>)
    .Call("IntroStart", &Events::Relay<&Events::OnIntroStart>)
    .Call("OnRouletteCelebrationEnded", &Events::Relay<&Events::OnRouletteCelebrationEnd>)
    .Call("NearMissEnd", &Events::Relay<&Events::OnNearMissEnd>)
    .Call("StartCelebrationVfx", &Events::Relay<&Events::OnStartCelebrationVfx>)
    .Call("IntroStoryTransformation", &Events::Relay<&Events::OnIntroStoryTransformation>)
    .Call("IntroStoryCrystalTransitionStart", &Events::Relay<&Events::OnIntroCrystalTransitionStart>)
    .Call("HomeToRunnerHideShip", &Events::Relay<&Events::OnHomeToRunnerHideShip>)
    .Call("CharacterTutorialOutline", &Events::Relay<&Events::OnCharacterTutorialOutline>)
    .Call("CharacterTutorialOutlineHide", &Events::Relay<&Events::OnCharacterTutorialOutlineHide>)
    .Call("OnShowVideoBox", &Events::Relay<&Events::OnShowBox>)
    .Call("qteStartCallback", &Events::RelayQte<&QteCallbacks::StartQte>)
    .Call("qteEndCallback", &Events::RelayQte<&QteCallbacks::QteEnd>)
    .Call("qteFailCallback", &Events::RelayQte<&QteCallbacks::QteFail>)
    .Call("QteShakeCallback", &Events::RelayQte<&QteCallbacks::QteShakeCamera>)
    .Call("ResetQteAttackFlag", &Events::RelayQte<&QteCallbacks::QteAttackFlagReset>)
    .Call("StopBossFightMove", &Events::RelayQte<&QteCallbacks::BossFightMoveStop>)
    .Call("ResumeBossFightMove", &Events::RelayQte<&QteCallbacks::BossFightMoveResume>)
    .Call("SetCharacterBossEffectActive", &Events::RelayQte<&QteCallbacks::SetBossFightEffectActiveAction, Text, bool>)
    .Call("BossDefaultEnd", &Events::BossDefaultEnd)
    .Call("IdleAnimationChange", &Events::IdleAnimationChange)
    .Call("PlayCharacterAudioEvent", &Events::PlayCharacterAudioEvent)
    .Call("ResetToRunning", &Events::ResetToRunning)
    .Call("ShowGoldCoinsReward", &Events::ShowGoldCoinsReward)
    .Call("HideGoldCoinsReward", &Events::HideGoldCoinsReward)
    .Call("GiveBackCamera", &Events::GiveBackCamera)
    .Call("SetAnimationTime", &Events::SetAnimationTime)
    .Call("SwitchAnimationIndex", &Events::SwitchAnimationIndex)
    .Call("SetAnimationIndexWithProbability", &Events::SetAnimationIndexWithProbability)
    .Call("RevertAnimationIndex", &Events::RevertAnimationIndex)
    .Call("InverseNormalizedTime", &Events::InverseNormalizedTime)
    .Call("ContinueNormalizedTime", &Events::ContinueNormalizedTime)
    .Call("SetAnimationIndex", With<int>(&Events::SetRandomAnimationIndex))
    .Call("SetRandomAnimationIndex", With<int>(&Events::SetRandomAnimationIndex))
    .Call("SetRandomAnimationIndex", With<int, int>(&Events::SetRandomAnimationIndex))
    .Needs(ClipEvent, "IntroEnd", "LoadRunner", "EndLanding", "EnableInput", "DuckStart", "DuckEnd", "CrashEnd",
           "FallEnd", "EndSaveMe", "TransitionStart", "TransitionUpEnd", "TransitionGroundTouch", "TransitionDownEnd",
           "EndKite", "ReleaseKite", "EndSnowball", "DisableAnimatedCamera", "OnLongJumpThrow", "OnLongJumpBoom",
           "SuperpowerForwardDash", "BurstSuperpower", "BlastSuperPower", "EndSuperpower", "EndSword", "EndFireBall",
           "DamageBoss", "LoadingFever", "LoadFeverEnd", "FeverSprintAttack", "OnCraneJumpEnd",
           "CheckPointHitBreakDoor", "RopeSlideEnd", "EventEnd", "qteStartCallback", "ResetQteAttackFlag",
           "qteEndCallback", "qteFailCallback", "GiveBackCamera", "BossDefaultEnd");

namespace {

// This object exists for what its initialisation does, namely to state which machine parameters
// the class needs. No code reads it, hence maybe_unused. std::apply spreads the tuple kParameters
// into separate arguments, so a parameter added to that list is included here without a second
// edit.
[[maybe_unused]] const engine::ClassSetup kNeedsParameters = std::apply(
    [](auto... names) {
      return engine::ClassSetup::For<Events>("CharacterAnimationEvents").Needs(MachineParameter, names...);
    },
    MainCharacterAnimationController::kParameters);

// Null outside of runs.
RunnerController* Run() {
  // The run is reached through the camera, so both the camera and its link to the run are tested
  // or passed on as null.
  const auto& camera = Main::Instance().cameraFollowPlayer;
  return camera ? camera->runnerController.Get() : nullptr;
}

}  // namespace

// The clip brings one sound for each voice, in the order of these parameters, which is not the
// order of the cases. CharacterAudioIndex decides which is played, and an index without a case of
// its own falls back to the first sound. A null sound plays nothing, as PlayOneShotAudioEvent
// checks for it.
void CharacterAnimationEvents::PlayCharacterAudioEvent(Sound rufo, Sound bodo, Sound oskar, Sound selka, Sound pimmi) {
  switch (CharacterType(CharacterAudioIndex)) {
    case CharacterType::Selka:
      return PlayOneShotAudioEvent(selka);
    case CharacterType::Bodo:
      return PlayOneShotAudioEvent(bodo);
    case CharacterType::Pimmi:
      return PlayOneShotAudioEvent(pimmi);
    case CharacterType::Oskar:
      return PlayOneShotAudioEvent(oskar);
    default:
      return PlayOneShotAudioEvent(rufo);
  }
}

void CharacterAnimationEvents::IdleAnimationChange() { OnIdleAnimationChange(*mainCharacterAnimationController); }

// --- boss fights ---

void CharacterAnimationEvents::BossDefaultEnd() {
  // The callback is copied before the call, so that it may replace or clear BossDismissCallBack
  // while it runs without destroying itself.
  if (const auto callback = BossDismissCallBack) callback();
}

void CharacterAnimationEvents::ResetToRunning() {
  // The ship is optional and skipped if absent, but the boss manager itself must exist. The hero
  // returns to running in either case.
  if (auto& ship = Main::Instance().bossCharacterManager->bossShipController) ship->HideExtraParts();
  mainCharacterAnimationController->SetAnimationAction(CharacterAction::Start);
}

void CharacterAnimationEvents::ShowGoldCoinsReward() {
  // The clip can also play outside of a run, where there is no interface to show the tip in.
  if (RunnerController* run = Run()) run->runnerUiController->ShowGoldRewardTip();
}

void CharacterAnimationEvents::HideGoldCoinsReward() {
  if (RunnerController* run = Run()) run->runnerUiController->HideGoldRewardTip();
}

void CharacterAnimationEvents::GiveBackCamera() {
  RunnerController* run = Run();
  // Passing this check also proves that the camera exists, because Run finds the run through it.
  // That is why the next line uses the camera without a test of its own.
  if (!run) return;
  Main::Instance().cameraFollowPlayer->SetNormalCameraAfterBlend(0);
  run->bossFightController->resumeRun();
  // Swipes are allowed last, after the normal camera and the run are back, so that none is taken
  // in while the fight's view still holds.
  run->runnerInputController->CanReciveSwipe = true;
}

// --- times and variants of clips ---

void CharacterAnimationEvents::SetAnimationTime(float min, float max, bool round) {
  const float time = StaticRandom::NextFloat(min, max);
  // Rounding gives a whole number, and halves go to the even neighbour: 2.5 becomes 2 and 3.5
  // becomes 4. Without it the drawn time is used as it is.
  mainCharacterAnimationController->SetAnimationTime(round ? float(engine::RoundHalfEven(double(time))) : time);
}

// Despite its name, maximum is the number of variants and not the highest index. With a minimum of
// 2 and a maximum of 3, a draw of 7 gives 2 + 7 % 3 = 3, and the possible results are 2, 3 and 4.
// At zero or below the loop is skipped, which avoids a division by zero and leaves the minimum.
void CharacterAnimationEvents::SetRandomAnimationIndex(int minimum, int maximum) {
  constexpr int kMostDraws = 10;
  int index = minimum;
  // A repeat of the last index is drawn again, but ten times at the utmost. With a single variant
  // each draw is the same, and without the limit the loop would not end.
  for (int draws = 0; maximum > 0 && draws < kMostDraws; ++draws) {
    index = minimum + StaticRandom::Next() % maximum;
    if (index != LastAnimationIndex) break;
  }
  ChooseAnimationIndex(index);
}

// Goes back and forth between 0 and 1. After a higher index, such as 3, it returns to 0 first.
void CharacterAnimationEvents::SwitchAnimationIndex() { ChooseAnimationIndex(LastAnimationIndex <= 0 ? 1 : 0); }

// The limits are cumulative and tested from the highest index down, so p3 <= p2 <= p1 must hold
// for each index to get a share. With p1 = 0.9, p2 = 0.5 and p3 = 0.2, a draw of 0.3 is not below
// 0.2 but below 0.5, and gives index 2. Index 0 takes what the others leave, from 0.9 upwards.
void CharacterAnimationEvents::SetAnimationIndexWithProbability(float, float p1, float p2, float p3) {
  const float drawn = StaticRandom::NextFloat();
  // This goes past ChooseAnimationIndex, so LastAnimationIndex keeps the earlier choice.
  mainCharacterAnimationController->SetAnimationIndex(drawn < p3 ? 3 : drawn < p2 ? 2 : drawn < p1 ? 1 : 0);
}

// The index is remembered and set together, since the next random draw or switch goes by the
// remembered one.
void CharacterAnimationEvents::ChooseAnimationIndex(int index) {
  LastAnimationIndex = index;
  mainCharacterAnimationController->SetAnimationIndex(index);
}

// Neither this nor the next method touches LastAnimationIndex, so the variant stays as chosen.
void CharacterAnimationEvents::InverseNormalizedTime() { mainCharacterAnimationController->InverseNormalizedTime(); }
void CharacterAnimationEvents::ContinueNormalizedTime() { mainCharacterAnimationController->ContinueNormalizedTime(); }

}  // namespace game
