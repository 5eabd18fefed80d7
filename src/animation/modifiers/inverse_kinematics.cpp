#include "animation/modifiers/inverse_kinematics.h"

#include "animation/geometry.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/platform/log.h"

namespace game {

using engine::kNoRotation;
using engine::Normalized;
using engine::Quat;
using engine::SceneObject;
using engine::Vec3;

CLASS(IKBase);
CLASS(IK3Point);
CLASS(IKChain);

namespace {

constexpr float kAimShare = 0.95f;  // of the way to the target: where the aiming point lies on the effector's axis
constexpr float kReachMargin = 0.0001f;

Vec3 UnitVector(IKAxis axis) { return axis == IKAxis::None ? Vec3(0) : Geometry::Axis[int(axis)]; }
float Squared(Vec3 v) { return glm::dot(v, v); }
float DegreesOfCosine(float cosine) { return std::acos(std::clamp(cosine, -1.0f, 1.0f)) * engine::kRadiansToDegrees; }

// The direction of what is left of `v` without its part along a unit axis.
Vec3 Orthonormal(Vec3 v, Vec3 axis) { return Normalized(v - axis * glm::dot(v, axis)); }

float ApplyLimits(const IKTransform& joint, float angle, bool& limitReached) {
  const float scaled = angle * joint.AngleScale, limited = std::clamp(scaled, joint.Limit.x, joint.Limit.y);
  limitReached |= limited != scaled;
  const float half = (joint.Limit.y - joint.Limit.x) / 2, middle = joint.Limit.x + half;
  if (half <= 0) return middle;
  const float share = (limited - middle) / half;
  return middle + half * (share < 0 ? -joint.AngleCurve.Evaluate(-share) : joint.AngleCurve.Evaluate(share));
}

}  // namespace

void IKBase::Describe(engine::Fields& f) {
  AnimationModifier::Describe(f);
  f("TransformTarget", TransformTarget);
}

// --- two joints ---

Vec3 IKTransform::GetAxisVector() const {
  return (TransformAxis ? TransformAxis : Transform)->DirectionToWorld(UnitVector(Axis));
}

void IK3Point::Describe(engine::Fields& f) {
  IKBase::Describe(f);
  f("TransformA", TransformA)("TransformB", TransformB)("TransformEffector", TransformEffector)("Type", Type);
  f("SpeedInDegrees", SpeedInDegrees)("BlendInSpeed", BlendInSpeed)("BlendOutSpeed", BlendOutSpeed);
  f("RotationSmoothingThreshold", RotationSmoothingThreshold)("RotationSmoothingCurve", RotationSmoothingCurve);
}

void IK3Point::UpdateModifier() {
  LimitReachedA = LimitReachedB = false;
  OnPreUpdateEvent(this);
  if (Enabled() && TransformTarget) {
    Solve();
  } else {
    BlendOut(*TransformA.Transform, LocalRotationA);
    if (HasTwoJoints()) BlendOut(*TransformB.Transform, LocalRotationB);
  }
  OnPostUpdateEvent(this);
}

void IK3Point::Solve() {
  const SceneObject& first = *TransformA.Transform;
  Vec3 target = TransformTarget->Position(), effector = TransformEffector.Transform->Position();
  OnPreUpdateTargetPositionEvent(this, effector, target);
  if (Type == IKType::Aim)
    effector += TransformEffector.GetAxisVector() * (glm::distance(effector, target) * kAimShare);

  const Vec3 a = first.Position(), b = TransformB.Transform->Position();
  const float length = std::max(glm::distance(a, b) + glm::distance(b, effector) - kReachMargin, 0.0f);
  const Vec3 reach = engine::MoveTowards(a, target, length);
  const Vec3 carried = first.PointToLocal(effector);
  RotateToMatchPoint(TransformA, effector, reach, LocalRotationA, LimitReachedA);
  if (HasTwoJoints()) RotateToMatchPoint(TransformB, first.PointToWorld(carried), reach, LocalRotationB, LimitReachedB);
}

void IK3Point::RotateToMatchPoint(IKTransform& joint, Vec3 from, Vec3 to, Quat& correction, bool& limitReached) const {
  if (Squared(from - to) < 0.000001f) return;
  SceneObject& node = *joint.Transform;
  const Vec3 hinge = node.DirectionToLocal(joint.GetAxisVector());
  const Vec3 now = Orthonormal(node.DirectionToLocal(from - node.Position()), hinge);
  const Vec3 wanted = Orthonormal(node.DirectionToLocal(to - node.Position()), hinge);
  const Vec3 axis = Normalized(glm::cross(now, wanted));
  if (Squared(axis) < 0.001f) return;
  joint.Angle = ApplyLimits(joint, DegreesOfCosine(glm::dot(now, wanted)), limitReached);
  if (std::abs(joint.Angle) >= 359) return;

  const Quat solution = engine::AngleAxis(joint.Angle, axis);
  const float speed = BlendInSpeed * engine::Time::Delta();
  if (SpeedInDegrees) {
    const float left = DegreesOfCosine(glm::dot(correction, solution));
    const float smoothing = RotationSmoothingCurve.Evaluate(std::min(1.0f, left / RotationSmoothingThreshold));
    correction = engine::RotateTowards(correction, solution, smoothing * speed);
  } else {
    correction = engine::Slerp(correction, solution, speed);
  }
  node.SetLocalRotation(node.LocalRotation() * correction);
}

void IK3Point::BlendOut(SceneObject& joint, Quat& correction) const {
  const float speed = BlendOutSpeed * engine::Time::Delta();
  correction = SpeedInDegrees ? engine::RotateTowards(correction, kNoRotation, speed)
                              : engine::Slerp(correction, kNoRotation, speed);
  joint.SetLocalRotation(joint.LocalRotation() * correction);
}

// --- a chain ---

Quat IKJoint::ApplyRotationLimits(Quat rotation) const {
  const Quat frame = BaseLocalRotation * engine::EulerRotation(RotationLimitOffset);
  const Vec3 up = UnitVector(UpAxis), side(up.y, up.z, up.x);
  Quat turn = glm::inverse(frame) * rotation;

  const Quat swing = engine::RotateTowards(kNoRotation, engine::FromToRotation(up, turn * up), SwingLimit);
  turn = engine::FromToRotation(turn * up, swing * up) * turn;

  const Vec3 leaning = turn * up;
  const Quat untwisted = engine::FromToRotation(Orthonormal(turn * side, leaning), Orthonormal(side, leaning)) * turn;
  return glm::normalize(frame * (TwistLimit <= 0 ? untwisted : engine::RotateTowards(untwisted, turn, TwistLimit)));
}

void IKChain::Describe(engine::Fields& f) {
  IKBase::Describe(f);
  f("Joints", Joints)("IterationCount", IterationCount)("Reset", Reset)("IterateForward", IterateForward);
  f("IterateBackward", IterateBackward)("TransformEffector", TransformEffector);
}

void IKChain::StartUp() {
  for (IKJoint& joint : Joints) {
    joint.BaseLocalRotation = joint.LocalRotation = joint.Transform->LocalRotation();
    joint.LocalPosition = joint.Transform->LocalPosition();
  }
  if (Joints.empty() || !TransformEffector) return;
  const SceneObject& last = *Joints.back().Transform;
  effectorLocalPosition_ = last.PointToLocal(TransformEffector->Position());
  effectorLocalRotation_ = glm::inverse(last.Rotation()) * TransformEffector->Rotation();
}

void IKChain::UpdateModifier() {
  if (Joints.empty() || !TransformEffector) return;
  if (Enabled() && !TransformTarget) {
    if (!std::exchange(toldNoTarget_, true))
      engine::LogWarning(Node().Path() + " has no target; its chain is skipped.");
    return;
  }
  if (Reset)
    for (IKJoint& joint : Joints) joint.LocalRotation = joint.BaseLocalRotation;
  UpdateWorld(0);
  if (Enabled()) Solve();
  if (Reset) UpdateBlend();
  for (const IKJoint& joint : Joints) {
    joint.Transform->SetPosition(joint.Position);
    joint.Transform->SetRotation(joint.Rotation);
  }
  TransformEffector->SetPosition(effectorPosition_);
  TransformEffector->SetRotation(Joints.back().Rotation * effectorLocalRotation_);
}

void IKChain::Solve() {
  const Vec3 target = TransformTarget->Position();
  for (int pass = 0; IterateBackward && pass < IterationCount; ++pass)
    for (size_t i = Joints.size(); i-- > 0;) UpdateJoint(i, target);
  for (int pass = 0; IterateForward && pass < IterationCount; ++pass)
    for (size_t i = 0; i < Joints.size(); ++i) UpdateJoint(i, target);
}

// About each free axis, by the angle that brings the effector nearest to the target.
void IKChain::UpdateJoint(size_t index, Vec3 target) {
  IKJoint& joint = Joints[index];
  const bool locked[] = {joint.LockX, joint.LockY, joint.LockZ};
  for (int axis = 0; axis < 3; ++axis) {
    if (locked[axis]) continue;
    const Vec3 hinge = ParentRotation(index) * Geometry::Axis[axis];
    const Vec3 arm = effectorPosition_ - joint.Position, wanted = Normalized(target - joint.Position);
    const Vec3 across = glm::cross(hinge, Normalized(arm));
    const float y = glm::dot(wanted, across), x = -glm::dot(wanted, glm::cross(hinge, across));
    if (x * x + y * y < 0.0000001f) continue;
    const float degrees = std::atan2(y, x) * engine::kRadiansToDegrees;
    const Vec3 moved = joint.Position + engine::AngleAxis(degrees, hinge) * arm;
    if (Squared(target - moved) >= Squared(target - effectorPosition_)) continue;
    joint.LocalRotation =
        joint.ApplyRotationLimits(engine::AngleAxis(degrees, Geometry::Axis[axis]) * joint.LocalRotation);
    UpdateWorld(index);
  }
}

Quat IKChain::ParentRotation(size_t index) const {
  if (index > 0) return Joints[index - 1].Rotation;
  const SceneObject* parent = Joints[0].Transform->Parent();
  return parent ? parent->Rotation() : kNoRotation;
}

void IKChain::UpdateWorld(size_t start) {
  const SceneObject* parent = Joints[0].Transform->Parent();
  const Vec3 origin = parent ? parent->Position() : Vec3(0);
  for (size_t i = start; i < Joints.size(); ++i) {
    const Quat above = ParentRotation(i);
    Joints[i].Position = (i > 0 ? Joints[i - 1].Position : origin) + above * Joints[i].LocalPosition;
    Joints[i].Rotation = above * Joints[i].LocalRotation;
  }
  effectorPosition_ = Joints.back().Position + Joints.back().Rotation * effectorLocalPosition_;
}

// A disabled chain isn't solved, so its joints make their way back to rest.
void IKChain::UpdateBlend() {
  for (IKJoint& joint : Joints) {
    const Quat solved = glm::inverse(joint.BaseLocalRotation) * joint.LocalRotation;
    joint.DeltaRotation = engine::RotateTowards(joint.DeltaRotation, solved, joint.RotateSpeed * engine::Time::Delta());
    joint.LocalRotation = joint.BaseLocalRotation * joint.DeltaRotation;
  }
  UpdateWorld(0);
}

}  // namespace game
