#pragma once
// Draws flat things in the order given: the interface, overlays, debug lines. Neighbours that need the same state
// become one draw call, so a screen costs about one for each atlas.
//
//   BatchDrawer& batch = BatchDrawer::Instance();
//   batch.Begin(projection);
//   batch.Quads({.texture = atlas}, vertices);
//   batch.End();
#include <optional>
#include <span>
#include <vector>

#include "engine/drawing/gl_handle.h"
#include "engine/geometry/math.h"

namespace engine {

class Material;
class RenderTexture;
class Texture;

struct BatchVertex {
  Vec3 position{0};
  Vec2 uv{0};
  uint32_t color = 0xffffffff;  // see PackColor
  Vec2 uv2{0};
};
uint32_t PackColor(Color color);  // red in the lowest byte

struct BatchState {
  Texture* texture = nullptr;                  // white without one
  Material* material = nullptr;                // the shader "interface" without one; the texture becomes its _MainTex
  std::optional<Rect> scissor = std::nullopt;  // pixels of the picture; nothing is drawn outside
  // Masks cut out any shape, one within the other. With n masks in force, draw the shape with Cover at level n, what it
  // masks with Inside at level n + 1, and at last the same shape with Uncover at level n + 1. Clear pixels are not part
  // of a shape.
  enum class Mask : uint8_t { Inside, Cover, Uncover } mask = Mask::Inside;
  uint8_t level = 0;
  bool maskShows = false;  // with Cover: the shape is seen too
  friend bool operator==(const BatchState&, const BatchState&) = default;
};

class BatchDrawer {
 public:
  static BatchDrawer& Instance();

  // Into the frame, or a texture. `projection` takes the vertices' positions to -1..1.
  void Begin(const Mat4& projection, RenderTexture* target = nullptr);
  void Triangles(const BatchState& state, std::span<const BatchVertex> vertices, std::span<const uint16_t> indices);
  void Quads(const BatchState& state, std::span<const BatchVertex> vertices);  // four corners each, round the edge
  void End();
  int DrawCalls() const { return drawCalls_; }  // since Begin

  // Lower left (0, 0), upper right as given; no depth.
  static Mat4 PixelProjection(Vec2 size);

 private:
  void SetState(const BatchState& state, size_t newVertices);
  void Flush();
  void SetMask();
  void MakeBuffers();

  BatchState state_;
  std::vector<BatchVertex> vertices_;
  std::vector<uint16_t> indices_;
  GlHandle array_, vertexBuffer_, indexBuffer_;
  int drawCalls_ = 0;
  bool drawing_ = false, recordsOnly_ = false, masksClean_ = false;
};

}  // namespace engine
