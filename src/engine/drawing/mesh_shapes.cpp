/*
 * Builds the corners and triangles of authored shapes. AddShape starts AddCopies, which makes one
 * Solid for a shape, places it once for each copy and mirror side, and goes on into the shapes
 * inside it. MakeSolid builds most kinds in unit size, stretches them and stands them on height 0;
 * AddSolid then appends them to the mesh with colour, part number and bones. Simplified works a
 * step earlier: it returns a shape with fewer sides, or none, which goes through the same path.
 * Triangles run clockwise seen from their front.
 */
#include "engine/drawing/mesh_shapes.h"

#include <map>

#include "engine/drawing/mesh.h"
#include "engine/platform/log.h"

namespace engine {

void MeshShape::Describe(Fields& f) {
  f("Kind", Kind)("Size", Size)("At", At)("Turn", Turn)("Color", Tint)("TopColor", TopColor);
  f("Round", Round)("Top", Top);
  f("Sides", Sides)("Outline", Outline)("Count", Count)("Step", Step)("TurnStep", TurnStep)("Mirror", Mirror);
  f("Bone", Bone)("UpperBone", UpperBone)("Part", Part)("SubMesh", SubMesh);
  f("Path", Path)("Arc", Arc)("Rise", Rise)("Stitch", Stitch)("Colors", Colors)("Gores", Gores)("Shapes", Shapes);
}

void MeshBone::Describe(Fields& f) { f("Name", Name)("Parent", Parent)("At", At); }

namespace {

constexpr float kPi = 3.14159265f;

// One solid in its own space, before it is placed, coloured and repeated.
struct Solid {
  struct Corner {
    Vec3 place, normal;
    Vec2 uv;
    size_t stripe = 0;  // which of the shape's colours it takes
  };
  std::vector<Corner> corners;
  std::vector<uint32_t> triangles;

  // The four corners run clockwise seen from the front; the cut goes from a to c.
  void Quad(uint32_t a, uint32_t b, uint32_t c, uint32_t d) { triangles.insert(triangles.end(), {a, b, c, a, c, d}); }

  // A side of a box: a grid whose outer cells are the rounded edges.
  void BoxSide(Vec3 half, float round, Vec3 normal, Vec3 right, Vec3 up) {
    // A rounding larger than half the thinnest side would make the inner box negative.
    round = std::min({round, half.x, half.y, half.z});
    Vec3 inner = half - round;
    auto first = uint32_t(corners.size());
    int cells = round > 0 ? 3 : 1;
    // The 0.999 only marks the inner lines and carries their sign; it isn't a position. With half
    // 1 and round 0.2 the lines lie at -1, -0.8, 0.8 and 1. Without rounding only the first two
    // entries are used, -1 and 1.
    float steps[] = {-1, round > 0 ? -0.999f : 1, 0.999f, 1};
    for (int y = 0; y <= cells; ++y) {
      for (int x = 0; x <= cells; ++x) {
        auto edge = [&](Vec3 axis, float step) {  // the two middle lines of the grid run along the flat part
          float reach = glm::dot(glm::abs(axis), std::fabs(step) == 1 ? half : inner);
          return axis * std::copysign(reach, step);
        };
        Vec3 p = normal * glm::dot(glm::abs(normal), half) + edge(right, steps[x]) + edge(up, steps[y]);
        // The nearest point of the box shrunk by `round`. Going out from it by `round` gives the
        // rounded surface: with half 1 and round 0.2 the corner (1, 1, 1) has its core at 0.8 and
        // ends at about 0.915 on each axis.
        Vec3 core = glm::clamp(p, -inner, inner);
        Vec3 n = round > 0 ? Normalized(p - core) : normal;
        corners.push_back({round > 0 ? core + n * round : p, n, {float(x) / float(cells), float(y) / float(cells)}});
      }
    }
    auto at = [&](int x, int y) { return first + uint32_t(y * (cells + 1) + x); };
    for (int y = 0; y < cells; ++y) {
      for (int x = 0; x < cells; ++x) Quad(at(x, y), at(x, y + 1), at(x + 1, y + 1), at(x + 1, y));
    }
  }

  void Box(Vec3 size, float round) {
    Vec3 half = size * 0.5f;
    for (float side : {-1.0f, 1.0f}) {  // seen from outside, right × up points at the viewer
      BoxSide(half, round, {0, 0, side}, {-side, 0, 0}, kUp);
      BoxSide(half, round, {side, 0, 0}, {0, 0, side}, kUp);
      BoxSide(half, round, {0, side, 0}, {side, 0, 0}, kForward);
    }
  }

  // An outline turned round the axis; sharp where it turns by more than some 40 degrees.
  void Lathe(std::vector<Vec2> outline, int sides) {
    auto same = [](Vec2 a, Vec2 b) { return glm::length(a - b) < 1e-5f; };
    // Points that coincide would give a step without length, which can't be normalised.
    outline.erase(std::unique(outline.begin(), outline.end(), same), outline.end());
    if (outline.size() < 2) return;
    size_t steps = outline.size() - 1;
    // An outline that ends where it began, such as a ring's, takes the neighbours of its end steps
    // from the other end.
    bool closed = same(outline.front(), outline.back());
    auto across = [&](size_t i) {
      Vec2 way = glm::normalize(outline[i + 1] - outline[i]);
      // The outside is at the right of the outline's direction: a step straight up, (0, 1), gives
      // the normal (1, 0), away from the axis. So outlines have to run upwards on their outer
      // side.
      return Vec2(way.y, -way.x);
    };
    uint32_t upper = 0;
    for (size_t i = 0; i < steps; ++i) {
      Vec2 own = across(i), before = i > 0 || closed ? across((i + steps - 1) % steps) : own;
      Vec2 after = i + 1 < steps || closed ? across((i + 1) % steps) : own;
      // A dot product above 0.75 is a turn of less than about 41 degrees; the normal is then
      // shared between both steps. Otherwise each step keeps its own normal, and the edge looks
      // sharp.
      Vec2 ends[2] = {glm::dot(own, before) > 0.75f ? glm::normalize(own + before) : own,
                      glm::dot(own, after) > 0.75f ? glm::normalize(own + after) : own};
      // Where the outline is smooth, two bands share their ring of corners.
      const uint32_t lower =
          i > 0 && ends[0] != own ? upper : Circle(outline[i], ends[0], sides, float(i) / float(steps));
      upper = Circle(outline[i + 1], ends[1], sides, float(i + 1) / float(steps));
      for (uint32_t side = 0; side < uint32_t(sides); ++side) {
        const uint32_t a = lower + side, b = upper + side;
        // Where the outline touches the axis its ring shrinks to a point, and one of the two
        // triangles would have no area. The tip of a cone thus gets one triangle for each side.
        if (outline[i].x > 1e-6f) triangles.insert(triangles.end(), {a, b, a + 1});
        if (outline[i + 1].x > 1e-6f) triangles.insert(triangles.end(), {b, b + 1, a + 1});
      }
    }
  }

  // Gives each triangle of a lathe the number of its gore, or else of its step of the outline. Corners on the border
  // between two are doubled, so that the colours meet in a sharp line.
  void Stripe(int gores, size_t steps) {
    std::vector<Corner> striped;
    // From an old corner and its stripe to the new corner, so that triangles of one stripe go on
    // sharing corners.
    std::map<std::pair<uint32_t, size_t>, uint32_t> made;
    for (size_t i = 0; i < triangles.size(); i += 3) {
      const Vec2 middle =
          (corners[triangles[i]].uv + corners[triangles[i + 1]].uv + corners[triangles[i + 2]].uv) / 3.0f;
      // The middle of a triangle lies clearly inside one stripe, while its corners may lie on a
      // border. With 4 gores a middle at 0.3 of the turn gives 1.2, so stripe 1.
      const auto stripe = size_t(gores > 1 ? middle.x * float(gores) : middle.y * float(steps));
      for (uint32_t& corner : std::span(triangles).subspan(i, 3)) {
        const auto [place, isNew] = made.try_emplace({corner, stripe}, uint32_t(striped.size()));
        if (isNew) striped.emplace_back(corners[corner]).stripe = stripe;
        corner = place->second;
      }
    }
    corners = std::move(striped);
  }

  // One point of an outline, turned round the axis. Returns the first of these corners.
  uint32_t Circle(Vec2 point, Vec2 normal, int sides, float along) {
    const auto first = uint32_t(corners.size());
    // One corner more than there are sides: the last has the place of the first but 1 instead of 0
    // as its texture place. That is why Lathe can use side + 1 without wrapping round.
    for (int side = 0; side <= sides; ++side) {
      const float turned = float(side) / float(sides), c = std::cos(turned * 2 * kPi), s = std::sin(turned * 2 * kPi);
      corners.push_back({{point.x * c, point.y, point.x * s}, {normal.x * c, normal.y, normal.x * s}, {turned, along}});
    }
    return first;
  }

  // The direction of a path at one of its points, between those of the pieces that meet there.
  static Vec3 Heading(std::span<const Vec3> path, size_t i) {
    Vec3 before = i > 0 ? Normalized(path[i] - path[i - 1]) : Vec3(0);
    return Normalized(before + (i + 1 < path.size() ? Normalized(path[i + 1] - path[i]) : Vec3(0)));
  }

  // Thin ones have few sides and open ends: nobody can see more of them.
  void Rod(std::span<const Vec3> path, float thickness) {
    const uint32_t sides = thickness < 0.055f ? 3 : thickness < 0.12f ? 4 : 6;
    const auto first = uint32_t(corners.size());
    // Any direction across the path will do to start with, but it mustn't run along it, or nothing
    // would be left after the projection below. Paths that run nearly along z therefore start from
    // up.
    Vec3 out = std::fabs(Heading(path, 0).z) < 0.9f ? -kForward : kUp;
    for (size_t i = 0; i < path.size(); ++i) {
      const Vec3 heading = Heading(path, i);
      out = Normalized(out - heading * glm::dot(out, heading));  // carried along, so that the rod doesn't twist
      for (uint32_t side = 0; side < sides; ++side) {
        const float angle = float(side) / float(sides) * 2 * kPi;
        const Vec3 normal = out * std::cos(angle) + glm::cross(heading, out) * std::sin(angle);
        corners.push_back({path[i] + normal * thickness * 0.55f, normal, {}});
        const uint32_t ring = first + uint32_t(i) * sides, next = (side + 1) % sides;
        // Joins this ring to the one before it. The faces share their corners, so the rod is
        // shaded as if it were round.
        if (i > 0) Quad(ring - sides + side, ring - sides + next, ring + next, ring + side);
      }
    }
    if (sides == 3) return;
    // The two tips come right after the last ring, so `last` is the first corner of that ring.
    const auto tip = uint32_t(corners.size()), last = tip - sides;
    const Vec3 back = -Heading(path, 0), ahead = Heading(path, path.size() - 1);
    corners.push_back({path.front() + back * thickness * 0.35f, back, {}});
    corners.push_back({path.back() + ahead * thickness * 0.35f, ahead, {}});
    for (uint32_t side = 0; side < sides; ++side) {
      const uint32_t next = (side + 1) % sides;
      // The two ends look in opposite directions, so their triangles go round in opposite orders.
      triangles.insert(triangles.end(), {tip, first + next, first + side, tip + 1, last + side, last + next});
    }
  }

  // A flat strip that faces up. Each piece has four corners of its own, because its number picks
  // its colour. Neighbours use the same heading at their common point, so their edges meet without
  // a gap.
  void Band(std::span<const Vec3> path, float width) {
    for (size_t piece = 0; piece + 1 < path.size(); ++piece) {
      const auto first = uint32_t(corners.size());
      for (size_t i : {piece, piece + 1}) {
        const Vec3 right = Normalized(glm::cross(kUp, Heading(path, i))) * (width / 2);
        for (Vec3 place : {path[i] - right, path[i] + right}) corners.push_back({place, kUp, {}, piece});
      }
      Quad(first, first + 2, first + 3, first + 1);
    }
  }

  // Every second corner of a ball stands out, like the yarn of a pompom. At its poles all corners share one place.
  void Ruffle(float height, int sides) {
    for (Corner& corner : corners) {
      // Moving only some of the corners that share a pole would tear the ball open there.
      if (std::fabs(corner.place.y) > 0.499f) continue;
      float turn = std::atan2(corner.place.z, corner.place.x) / (2 * kPi) * float(sides);
      // Rings are counted from the equator and may lie at halves. Adding `sides` before rounding
      // keeps the number positive: -0.5 and 0.5 would round to -1 and 1, both odd, but with 6
      // sides 5.5 and 6.5 become 6 and 7. So neighbouring rings alternate.
      float up = std::asin(std::clamp(corner.place.y * 2, -1.0f, 1.0f)) / kPi * float(std::max(sides / 2, 3));
      if ((std::lround(turn) + std::lround(up + float(sides))) % 2 == 0) corner.place += corner.normal * height;
    }
  }

  // Cuts one ear of the outline after the other; it may be hollow, but must not cross itself.
  void Face(std::vector<Vec2> outline, float z, bool front) {
    // The corners not yet cut off, in order. The outline must run clockwise, as Clockwise leaves
    // it, since the sign of `turn` decides which corners are hollow.
    std::vector<uint32_t> left;
    for (size_t i = 0; i < outline.size(); ++i) {
      left.push_back(uint32_t(corners.size()));
      corners.push_back({Vec3(outline[i], z), {0, 0, front ? -1.0f : 1.0f}, outline[i]});
    }
    auto at = [&](uint32_t i) { return Vec2(corners[i].place); };
    auto turn = [](Vec2 a, Vec2 b, Vec2 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); };
    while (left.size() > 2) {
      size_t ear = left.size();
      for (size_t i = 0; i < left.size() && ear == left.size(); ++i) {
        uint32_t a = left[(i + left.size() - 1) % left.size()], b = left[i], c = left[(i + 1) % left.size()];
        if (turn(at(a), at(b), at(c)) > 0) continue;  // hollow here
        bool free = true;
        for (uint32_t p : left) {
          if (p == a || p == b || p == c) continue;
          // A point inside the triangle or on its edge blocks this ear, because cutting it would
          // cover ground outside the outline.
          free &= !(turn(at(a), at(b), at(p)) <= 0 && turn(at(b), at(c), at(p)) <= 0 && turn(at(c), at(a), at(p)) <= 0);
        }
        if (free) ear = i;
      }
      if (ear == left.size()) return;  // it crosses itself: the rest stays open
      uint32_t a = left[(ear + left.size() - 1) % left.size()], b = left[ear], c = left[(ear + 1) % left.size()];
      if (front)
        triangles.insert(triangles.end(), {a, b, c});
      else
        triangles.insert(triangles.end(), {a, c, b});
      // Each cut removes one corner, so an outline of n corners ends up as n - 2 triangles.
      left.erase(left.begin() + long(ear));
    }
  }

  static std::vector<Vec2> Clockwise(std::vector<Vec2> outline) {
    float area = 0;
    for (size_t i = 0; i < outline.size(); ++i) {
      Vec2 a = outline[i], b = outline[(i + 1) % outline.size()];
      // Adds up twice the signed area, which is positive when the outline runs the other way: (0,
      // 0), (1, 0), (0, 1) gives 1 and is reversed.
      area += a.x * b.y - a.y * b.x;
    }
    if (area > 0) std::reverse(outline.begin(), outline.end());
    return outline;
  }

  // A ring of corners for each 12 degrees or so from the middle of the outline to its edge, `height` above the ball.
  void Patch(const std::vector<Vec2>& outline, int sides, float height) {
    Vec2 middle(0);
    for (Vec2 point : outline) middle += point / float(outline.size());
    float reach = 0;
    for (Vec2 point : outline) reach = std::max(reach, glm::length(point - middle));
    // A reach of 30 degrees gives 2 rings. The count stays between 1 and 4.
    const auto rings = uint32_t(std::clamp(reach / 12, 1.0f, 4.0f)), count = uint32_t(sides);
    const auto add = [&](Vec2 degrees) {
      const Vec2 turn = degrees * kDegreesToRadians;
      // The outline is in degrees on the ball, x round it and y up: (0, 0) looks along -z, (90, 0)
      // along +x.
      const Vec3 out(std::sin(turn.x) * std::cos(turn.y), std::sin(turn.y), -std::cos(turn.x) * std::cos(turn.y));
      corners.push_back({out * (0.5f + height), out, {}});
    };
    const auto first = uint32_t(corners.size());
    add(middle);
    for (uint32_t ring = 1; ring <= rings; ++ring) {
      for (uint32_t side = 0; side < count; ++side) {
        // Each ring is the smoothed outline drawn in towards the middle; the last one lies on the
        // outline itself.
        add(Lerp(middle, Smooth(outline, float(side) / float(count)), float(ring) / float(rings)));
        // The middle is corner `first`, so ring 1 starts right after it and each later ring
        // `count` corners further on.
        const uint32_t start = first + 1 + (ring - 1) * count, next = (side + 1) % count;
        if (ring > 1)
          Quad(start - count + side, start + side, start + next, start - count + next);
        else
          triangles.insert(triangles.end(), {first, start + side, start + next});
      }
    }
  }

  // A place on the closed curve that runs smoothly through the points.
  static Vec2 Smooth(const std::vector<Vec2>& points, float part) {
    // The whole part picks the point, the rest the way to the next one. With 4 points, 0.5 gives 2
    // and no rest, which is exactly the third point.
    const float along = part * float(points.size()), t = along - std::floor(along);
    const auto point = [&](size_t i) { return points[(size_t(along) + i) % points.size()]; };
    // The point before b; adding size - 1 and wrapping avoids a negative index.
    const Vec2 a = point(points.size() - 1), b = point(0), c = point(1), d = point(2);
    return b + 0.5f * t * (c - a + t * (2.0f * a - 5.0f * b + 4.0f * c - d + t * (3.0f * (b - c) + d - a)));
  }

  void Prism(std::vector<Vec2> outline, float depth, bool withRim) {
    outline = Clockwise(std::move(outline));
    Face(outline, -depth / 2, true);
    Face(outline, depth / 2, false);
    // Without depth both faces lie in one plane and a rim would have no area.
    if (!withRim) return;
    for (size_t i = 0; i < outline.size(); ++i) {
      Vec2 a = outline[i], b = outline[(i + 1) % outline.size()], way = b - a;
      Vec3 n = Normalized(Vec3(-way.y, way.x, 0));  // the outline runs clockwise, so outside is at its left
      // The rim has its own corners, because its normals differ from those of the faces and the
      // edge must stay sharp.
      auto first = uint32_t(corners.size());
      for (Vec2 p : {a, b})
        for (float z : {-depth / 2, depth / 2}) corners.push_back({Vec3(p, z), n, p});
      Quad(first, first + 1, first + 3, first + 2);
    }
  }
};

std::vector<Vec2> Arc(Vec2 center, Vec2 radius, float from, float to, int steps) {  // degrees up from the x axis
  std::vector<Vec2> points;
  for (int i = 0; i <= steps; ++i) {
    float angle = (from + (to - from) * float(i) / float(steps)) * kDegreesToRadians;
    // At 90 degrees the cosine comes out as a tiny number instead of 0. Setting it to 0 puts the
    // poles exactly on the axis, where Lathe leaves out the empty triangles.
    points.push_back(center + radius * Vec2(std::fabs(std::cos(angle)) < 1e-6f ? 0 : std::cos(angle), std::sin(angle)));
  }
  return points;
}

std::vector<Vec3> PathOf(const MeshShape& shape) {
  if (!shape.Arc) return shape.Path;
  const float sweep = shape.Arc->y - shape.Arc->x;
  // Sides counts for a full turn: a sweep of 90 degrees with 12 sides gets 3 pieces. Even a very
  // short arc gets one.
  const int pieces = std::max(int(std::ceil(std::fabs(sweep) / 360 * float(shape.Sides))), 1);
  std::vector<Vec3> path;
  for (int i = 0; i <= pieces; ++i) {
    const float done = float(i) / float(pieces), angle = (shape.Arc->x + sweep * done) * kDegreesToRadians;
    // The radius goes evenly from half the size to Top times that, and the height from 0 to Rise,
    // so an arc can be a spiral.
    const float radius = shape.Size.x / 2 * Lerp(1.0f, shape.Top, done);
    path.emplace_back(radius * std::cos(angle), shape.Rise * done, radius * std::sin(angle));
  }
  return path;
}

// The two ends of each stitch along a path. The gaps are a little shorter than the stitches.
std::vector<Vec3> Stitches(const std::vector<Vec3>& path, float length) {
  // The length of the path up to each of its points. The path needs at least two points, which
  // MakeLine checks.
  std::vector<float> reached{0};
  for (size_t i = 1; i < path.size(); ++i) reached.push_back(reached.back() + glm::length(path[i] - path[i - 1]));
  // A stitch and its gap take about 1.75 lengths, rounded to a whole number of stitches. A path of
  // 10 with length 1 gives 6 stitches of about 0.97 with gaps of 0.7.
  const int count = std::max(int(std::lround(reached.back() / (length * 1.75f))), 1);
  std::vector<Vec3> ends;
  // Never goes back, since the places asked for only move forward along the path.
  size_t i = 1;
  for (int stitch = 0; stitch < count; ++stitch) {
    for (float part : {0.21f, 0.79f}) {
      const float at = reached.back() * (float(stitch) + part) / float(count);
      while (i + 1 < path.size() && reached[i] < at) ++i;
      // Two equal points in a row would otherwise lead to a division by zero.
      const float piece = std::max(reached[i] - reached[i - 1], 1e-6f);
      ends.push_back(Lerp(path[i - 1], path[i], (at - reached[i - 1]) / piece));
    }
  }
  return ends;
}

Solid MakeLine(const MeshShape& shape) {
  Solid solid;
  const std::vector<Vec3> path = PathOf(shape);
  if (path.size() < 2) return solid;
  const auto add = shape.Kind == ShapeKind::Rod ? &Solid::Rod : &Solid::Band;
  if (shape.Stitch > 0) {
    const std::vector<Vec3> ends = Stitches(path, shape.Stitch);
    // Every pair of ends is a straight path of its own, with its own caps if it is thick enough.
    for (size_t i = 0; i < ends.size(); i += 2) (solid.*add)(std::span(ends).subspan(i, 2), shape.Round);
    return solid;
  }
  // Bent round a sharp corner it would be pinched flat: there a new one begins.
  size_t start = 0;
  // A run ends at the last point, or where the path turns by more than about 63 degrees (a dot
  // product of 0.45 or less).
  for (size_t i = 1; i < path.size(); ++i) {
    const bool goesOn =
        i + 1 < path.size() && glm::dot(Normalized(path[i] - path[i - 1]), Normalized(path[i + 1] - path[i])) > 0.45f;
    if (goesOn) continue;
    (solid.*add)(std::span(path).subspan(start, i - start + 1), shape.Round);
    // The next run starts at the same point, so no piece of the path is left out.
    start = i;
  }
  return solid;
}

Solid MakeSolid(const MeshShape& shape) {
  Solid solid;
  Vec3 size = shape.Size;
  int sides = std::max(shape.Sides, 3);
  switch (shape.Kind) {
    case ShapeKind::Box:
      solid.Box(size, shape.Round);
      break;
    case ShapeKind::Ball:
      // Rounded up to an even number, 7 to 8, so that Ruffle's pattern of in and out closes round
      // the ball.
      sides = (sides + 1) / 2 * 2;
      solid.Lathe(Arc({0, 0}, {0.5f, 0.5f}, -90, 90, std::max(sides / 2, 3)), sides);
      // The ball is still of unit size and is stretched below, so the height is divided by the
      // size first: 0.1 on a ball of size 2 is 0.05 here.
      if (shape.Round > 0) solid.Ruffle(shape.Round / std::max(size.x, 1e-3f), sides);
      break;
    case ShapeKind::Patch:  // it must clear the flat sides of the ball
      if (shape.Outline.size() > 2)
        solid.Patch(Solid::Clockwise(shape.Outline), sides, 0.007f + shape.Round / std::max(size.x, 1e-3f));
      break;
    case ShapeKind::Cylinder:
      solid.Lathe({{0, 0}, {0.5f, 0}, {0.5f * shape.Top, 1}, {0, 1}}, sides);
      break;
    case ShapeKind::Cone:
      solid.Lathe({{0, 0}, {0.5f, 0}, {0, 1}}, sides);
      break;
    case ShapeKind::Capsule: {
      // As a part of the height, which is 1 here: a size of 1 by 2 gives 0.25, and 0.5 after
      // stretching. One that is wider than tall gets 0.5, so its two arcs meet, and Lathe drops
      // the doubled point.
      float radius = std::min(size.x, size.y) / 2 / size.y;
      auto outline = Arc({0, radius}, {0.5f, radius}, -90, 0, std::max(sides / 4, 2));
      auto top = Arc({0, 1 - radius}, {0.5f, radius}, 0, 90, std::max(sides / 4, 2));
      outline.insert(outline.end(), top.begin(), top.end());
      solid.Lathe(outline, sides);
      break;
    }
    case ShapeKind::Ring: {
      // Round is the thickness of the tube, and the size reaches to its outer edge: with size 1
      // and Round 0.2 the middle of the tube runs at 0.4.
      Vec2 thick(shape.Round / size.x, shape.Round / size.y);
      auto outline = Arc({0.5f - thick.x / 2, 0}, thick / 2.0f, -180, 180, std::max(sides / 3, 4));
      solid.Lathe(outline, sides);
      break;
    }
    case ShapeKind::Lathe: {
      const int gores = std::max(shape.Gores, 1);
      // Rounded up to a multiple of the gores, 10 sides with 4 gores to 12, so that no triangle
      // lies across two of them.
      solid.Lathe(shape.Outline, (sides + gores - 1) / gores * gores);
      if (!shape.Colors.empty()) solid.Stripe(gores, shape.Outline.size() - 1);
      break;
    }
    case ShapeKind::Prism:
      solid.Prism(shape.Outline, 1, size.z != 0);
      break;
    case ShapeKind::Plane:
    case ShapeKind::Disc:
      for (Vec2 p : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)})
        solid.corners.push_back({{p.x - 0.5f, 0, p.y - 0.5f}, kUp, p});
      solid.Quad(0, 1, 2, 3);
      break;
    case ShapeKind::Rod:
    case ShapeKind::Band:
      return MakeLine(shape);
    case ShapeKind::Group:
      // A group has no solid of its own; AddCopies adds the shapes inside it.
      return solid;
  }
  if (shape.Kind != ShapeKind::Box) {
    for (auto& corner : solid.corners) {
      corner.place *= size;
      // Dividing by the size keeps normals at right angles to an unevenly stretched surface. The
      // lower limit allows for flat shapes with a size of 0.
      corner.normal = Normalized(corner.normal / glm::max(glm::abs(size), Vec3(1e-4f)));
    }
  }
  // Shapes are moved so that their lowest corner is at height 0. A patch starts from the bottom of
  // its ball instead, so that it is raised as far as a ball of the same size and stays on it: with
  // size 2 both rise by 1. Rods and bands have returned already and stay where their path puts
  // them.
  float low = shape.Kind == ShapeKind::Patch ? -size.y / 2 : INFINITY;
  for (auto& corner : solid.corners) low = std::min(low, corner.place.y);
  for (auto& corner : solid.corners) corner.place.y -= low;
  return solid;
}

// An empty name is the normal case of no bone and isn't reported.
int BoneIndex(const std::string& name, const std::vector<MeshBone>& bones, const Mesh& mesh) {
  for (size_t i = 0; i < bones.size(); ++i)
    if (bones[i].Name == name) return int(i);
  if (!name.empty()) LogError("The mesh " + mesh.Name() + " has no bone " + name + ".");
  return -1;
}

// What a shape gets from the groups around it.
struct Placing {
  Mat4 to{1};
  Color tint = kWhite;
  int bone = 0;
  int subMesh = 0;
};

void AddSolid(Mesh& mesh, const Solid& solid, const MeshShape& shape, const Placing& placing,
              const std::vector<MeshBone>& bones) {
  // Never zero, since a flat shape's corner heights are divided by it.
  float height = 1e-6f;
  for (auto& corner : solid.corners) height = std::max(height, corner.place.y);
  const int upperBone = BoneIndex(shape.UpperBone, bones, mesh);
  const glm::mat3 upright = glm::transpose(glm::inverse(glm::mat3(placing.to)));  // groups may stretch their shapes
  // With several copies the colours go to whole copies instead, which AddCopies does through the
  // tint.
  const bool striped = !shape.Colors.empty() && shape.Count == 1;
  const auto first = uint32_t(mesh.vertices.size());
  for (auto& corner : solid.corners) {
    mesh.vertices.push_back(TransformPoint(placing.to, corner.place));
    mesh.normals.push_back(Normalized(upright * corner.normal));
    mesh.uv.push_back(corner.uv);
    // The shape's part number travels to the shader in the second texture place.
    mesh.uv2.emplace_back(float(shape.Part), 0);
    const float up = corner.place.y / height;
    const Color own = shape.TopColor ? Lerp(shape.Tint, *shape.TopColor, up) : shape.Tint;
    mesh.colors.push_back((striped ? shape.Colors[corner.stripe % shape.Colors.size()] : own) * placing.tint);
    // Without bones the joints stay empty, which is how Changed knows that the mesh isn't skinned.
    if (bones.empty()) continue;
    Mesh::Joints joints;
    joints.bones[0] = uint8_t(placing.bone);
    if (upperBone >= 0) {
      joints.bones[1] = uint8_t(upperBone);
      // The corner hangs on the lower bone at height 0 and on the upper one at the top; halfway up
      // each has 0.5.
      joints.weights = {1 - up, up, 0, 0};
    }
    mesh.joints.push_back(joints);
  }
  // The inverse transpose has a determinant of the same sign as the matrix itself, so this also
  // finds mirroring by a surrounding group.
  const bool mirrored = glm::determinant(upright) < 0;
  auto& triangles = mesh.subMeshes[size_t(placing.subMesh)];
  for (size_t i = 0; i + 2 < solid.triangles.size(); i += 3) {
    uint32_t a = solid.triangles[i], b = solid.triangles[i + 1], c = solid.triangles[i + 2];
    if (mirrored) std::swap(b, c);
    triangles.insert(triangles.end(), {first + a, first + b, first + c});
  }
}

// `outer` is a copy, so changes made here reach the shapes inside but not the neighbours.
void AddCopies(Mesh& mesh, const MeshShape& shape, Placing outer, const std::vector<MeshBone>& bones) {
  // Without a name the bone of the group around it stays; an unknown name is reported and falls
  // back to bone 0.
  if (!shape.Bone.empty()) outer.bone = std::max(BoneIndex(shape.Bone, bones, mesh), 0);
  // 0 means the sub-mesh of the group around it, so a shape can't return to sub-mesh 0 from inside
  // a group that uses another.
  if (shape.SubMesh > 0) outer.subMesh = shape.SubMesh;
  if (mesh.subMeshes.size() <= size_t(outer.subMesh)) mesh.subMeshes.resize(size_t(outer.subMesh) + 1);
  if (shape.Kind == ShapeKind::Group) outer.tint = outer.tint * shape.Tint;
  const Solid solid = MakeSolid(shape);
  // Only a group stretches through its matrix; the other shapes have their size in their corners
  // already.
  const Vec3 scale = shape.Kind == ShapeKind::Group ? shape.Size : Vec3(1);
  for (int i = 0; i < shape.Count; ++i) {
    const Quat turn = EulerRotation(shape.Turn + shape.TurnStep * float(i));
    const Mat4 to = Transformation(shape.At + shape.Step * float(i), turn, scale);
    for (int side = 0; side < (shape.Mirror ? 2 : 1); ++side) {
      Placing placing = outer;
      // The mirror is applied after the shape's own place, so it reflects across the plane x = 0
      // of the surrounding group: a shape at x 0.5 appears again at -0.5.
      placing.to = glm::scale(outer.to, Vec3(side ? -1 : 1, 1, 1)) * to;
      // Colours repeat when there are more copies: with 3 colours the fourth copy takes the first
      // again. Both mirror sides get the same one.
      if (shape.Count > 1 && !shape.Colors.empty())
        placing.tint = outer.tint * shape.Colors[size_t(i) % shape.Colors.size()];
      AddSolid(mesh, solid, shape, placing, bones);
      for (const MeshShape& inner : shape.Shapes) AddCopies(mesh, inner, placing, bones);
    }
  }
}

}  // namespace

std::optional<MeshShape> Simplified(MeshShape shape, float error) {
  if (shape.Kind == ShapeKind::Group) {
    const Vec3 scale = glm::abs(shape.Size);
    // The group stretches what is inside it, so the error allowed there shrinks: 0.1 in a group of
    // scale 2 leaves 0.05.
    const float inside = error / std::max({scale.x, scale.y, scale.z, 1e-3f});
    // The list is emptied and gets back only the shapes that are still worth drawing.
    for (MeshShape& inner : std::exchange(shape.Shapes, {})) {
      if (auto simpler = Simplified(std::move(inner), inside)) shape.Shapes.push_back(std::move(*simpler));
    }
    return shape;
  }
  // Their pieces are as few as they can be already, and those of a band carry its colours.
  if (shape.Kind == ShapeKind::Rod || shape.Kind == ShapeKind::Band) return shape;
  Vec3 size = glm::abs(shape.Size);
  if (shape.Kind == ShapeKind::Lathe || shape.Kind == ShapeKind::Prism) {  // their size multiplies the outline
    Vec2 low(INFINITY), high(-INFINITY);
    for (Vec2 point : shape.Outline) {
      low = glm::min(low, point);
      high = glm::max(high, point);
    }
    // The outline of a lathe is a radius, so its width counts twice.
    size *= shape.Kind == ShapeKind::Lathe ? Vec3(2 * high.x, high.y - low.y, 2 * high.x) : Vec3(high - low, 1);
  }
  // Too small in every direction to be missed: with an error of 0.036, anything under 0.072.
  if (std::max({size.x, size.y, size.z}) < 2 * error) return {};

  // A sharp edge stands 0.4 of the radius out from the round one.
  if (shape.Kind == ShapeKind::Box && 0.4f * shape.Round < error) shape.Round = 0;
  const float radius = std::max({size.x, size.z, shape.Kind == ShapeKind::Ball ? size.y : 0}) / 2;
  // With radius 0.5 and error 0.012 this is pi / acos(0.976), about 14.3, so 15 sides. An error
  // larger than the radius gives 2, which `fewest` then raises.
  const float sides =
      kPi / std::acos(std::max(1 - error / radius, 0.0f));  // whose middles lie `error` inside the circle
  const int fewest = shape.Kind == ShapeKind::Patch                                   ? 10
                     : shape.Kind == ShapeKind::Ball || shape.Kind == ShapeKind::Ring ? 6
                                                                                      : 4;
  // Sides only ever go down: a shape authored with fewer than `fewest` keeps its own number.
  if (sides < float(shape.Sides)) shape.Sides = std::min(shape.Sides, std::max(int(std::ceil(sides)), fewest));
  return shape;
}

// Only appends to the lists, starting at bone 0 and sub-mesh 0 without a tint. The caller calls
// Changed once all shapes are in.
void AddShape(Mesh& mesh, const MeshShape& shape, const std::vector<MeshBone>& bones) {
  AddCopies(mesh, shape, {}, bones);
}

}  // namespace engine
