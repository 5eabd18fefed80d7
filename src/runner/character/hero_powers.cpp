/*
 * Runs the hero's special moves as a dialogue with his clips. A start method sets flags, takes
 * locks and plays an action; the clip's events, connected by Listen, come back to the handlers
 * here, which take the move further or pass the moment on to the run; a reset method then clears
 * the flags and gives back the locks. Listen therefore has to come first: without it nothing would
 * end the gathering phase of the superpower, and SpeedFactor would stay at a tenth. The superpower
 * and the sword share one lock on swipes, so releasing it for one releases it for the other.
 */
#include "runner/character/hero_powers.h"

#include "engine/clips/state_player.h"
#include "engine/drawing/particle_system.h"
#include "engine/objects/scene_object.h"
#include "foundation/util/static_random.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"

namespace game {

using engine::Vec3;

void HeroPowers::Listen(CharacterAnimationEvents& events, bool on) {
  auto listen = [on](auto& event, auto* listener, auto handler) {
    // Removing first keeps a second call from adding the same handler twice, and makes a call with
    // on false simply disconnect.
    event.Remove(listener, handler);
    if (on) event.Add(listener, handler);
  };
  // The run's functions stand in its bases, which are no objects: an event needs them as the run's own.
  auto tellRun = [&]<class... A>(engine::Event<A...>& event,
                                 std::type_identity_t<void (RunnerController::*)(A...)> handler) {
    listen(event, hero_.runnerController.Get(), handler);
  };
  listen(events.OnSuperpowerIntroEnd, this, &HeroPowers::OnSuperpowerIntroEnd);
  listen(events.OnSuperpowerBurst, this, &HeroPowers::OnSuperpowerBurst);
  listen(events.OnSuperPowerTunnel, this, &HeroPowers::OnSuperPowerTunnel);
  tellRun(events.OnSuperpowerForwardEnd, &RunnerController::SuperpowerForwardEnd);
  listen(events.OnSuperpowerBlast, this, &HeroPowers::OnSuperpowerBlast);
  tellRun(events.OnSuperpowerTeleportIn, &RunnerController::SuperpowerTeleportIn);
  tellRun(events.OnSuperpowerTeleportOut, &RunnerController::SuperpowerTeleportOut);
  listen(events.OnSuperpowerEnd, this, &HeroPowers::OnSuperpowerEnd);
  tellRun(events.OnDonutFloorSmash, &RunnerController::TryDonutFloorSmash);
  tellRun(events.OnSwordEnd, &RunnerController::SwordAbilityEnd);
  listen(events.OnFireBallEnd, this, &HeroPowers::OnFireBallEnd);
  tellRun(events.OnDamageBossByEvent, &RunnerController::DamageBossByAnimEvent);
  tellRun(events.ResetBossScale, &RunnerController::ResetBossToInitScale);
  listen(events.SetEffectActiveAction, hero_.characterController.Get(), &FCCharacterController::SetEffectActive);
  listen(events.OnSmackEnd, this, &HeroPowers::OnSmackEnd);
  // The events count from 1 and the lists of effects from 0, so the third action plays the effect
  // at index 2.
  listen(events.OnTackleAction1, this, &HeroPowers::OnTackleAction<0>);
  listen(events.OnTackleAction2, this, &HeroPowers::OnTackleAction<1>);
  listen(events.OnTackleAction3, this, &HeroPowers::OnTackleAction<2>);
  listen(events.OnTackleAction4, this, &HeroPowers::OnTackleAction<3>);
  listen(events.OnTracleFeverAciton1, this, &HeroPowers::OnAttackFeverAction<0>);
  listen(events.OnTracleFeverAciton2, this, &HeroPowers::OnAttackFeverAction<1>);
  listen(events.OnTracleFeverAciton3, this, &HeroPowers::OnAttackFeverAction<2>);
  listen(events.OnTracleFeverAciton4, this, &HeroPowers::OnAttackFeverAction<3>);
  listen(events.OnTracleFeverAciton5, this, &HeroPowers::OnAttackFeverAction<4>);
  listen(events.OnTracleFeverAciton6, this, &HeroPowers::OnAttackFeverAction<5>);
}

void HeroPowers::Reset() {
  inSuperpower_ = gathers_ = false;
  // The flag doesn't tell which of the two kunai abilities is running, so both are switched off.
  if (throws_) {  // or he would go on with it beside his result
    SetKunaiAbility(false);
    SetKunaiSpecialAbility(false);
  }
  // Releasing a lock that isn't taken does nothing, so Reset may come at any time.
  stands_.Release();
  noSwipes_.Release();
}

MainCharacterAnimationController& HeroPowers::Animation() const { return *hero_.mainCharacterAnimationController; }
void HeroPowers::Play(CharacterAction action) const { Animation().SetAnimationAction(action); }

// --- the superpower ---

void HeroPowers::StartSuperPower() {
  // Gathering outranks double speed in SpeedFactor, so he moves at 0.1 of his pace until the intro
  // ends.
  inSuperpower_ = gathers_ = true;
  hero_.runnerController->runnerInputController->DisableWhile(noSwipes_);
  hero_.ResetWobble();
  Play(CharacterAction::Superpower);
  Animation().SetAnimationInSuperpower(true);
}

void HeroPowers::OnSuperpowerIntroEnd() {
  // With gathering over, the factor jumps from 0.1 to 2: a pace of 10 goes from 1 to 20.
  doubleSpeed_ = true;
  gathers_ = false;
  Camera().EnableSuperspeedTunnel(true, false);
  hero_.runnerController->SuperpowerIntroEnd();
}

void HeroPowers::OnSuperpowerBurst() {
  hero_.runnerController->FireBurst();
  // FindSafePosition changes the vector that it is given. It gets a copy one unit above him, and
  // what it leaves there becomes his position.
  Vec3 safe = hero_.WorldSpacePosition + Vec3(0, 1, 0);
  hero_.runnerController->FindSafePosition(safe);
  hero_.WorldSpacePosition = safe;
}

void HeroPowers::OnSuperPowerTunnel() { hero_.PositionCharacterOnLane(1); }

void HeroPowers::OnSuperpowerBlast() {
  hero_.runnerController->SuperpowerBlast();
  Camera().EnableSuperspeedTunnel(false, false);
}

void HeroPowers::OnSuperpowerEnd() {
  if (!hero_.runnerController->InSuperpower) return;  // the run ended it, and his clip follows
  hero_.runnerController->EndSuperpower();
  // Only above a rooftop is a new place looked for; on the ground he stays where he is.
  if (hero_.RooftopHeight > 0) hero_.runnerController->FindSafePosition(hero_.WorldSpacePosition);
}

// Clears all three flags, so SpeedFactor is 1 again whichever phase he was in, even if the intro
// never ended.
void HeroPowers::ResetSuperpower() {
  inSuperpower_ = gathers_ = doubleSpeed_ = false;
  noSwipes_.Release();
  Animation().SetAnimationInSuperpower(false);
}

// --- weapons ---

void HeroPowers::SetKunaiAbility(bool on) {
  // One flag serves both kunai abilities, so switching either off makes Throws() false. An action
  // is played only at the start; the end just clears the parameter.
  throws_ = on;
  if (on) Play(CharacterAction::KunaiAbility);
  Animation().SetAnimationInKuaniAbility(on);
}

void HeroPowers::SetKunaiSpecialAbility(bool on) {
  throws_ = on;
  if (on) Play(CharacterAction::KunaiSpecialAbility);
  Animation().SetAnimationInKuaniSpecialAbility(on);
}

// He stands on the middle lane until his clip ends.
void HeroPowers::StartSwordAbility() {
  hero_.inSpecialAttack = true;
  // Only sideways position and height are cleared here; z is left to ResetToStartPosition.
  hero_.WorldSpacePosition.x = hero_.WorldSpacePosition.y = 0;
  hero_.ResetToStartPosition();
  hero_.runnerController->bossFightController->CanMove = false;
  // A lock, so that other reasons for him to stand stay in force when ResetSwordAbility releases
  // this one.
  stands_.Take(hero_.CanMove);
  hero_.runnerController->runnerInputController->DisableWhile(noSwipes_);
  Camera().UseCustomCulling = false;
  Camera().SetAnimatedCameraMode(3000, 3000, {.clamped = false});
  hero_.characterController->ShowVortexball();
  Play(CharacterAction::SwordAbility);
  Animation().SetAnimationInSwordAbility(true);
}

// Gives back both locks and clears the clip's parameter. It doesn't touch the camera,
// inSpecialAttack or the boss's CanMove, which StartSwordAbility changed as well.
void HeroPowers::ResetSwordAbility() {
  stands_.Release();
  noSwipes_.Release();
  Animation().SetAnimationInSwordAbility(false);
}

void HeroPowers::StartFireBallAbility() {
  hero_.PositionCharacterOnLane(1);
  Play(CharacterAction::FireBallAbility);
  Animation().SetAnimationInFireBallAbility(true);
}

void HeroPowers::OnFireBallStart() {
  auto& effect = hero_.characterController->FireBallVfx;
  if (!effect) return;
  // The node is made active before the clip is asked to play on it.
  effect->Node().SetActive(true);
  effect->Play("Effect_Boos_huoqui_baodian");
}

void HeroPowers::OnFireBallEnd() {
  // The run hears of the end even if the hero has no effect to hide.
  hero_.runnerController->FireBallAbilityEnd();
  if (auto& effect = hero_.characterController->FireBallVfx) effect->Node().SetActive(false);
}

void HeroPowers::ResetFireBallAbility() { Animation().SetAnimationInFireBallAbility(false); }

// --- fights ---

void HeroPowers::FeverAttack(bool left) {
  using Type = FeverAttackType;
  // Both lists hold the same blows in the same order, mirrored. A draw of 1 gives PoleLeftToRight
  // for left and PoleRightToLeft otherwise. The number drawn from below has to match their length.
  static constexpr Type kLeft[] = {Type::CutLeftToRight, Type::PoleLeftToRight, Type::SlashLeftToRight};
  static constexpr Type kRight[] = {Type::CutRightToLeft, Type::PoleRightToLeft, Type::SlashRightToLeft};
  Animation().OnFeverSprint((left ? kLeft : kRight)[StaticRandom::Next(3)]);
}

void HeroPowers::SetFightAction(FightAction action, bool force) {
  // A snowball suppresses fight actions unless the caller forces them.
  if (!hero_.InSnowball() || force) Animation().SetFightAction(action);
}

void HeroPowers::StartLandingAfterQTE(float clipLength, float blendDuration) {
  // The blend takes up the end of the clip: a length of 2 with a blend of 0.5 gives 1.5 and 2.
  Camera().SetAnimatedCameraMode(clipLength - blendDuration, clipLength, {.lerpToNormalOnEnd = true, .clamped = true});
  Play(CharacterAction::LandingAfterQTE);
}

void HeroPowers::StartPortalIntro() { Play(CharacterAction::PortalIntro); }

// Replaces the whole set of callbacks, so those that the new set leaves empty are gone.
// ClearQteActions relies on this.
void HeroPowers::SetQteActions(const QteCallbacks& callbacks) { Animation().characterAnimationEvents->qte = callbacks; }

void HeroPowers::ClearQteActions() { SetQteActions({}); }

void HeroPowers::SetBossDefaultEndAction(const engine::Delegate<void()>& callback) {
  Animation().characterAnimationEvents->BossDismissCallBack = callback;
}

template <int Index>
void HeroPowers::OnTackleAction() {
  const auto& effects = hero_.characterController->AttackVfx;
  // Heroes may have fewer effects than there are events, or gaps among them; such an event does
  // nothing, not even to the camera.
  if (Index >= int(effects.size()) || !effects[Index]) return;
  Camera().SetAndTriggerAttackFX(Index == 1 ? 1 : 0);
  effects[Index]->SetActive(false);  // from its start
  effects[Index]->SetActive(true);
}

// Hides every attack effect, whichever blow showed it, since OnTackleAction leaves them active.
void HeroPowers::OnSmackEnd() {
  for (auto& effect : hero_.characterController->AttackVfx)
    if (effect) effect->SetActive(false);
}

template <int Index>
void HeroPowers::OnAttackFeverAction() {
  const auto& effects = hero_.characterController->FeverAttackFxs;
  if (Index >= int(effects.size())) return;
  // Each index holds a group of particle systems that start together. They are only played, not
  // switched on and off like the effects of a tackle.
  for (auto& particles : effects[Index])
    if (particles) particles->Play();
}

}  // namespace game
