#pragma once
#include "animation/modifiers/animation_modifier.h"
#include "engine/geometry/curve.h"

namespace game {

ENUM(IKAxis, X, Y, Z, None)
ENUM(IKType, Aim, Reach)

// Bends joints after the animation so that an end point, the effector, gets to a target. Unused in this edition.
class IKBase : public AnimationModifier {
 public:
  void Describe(engine::Fields&) override;
  virtual void ResetIK() {}

  engine::Ref<engine::SceneObject> TransformTarget;
  engine::Event<IKBase*> OnPreUpdateEvent, OnPostUpdateEvent;
  // Is told the effector's position, and may move that of the target.
  engine::Event<IKBase*, engine::Vec3, engine::Vec3&> OnPreUpdateTargetPositionEvent;
};

// Unused in this edition.
struct IKTransform {
  engine::Ref<engine::SceneObject> Transform;
  engine::Vec2 Limit{-360, 360};                   // degrees of one correction
  engine::Ref<engine::SceneObject> TransformAxis;  // gives the axis; without it the joint does
  IKAxis Axis = IKAxis::None;                      // a hinge bends about it alone
  float AngleScale = 1;
  engine::Curve AngleCurve = engine::Curve::Linear(0, 0, 1, 1);  // reshapes the angle within its limits
  float Angle = 0;                                               // the last one worked out
  DESCRIBE(Transform, Limit, TransformAxis, Axis, AngleScale, AngleCurve)

  engine::Vec3 GetAxisVector() const;  // in the world; zero for None
};

// Turns two joints, such as arm and forearm, on top of their animated pose. Disabled, or without a target, it blends
// back to the animation. Unused in this edition.
class IK3Point : public IKBase {
 public:
  void Describe(engine::Fields&) override;
  void UpdateModifier() override;
  void ResetIK() override { LocalRotationA = LocalRotationB = engine::kNoRotation; }

  IKTransform TransformA, TransformB, TransformEffector;  // A and B may be the same node
  IKType Type = IKType::Reach;                            // Aim points the effector's axis at the target
  bool SpeedInDegrees = true;                             // a second; else the speeds are shares of what is left
  float BlendInSpeed = 10, BlendOutSpeed = 10;
  float RotationSmoothingThreshold = 10;  // degrees; nearer than this, the curve slows it down
  engine::Curve RotationSmoothingCurve = engine::Curve::Linear(0, 0, 1, 1);

  bool LimitReachedA = false, LimitReachedB = false;                                        // in this frame
  engine::Quat LocalRotationA = engine::kNoRotation, LocalRotationB = engine::kNoRotation;  // the corrections

 private:
  void Solve();
  void RotateToMatchPoint(IKTransform& joint, engine::Vec3 from, engine::Vec3 to, engine::Quat& correction,
                          bool& limitReached) const;
  void BlendOut(engine::SceneObject& joint, engine::Quat& correction) const;
  bool HasTwoJoints() const { return TransformA.Transform != TransformB.Transform; }
};

struct IKJoint {
  engine::Ref<engine::SceneObject> Transform;
  IKAxis UpAxis = IKAxis::X;
  float SwingLimit = 0, TwistLimit = 0;  // degrees that this axis may lean, and that the joint may turn about it
  float RotateSpeed = 360;               // degrees a second
  bool LockX = false, LockY = false, LockZ = false;  // axes of its parent
  engine::Vec3 RotationLimitOffset{0};               // turns the frame in which the limits are measured
  DESCRIBE(Transform, UpAxis, SwingLimit, TwistLimit, RotateSpeed, LockX, LockY, LockZ, RotationLimitOffset)

  engine::Quat ApplyRotationLimits(engine::Quat rotation) const;

  engine::Vec3 LocalPosition{0};                         // at rest
  engine::Quat BaseLocalRotation = engine::kNoRotation;  // at rest
  engine::Quat LocalRotation = engine::kNoRotation;      // as solved
  engine::Quat DeltaRotation = engine::kNoRotation;      // how far from rest it has come
  engine::Vec3 Position{0};                              // in the world
  engine::Quat Rotation = engine::kNoRotation;
};

// Solves a chain of any number of joints by turning each of them in turn, about one axis at a time. Unused in this
// edition.
class IKChain : public IKBase {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void UpdateModifier() override;

  std::vector<IKJoint> Joints;  // from the root to the tip
  int IterationCount = 10;      // passes in each direction
  bool Reset = true;            // every frame starts from rest, and the joints follow the solution at their speeds
  bool IterateForward = true, IterateBackward = true;
  engine::Ref<engine::SceneObject> TransformEffector;

 private:
  void Solve();
  void UpdateJoint(size_t index, engine::Vec3 target);
  void UpdateWorld(size_t start);
  void UpdateBlend();
  engine::Quat ParentRotation(size_t index) const;

  engine::Vec3 effectorLocalPosition_{0};  // in the last joint's space
  engine::Quat effectorLocalRotation_ = engine::kNoRotation;
  engine::Vec3 effectorPosition_{0};
  bool toldNoTarget_ = false;
};

}  // namespace game
