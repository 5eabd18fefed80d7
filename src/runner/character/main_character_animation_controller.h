#pragma once
#include "audio/audio_event_object.h"
#include "engine/component.h"
#include "runner/character/character_animation_events.h"
#include "runner/character/enums.h"

namespace engine {
class ClipAnimation;
class SkinnedMeshRenderer;
}  // namespace engine

namespace game {

// Chooses the clips that the hero's figure plays, and tells each action's events after authored times. His clips go by
// the run's clock, so they stand while it is paused.
class MainCharacterAnimationController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartRun(bool withIntro);
  void SetAnimationAction(CharacterAction action);
  void SetAnimationHitAction(HitAction action);
  void SetFightAction(FightAction) {}
  void SetFightActionWithoutFight(FightAction) {}
  void OnFeverSprint(FeverAttackType) { SetAnimationAction(CharacterAction::FeverSprint); }
  void StartSideRun(int /*side*/) { SetAnimationAction(CharacterAction::SideRun); }  // 1: on the left wall, 2: right
  void EndSideRun() {}
  void SetKiting(bool on) { SetAnimationAction(on ? CharacterAction::StartKiting : CharacterAction::EndKiting); }
  void TransitionToFever() { SetAnimationAction(CharacterAction::StartFever); }
  static int GetRightCharacterIndex(CharacterType type) {  // colours of effects go by it
    return type > CharacterType::None && type < CharacterType::Invalid ? int(type) - 1 : -1;
  }
  void EndRun() {}
  void SetASMSpeed(float speed) { asmSpeed_ = speed; }  // of all his clips; 1 is normal

  // --- what the transitions between his clips ask ---
  void SetAnimationInAir(bool) {}
  void SetLaneIndex(int) {}
  void SetRunNormalTypeIndex(int) {}
  void SetJumpType(JumpType) {}
  void SetAnimationInFever(bool) {}
  void SetAnimationInSprint(bool) {}
  void SetAnimationInSuperpower(bool) {}
  void SetAnimationInKuaniAbility(bool) {}
  void SetAnimationInKuaniSpecialAbility(bool) {}
  void SetAnimationInSwordAbility(bool) {}
  void SetAnimationInFireBallAbility(bool) {}
  void SetAnimationInSaveMe(bool) {}
  void SetAnimationInTransition(bool) {}
  void SetAnimationInSnowball(bool) {}
  void SetAnimationInKiting(bool) {}
  void SetAnimationOnRope(bool) {}
  void SetIsSpecialEventEnding(bool) {}
  void SetAnimationWobble(bool wobble) { wobble_ = wobble; }
  void OnHitFront(float seconds);  // he is protected so long
  void SetShadowHeight(float worldHeight);
  void OnUpdate(float deltaTime, float speed, bool inAir);  // each frame of a run

  CharacterAnimationEvents events;

 private:
  struct Moment {
    CharacterAction action;
    float time;
    engine::Event<> CharacterAnimationEvents::*event;
  };
  static const Moment kMoments[];
  void TellMoments(float from, float to);
  bool Crashes() const;
  void ChooseClip(float deltaTime, float speed, bool inAir);
  void Show(const std::string& clip, float fade);
  void AdvanceClips(float deltaTime, float speed);
  void PlaceFigure(float deltaTime);
  void Flash(float strength);

  AudioEventObject LaneSound, JumpSound, DuckSound, CrashSound;
  engine::Ref<engine::SceneObject> Figure, Shadow;
  engine::Ref<engine::SkinnedMeshRenderer> Look;
  engine::Ref<engine::ClipAnimation> Clips;
  CharacterAction action_ = CharacterAction::None;
  HitAction hitAction_ = HitAction::None;
  float time_ = 0;  // in the action
  float asmSpeed_ = 1;
  std::string shown_;                 // the clip of the whole body
  float airTime_ = 0, landTime_ = 0;  // since he left the ground; left of his landing
  float x_ = 0;                       // where the figure is seen
  float hitTime_ = 0, flashTime_ = 0;
  bool wobble_ = false;
};

}  // namespace game
