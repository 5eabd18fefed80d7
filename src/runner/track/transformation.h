#pragma once
// Authored movements of track objects that go by a curve: one change of a node, and a list of them over a time. Their
// owners step them with the run's clock.
#include "engine/geometry/curve.h"
#include "engine/objects/object.h"

namespace engine {
class AnimationClip;
class SceneObject;
}  // namespace engine

namespace game {

ENUM(TransformationType, Position, Rotation, Scale, Animated)  // Animated: the node's children play a clip
ENUM(LoopType, None, Loop, PingPong)

// From one offset, or Euler angles, to another one.
struct Transformation {
  void Describe(engine::Fields&);
  engine::Vec3 MoveOrScale(float t) const;  // t: 0 to 1, through the curve
  engine::Quat Rotate(float t) const;

  TransformationType transformationType = TransformationType::Position;
  engine::Vec3 TransformationStart{0}, TransformationEnd{0};
  float TransformationStartTime = 0;                     // seconds into the group's motion
  float TransformationEndTime = 0;                       // 0: at the end of that motion
  engine::Ref<engine::AnimationClip> DaulAnimationClip;  // played at a reset
  engine::Ref<engine::AnimationClip> AnimationClip;      // played when its turn comes
  engine::Curve TransformationCurve;
};

// Transformations of one node, counted from the pose that it had when they began.
struct TransformTransformation {
  void Describe(engine::Fields&);
  void SetStartValues();
  void UpdateTransform(float deltaTime, bool reset);
  void Reset();  // back to the first pose
  bool IsFinished() const { return Finished; }

  engine::Ref<engine::SceneObject> Transform;
  game::LoopType LoopType = game::LoopType::None;
  float Duration = 1;  // seconds
  std::vector<Transformation> Transformations;

 private:
  engine::Vec3 StartPosition{0}, StartScale{1};
  engine::Quat StartRotation = engine::kNoRotation;
  float ElapsedTime = 0, Direction = 1;
  bool Finished = false;
};

}  // namespace game
