/*
 * Simulates cloth as points tied by distance constraints and writes the result onto scene nodes.
 * Points remember their rest pose on start-up; the cloth then gathers and sorts them and builds
 * particles and links that refer to them by index. Every update resets or advances the clock,
 * copies the points into the particles, runs fixed-length steps, copies the free ones back and
 * writes the nodes. Fixed points go the other way: they take their position from their node and
 * serve as anchors.
 */
#include "animation/modifiers/cloth_animation_modifier.h"

#include "engine/geometry/physics.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/platform/log.h"

namespace game {

using engine::Quat;
using engine::Vec3;

CLASS(ClothPoint);
CLASS(ClothCollider);
CLASS(ClothAnimationModifier).Call("ResetCloth", &ClothAnimationModifier::ResetCloth);

// --- a point ---

void ClothPoint::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Damping", Damping)("Force", Force)("Gravity", Gravity)("MaxRestOffset", MaxRestOffset)("Fixed", Fixed);
  f("RootTransform", RootTransform)("RotationFixPoint", RotationFixPoint)("TargetTransform", TargetTransform);
  f("Constraints", Constraints);
}

void ClothPoint::StartUp() {
  const engine::SceneObject& node = Node();
  if (!RootTransform) RootTransform = node.Parent();
  // Must come before anything below reads Constraints[0] or follows a Point.
  std::erase_if(Constraints, [](const Constraint& constraint) { return !constraint.Point; });
  // The rest pose is kept in the root's space, so it moves along with the root.
  initialLocalPosition_ = RootTransform->PointToLocal(node.Position());
  initialLocalRotation_ = glm::inverse(RootTransform->Rotation()) * node.Rotation();
  // GetRotation reads the current local positions of three points, so they are set here, whatever
  // order the points start up in. The correction makes GetRotation() * fixRotation_ equal the
  // initial rotation while the cloth is at rest.
  if (!Fixed && CanFixRotation()) {
    for (ClothPoint* point : {this, Constraints[0].Point.Get(), SecondReference()})
      point->currentLocalPosition_ = RootTransform->PointToLocal(point->Node().Position());
    initialRotation_ = node.LocalRotation();
    fixRotation_ = glm::inverse(GetRotation()) * initialRotation_;
  }
  // Kept relative to this node, so that WriteNode can carry the target along.
  if (TargetTransform) {
    targetLocalPosition_ = node.PointToLocal(TargetTransform->Position());
    targetLocalRotation_ = glm::inverse(node.Rotation()) * TargetTransform->Rotation();
  }
  for (Constraint& constraint : Constraints)
    constraint.RestLength = glm::distance(node.Position(), constraint.Point->Node().Position());
  ResetPoint();
}

// An explicit RotationFixPoint goes before the second constraint. Without constraints there is no
// first reference either, so the answer is null.
ClothPoint* ClothPoint::SecondReference() const {
  if (Constraints.empty()) return nullptr;
  if (RotationFixPoint) return RotationFixPoint.Get();
  return Constraints.size() > 1 ? Constraints[1].Point.Get() : nullptr;
}

// Looks towards the first constraint's point, with up at right angles to both references. Call it
// only when there is a second reference, as it is dereferenced unchecked.
Quat ClothPoint::GetRotation() const {
  const Vec3 first = Constraints[0].Point->currentLocalPosition_ - currentLocalPosition_;
  const Vec3 second = SecondReference()->currentLocalPosition_ - currentLocalPosition_;
  return engine::LookRotation(engine::Normalized(first), engine::Normalized(glm::cross(first, second)));
}

Vec3 ClothPoint::RestPosition() const { return RootTransform->PointToWorld(initialLocalPosition_); }

// Moves only the node; ResetInitialPoint moves only the simulated point.
void ClothPoint::ResetTransform() {
  Node().SetPosition(RestPosition());
  Node().SetRotation(RootTransform->Rotation() * initialLocalRotation_);
}

void ClothPoint::ResetInitialPoint() {
  // Velocity is the difference between these two positions, so making them equal also brings the
  // point to rest.
  PreviousPosition = CurrentPosition = RestPosition();
  currentLocalPosition_ = initialLocalPosition_;
}

void ClothPoint::ResetPoint() {
  PreviousPosition = CurrentPosition = Node().Position();
  currentLocalPosition_ = initialLocalPosition_;
}

void ClothPoint::WriteNode(float blend, const engine::Bounds& bounds) {
  // A fixed point is never written; it picks up where its node is now, and CarryAlong later
  // measures how far the node has moved since.
  if (Fixed) return ResetPoint();
  engine::SceneObject& node = Node();
  // The bounds are in world space and limit the node only; the simulated position stays unclamped.
  node.SetPosition(glm::clamp(engine::Lerp(node.Position(), CurrentPosition, blend), bounds.Min(), bounds.Max()));
  if (CanFixRotation()) node.SetLocalRotation(engine::Slerp(initialRotation_, GetRotation() * fixRotation_, blend));
  if (!TargetTransform) return;
  TargetTransform->SetPosition(node.PointToWorld(targetLocalPosition_));
  TargetTransform->SetRotation(node.Rotation() * targetLocalRotation_);
}

// --- the cloth ---

void ClothAnimationModifier::Describe(engine::Fields& f) {
  AnimationModifier::Describe(f);
  f("FrameRate", FrameRate)("MaxSubFrameIterations", MaxSubFrameIterations);
  f("ColliderRootTransform", ColliderRootTransform)("Force", Force)("Teleport", Teleport)("MaxVelocity", MaxVelocity);
  f("Bounds", Bounds)("ResetBlendInTime", ResetBlendInTime)("ResetIterationCount", ResetIterationCount);
}

void ClothAnimationModifier::FirstFrame() {
  // The length of a step: a FrameRate of 50 gives 0.02 seconds. It must not be zero.
  frameTime_ = 1 / FrameRate;
  for (ClothPoint* point : Node().GetAllBelow<ClothPoint>(false)) points_.emplace_back(point);
  // Lowest first, with equal heights left in the order they were found. This order becomes that of
  // the links, and so of their corrections. It must not change after InitializeStructs, which
  // stores indices.
  std::ranges::stable_sort(points_, {}, [](auto& point) { return point->Node().LocalPosition().y; });
  if (ColliderRootTransform)
    for (ClothCollider* collider : ColliderRootTransform->GetAllBelow<ClothCollider>())
      colliders_.emplace_back(collider);
  ResetCloth();
  InitializeStructs();
}

void ClothAnimationModifier::InitializeStructs() {
  for (size_t i = 0; i < points_.size(); ++i) {
    const ClothPoint& point = *points_[i];
    particles_.push_back({{}, {}, {}, point.Damping, point.Force, point.Gravity, point.MaxRestOffset, point.Fixed});
    for (const ClothPoint::Constraint& constraint : point.Constraints) {
      // An index equal to the size means that the point wasn't found. Two points that name each
      // other get two links and are corrected twice in a step.
      const size_t other = size_t(std::ranges::find(points_, constraint.Point) - points_.begin());
      if (other < points_.size())
        links_.push_back({i, other, constraint.Stiffness, constraint.RestLength});
      else
        engine::LogWarning(point.Node().Path() + " is tied to a point of another cloth; that constraint is skipped.");
    }
  }
  balls_.resize(colliders_.size());
}

void ClothAnimationModifier::ResetCloth() {
  // The simulated points are put back only in the next update; until then just the nodes are at
  // rest.
  resetOnUpdate_ = true;
  for (auto& point : points_) point->ResetTransform();
}

void ClothAnimationModifier::UpdateModifier() {
  if (points_.empty()) return;
  const bool resets = std::exchange(resetOnUpdate_, false);
  if (resets) {
    for (auto& point : points_) {
      point->ResetInitialPoint();
      point->ResetTransform();
    }
    resetTime_ = ResetBlendInTime;
    // Makes exactly one step due, so that a reset without a ResetIterationCount still simulates if
    // steps are allowed.
    CurrentFrameTime = frameTime_;
  } else {
    CurrentFrameTime += engine::Time::Delta();
  }
  // Comes before the steps, and only when one is due, so that they start from the shifted
  // positions.
  if (Teleport > 0 && CurrentFrameTime >= frameTime_) CarryAlong();
  const int steps = resets && ResetIterationCount > 0 ? ResetIterationCount : TakeSteps();
  if (steps > 0) Simulate(steps);
  WriteNodes();
}

// The free points travel with the fixed ones and keep their velocity.
void ClothAnimationModifier::CarryAlong() {
  Vec3 moved(0);
  int fixed = 0;
  for (auto& point : points_) {
    if (!point->Fixed) continue;
    moved += point->Node().Position() - point->CurrentPosition;
    ++fixed;
  }
  // The average way of the fixed points, times Teleport: ways of 2 and 4 with a Teleport of 0.5
  // give 1.5. The max avoids a division by zero when no point is fixed.
  const Vec3 offset = moved * (Teleport / float(std::max(fixed, 1)));
  for (auto& point : points_) {
    if (point->Fixed) continue;
    point->PreviousPosition += offset;
    point->CurrentPosition += offset;
  }
}

// A frame that needs just the most steps allowed drops its fraction of a step; one that needs more keeps the rest.
int ClothAnimationModifier::TakeSteps() {
  int steps = 0;
  // With steps of 0.02 and at most 3 of them, 0.05 takes two and keeps 0.01, 0.07 takes three and
  // drops 0.01, and 0.09 takes three and keeps 0.03.
  for (; CurrentFrameTime >= frameTime_ && steps < MaxSubFrameIterations; ++steps) CurrentFrameTime -= frameTime_;
  if (steps == MaxSubFrameIterations && CurrentFrameTime < frameTime_) CurrentFrameTime = 0;
  return steps;
}

void ClothAnimationModifier::Simulate(int steps) {
  for (size_t i = 0; i < points_.size(); ++i) {
    particles_[i].previous = points_[i]->PreviousPosition;
    particles_[i].current = points_[i]->CurrentPosition;
    particles_[i].rest = points_[i]->RestPosition();
  }
  for (size_t i = 0; i < colliders_.size(); ++i)
    balls_[i] = {colliders_[i]->Node().LocalToWorld(), colliders_[i]->Node().WorldToLocal()};
  // Read from the x axis alone, so it holds for a node scaled evenly.
  const float scale = glm::length(Vec3(Node().LocalToWorld()[0]));

  // Links are satisfied one after another, each seeing the corrections before it. Confining comes
  // last, so that no link pulls a point back into a collider before the step ends.
  for (int step = 0; step < steps; ++step) {
    for (Particle& particle : particles_) Integrate(particle);
    for (const Link& link : links_) Satisfy(link, scale);
    for (Particle& particle : particles_) Confine(particle, scale);
  }

  for (size_t i = 0; i < points_.size(); ++i) {
    if (particles_[i].fixed) continue;
    ClothPoint& point = *points_[i];
    point.PreviousPosition = particles_[i].previous;
    point.CurrentPosition = particles_[i].current;
    // GetRotation works from these local positions, so they must follow each simulation.
    point.currentLocalPosition_ = point.RootTransform->PointToLocal(point.CurrentPosition);
  }
}

void ClothAnimationModifier::Integrate(Particle& particle) const {
  if (particle.fixed) return;
  // Damping is the share of the velocity that is kept: 1 keeps it all, 0 stops the point. The cap
  // below applies to the way of one step, and a MaxVelocity of 0 switches it off.
  Vec3 way = (particle.current - particle.previous) * particle.damping;
  if (MaxVelocity > 0) way = engine::MoveTowards(Vec3(0), way, frameTime_ * MaxVelocity);
  particle.previous = particle.current;
  particle.current += way + (Force * particle.force + engine::kGravity * particle.gravity) * (frameTime_ * frameTime_);
}

void ClothAnimationModifier::Satisfy(const Link& link, float scale) {
  Particle &a = particles_[link.a], &b = particles_[link.b];
  const Vec3 between = b.current - a.current;
  const float length = glm::length(between);
  // Points in the same place give no direction to push them in.
  if (length <= 0) return;
  // Each end takes half the error: a length of 3 with a rest of 2, at scale 1 and stiffness 1,
  // moves both by 0.5. Next to a fixed end only that half is made good in a step.
  const Vec3 correction = between / length * ((length - link.restLength * scale) * link.stiffness / 2);
  if (!a.fixed) a.current += correction;
  if (!b.fixed) b.current -= correction;
}

void ClothAnimationModifier::Confine(Particle& particle, float scale) const {
  if (particle.fixed) return;
  // A limit near zero means none, rather than holding the point at rest. Colliders come afterwards
  // and may push a point beyond it.
  if (particle.maxRestOffset > 0.00001f)
    particle.current = engine::MoveTowards(particle.rest, particle.current, particle.maxRestOffset * scale);
  for (const Ball& ball : balls_) {
    // In its own space a collider is a unit sphere, so its node's scale gives the size and may
    // stretch it. Dividing by the depth puts the point on the surface: at 0.5 its offset doubles.
    const Vec3 inside = engine::TransformPoint(ball.toLocal, particle.current);
    const float depth = glm::length(inside);
    // At the very centre there is no way out, and the point stays.
    if (depth > 0 && depth < 1) particle.current = engine::TransformPoint(ball.toWorld, inside / depth);
  }
}

void ClothAnimationModifier::WriteNodes() {
  float blend = 1;
  if (resetTime_ > 0) {
    // Squared for a soft start: with half the time left the blend is 0.25. The nodes return to
    // rest first, so that each frame blends from the rest pose and not from the last result.
    const float done = 1 - engine::Clamp01(resetTime_ / ResetBlendInTime);
    blend = done * done;
    resetTime_ = std::max(0.0f, resetTime_ - engine::Time::Delta());
    for (auto& point : points_) point->ResetTransform();
  }
  for (auto& point : points_) point->WriteNode(blend, Bounds);
}

}  // namespace game
