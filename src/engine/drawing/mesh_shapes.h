#pragma once
// Meshes put together from simple solids, as content/meshes writes them:
//
//   { "class": "Mesh", "Shapes": [
//     { "Kind": "Box", "Size": [3, 2.4, 3], "Round": 0.1, "Color": "#FFB89A" },
//     { "Kind": "Prism", "Outline": [[-1.7, 0], [0, 1.2], [1.7, 0]], "At": [0, 2.4, 0], "Color": "#C8563B" },
//     { "Kind": "Ball", "Size": [0.1, 0.1, 0.1], "Count": 5, "Step": [0.2, 0, 0] } ] }
//
// Shapes stand on their place: their lowest point is at height 0 before they are turned. Rods and bands follow their
// points instead. A group places, repeats, stretches and tints its shapes as one, and gives them its bone and its
// sub-mesh; so this is a ring of beads in two colours:
//
//     { "Kind": "Group", "Count": 12, "TurnStep": [0, 30, 0], "Colors": ["#E5395F", "#FFF4DC"], "Shapes": [
//       { "Kind": "Ball", "Size": [0.2, 0.2, 0.2], "At": [1.3, 0, 0] } ] }
#include <string>
#include <vector>

#include "engine/content/describe.h"

namespace engine {

class Mesh;

ENUM(ShapeKind,
     Box,       // Round: the radius of its edges
     Ball,      // Round: how far the yarn of a pompom stands out
     Cylinder,  // Top: its upper width, as a part of the lower
     Cone,
     Capsule,  // Size: its width and whole height
     Disc,     // flat on the ground, with texture places from 0 to 1; Size x and z
     Ring,     // lies flat; Round: the thickness of its body
     Lathe,    // Outline (distance from the axis, height) from the bottom up, turned round the axis
     Prism,    // Outline (x, y) as seen from the front, Size z deep; a sheet at 0
     Plane,    // a rectangle on the ground, facing up; Size x and z
     Rod,      // along its Path or Arc; Round: its thickness
     Band,     // the same, but flat and facing up; Round: its width
     Group,    // Size: how much its shapes are stretched; below 0 it mirrors them
     // On the front of the ball with the same Size and place, inside a smooth line through the Outline, which is
     // (degrees aside, degrees up) from the ball's middle. Round: how far it lies above the ball
     Patch)

struct MeshShape {
  ShapeKind Kind = ShapeKind::Box;
  Vec3 Size{1};
  Vec3 At{0}, Turn{0};
  Color Tint = kWhite;                           // "Color"
  std::optional<Color> TopColor = std::nullopt;  // blends upwards
  float Round = 0, Top = 1;
  int Sides = 16;
  std::vector<Vec2> Outline = {};
  std::vector<Vec3> Path = {};
  // In place of a path: degrees from the x axis towards z. Size x is the circle's width, Top its width at the end as a
  // part of that, Rise how far it climbs; Sides is the number of pieces in a whole turn.
  std::optional<Vec2> Arc = std::nullopt;
  float Rise = 0;
  float Stitch = 0;  // above 0, a rod or band is sewn in stitches of this length
  // In turn: for each copy if there are several, else for each gore, each step of an outline or each piece of a band.
  std::vector<Color> Colors = {};
  int Gores = 1;                       // a lathe is cut into so many from top to bottom, like an umbrella
  std::vector<MeshShape> Shapes = {};  // of a group
  int Count = 1;                       // more of them, each moved and turned by a step
  Vec3 Step{0}, TurnStep{0};
  bool Mirror = false;         // another one at the other side, x turned round
  std::string Bone = {};       // the shape moves with this bone
  std::string UpperBone = {};  // if given, its upper end moves with this one
  int Part = 0;                // for the material's values of single parts
  int SubMesh = 0;
  void Describe(Fields&);
};

struct MeshBone {
  std::string Name, Parent;
  Vec3 At{0};  // in the mesh, while it is at rest
  void Describe(Fields&);
};

// The shape with as few corners as keep its surface within `error` of where it is; nothing when all of it is about that
// small.
std::optional<MeshShape> Simplified(MeshShape shape, float error);

// Adds the shape to the mesh; call Mesh::Changed after the last.
void AddShape(Mesh& mesh, const MeshShape& shape, const std::vector<MeshBone>& bones = {});

}  // namespace engine
