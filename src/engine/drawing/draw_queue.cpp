/*
 * Turns the items collected for a camera into instanced draw calls. Draw runs the path: Sort gives
 * each item a look and a key, Gather follows the sorted keys and packs matrices, values and bones
 * into flat arrays, and Submit issues one call for a batch. Each step reads what the one before it
 * left in the shared vectors, so their order is fixed.
 */
#include "engine/drawing/draw_queue.h"

#include <GLES3/gl3.h>

#include <bit>

#include "engine/drawing/mesh.h"

namespace engine {

namespace {

constexpr int kFirstSorted = 2500;  // queues from here on are drawn by distance
// Counted in Vec4: room for 84 bones of three rows each.
constexpr size_t kBoneBlock = 252;  // as large as the shaders' Bones block

void AddRows(std::vector<Vec4>& to, const Mat4& m) {
  for (int row = 0; row < 3; ++row) to.emplace_back(m[0][row], m[1][row], m[2][row], m[3][row]);
}

// Larger floats give larger numbers.
uint32_t Ordered(float v) {
  // A positive float gets its top bit set, a negative one has all bits flipped: 1 becomes
  // 0xbf800000 and -1 becomes 0x407fffff, so comparing integers orders the floats.
  uint32_t bits = std::bit_cast<uint32_t>(v);
  return bits & 0x80000000u ? ~bits : bits | 0x80000000u;
}

}  // namespace

void DrawQueue::Clear(Tolerance tolerance) {
  items_.clear();
  tolerance_ = tolerance;
}

void DrawQueue::Add(const Item& item) {
  items_.push_back(item);
  const Mat4* place = item.bones.empty() ? item.place : item.bones.data();
  if (!place || !item.copies.empty() || tolerance_.near + tolerance_.perDistance <= 0) return;
  // The tolerance is in world units, the mesh's error in its own, so the largest axis scale
  // converts between them: 0.05 allowed at scale 2 is 0.025 in the mesh. The lower bound keeps a
  // mesh scaled to zero from dividing by zero.
  const float scale =
      std::max({glm::length(Vec3((*place)[0])), glm::length(Vec3((*place)[1])), glm::length(Vec3((*place)[2])), 1e-4f});
  const float nearest = std::max(item.distance - glm::length(item.mesh->GetBounds().extents) * scale / 2, 0.0f);
  const float error = tolerance_.near + tolerance_.perDistance * nearest;
  const bool shadow = item.material->GetShader().Source().once;  // pale, so that twice the error isn't seen
  items_.back().mesh = &item.mesh->Within((shadow ? 2 * error : error) / scale);
}

DrawQueue::Look DrawQueue::LookOf(const Item& item) const {
  const Material::Packed& packed = item.material->Pack();
  Look look{item.mesh, item.material, item.subMesh, packed.cull, false, !item.bones.empty()};
  if (item.place) look.mirrored = glm::determinant(glm::mat3(*item.place)) < 0;
  if (!item.values || item.values->Empty()) return look;
  static const ShaderName cull = "_Cull";
  const ShaderSource& source = item.material->GetShader().Source();
  // Within one draw only the values that the shader takes for each copy can differ. A texture or
  // another value of the shader forces a draw of its own; _Cull is compared through look.cull
  // instead.
  look.alone |= !item.values->Textures().empty();
  for (const ValueBlock::Entry& entry : item.values->Entries()) {
    if (entry.name == cull) look.cull = Cull(std::clamp(int(item.values->At(entry)->x), 0, 2));
    const ShaderSource::Value* value = source.Find(entry.name);
    look.alone |= value && !value->each;
  }
  return look;
}

// Finds the look's group or adds it, stepping to the next slot on a collision. A slot holds the
// group's index plus one, because 0 marks a free slot. The search ends since Sort makes the table
// at least twice as large as the items: 5 items get 16 slots.
uint32_t DrawQueue::GroupOf(const Look& look) {
  size_t mask = groupPlaces_.size() - 1;
  size_t at = (reinterpret_cast<uintptr_t>(look.mesh) / 64 * 31 + reinterpret_cast<uintptr_t>(look.material) / 64) *
                  0x9e3779b97f4a7c15u >>
              40;
  for (;; ++at) {
    uint32_t& place = groupPlaces_[at & mask];
    if (place == 0) {
      groups_.push_back({look, INFINITY});
      place = uint32_t(groups_.size());
    }
    if (groups_[place - 1].look == look) return place - 1;
  }
}

void DrawQueue::Sort(bool opaqueByDistance) {
  looks_.clear();
  groups_.clear();
  itemGroups_.clear();
  keys_.clear();
  groupPlaces_.assign(std::bit_ceil(items_.size() * 2 + 2), 0);
  // This pass has to finish before keys are made, as a group's nearest distance is known only
  // after its last item.
  for (const Item& item : items_) {
    looks_.push_back(LookOf(item));
    uint32_t group = GroupOf(looks_.back());
    itemGroups_.push_back(group);
    groups_[group].nearest = std::min(groups_[group].nearest, item.distance);
  }
  for (uint32_t i = 0; i < items_.size(); ++i) {
    const Item& item = items_[i];
    int queue = std::clamp(item.material->RenderQueue(), 0, 0xffff);
    // From the top: 16 bits of order, 16 of queue, 32 left for distance. Order 0 in queue 2000
    // gives 0x800007d0 in the upper half; the added 0x8000 puts negative orders first.
    uint64_t major = uint64_t(std::clamp(item.order, -0x8000, 0x7fff) + 0x8000) << 48 | uint64_t(queue) << 32;
    uint64_t group = uint64_t(itemGroups_[i]) << 32;
    // Inverting the distance puts the farthest first, and groups only settle ties. Opaque items
    // instead sort by their group's nearest distance, so that a group stays together, and by their
    // own distance within it.
    if (queue >= kFirstSorted)
      keys_.push_back({major | ~Ordered(item.distance), group, i});
    else if (opaqueByDistance)
      keys_.push_back({major | Ordered(groups_[itemGroups_[i]].nearest), group | Ordered(item.distance), i});
    else
      keys_.push_back({major, group, i});
  }
  std::sort(keys_.begin(), keys_.end());
}

void DrawQueue::Gather() {
  batches_.clear();
  data_.clear();
  bones_.clear();
  const Look* last = nullptr;
  for (const Key& key : keys_) {
    const Item& item = items_[key.item];
    const Look& look = looks_[key.item];
    if (!last || look.alone || !(*last == look)) {
      // The start of a bound uniform range must be aligned; 16 Vec4 are 256 bytes, so 30 rows grow
      // to 32.
      bones_.resize((bones_.size() + 15) / 16 * 16);  // blocks begin at multiples of 256 bytes
      batches_.push_back({key.item, 0, data_.size(), bones_.size()});
    }
    // Forgetting a look that stands alone makes the next item begin a new batch too.
    last = look.alone ? nullptr : &look;
    for (size_t i = 0; i < std::min(item.bones.size(), kBoneBlock / 3); ++i) AddRows(bones_, item.bones[i]);
    if (item.copies.empty())
      AddCopy(item);
    else
      AddCopies(item);
  }
  // Submit binds a full block even for few bones, so the last batch needs this much room behind
  // its start.
  if (!bones_.empty()) bones_.resize(bones_.size() + kBoneBlock);
}

void DrawQueue::AddCopies(const Item& item) {
  int size = 3 + item.material->GetShader().Source().eachCount, count = int(item.copies.size()) / item.copySize;
  batches_.back().copies += count;
  if (size == item.copySize) {
    data_.insert(data_.end(), item.copies.begin(), item.copies.end());
    return;
  }
  for (int i = 0; i < count; ++i) {  // made for another shader: the places fit, the values don't
    // With copySize 5 and a shader that takes 4, the last Vec4 of each copy is dropped; with
    // copySize 3, a fourth is filled with ones.
    auto copy = item.copies.subspan(size_t(i * item.copySize), size_t(std::min(size, item.copySize)));
    data_.insert(data_.end(), copy.begin(), copy.end());
    data_.resize(data_.size() + size_t(size) - copy.size(), Vec4(1));
  }
}

void DrawQueue::AddCopy(const Item& item) {
  ++batches_.back().copies;
  AddRows(data_, item.place ? *item.place : Mat4(1));
  const ShaderSource& source = item.material->GetShader().Source();
  size_t at = data_.size();
  const Vec4* each = item.material->Pack().each;
  // The material's values go in first, so that each copy has the full size even if the item
  // overrides none or only some of them.
  data_.insert(data_.end(), each, each + source.eachCount);
  if (!item.values || !source.eachCount) return;
  for (const ValueBlock::Entry& entry : item.values->Entries()) {
    const ShaderSource::Value* value = source.Find(entry.name);
    if (value && value->each) data_[at + size_t(value->place)] = *item.values->At(entry);
  }
}

void DrawQueue::Draw(Ref<Camera> camera, bool opaqueByDistance, bool recordOnly) {
  if (items_.empty()) return;
  Sort(opaqueByDistance);
  Gather();
  FrameRecord& record = FrameRecord::Last();
  // Recorded ahead of the context check, so the record is the same without a display.
  for (const Batch& batch : batches_) {
    const Item& item = items_[batch.item];
    record.draws.push_back({camera, item.material, item.mesh, batch.copies,
                            batch.copies * item.mesh->TriangleCount(size_t(item.subMesh))});
  }
  if (recordOnly || !GlHandle::HasContext()) return;

  auto upload = [](GlHandle& buffer, GLenum target, const std::vector<Vec4>& data) {
    if (!buffer) buffer.Make(GlHandle::Kind::Buffer);
    glBindBuffer(target, buffer.Id());
    if (!data.empty()) glBufferData(target, GLsizeiptr(data.size() * sizeof(Vec4)), data.data(), GL_STREAM_DRAW);
  };
  upload(boneBuffer_, GL_UNIFORM_BUFFER, bones_);
  upload(copyBuffer_, GL_ARRAY_BUFFER, data_);
  for (const Batch& batch : batches_) Submit(batch);
  // The index buffer binding belongs to the vertex array, so one left bound could be changed by
  // later code.
  glBindVertexArray(0);
}

void DrawQueue::Submit(const Batch& batch) {
  const Item& item = items_[batch.item];
  unsigned array = item.mesh->GlVertexArray();
  if (!array || item.subMesh >= int(item.mesh->SubMeshCount())) return;
  const Look& look = looks_[batch.item];
  bool skinned = !item.bones.empty();
  Pipeline& pipeline = Pipeline::Instance();
  // Values that don't set the item apart are already in the copy data, so they aren't passed here.
  pipeline.Use(*item.material, skinned, look.alone ? item.values : nullptr);
  pipeline.SetCull(look.cull, look.mirrored);

  glBindVertexArray(array);
  if (skinned) {
    glBindBufferRange(GL_UNIFORM_BUFFER, shader_places::kBones, boneBuffer_.Id(), GLintptr(batch.bones * sizeof(Vec4)),
                      kBoneBlock * sizeof(Vec4));
  }
  const ShaderSource& source = item.material->GetShader().Source();
  glBindBuffer(GL_ARRAY_BUFFER, copyBuffer_.Id());
  // The batch's start goes into the attribute offsets, so they are set anew for each batch. With
  // one value per copy the stride is 64 bytes, and a batch whose data is 8 begins at byte 128.
  // Each pointer remembers the array buffer bound above.
  for (int i = 0; i < 3 + source.eachCount; ++i) {
    GLuint place = GLuint(shader_places::kPlace0 + i);
    glEnableVertexAttribArray(place);
    glVertexAttribDivisor(place, 1);
    glVertexAttribPointer(place, 4, GL_FLOAT, false, GLsizei(size_t(3 + source.eachCount) * sizeof(Vec4)),
                          reinterpret_cast<const void*>((batch.data + size_t(i)) * sizeof(Vec4)));
  }
  Mesh::Range range = item.mesh->GetRange(size_t(item.subMesh));
  size_t width = item.mesh->WideIndices() ? 4 : 2;
  glDrawElementsInstanced(GL_TRIANGLES, range.count, width == 4 ? GL_UNSIGNED_INT : GL_UNSIGNED_SHORT,
                          reinterpret_cast<const void*>(size_t(range.first) * width), batch.copies);
}

}  // namespace engine
