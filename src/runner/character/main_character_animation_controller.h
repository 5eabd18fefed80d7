#pragma once
#include "audio/audio_event_object.h"
#include "engine/component.h"
#include "runner/character/character_animation_events.h"
#include "runner/character/enums.h"

namespace game {

// Moves the hero's figure: he runs, leans into the next lane, tucks up his legs, slides, tumbles. The poses are
// computed; each action tells its events after authored times, as its clip would.
class MainCharacterAnimationController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartRun(bool withIntro);
  void SetAnimationAction(CharacterAction action);
  void SetAnimationWobble(bool wobble) { wobble_ = wobble; }
  void OnHitFront(float seconds) { hitTime_ = seconds; }  // he is protected so long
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
  void Pose(float deltaTime, float speed, bool inAir);
  void Turn(engine::Ref<engine::SceneObject>& bone, engine::Vec3 degrees, float share);

  AudioEventObject LaneSound, JumpSound, DuckSound, CrashSound;
  engine::Ref<engine::SceneObject> Figure, Shadow;
  engine::Ref<engine::SceneObject> Body, Head, ArmL, ArmR, LegL, LegR, Tail, Scarf;  // bones
  CharacterAction action_ = CharacterAction::None;
  float time_ = 0;                                       // in the action
  float stride_ = 0;                                     // in steps
  float side_ = 0, sideTime_ = 0;                        // the last change of lane
  float lean_ = 0, squash_ = 0, tuck_ = 0, tumble_ = 0;  // how much of each pose
  float x_ = 0;                                          // where the figure is seen
  float hitTime_ = 0;
  bool wobble_ = false;
};

}  // namespace game
