// Where the hero's motion meets his superpower, his weapons, boss fights and the fever.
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
#include "shell/main.h"

namespace game {

using engine::Vec3;

// --- the superpower ---

void CharacterPathKinematics::StartSuperPower() {
  // Zero marks the superpower as begun; -1, set at its end and on reset, marks that there is none.
  SuperPowerTime = 0;
  InSuperPowerIntro = true;
  ResetWobble();
  Play(CharacterAction::Superpower);
  mainCharacterAnimationController->SetAnimationInSuperpower(true);
}

// The clip's intro hands over to the fast phase here: the two flags swap, and the camera's tunnel
// stays on until OnSuperpowerBlast turns it off.
void CharacterPathKinematics::OnSuperpowerIntroEnd() {
  IsSuperPowerDoubleSpeed = true;
  InSuperPowerIntro = false;
  Camera().EnableSuperspeedTunnel(true, false);
  runnerController->SuperpowerIntroEnd();
}

void CharacterPathKinematics::OnSuperpowerBurst() {
  runnerController->FireBurst();
  // The search begins one unit above him and works on a copy, so his own position changes just
  // once, when the result is assigned.
  Vec3 safe = WorldSpacePosition + Vec3(0, 1, 0);
  runnerController->FindSafePosition(safe);
  WorldSpacePosition = safe;
}

// Puts him in the middle lane for the tunnel and tells the animation controller so.
void CharacterPathKinematics::OnSuperPowerTunnel() { PositionCharacterOnLane(1); }
void CharacterPathKinematics::OnSuperpowerForwardEnd() { runnerController->SuperpowerForwardEnd(); }
void CharacterPathKinematics::OnSuperpowerTeleportIn() { runnerController->SuperpowerTeleportIn(); }
void CharacterPathKinematics::OnSuperpowerTeleportOut() { runnerController->SuperpowerTeleportOut(); }

void CharacterPathKinematics::OnSuperpowerBlast() {
  runnerController->SuperpowerBlast();
  Camera().EnableSuperspeedTunnel(false, false);
}

void CharacterPathKinematics::OnSuperpowerEnd() {
  if (!runnerController->InSuperpower) return;  // the run ended it, and his clip follows
  runnerController->EndSuperpower();
  // Above the road he may have nothing under him when the power ends, so the search adjusts his
  // position in place. At rooftop height 0 he stays where he is.
  if (RooftopHeight > 0) runnerController->FindSafePosition(WorldSpacePosition);
  SuperPowerTime = -1;
}

// Clears the timer, both phase flags and the animation flag together, so it works whether the
// intro or the fast phase was interrupted.
void CharacterPathKinematics::ResetSuperpower() {
  SuperPowerTime = -1;
  InSuperPowerIntro = IsSuperPowerDoubleSpeed = false;
  mainCharacterAnimationController->SetAnimationInSuperpower(false);
}

// --- weapons ---

void CharacterPathKinematics::StartKunaiAbility() {
  // Shared by the normal and the special ability, while the animation controller keeps a separate
  // flag for each. A start must therefore be paired with its own reset, or the other animation
  // flag stays set.
  AnimateKunaiAbility = true;
  Play(CharacterAction::KunaiAbility);
  mainCharacterAnimationController->SetAnimationInKuaniAbility(true);
}

void CharacterPathKinematics::ResetKunaiAbility() {
  mainCharacterAnimationController->SetAnimationInKuaniAbility(false);
  AnimateKunaiAbility = false;
}

void CharacterPathKinematics::StartKunaiSpecialAbility() {
  AnimateKunaiAbility = true;
  Play(CharacterAction::KunaiSpecialAbility);
  mainCharacterAnimationController->SetAnimationInKuaniSpecialAbility(true);
}

void CharacterPathKinematics::ResetKunaiSpecialAbility() {
  mainCharacterAnimationController->SetAnimationInKuaniSpecialAbility(false);
  AnimateKunaiAbility = false;
}

// He stands on the middle lane until his clip ends.
void CharacterPathKinematics::StartSwordAbility() {
  // Ends any jump first, because ResetJump does not touch WorldSpacePosition. The height is then
  // set to 0 before Reset below is given the position, so that he starts the attack on the road.
  ResetJump(true);
  WorldSpacePosition.y = 0;
  inSpecialAttack = true;
  PositionCharacterOnLane(1);
  Reset({0, WorldSpacePosition.y, WorldSpacePosition.z}, false, false);
  runnerController->bossFightController->CanMove = false;
  // This hold on CanMove and the one on the swipes below last until ResetSwordAbility releases
  // them. Ending the ability without that call would leave him standing and deaf to input.
  stands_.Take(CanMove);
  runnerController->runnerInputController->DisableWhile(swipes_);
  Camera().UseCustomCulling = false;
  Camera().SetAnimatedCameraMode(3000, 3000, false, false, false);
  characterController->ShowVortexball();
  Play(CharacterAction::SwordAbility);
  mainCharacterAnimationController->SetAnimationInSwordAbility(true);
}

void CharacterPathKinematics::OnSwordEnd() { runnerController->SwordAbilityEnd(); }

// Gives back movement and swipes as well as the animation flag, so it must run however the ability
// ends.
void CharacterPathKinematics::ResetSwordAbility() {
  stands_.Release();
  swipes_.Release();
  mainCharacterAnimationController->SetAnimationInSwordAbility(false);
}

void CharacterPathKinematics::StartFireBallAbility() {
  PositionCharacterOnLane(1);
  Play(CharacterAction::FireBallAbility);
  mainCharacterAnimationController->SetAnimationInFireBallAbility(true);
}

void CharacterPathKinematics::OnFireBallStart() {
  auto& effect = runnerController->characterController->FireBallVfx;
  // The effect is optional, and the ability goes on without it.
  if (!effect) return;
  // Activated before it plays, since OnFireBallEnd leaves the node inactive after each use.
  effect->Node().SetActive(true);
  effect->Play("Effect_Boos_huoqui_baodian");
}

void CharacterPathKinematics::OnFireBallEnd() {
  // Runs whether or not there is an effect, so the ability ends even for a hero without one.
  runnerController->FireBallAbilityEnd();
  if (auto& effect = runnerController->characterController->FireBallVfx) effect->Node().SetActive(false);
}

void CharacterPathKinematics::ResetFireBallAbility() {
  mainCharacterAnimationController->SetAnimationInFireBallAbility(false);
}

// --- boss fights ---

void CharacterPathKinematics::RegisterQteAction(const QteCallbacks& callbacks) {
  mainCharacterAnimationController->characterAnimationEvents->qte = callbacks;
}

void CharacterPathKinematics::UnRegisterQteAction() { RegisterQteAction({}); }

// A single slot too: the last callback registered wins, and unregistering clears it whoever set
// it.
void CharacterPathKinematics::RegisterBossDefaultEndAction(const engine::Delegate<void()>& callback) {
  mainCharacterAnimationController->characterAnimationEvents->BossDismissCallBack = callback;
}

void CharacterPathKinematics::UnRegisterBossDefaultEndAction() { RegisterBossDefaultEndAction({}); }

void CharacterPathKinematics::StartLandingAfterQTE(float clipLength, float blendDuration) {
  // The first time leaves room for the blend: a clip of 2 seconds with a blend of 0.3 gives 1.7
  // and 2.
  Camera().SetAnimatedCameraMode(clipLength - blendDuration, clipLength, true, true, true);
  Play(CharacterAction::LandingAfterQTE);
}

void CharacterPathKinematics::DamageBossByEvent(float value, const std::string& attack) {
  runnerController->DamageBossByAnimEvent(value, attack);
}

void CharacterPathKinematics::ResetBossScaleByEvent() { runnerController->ResetBossToInitScale(); }
void CharacterPathKinematics::OnDonutFloorSmash(bool last) { runnerController->TryDonutFloorSmash(last); }
void CharacterPathKinematics::StartPortalIntro() { Play(CharacterAction::PortalIntro); }

// --- fights, fever ---

void CharacterPathKinematics::SetFightAction(FightAction action, bool force) {
  // In the snowball a fight action is ignored unless the caller forces it, for instance to clear
  // one that is already set.
  if (!InSnowball() || force) mainCharacterAnimationController->SetFightAction(action);
}

// The comparison flips the side when the target is not ahead. In lane 0 with the target ahead it
// yields false and he cuts from right to left; in lanes 1 and 2 it yields true and he cuts from
// left to right.
void CharacterPathKinematics::AttackSprint(bool ahead) { FeverAttack((CurrentLane != 0) == ahead); }

void CharacterPathKinematics::FeverAttack(bool left) {
  using Type = FeverAttackType;
  static constexpr Type kLeft[] = {Type::CutLeftToRight, Type::PoleLeftToRight, Type::SlashLeftToRight};
  static constexpr Type kRight[] = {Type::CutRightToLeft, Type::PoleRightToLeft, Type::SlashRightToLeft};
  // Both tables list the same three styles in the same order, so the random index from 0 to 2
  // picks the style and the side picks the direction. A new style needs an entry in both, and a
  // larger limit here.
  mainCharacterAnimationController->OnFeverSprint((left ? kLeft : kRight)[StaticRandom::Next(3)]);
}

void CharacterPathKinematics::TriggerFever() {
  ResetJump(true);
  WorldSpacePosition.y = RooftopHeight = 0;
  PreviousWorldSpacePosition = WorldSpacePosition;
}

void CharacterPathKinematics::OnTackleAction(int index) {
  const auto& effects = runnerController->characterController->AttackVfx;
  // An index past the end or an empty slot is skipped before the camera is touched, so no camera
  // effect plays without its attack effect.
  if (index >= int(effects.size()) || !effects[size_t(index)]) return;
  // Index 1 has its own camera effect; the others share effect 0.
  Camera().SetAndTriggerAttackFX(index == 1 ? 1 : 0);
  effects[size_t(index)]->SetActive(false);  // from its start
  effects[size_t(index)]->SetActive(true);
}

void CharacterPathKinematics::OnSmackEnd() {
  // Turns off every attack effect and not just the last one, because the clip's end does not say
  // which index was started.
  for (auto& effect : runnerController->characterController->AttackVfx)
    if (effect) effect->SetActive(false);
}

void CharacterPathKinematics::OnAttackFeverAction(int index) {
  const auto& effects = runnerController->characterController->FeverAttackFxs;
  if (index >= int(effects.size())) return;
  // Here an index stands for a group of particle systems that start together, and gaps in the
  // group are passed over.
  for (auto& particles : effects[size_t(index)])
    if (particles) particles->Play();
}

}  // namespace game
