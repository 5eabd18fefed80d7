#pragma once
#include "animation/modifiers/animation_modifier.h"

namespace game {

// A node of a cloth. A fixed one follows the animation; a free one swings, tied to others by its constraints. Unused in
// this edition.
class ClothPoint : public engine::Component {
 public:
  struct Constraint {
    engine::Ref<ClothPoint> Point;
    float Stiffness = 1;
    float RestLength = 0;  // measured when the point wakes
    DESCRIBE(Point, Stiffness)
  };

  void Describe(engine::Fields&) override;
  void StartUp() override;

  void ResetTransform();     // its node goes back to where it was at first
  void ResetInitialPoint();  // the simulation goes on from there, at rest
  void ResetPoint();         // the simulation goes on from where its node is, at rest
  bool CanFixRotation() const { return SecondReference() != nullptr; }

  float Damping = 1;        // the share of its velocity that it keeps in a step
  float Force = 1;          // times the cloth's
  float Gravity = 1;        // times the world's
  float MaxRestOffset = 0;  // how far it may leave its animated place; 0: any distance
  bool Fixed = false;
  engine::Ref<engine::SceneObject> RootTransform;    // in whose space its first pose is kept; its parent without one
  engine::Ref<ClothPoint> RotationFixPoint;          // turns it, together with the first constraint's point
  engine::Ref<engine::SceneObject> TargetTransform;  // is carried along
  std::vector<Constraint> Constraints;

  engine::Vec3 PreviousPosition{0}, CurrentPosition{0};  // in the world

 private:
  friend class ClothAnimationModifier;
  ClothPoint* SecondReference() const;
  engine::Quat GetRotation() const;  // from where its two references are
  engine::Vec3 RestPosition() const;
  void WriteNode(float blend, const engine::Bounds& bounds);

  engine::Vec3 currentLocalPosition_{0};  // in the root's space, as are the next two
  engine::Vec3 initialLocalPosition_{0};
  engine::Quat initialLocalRotation_ = engine::kNoRotation;
  engine::Quat initialRotation_ = engine::kNoRotation;  // the node's own
  engine::Quat fixRotation_ = engine::kNoRotation;      // from GetRotation to that
  engine::Vec3 targetLocalPosition_{0};
  engine::Quat targetLocalRotation_ = engine::kNoRotation;
};

// Keeps cloth out of the ball of radius 1 around its node, which the node's scale stretches.
class ClothCollider : public engine::Component {};

// Makes a cape, a scarf or a tail swing: simulates the ClothPoints below its node at a fixed rate, and moves their
// nodes. What the points say is read once, in its first frame. Unused in this edition.
class ClothAnimationModifier : public AnimationModifier {
 public:
  void Describe(engine::Fields&) override;
  void FirstFrame() override;
  void UpdateModifier() override;
  void ResetCloth();  // back to rest, and in again; for a model that was moved far

  float FrameRate = 60;  // steps a second
  int MaxSubFrameIterations = 2;
  engine::Ref<engine::SceneObject> ColliderRootTransform;  // the colliders are those below it
  engine::Vec3 Force{0};                                   // wind, in the world's axes
  float Teleport = 0;     // the share of the fixed points' motion that the free ones are given for free
  float MaxVelocity = 0;  // units a second; 0: any
  engine::Bounds Bounds{engine::Vec3(0), engine::Vec3(500)};  // in the world; no node leaves it
  float ResetBlendInTime = 1;                                 // seconds
  int ResetIterationCount = 0;                                // steps that run at once after a reset

  float CurrentFrameTime = 0;  // seconds that are not simulated yet

 private:
  // The steps work on these alone and touch no node.
  struct Particle {
    engine::Vec3 previous, current, rest;
    float damping, force, gravity, maxRestOffset;
    bool fixed;
  };
  struct Link {
    size_t a, b;
    float stiffness, restLength;
  };
  struct Ball {
    engine::Mat4 toWorld, toLocal;
  };
  void InitializeStructs();
  void CarryAlong();
  int TakeSteps();
  void Simulate(int steps);
  void Integrate(Particle& particle) const;
  void Satisfy(const Link& link, float scale);
  void Confine(Particle& particle, float scale) const;
  void WriteNodes();

  std::vector<engine::Ref<ClothPoint>> points_;  // the lowest first
  std::vector<engine::Ref<ClothCollider>> colliders_;
  std::vector<Particle> particles_;
  std::vector<Link> links_;
  std::vector<Ball> balls_;
  float frameTime_ = 0;
  float resetTime_ = 0;  // seconds of blending in that are left
  bool resetOnUpdate_ = false;
};

}  // namespace game
