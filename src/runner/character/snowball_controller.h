#pragma once
#include "runner/character/add_ons/add_on_controller.h"

namespace engine {
class AnimationClip;
class ClipAnimation;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

class PlaceableObject;
class RunnerController;
enum class ClearType : int;

ENUM(SnowballState, NormalLoop, AboutToBreak, BreakLoop, Explode)

// The snowball that a hero rolls in. It gathers what it smashes, trembles before its end and bursts. His kinematics
// time it.
class SnowballController : public AddOnController {
 public:
  void Describe(engine::Fields&) override;
  using AddOnController::Init;
  void Init(sequencing::PloverSequence* chargeSequence);  // the hero's, played when it bursts
  void EnableSnowball(bool on);
  void StartSnowball(float duration, RunnerController& run);
  void OnUpdate(float deltaTime, float secondsLeft);
  void OnAboutToBreakEnd();  // the event at the end of that clip
  void SnowballExplode();
  void EndSnowball();

  SnowballState ActiveState = SnowballState::NormalLoop;
  std::vector<engine::Ref<engine::SceneObject>> Debris;

 private:
  void Enter(SnowballState state, engine::AnimationClip& clip);
  void OnObstacleHit(PlaceableObject& object, ClearType type);

  engine::Ref<engine::SceneObject> SnowballTransform;  // the ball that rolls
  engine::Vec3 RotationVector{0};                      // degrees for each unit that the hero runs
  engine::Ref<sequencing::PloverSequence> SnowballEffectsSequence, ChargeSequence;
  float ChargeDuration = 0;  // seconds before its end
  engine::Ref<engine::AnimationClip> NormalLoopClip, AboutToBreakClip, BreakLoopClip, ExplodeClip;
  engine::Ref<engine::ClipAnimation> Animation;
  engine::Ref<RunnerController> runnerController;
  bool ChargeActive = false;
  int ObstaclesHit = 0;
};

}  // namespace game
