#include "engine/geometry/physics.h"

#include <limits>

namespace engine {

namespace {

constexpr float kNoAxis = 1e-6f;  // squared length of a cross product of parallel edges
constexpr float kInfinity = std::numeric_limits<float>::infinity();

struct Axes {
  explicit Axes(Quat rotation) : x(rotation * kRight), y(rotation * kUp), z(rotation * kForward) {}
  Vec3 x, y, z;
  const Vec3& operator[](int i) const { return (&x)[i]; }
  float Reach(const Vec3& halfSize, const Vec3& axis) const {
    return halfSize.x * std::fabs(glm::dot(x, axis)) + halfSize.y * std::fabs(glm::dot(y, axis)) +
           halfSize.z * std::fabs(glm::dot(z, axis));
  }
};

}  // namespace

Bounds Box::WorldBounds() const {
  Axes axes(rotation);
  return {center, {axes.Reach(halfSize, kRight), axes.Reach(halfSize, kUp), axes.Reach(halfSize, kForward)}};
}

// Two boxes touch when their shadows overlap on every axis that could part them: their faces' normals and the cross
// products of their edges. Moving, each axis gives the time of entry and of exit; the latest entry is the contact.
std::optional<Hit> SweepBox(const Box& moving, Vec3 direction, float length, const Box& target) {
  const Axes own(moving.rotation), other(target.rotation);
  const Vec3 between = target.center - moving.center;
  float entry = -kInfinity, exit = length, shortestWayOut = kInfinity;
  Vec3 entryNormal(0), outNormal(0);
  bool inside = true;

  auto parts = [&](Vec3 axis) {
    float squared = glm::dot(axis, axis);
    if (squared < kNoAxis) return false;
    axis /= std::sqrt(squared);
    float distance = glm::dot(between, axis), speed = glm::dot(direction, axis);
    float reach = own.Reach(moving.halfSize, axis) + other.Reach(target.halfSize, axis);
    float away = distance > 0 ? -1.0f : 1.0f;  // from the target towards the moving box
    float overlap = reach - std::fabs(distance);
    if (overlap <= 0) inside = false;
    if (overlap < shortestWayOut) {
      shortestWayOut = overlap;
      outNormal = axis * away;
    }
    if (std::fabs(speed) < 1e-9f) return overlap <= 0;
    float first = (distance - std::copysign(reach, speed)) / speed,
          last = (distance + std::copysign(reach, speed)) / speed;
    if (first > entry) {
      entry = first;
      entryNormal = axis * -std::copysign(1.0f, speed);
    }
    exit = std::min(exit, last);
    return entry > exit;
  };

  for (int i = 0; i < 3; ++i)
    if (parts(own[i]) || parts(other[i])) return std::nullopt;
  for (int i = 0; i < 3; ++i) {
    for (int j = 0; j < 3; ++j)
      if (parts(glm::cross(own[i], other[j]))) return std::nullopt;
  }
  if (inside) return Hit{0, moving.center, outNormal};
  if (entry < 0 || entry > length) return std::nullopt;
  Vec3 center = moving.center + direction * entry;
  return Hit{entry, center - entryNormal * own.Reach(moving.halfSize, entryNormal), entryNormal};
}

std::optional<Hit> RayHitsBox(Vec3 origin, Vec3 direction, float length, const Box& target) {
  const Axes axes(target.rotation);
  const Vec3 between = target.center - origin;
  float entry = -kInfinity, exit = kInfinity;
  Vec3 normal(0);
  for (int i = 0; i < 3; ++i) {
    float distance = glm::dot(between, axes[i]), speed = glm::dot(direction, axes[i]), half = target.halfSize[i];
    if (std::fabs(speed) < 1e-9f) {
      if (std::fabs(distance) > half) return std::nullopt;
      continue;
    }
    float side = std::copysign(half, speed);
    if ((distance - side) / speed > entry) {
      entry = (distance - side) / speed;
      normal = axes[i] * -std::copysign(1.0f, speed);
    }
    exit = std::min(exit, (distance + side) / speed);
  }
  if (entry < 0 || entry > exit || entry > length) return std::nullopt;
  return Hit{entry, origin + direction * entry, normal};
}

}  // namespace engine
