/*
 * Lives, emits and draws flat particles in one step a frame. Advance first lets Move age and shift
 * the living ones, then walks the clock through the rest of the step; EmitFor turns each stretch
 * of it into Emit calls, and Begin fills in the new particles. Collect writes the visible ones as
 * copies of one shared quad into a single queue item. Positions and velocities are in the object's
 * space, or in the world's with worldSpace, and Begin, Move, WorldBounds, ShiftWorld and Collect
 * must agree on that.
 */
#include "engine/drawing/particle_system.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/draw_queue.h"
#include "engine/drawing/mesh.h"
#include "engine/geometry/physics.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"

namespace engine {

CLASS(ParticleSystem);

namespace {

constexpr int kCopySize = 4;  // three rows and the colour

struct ParticleShared {
  Mesh quad;
  uint64_t systems = 0;  // gives each its own seed
  ParticleShared() {
    AddShape(quad, {.Kind = ShapeKind::Plane, .Turn = {-90, 0, 0}});  // upright, from -0.5 to 0.5
    quad.Changed();
  }
};
PerRoot<ParticleShared> particleShared;

}  // namespace

Color ParticleGradient::Evaluate(float time, float random) const {
  switch (mode) {
    case ParticleColorMode::Color:
      return color;
    case ParticleColorMode::Gradient:
      return gradient.Evaluate(time);
    case ParticleColorMode::TwoColors:
      return Lerp(colorMin, color, random);
    case ParticleColorMode::TwoGradients:
      // Both gradients are read at the same time first; random then picks a point between the two
      // results, 0 giving gradientMin.
      return Lerp(gradientMin.Evaluate(time), gradient.Evaluate(time), random);
    case ParticleColorMode::RandomColor:
      return gradient.Evaluate(random);
  }
  return color;
}

void ParticleGradient::Describe(Fields& f) {
  f("Mode", mode)("Color", color)("ColorMin", colorMin)("Gradient", gradient)("GradientMin", gradientMin);
}

void ParticleBurst::Describe(Fields& f) {
  f("Time", time)("Minimum", minimum)("Maximum", maximum)("Cycles", cycles)("Interval", interval);
}

void ParticleSystem::Describe(Fields& f) {
  Renderer::Describe(f);
  f("Duration", duration)("StartDelay", startDelay)("Loop", loop)("PlayOnStart", playOnStart);
  f("Lifetime", lifetime)("Speed", speed)("Size", size)("Rotation", rotation)("Spin", spin)("StartColor", startColor);
  f("Gravity", gravity)("Drag", drag)("SimulationSpeed", simulationSpeed);
  f("WorldSpace", worldSpace)("MaxParticles", maxParticles);
  f("EmissionEnabled", emissionEnabled)("Rate", rate)("Bursts", bursts);
  f("Shape", shape)("Radius", radius)("Angle", angle)("Box", box);
  f("SizeOverLife", sizeOverLife)("ColorOverLife", colorOverLife)("Stretch", stretch)("FadeNear", fadeNear);
  f("Seed", seed);
}

void ParticleSystem::OnEnable() {
  Renderer::OnEnable();
  // Seeded at the first enabling only, so a system that is switched off and on goes on with its
  // sequence instead of repeating it. Without a seed the shared counter gives 1, 2, 3 in the order
  // the systems are enabled.
  if (!std::exchange(seeded_, true)) random_.Seed(seed ? uint64_t(seed) : ++particleShared->systems);
  // Without the children, as a system below may have playOnStart off.
  if (playOnStart) Play(false);
}

void ParticleSystem::OnDisable() {
  Renderer::OnDisable();
  state_ = State::Stopped;
  particles_.clear();
}

template <class F>
void ParticleSystem::ForAll(bool withChildren, F&& call) {
  call(*this);
  if (!withChildren) return;
  // Depth first through the whole tree, also past objects without a system. The lambda gets itself
  // as an argument because it can't name itself.
  auto below = [&](auto& self, SceneObject& node) -> void {
    for (SceneObject* child : node.Children()) {
      if (auto* system = child->Get<ParticleSystem>()) call(*system);
      self(self, *child);
    }
  };
  below(below, Node());
}

void ParticleSystem::Play(bool withChildren) {
  ForAll(withChildren, [](ParticleSystem& s) {
    // Only a stopped system begins anew, and the delay is the part of the clock below 0. A paused
    // one keeps its time and its owed fraction. Particles left from an earlier round stay in both
    // cases.
    if (s.state_ == State::Stopped) {
      s.time_ = -s.startDelay;
      s.owed_ = 0;
    }
    s.state_ = State::Playing;
  });
}

void ParticleSystem::Stop(bool withChildren) {
  ForAll(withChildren, [](ParticleSystem& s) { s.state_ = State::Stopped; });
}

void ParticleSystem::Pause(bool withChildren) {
  ForAll(withChildren, [](ParticleSystem& s) {
    // Something finished must stay Stopped, or the next Play would resume it at its old time
    // instead of starting it.
    if (s.Alive()) s.state_ = State::Paused;
  });
}

void ParticleSystem::Clear(bool withChildren) {
  ForAll(withChildren, [](ParticleSystem& s) { s.particles_.clear(); });
}

void ParticleSystem::Emit(int count) {
  // What doesn't fit under maxParticles is dropped, not put off until there is room.
  for (; count > 0 && int(particles_.size()) < maxParticles; --count) Begin(particles_.emplace_back());
}

void ParticleSystem::Begin(Particle& p) {
  // Takes the ends of a range in either order.
  auto between = [&](Vec2 range) { return random_.Range(std::min(range.x, range.y), std::max(range.x, range.y)); };
  auto anywhere = [&] {  // evenly on a ball
    float z = random_.Range(-1.0f, 1.0f), angle = random_.Range(0.0f, 6.2831853f),
          flat = std::sqrt(std::max(0.0f, 1 - z * z));
    return Vec3(flat * std::cos(angle), flat * std::sin(angle), z);
  };
  Vec3 place(0), way = kForward;
  switch (shape) {
    case ParticleShape::Point:
      way = anywhere();
      break;
    case ParticleShape::Sphere:
    case ParticleShape::Hemisphere:
      way = anywhere();
      if (shape == ParticleShape::Hemisphere) way.z = std::fabs(way.z);
      // The cube root spreads them evenly through the volume: the inner half of the radius holds
      // an eighth of it, and a random 0.125 gives just 0.5.
      place = way * radius * std::cbrt(random_.Value());
      break;
    case ParticleShape::Cone: {
      // The square root does the same for the area of a disc.
      float turn = random_.Range(0.0f, 6.2831853f), out = std::sqrt(random_.Value());
      Vec3 aside(std::cos(turn), std::sin(turn), 0);
      place = aside * radius * out;
      // The further out, the more it leans: with an angle of 25 the rim leans by 25 degrees, half
      // way out by about 13, the middle not at all. The limit of 89 keeps the tangent finite.
      way = kForward + aside * out * std::tan(std::clamp(angle, 0.0f, 89.0f) * kDegreesToRadians);
      break;
    }
    case ParticleShape::Box:
      // Braces make the three random numbers come in order, x first, so a seed gives the same
      // places everywhere.
      place = box * Vec3{random_.Value() - 0.5f, random_.Value() - 0.5f, random_.Value() - 0.5f};
      break;
    case ParticleShape::Circle: {
      float turn = random_.Range(0.0f, 6.2831853f);
      way = Vec3(std::cos(turn), std::sin(turn), 0);
      place = way * radius;
      break;
    }
  }
  p.velocity = Normalized(way) * between(speed);
  p.position = place;
  if (worldSpace) {
    p.position = Node().PointToWorld(place);
    p.velocity = Node().DirectionToWorld(p.velocity);
  }
  p.age = 0;
  // Never 0, since Collect divides by it.
  p.life = std::max(between(lifetime), 1e-3f);
  p.size = between(size);
  p.rotation = between(rotation);
  p.spin = between(spin);
  // time_ is still the start of the current stretch here, and below 0 during the delay, hence the
  // clamp. The random number is drawn in every mode, so changing the mode doesn't shift the
  // sequence for later particles.
  p.color = startColor.Evaluate(duration > 0 ? Clamp01(time_ / duration) : 0, random_.Value());
}

void ParticleSystem::EmitFor(float from, float to) {
  if (!emissionEnabled) return;
  // The delay earns nothing. At a rate of 10 and 60 frames a second each frame adds about 0.17, so
  // one comes out about every sixth frame.
  owed_ += rate * (to - std::max(from, 0.0f));
  int whole = int(owed_);
  owed_ -= float(whole);
  Emit(whole);
  for (const ParticleBurst& burst : bursts) {
    float step = std::max(burst.interval, 0.01f);
    // Starts at the last cycle not after `from`: with time 1, interval 0.5 and from 2.2 that is
    // cycle 2, at 2.0, which is skipped below, and 2.5 is next. Endless cycles end at the break,
    // which needs a step above 0.
    for (int cycle = std::max(0, int((from - burst.time) / step)); burst.cycles == 0 || cycle < burst.cycles; ++cycle) {
      float when = burst.time + float(cycle) * step;
      if (when >= to) break;
      // `from` belongs to the stretch and `to` doesn't, so a burst on the border of two frames
      // fires once.
      if (when >= from) Emit(random_.Range(burst.minimum, std::max(burst.minimum, burst.maximum) + 1));
    }
  }
}

void ParticleSystem::Advance(float delta) {
  delta *= simulationSpeed;
  if (state_ == State::Paused || delta <= 0) return;
  if (!Playing() && particles_.empty()) return;  // most effects wait like this for most of a run
  Move(delta);
  // One long step may cross the end of a round: with a duration of 5, at 4.9, a step of 0.3 emits
  // for 4.9 to 5 and then for 0 to 0.2. A new round starts at 0, without the delay.
  while (Playing() && delta > 0) {
    float end = std::max(duration, 0.01f), to = std::min(time_ + delta, end);
    if (to > 0) EmitFor(time_, to);
    delta -= to - time_;
    time_ = to;
    if (time_ < end) break;
    if (loop)
      time_ = 0;
    else
      state_ = State::Stopped;
  }
}

void ParticleSystem::Move(float delta) {
  Vec3 fall = kGravity * gravity * delta;
  if (!worldSpace && gravity != 0) fall = Node().DirectionToLocal(fall);
  // Held at 0, or a long frame would turn the flight round: drag 3 over half a second would give
  // -0.5.
  float slower = std::max(0.0f, 1 - drag * delta);
  for (size_t i = 0; i < particles_.size();) {
    Particle& p = particles_[i];
    p.age += delta;
    if (p.age >= p.life) {
      // The last one fills the gap, so i stays where it is to give that one its turn. This mixes
      // the order of the particles.
      p = particles_.back();
      particles_.pop_back();
      continue;
    }
    p.velocity = (p.velocity + fall) * slower;
    p.position += p.velocity * delta;
    p.rotation += p.spin * delta;
    ++i;
  }
}

Bounds ParticleSystem::WorldBounds() const {
  Vec3 low(INFINITY), high(-INFINITY);
  float reach = 0;
  for (const Particle& p : particles_) {
    low = glm::min(low, p.position);
    high = glm::max(high, p.position);
    reach = std::max(reach, p.size * (1 + stretch * glm::length(p.velocity)));
  }
  // Without particles the infinite limits would spoil the box; it becomes a point at the object,
  // in world space too.
  if (particles_.empty()) low = high = Vec3(0);
  const Bounds bounds{(low + high) * 0.5f, (high - low) * 0.5f + reach};
  return worldSpace && !particles_.empty() ? bounds : TransformBounds(Node().LocalToWorld(), bounds);
}

void ParticleSystem::ShiftWorld(Vec3 offset) {
  if (worldSpace)
    for (Particle& p : particles_) p.position += offset;
}

void ParticleSystem::Collect(DrawQueue& queue, const Camera& camera, float distance) {
  if (particles_.empty()) return;
  const Mat4& toWorld = Node().LocalToWorld();
  Vec3 eyeRight = camera.Node().Right(), eyeUp = camera.Node().Up(), eyeForward = camera.Node().Forward();
  float scale = glm::length(Vec3(toWorld[0]));
  copies_.clear();
  for (const Particle& p : particles_) {
    Vec3 place = worldSpace ? p.position : TransformPoint(toWorld, p.position);
    // With fadeNear 3 this is 0 up to a distance of 2, a half at 2.5 and 1 from 3 on.
    const float seen = fadeNear > 0 ? Clamp01(glm::distance(place, camera.Node().Position()) / fadeNear * 3 - 2) : 1;
    if (seen == 0) continue;
    float life = p.age / p.life;
    float width = p.size * scale * (sizeOverLife.keys.empty() ? 1 : sizeOverLife.Evaluate(life));
    Vec3 right, up;
    if (stretch > 0) {
      Vec3 velocity = worldSpace ? p.velocity : TransformVector(toWorld, p.velocity);
      Vec3 way = Normalized(velocity);
      // Across both the flight and the view, so the picture turns about its way to face the
      // camera. Rotation has no effect here.
      right = Normalized(glm::cross(way, eyeForward)) * width;
      // A width of 0.1 with stretch 0.5 at speed 4 becomes 0.3 long.
      up = way * width * (1 + stretch * glm::length(velocity));
    } else {
      float angle = p.rotation * kDegreesToRadians, c = std::cos(angle) * width, s = std::sin(angle) * width;
      right = eyeRight * c + eyeUp * s;
      up = eyeUp * c - eyeRight * s;
    }
    // Rows of a matrix from the quad to the world; the third column is 0 because the quad has no
    // depth. With the colour this makes the kCopySize vectors of one copy.
    for (int row = 0; row < 3; ++row) copies_.emplace_back(right[row], up[row], 0, place[row]);
    Color color = p.color * colorOverLife.Evaluate(life);
    copies_.emplace_back(color.r, color.g, color.b, color.a * seen);
  }
  if (copies_.empty()) return;
  DrawQueue::Item item;
  item.mesh = &particleShared->quad;
  item.material = &MaterialAt(0);
  item.order = order;
  item.distance = distance;
  item.copies = copies_;
  item.copySize = kCopySize;
  queue.Add(item);
}

}  // namespace engine
