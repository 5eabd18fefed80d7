#pragma once
// Three questions about boxes; there is no physics scene. Boxes are oriented: their half sizes stand along the axes of
// their transform.
#include <optional>

#include "engine/geometry/math.h"

namespace engine {

inline constexpr Vec3 kGravity{0, -9.81f, 0};  // for particles and cloth

struct Box {
  Vec3 center{0}, halfSize{0.5f};
  Quat rotation = kNoRotation;
  Bounds WorldBounds() const;
};

struct Hit {
  float distance = 0;
  Vec3 point{0};
  Vec3 normal{0};  // away from the box that was hit; for edges the separating axis
};

// A box moved along `direction` (a unit vector) by at most `length`. Starting inside is a hit at distance 0 whose
// normal shows the shortest way out. A hit at exactly the full length counts.
std::optional<Hit> SweepBox(const Box& moving, Vec3 direction, float length, const Box& target);

// A ray that starts inside the box doesn't hit it.
std::optional<Hit> RayHitsBox(Vec3 origin, Vec3 direction, float length, const Box& target);

}  // namespace engine
