// Where the hero's motion meets his superpower, his weapons, boss fights and the fever.
#include "engine/world.h"
#include "runner/character/character_path_kinematics.h"

namespace game {

// --- the superpower ---

void CharacterPathKinematics::StartSuperPower() {}
void CharacterPathKinematics::OnSuperpowerIntroEnd() {}
void CharacterPathKinematics::OnSuperpowerBurst() {}
void CharacterPathKinematics::OnSuperPowerTunnel() {}
void CharacterPathKinematics::OnSuperpowerForwardEnd() {}
void CharacterPathKinematics::OnSuperpowerBlast() {}
void CharacterPathKinematics::OnSuperpowerTeleportIn() {}
void CharacterPathKinematics::OnSuperpowerTeleportOut() {}
void CharacterPathKinematics::OnSuperpowerEnd() {}
void CharacterPathKinematics::ResetSuperpower() {}

// --- weapons ---

void CharacterPathKinematics::StartKunaiAbility() {}
void CharacterPathKinematics::ResetKunaiAbility() {}
void CharacterPathKinematics::StartKunaiSpecialAbility() {}
void CharacterPathKinematics::ResetKunaiSpecialAbility() {}
void CharacterPathKinematics::StartSwordAbility() {}
void CharacterPathKinematics::OnSwordEnd() {}
void CharacterPathKinematics::ResetSwordAbility() {}
void CharacterPathKinematics::StartFireBallAbility() {}
void CharacterPathKinematics::OnFireBallStart() {}
void CharacterPathKinematics::OnFireBallEnd() {}
void CharacterPathKinematics::ResetFireBallAbility() {}

// --- boss fights ---

void CharacterPathKinematics::RegisterQteAction(const QteCallbacks&) {}
void CharacterPathKinematics::UnRegisterQteAction() {}
void CharacterPathKinematics::RegisterBossDefaultEndAction(const engine::Delegate<void()>&) {}
void CharacterPathKinematics::UnRegisterBossDefaultEndAction() {}
void CharacterPathKinematics::DamageBossByEvent(float, const std::string&) {}
void CharacterPathKinematics::ResetBossScaleByEvent() {}
void CharacterPathKinematics::OnDonutFloorSmash(bool) {}
void CharacterPathKinematics::StartPortalIntro() {}

// --- fights, fever ---

void CharacterPathKinematics::SetFightAction(FightAction, bool) {}
void CharacterPathKinematics::AttackSprint(bool) {}
void CharacterPathKinematics::FeverAttack(bool) {}
void CharacterPathKinematics::TriggerFever() {}
void CharacterPathKinematics::OnTackleAction(int) {}
void CharacterPathKinematics::OnSmackEnd() {}
void CharacterPathKinematics::OnAttackFeverAction(int) {}

}  // namespace game
