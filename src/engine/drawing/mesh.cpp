/*
 * Keeps corner and triangle lists in memory and turns them into bounds, index ranges and graphics
 * buffers. A mesh is filled from authored shapes in OnLoad, by Combine, or by writing to its
 * public lists. Changed must follow such writing: it works out what depends on the lists and drops
 * the simpler versions. The upload waits until GlVertexArray is asked for, unless Upload asks
 * earlier. After Upload(true) the graphics side holds the only copy of the corners, while bounds,
 * ranges and the skinned flag stay readable here.
 */
#include "engine/drawing/mesh.h"

#include <GLES3/gl3.h>

#include <cstddef>

#include "engine/drawing/batch.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/shader.h"
#include "engine/objects/per_root.h"
#include "engine/platform/log.h"

namespace engine {

CLASS(Mesh);

namespace {

struct PackedCorner {  // as the graphics side gets it
  Vec3 position;
  uint32_t normal;  // three times ten bits, signed
  uint32_t color;
  Vec2 uv, uv2;
  std::array<uint8_t, 4> joints, weights;
};

// Each part becomes a signed ten-bit number, x in the lowest bits, as GL_INT_2_10_10_10_REV wants
// it. The mask keeps negative numbers in two's complement: -1 becomes -511, stored as 513.
uint32_t PackNormal(Vec3 n) {
  auto bits = [](float v) { return uint32_t(int(std::lround(std::clamp(v, -1.0f, 1.0f) * 511))) & 1023; };
  return bits(n.x) | bits(n.y) << 10 | bits(n.z) << 20;
}

uint8_t Byte(float v) { return uint8_t(Clamp01(v) * 255 + 0.5f); }
// The first weight is what the other three leave of 255, so rounding can't make the corner shrink
// or grow: 0.5 and 0.5 give 127 and 128. The max keeps a slightly negative rest from wrapping
// round to a large byte.
std::array<uint8_t, 4> PackWeights(Vec4 w) {  // their sum stays exactly 1
  float sum = std::max(w.x + w.y + w.z + w.w, 1e-6f);
  std::array<uint8_t, 4> packed{0, Byte(w.y / sum), Byte(w.z / sum), Byte(w.w / sum)};
  packed[0] = uint8_t(std::max(0, 255 - packed[1] - packed[2] - packed[3]));
  return packed;
}

template <class T>
void Append(std::vector<T>& to, const std::vector<T>& from, size_t before, size_t count, const T& fallback) {
  // When neither side has this kind of data the list stays empty, and the upload fills in the
  // default.
  if (from.empty() && to.empty()) return;
  // Earlier parts may have lacked this data; their corners get the fallback, so that the new ones
  // start at index `before`.
  to.resize(before, fallback);
  to.insert(to.end(), from.begin(), from.end());
  to.resize(before + count, fallback);
}

// Kept for meshes that change in every frame.
struct MeshScratch {
  std::vector<PackedCorner> corners;
  std::vector<uint16_t> indices;
};
PerRoot<MeshScratch> meshScratch;

}  // namespace

void Mesh::Describe(Fields& f) {
  Asset::Describe(f);
  f("Shapes", shapes_)("Bones", bones_);
}

void Mesh::OnLoad() {
  for (const MeshBone& bone : bones_) bindPoses.push_back(glm::translate(Mat4(1), -bone.At));
  // Changed clears shapes_, so they wait outside until it has run and are then put back for
  // MakeSimplerOnes.
  std::vector<MeshShape> shapes = std::move(shapes_);
  for (const MeshShape& shape : shapes) AddShape(*this, shape, bones_);
  vertices.shrink_to_fit();  // they stay in memory, and grew by doubling
  normals.shrink_to_fit();
  colors.shrink_to_fit();
  uv.shrink_to_fit();
  uv2.shrink_to_fit();
  joints.shrink_to_fit();
  for (auto& triangles : subMeshes) triangles.shrink_to_fit();
  Changed();
  shapes_ = std::move(shapes);
  if (GlHandle::HasContext() && Screen::Instance().ShowsFrames()) MakeSimplerOnes();  // rather than in a run's frame
}

// Taking the shapes out first means that this runs once for each load; Within sees an empty list
// afterwards. Every level starts from the authored shapes, not from the level before it.
void Mesh::MakeSimplerOnes() {
  const std::vector<MeshShape> shapes = std::exchange(shapes_, {});
  size_t corners = vertices.size();
  for (float error : {0.004f, 0.012f, 0.036f, 0.11f}) {
    auto mesh = std::make_unique<Mesh>();
    mesh->SetName(Name());
    // The same number of sub-meshes as the full mesh, even if a sub-mesh loses all its shapes, so
    // that indices mean the same in both.
    mesh->subMeshes.resize(ranges_.size());
    for (const MeshShape& shape : shapes)
      if (auto simple = Simplified(shape, error)) AddShape(*mesh, *simple, bones_);
    // Each one can cost a draw of its own, so it must save a good part.
    if (mesh->vertices.empty() || mesh->vertices.size() > corners * 4 / 5) continue;
    // The next level is measured against this one. From 1000 corners a level needs 800 or fewer;
    // after one with 800 the next needs 640 or fewer.
    corners = mesh->vertices.size();
    mesh->Changed();
    simpler_.push_back({error, std::move(mesh)});
  }
}

// The first call may build the simpler meshes. This mesh owns them, so the result is valid only
// until the next Changed.
Mesh& Mesh::Within(float error) {
  if (!shapes_.empty()) MakeSimplerOnes();
  Mesh* found = this;
  // Errors grow along the list, so the last one that fits is the coarsest allowed: with 0.02 that
  // is the 0.012 level, if it was kept.
  for (const Simpler& simpler : simpler_)
    if (simpler.error <= error) found = simpler.mesh.get();
  return *found;
}

// The shapes aren't copied, so Within on the copy returns the copy itself. After Upload(true)
// there are no corners left to copy.
Mesh& Mesh::Copy() const {
  Mesh& copy = NewAsset<Mesh>();
  copy.SetName(Name());
  copy.vertices = vertices;
  copy.normals = normals;
  copy.colors = colors;
  copy.uv = uv;
  copy.uv2 = uv2;
  copy.joints = joints;
  copy.bindPoses = bindPoses;
  copy.subMeshes = subMeshes;
  copy.bones_ = bones_;
  copy.Changed();
  return copy;
}

void Mesh::Clear() {
  vertices.clear();
  normals.clear();
  colors.clear();
  uv.clear();
  uv2.clear();
  joints.clear();
  bindPoses.clear();
  // The sub-meshes are emptied but their number stays.
  for (auto& triangles : subMeshes) triangles.clear();
  Changed();
}

void Mesh::Changed() {
  shapes_.clear();
  simpler_.clear();
  // The vertex array itself is kept; the next upload refills its buffers.
  uploaded_ = forgotten_ = false;
  skinned_ = !joints.empty();
  FindRanges();
  if (vertices.empty()) {
    bounds_ = {};
    return;
  }
  Vec3 low = vertices.front(), high = low;
  for (const Vec3& v : vertices) {
    low = glm::min(low, v);
    high = glm::max(high, v);
  }
  bounds_ = {(low + high) * 0.5f, (high - low) * 0.5f};
}

void Mesh::FindRanges() {
  ranges_.resize(subMeshes.size());
  int first = 0;
  for (size_t i = 0; i < subMeshes.size(); ++i) {
    // The count covers whole triangles only, but `first` moves on by the full list, because the
    // upload writes leftover indices too. Lists of 7 and 6 give {0, 6} and {7, 6}.
    ranges_[i] = {first, int(subMeshes[i].size() / 3 * 3)};
    first += int(subMeshes[i].size());
  }
}

// Every index must be below the number of vertices. Changed has to be called afterwards for the
// new normals to reach the graphics side.
void Mesh::RecalculateNormals() {
  normals.assign(vertices.size(), Vec3(0));
  for (auto& triangles : subMeshes) {
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
      uint32_t a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
      Vec3 normal = glm::cross(vertices[b] - vertices[a], vertices[c] - vertices[a]);  // larger triangles count more
      for (uint32_t corner : {a, b, c}) normals[corner] += normal;
    }
  }
  for (Vec3& normal : normals) normal = Normalized(normal);
}

void Mesh::Combine(std::span<const Part> parts, bool merge) {
  // This empties the mesh before the parts are read, so it can't be one of its own parts.
  Clear();
  subMeshes.clear();
  for (const Part& part : parts) {
    const Mesh& from = *part.mesh;
    size_t before = vertices.size(), count = from.vertices.size();
    for (Vec3 v : from.vertices) vertices.push_back(TransformPoint(part.place, v));
    Append(normals, from.normals, before, count, kUp);
    if (!from.normals.empty()) {
      // The inverse transpose keeps normals at right angles to the surface when the part is
      // stretched unevenly.
      glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(part.place)));
      for (size_t i = before; i < before + count; ++i) normals[i] = Normalized(turn * normals[i]);
    }
    Append(colors, from.colors, before, count, kWhite);
    Append(uv, from.uv, before, count, Vec2(0));
    Append(uv2, from.uv2, before, count, Vec2(0));
    Append(joints, from.joints, before, count, Joints{});
    // Must run before this part's bind poses are added, since their number so far is the shift.
    // Bones are bytes, so 256 is the limit for all parts together.
    for (size_t i = before; i < joints.size(); ++i)
      for (uint8_t& bone : joints[i].bones) bone = uint8_t(bone + bindPoses.size());
    bindPoses.insert(bindPoses.end(), from.bindPoses.begin(), from.bindPoses.end());

    bool mirrored = glm::determinant(glm::mat3(part.place)) < 0;
    // Without merging, a part gets its sub-mesh even if it adds no triangles, so that the sub-mesh
    // index equals the part's index.
    if (!merge || subMeshes.empty()) subMeshes.emplace_back();
    for (size_t s = 0; s < from.subMeshes.size(); ++s) {
      if (part.subMesh >= 0 && s != size_t(part.subMesh)) continue;
      auto& to = subMeshes.back();
      size_t start = to.size();
      for (uint32_t corner : from.subMeshes[s]) to.push_back(corner + uint32_t(before));
      // Mirroring turns the corners' order round; swapping two of them makes the front face
      // outwards again.
      if (mirrored)
        for (size_t i = start; i + 2 < to.size(); i += 3) std::swap(to[i], to[i + 1]);
    }
  }
  Changed();
}

void Mesh::Unload() {
  // The lists are gone, so what is on the graphics side couldn't be built again.
  if (forgotten_) return;
  array_.Reset();
  uploaded_ = false;
}

void Mesh::Upload(bool forget) {
  // Without a context nothing was uploaded, and the lists must be kept.
  if (!GlVertexArray()) return;
  if (!forget) return;
  forgotten_ = true;
  vertices = normals = {};
  colors = {};
  uv = uv2 = {};
  joints = {};
  subMeshes = {};
}

unsigned Mesh::GlVertexArray() {
  MarkUsed();
  if ((uploaded_ && array_) || !GlHandle::HasContext()) return array_.Id();
  if (forgotten_) return 0;
  uploaded_ = true;
  for (auto& triangles : subMeshes) {
    if (std::all_of(triangles.begin(), triangles.end(), [&](uint32_t corner) { return corner < vertices.size(); }))
      continue;
    LogError("The mesh " + Name() + " has triangles with corners that don't exist.");
    // Zeros give triangles without area. The length stays the same, so ranges_ still fits.
    triangles.assign(triangles.size(), 0);
  }
  std::vector<PackedCorner>& corners = meshScratch->corners;
  corners.resize(vertices.size());
  for (size_t i = 0; i < vertices.size(); ++i) {
    PackedCorner& c = corners[i];
    c.position = vertices[i];
    c.normal = PackNormal(i < normals.size() ? normals[i] : kUp);
    c.color = i < colors.size() ? PackColor(colors[i]) : 0xffffffff;
    c.uv = i < uv.size() ? uv[i] : Vec2(0);
    c.uv2 = i < uv2.size() ? uv2[i] : Vec2(0);
    c.joints = i < joints.size() ? joints[i].bones : std::array<uint8_t, 4>{};
    c.weights = i < joints.size() ? PackWeights(joints[i].weights) : std::array<uint8_t, 4>{255, 0, 0, 0};
  }
  bool made = !array_;
  if (made) {
    array_.Make(GlHandle::Kind::VertexArray);
    corners_.Make(GlHandle::Kind::Buffer);
    indices_.Make(GlHandle::Kind::Buffer);
  }
  GLenum use = dynamic_ ? GL_STREAM_DRAW : GL_STATIC_DRAW;
  // Must be bound before the index buffer, because that binding is stored in the vertex array.
  glBindVertexArray(array_.Id());
  glBindBuffer(GL_ARRAY_BUFFER, corners_.Id());
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners.size() * sizeof(PackedCorner)), corners.data(), use);

  // Two bytes reach index 65535, so 65536 corners still fit.
  wide_ = vertices.size() > 65536;
  size_t count = 0;
  for (auto& triangles : subMeshes) count += triangles.size();
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_.Id());
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(count * (wide_ ? 4 : 2)), nullptr, use);
  std::vector<uint16_t>& narrow = meshScratch->indices;
  GLintptr at = 0;
  for (auto& triangles : subMeshes) {
    GLsizeiptr size = GLsizeiptr(triangles.size() * (wide_ ? 4 : 2));
    if (!wide_) narrow.assign(triangles.begin(), triangles.end());
    glBufferSubData(GL_ELEMENT_ARRAY_BUFFER, at, size,
                    wide_ ? static_cast<const void*>(triangles.data()) : narrow.data());
    at += size;
  }
  // The layout below is stored in the vertex array and the buffers are the same ones, so once is
  // enough.
  if (!made) return array_.Id();

  using namespace shader_places;
  auto attribute = [](GLuint place, int size, GLenum type, bool normalised, size_t offset) {
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, size, type, normalised, sizeof(PackedCorner), reinterpret_cast<const void*>(offset));
  };
  attribute(kPosition, 3, GL_FLOAT, false, offsetof(PackedCorner, position));
  attribute(kNormal, 4, GL_INT_2_10_10_10_REV, true, offsetof(PackedCorner, normal));
  attribute(kColor, 4, GL_UNSIGNED_BYTE, true, offsetof(PackedCorner, color));
  attribute(kUv, 2, GL_FLOAT, false, offsetof(PackedCorner, uv));
  attribute(kUv2, 2, GL_FLOAT, false, offsetof(PackedCorner, uv2));
  attribute(kWeights, 4, GL_UNSIGNED_BYTE, true, offsetof(PackedCorner, weights));
  glEnableVertexAttribArray(kJoints);
  // The integer form hands the shader whole bone numbers instead of floats.
  glVertexAttribIPointer(kJoints, 4, GL_UNSIGNED_BYTE, sizeof(PackedCorner),
                         reinterpret_cast<const void*>(offsetof(PackedCorner, joints)));
  return array_.Id();
}

}  // namespace engine
