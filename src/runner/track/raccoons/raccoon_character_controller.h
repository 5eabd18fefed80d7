#pragma once
#include "engine/drawing/shader_values.h"
#include "engine/geometry/curve.h"
#include "engine/objects/component.h"
#include "runner/character/enums.h"
#include "runner/track/enums.h"

namespace engine {
class ClipAnimation;
class SkinnedMeshRenderer;
}  // namespace engine

namespace game {

struct LightElement;

// What a raccoon's clips tell whoever owns it.
struct RaccoonAnimationEvents {
  engine::Event<> OnAlertEnd, OnDefeatEnd, OnRaccoonDisappear, OnDespawn;
};

// A raccoon's figure: chooses its clips, throws it through the air when it is beaten, and tells its clips' events after
// authored times. It goes by the run's clock; its owner steps it.
class RaccoonCharacterController : public engine::Component {
 public:
  enum class AnimationState { Idle, Alert, Defeat, Recover, Running, ChangingLane, SpawnFromSky };

  void Describe(engine::Fields&) override;
  void Preload();                                         // then it takes no memory in a run
  void Init(game::RaccoonType type, float shadowHeight);  // a run places it
  void OnUpdate(float deltaTime);
  void OffsetWorld(engine::Vec3 offset) { struckAt_ += offset; }

  void SetAnimationState(AnimationState state);
  void PlayAlert() { SetAnimationState(AnimationState::Alert); }
  void PlayRecover();
  void PlayDefeat(bool knocksIntoScreen, int speed);  // after a moment, in one of several ways
  void PlayDefeatNoRandom();                          // at once; its owner moves it away
  void PlayChangeLane(bool right);
  void PlayHitEffect() { HitEffectTimer = 0; }
  void SpawnSuperpowerHitEffect(CharacterType character);
  void SetEnvironmentColors(const LightElement& light);

  RaccoonAnimationEvents AnimationEvents;
  game::RaccoonType RaccoonType = game::RaccoonType::Basic;
  engine::Ref<engine::SceneObject> RootJoint;      // what flies when it is hit
  engine::Ref<engine::SceneObject> AnimatedJoint;  // within that, what is seen
  engine::Ref<engine::SceneObject> ColliderJoint;  // carries the obstacle's colliders, if there is one

 private:
  struct Throw {
    float aside, height, ahead;  // units; ahead of the hero, who runs on
  };
  void DelayPlay();
  void Tell(float from, float to);
  void Fly();
  void StandAMoment();
  void SetFlashing(float strength, engine::Color color);

  engine::Ref<engine::ClipAnimation> Clips;
  std::vector<engine::Ref<engine::SkinnedMeshRenderer>> BodyRenderers;
  engine::Gradient HitEffectColor;  // of the flash, over its time
  engine::Curve HitEffectCurve = engine::Curve::Linear(0, 1, 1, 0);
  float HitEffectDuration = 0.1f;    // seconds
  float HitEffectTimer = 1;          // 0 to 1
  float HitEffectDelayTimer = 0.2f;  // from the blow to the flight, for a hero who runs at 12
  bool withCollision = false;        // it knows all the ways to fly

  AnimationState state_ = AnimationState::Idle;
  float time_ = 0;        // in that state
  float strikesIn_ = -1;  // seconds until a beaten one flies
  Throw throw_{};
  float speed_ = 0;
  float turn_ = 0, turnsTo_ = 0;  // degrees; 0 looks at the hero
  engine::Vec3 rest_{0};          // of the root joint
  engine::Vec3 struckAt_{0};
  engine::ValueBlock look_;
};

}  // namespace game
