#pragma once
// Triangles with what stands at their corners. A triangle shows its front when its corners run clockwise; its normal is
// then cross(b - a, c - a). Corner data that isn't given reads as: normal up, white, texture place 0.
#include <array>
#include <span>

#include "engine/content/resources.h"
#include "engine/drawing/gl_handle.h"
#include "engine/drawing/mesh_shapes.h"

namespace engine {

class Mesh : public Asset {
 public:
  struct Joints {  // the bones that move a corner, the heaviest first; weights add up to 1
    std::array<uint8_t, 4> bones{};
    Vec4 weights{1, 0, 0, 0};
  };

  void Describe(Fields&) override;  // from content: a list of shapes
  void OnLoad() override;

  // Readable until Upload(true). Call Changed after writing to them.
  std::vector<Vec3> vertices, normals;
  std::vector<Color> colors;
  std::vector<Vec2> uv, uv2;
  std::vector<Joints> joints;
  std::vector<Mat4> bindPoses;                   // from the mesh's space into each bone's
  std::vector<std::vector<uint32_t>> subMeshes;  // three corners a triangle

  Mesh& Copy() const;  // with all that is readable; lives until it is destroyed
  void Clear();
  void Changed();  // works out the bounds and uploads again when it is next drawn
  void ChangesOften() { dynamic_ = true; }
  void Upload(bool forget);   // forget: frees what is readable, once it is on the graphics side
  void RecalculateNormals();  // smooth where corners are shared
  void Unload() override;

  // By the order of the bind poses; only of authored meshes.
  const std::vector<MeshBone>& Bones() const { return bones_; }

  const Bounds& GetBounds() const { return bounds_; }
  size_t SubMeshCount() const { return ranges_.size(); }
  int TriangleCount(size_t subMesh) const { return subMesh < ranges_.size() ? ranges_[subMesh].count / 3 : 0; }
  bool Skinned() const { return skinned_; }

  // The mesh to draw where its surface may be off by so much, in its own units: a simpler one if it was authored from
  // shapes and hasn't been changed since, else itself.
  Mesh& Within(float error);

  struct Part {
    const Mesh* mesh;
    int subMesh = -1;  // all
    Mat4 place{1};
  };
  // Fills this mesh with the parts: one sub-mesh in all, or one for each part. Each part brings its own bones.
  void Combine(std::span<const Part> parts, bool mergeSubMeshes);

  // The graphics side.
  struct Range {
    int first, count;
  };
  unsigned GlVertexArray();  // with the corner data and the indices bound; 0 without a context
  bool WideIndices() const { return wide_; }
  const Range& GetRange(size_t subMesh) const { return ranges_[subMesh]; }

 private:
  void FindRanges();
  void MakeSimplerOnes();
  struct Simpler {
    float error;
    std::unique_ptr<Mesh> mesh;
  };
  std::vector<Simpler> simpler_;   // the finest first
  std::vector<MeshShape> shapes_;  // until the simpler ones are made
  std::vector<MeshBone> bones_;
  Bounds bounds_;
  std::vector<Range> ranges_;
  bool dynamic_ = false, uploaded_ = false, wide_ = false, skinned_ = false, forgotten_ = false;
  GlHandle array_, corners_, indices_;
};

}  // namespace engine
