#pragma once
#include "audio/audio_event_object.h"
#include "engine/geometry/curve.h"
#include "engine/objects/component.h"
#include "runner/character/character_animation_events.h"
#include "runner/character/enums.h"

namespace engine {
class ClipAnimation;
class SkinnedMeshRenderer;
}  // namespace engine

namespace game {

class RunnerGadgetsController;

// Chooses the clips that the hero's figure plays, and tells each action's events after authored times. His clips go by
// the run's clock, so they stand while it is paused. The tables are in main_character_animation_tables.cpp.
class MainCharacterAnimationController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartRun(bool withIntro);
  void SetAnimationAction(CharacterAction action);
  void SetAnimationHitAction(HitAction action);
  void SetFightAction(FightAction action) { SetFightActionWithoutFight(action); }
  void SetFightActionWithoutFight(FightAction action);
  void OnFeverSprint(FeverAttackType type);
  void StartSideRun(int side);  // 1: on the left wall, 2: right
  void EndSideRun();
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
  void SetJumpType(JumpType type);
  void SetAnimationInFever(bool) {}
  void SetAnimationInSprint(bool) {}
  void SetAnimationInSuperpower(bool on) { EndAction(CharacterAction::Superpower, on); }
  void SetAnimationInKuaniAbility(bool) {}
  void SetAnimationInKuaniSpecialAbility(bool) {}
  void SetAnimationInSwordAbility(bool on) { EndAction(CharacterAction::SwordAbility, on); }
  void SetAnimationInFireBallAbility(bool on) { EndAction(CharacterAction::FireBallAbility, on); }
  void SetAnimationInSaveMe(bool) {}
  void SetAnimationInTransition(bool on) {
    EndAction(CharacterAction::RooftopIn, on);
    EndAction(CharacterAction::RooftopOut, on);
  }
  void SetAnimationInSnowball(bool) {}
  void SetAnimationInKiting(bool) {}
  void SetAnimationOnRope(bool) {}
  void SetIsSpecialEventEnding(bool) {}
  void SetAnimationWobble(bool wobble) { wobble_ = wobble; }
  void OnHitFront(float seconds);  // he is protected so long
  void SetShadowHeight(float worldHeight);
  void OnUpdate(float deltaTime, float speed, bool inAir);  // each frame of a run

  CharacterAnimationEvents events;
  engine::Ref<RunnerGadgetsController> runnerGadgetsController;  // during a run: his rider's clips

 private:
  using Told = engine::Event<> CharacterAnimationEvents::*;
  template <class Action>
  struct Moment {
    Action action;
    float time;  // seconds after its start
    Told event;
    bool owed = false;  // the game waits for it: told at once when another action cuts this one short
  };
  template <class Action>
  struct Pose {
    Action action;
    float until;  // seconds after its start
    const char* clip;
  };
  struct View {  // where the camera of his special motions stands, from the ground below him
    CharacterAction action = CharacterAction::None;
    engine::Vec3 place{0};
    float down = 0, fieldOfView = 0;  // degrees
  };
  static const std::vector<Moment<CharacterAction>> kMoments;
  static const std::vector<Moment<FightAction>> kFightMoments;
  static const std::vector<Pose<CharacterAction>> kPoses;
  static const std::vector<Pose<FightAction>> kFightPoses;
  static const std::vector<View> kViews;  // the first is that of plain running
  template <class Action>
  void Tell(const std::vector<Moment<Action>>& moments, const Action& playing, float from, float to);
  void TellCrash(float from, float to);
  void EndAction(CharacterAction action, bool goesOn);
  bool Crashes() const;
  const char* ChooseClip(float deltaTime, float speed, bool inAir);
  void Show(const std::string& clip);
  void AdvanceClips(float deltaTime, float speed);
  void PlaceFigure(float deltaTime);
  void PlaceCamera(float deltaTime);
  void Flash(float strength);

  AudioEventObject LaneSound, JumpSound, LandSound, DuckSound, CrashSound;
  engine::Ref<engine::SceneObject> Figure, Shadow, Camera, CameraAngle;
  engine::Ref<engine::SkinnedMeshRenderer> Look;
  engine::Ref<engine::ClipAnimation> Clips;
  engine::Curve ClimbHeight, DropHeight;  // how far his leaps onto rooftops and down take him, by their seconds
  CharacterAction action_ = CharacterAction::None;
  HitAction hitAction_ = HitAction::None;
  FightAction fight_ = FightAction::None;
  float time_ = 0, fightTime_ = 0;  // in the action, in the fight's
  float asmSpeed_ = 1;
  std::string shown_;             // the clip of the whole body
  float airTime_ = 0;             // seconds since he left the ground
  float landTime_ = 0;            // seconds left of his landing
  float x_ = 0;                   // where the figure is seen
  float height_ = 0;              // how far above his position
  float lean_ = 0, leansTo_ = 0;  // degrees, along walls
  float hitTime_ = 0, flashTime_ = 0;
  bool wobble_ = false, chargeBroken_ = false;
  JumpType jump_ = JumpType::Normal;
  View view_;
  float viewHeight_ = 0;  // follows the figure's
};

}  // namespace game
