#pragma once
#include "engine/objects/delegate.h"
#include "runner/character/lock.h"

namespace game {

class CharacterAnimationEvents;
class CharacterPathKinematics;
class MainCharacterAnimationController;
struct QteCallbacks;
enum class CharacterAction : int;
enum class FightAction : int;

// Where the hero's motion meets his superpower, his weapons and the blows of his fights: their clips, what they do to
// his pace, and how long they hold him. His kinematics own it.
class HeroPowers : public engine::Object {
 public:
  explicit HeroPowers(CharacterPathKinematics& hero) : hero_(hero) {}
  void Listen(CharacterAnimationEvents& events, bool on);
  void Reset();

  void StartSuperPower();
  void ResetSuperpower();
  void EnableDoubleSpeed(bool on) { doubleSpeed_ = on; }
  bool KeepsHeight() const { return inSuperpower_; }
  float SpeedFactor() const { return gathers_ ? 0.1f : doubleSpeed_ ? 2.0f : 1.0f; }

  void SetKunaiAbility(bool on);
  void SetKunaiSpecialAbility(bool on);
  bool Throws() const { return throws_; }
  void StartSwordAbility();
  void ResetSwordAbility();
  void StartFireBallAbility();
  void OnFireBallStart();
  void ResetFireBallAbility();
  void FeverAttack(bool left);
  void SetFightAction(FightAction action, bool force);
  void StartLandingAfterQTE(float clipLength, float blendDuration);
  void StartPortalIntro();
  void SetQteActions(const QteCallbacks& callbacks);
  void ClearQteActions();
  void SetBossDefaultEndAction(const engine::Delegate<void()>& callback);

 private:
  // --- moments of his clips ---
  void OnSuperpowerIntroEnd();
  void OnSuperpowerBurst();
  void OnSuperPowerTunnel();
  void OnSuperpowerBlast();
  void OnSuperpowerEnd();
  void OnFireBallEnd();
  void OnSmackEnd();
  template <int Index>
  void OnTackleAction();
  template <int Index>
  void OnAttackFeverAction();

  MainCharacterAnimationController& Animation() const;
  void Play(CharacterAction action) const;

  CharacterPathKinematics& hero_;
  bool inSuperpower_ = false;
  bool gathers_ = false, doubleSpeed_ = false;  // he gathers strength, then he rushes
  bool throws_ = false;                         // kunais
  Lock stands_, noSwipes_;                      // while he strikes with the sword; in the superpower
};

}  // namespace game
