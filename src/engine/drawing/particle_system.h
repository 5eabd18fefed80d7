#pragma once
// Many small flat pictures that face the camera: sparks, dust, confetti. They move on with every drawn frame and never
// touch the game's random numbers, so a session plays the same with and without them.
#include <vector>

#include "engine/drawing/renderer.h"
#include "engine/geometry/curve.h"
#include "engine/geometry/random.h"

namespace engine {

ENUM(ParticleColorMode, Color, Gradient, TwoColors, TwoGradients, RandomColor);

// The colour that particles begin with: one, one of the gradient at the system's time, something between two of either,
// or a random one of the gradient.
struct ParticleGradient {
  ParticleColorMode mode = ParticleColorMode::Color;
  Color color = kWhite, colorMin = kWhite;
  Gradient gradient, gradientMin;
  Color Evaluate(float time, float random) const;  // both 0 to 1
  void Describe(Fields&);
  friend bool operator==(const ParticleGradient&, const ParticleGradient&) = default;
};

struct ParticleBurst {
  float time = 0;
  int minimum = 10, maximum = 10;
  int cycles = 1;  // 0: again and again
  float interval = 0.1f;
  void Describe(Fields&);
};

ENUM(ParticleShape, Point, Sphere, Hemisphere, Cone, Box, Circle);  // they fly outwards, upwards or along z

class ParticleSystem : public Renderer {
 public:
  void Describe(Fields&) override;
  void OnEnable() override;   // plays from the start when it is to
  void OnDisable() override;  // ends all particles

  float duration = 5, startDelay = 0;
  bool loop = true, playOnStart = true;
  Vec2 lifetime{2, 2}, speed{1, 1}, size{0.2f, 0.2f};  // from, to; each particle gets something between
  Vec2 rotation{0, 0};                                 // degrees
  Vec2 spin{0, 0};                                     // degrees a second
  ParticleGradient startColor;
  float gravity = 0;  // a part of the earth's
  float drag = 0;     // the part of the speed that goes in a second
  float simulationSpeed = 1;
  bool worldSpace = false;  // particles stay where they were born when the object moves
  int maxParticles = 500;
  bool emissionEnabled = true;
  float rate = 10;  // a second
  std::vector<ParticleBurst> bursts;
  ParticleShape shape = ParticleShape::Cone;
  float radius = 0.3f, angle = 25;
  Vec3 box{1};
  Curve sizeOverLife;  // multiply what they began with; without keys it stays
  Gradient colorOverLife;
  float stretch = 0;  // above 0 they point along their way and grow with their speed
  // Nearer to the camera than this they fade, and are gone at two thirds of it: they would cover the picture.
  float fadeNear = 0;
  int seed = 0;  // 0: another one for each system

  // With those on the objects below, unless told otherwise.
  void Play(bool withChildren = true);  // goes on when paused
  void Stop(bool withChildren = true);  // what is there lives on
  void Pause(bool withChildren = true);
  void Clear(bool withChildren = true);
  void Emit(int count);  // now, also when it is stopped
  bool Playing() const { return state_ == State::Playing; }
  bool Paused() const { return state_ == State::Paused; }
  bool Alive() const { return !particles_.empty() || Playing(); }
  size_t ParticleCount() const { return particles_.size(); }

  Bounds WorldBounds() const override;
  void ShiftWorld(Vec3 offset) override;

 private:
  enum class State : uint8_t { Stopped, Playing, Paused };
  struct Particle {
    Vec3 position, velocity;
    float age, life, size, rotation, spin;
    Color color;
  };
  template <class F>
  void ForAll(bool withChildren, F&& call);
  void Advance(float delta) override;
  void Move(float delta);
  void EmitFor(float from, float to);
  void Begin(Particle& particle);
  void Collect(DrawQueue& queue, const Camera& camera, float distance) override;

  State state_ = State::Stopped;
  float time_ = 0;  // seconds since this round began
  float owed_ = 0;  // the fraction of a particle that is still to be emitted
  Random random_;
  bool seeded_ = false;
  std::vector<Particle> particles_;
  std::vector<Vec4> copies_;
};

}  // namespace engine
