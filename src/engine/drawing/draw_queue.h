#pragma once
// Collects what a camera sees and draws it in few calls: opaque things front to back, grouped by mesh and material;
// from queue 2500 on by distance, the farthest first. Neighbours of one mesh and material become copies of one draw.
#include <span>
#include <vector>

#include "engine/drawing/frame_record.h"
#include "engine/drawing/pipeline.h"

namespace engine {

class Mesh;

class DrawQueue {
 public:
  struct Item {
    Mesh* mesh = nullptr;
    int subMesh = 0;
    Material* material = nullptr;
    int order = 0;       // goes before the queue
    float distance = 0;  // along the camera's view
    // What these point to stays as it is until Draw.
    const ValueBlock* values = nullptr;  // in place of the material's own
    const Mat4* place = nullptr;         // one copy there; or
    std::span<const Mat4> bones;         // a skinned mesh; or
    std::span<const Vec4> copies;  // many, made ready: three rows of the matrix each, then the values of each copy
    int copySize = 3;              // rows and values of one
  };

  // How far a surface may be off, in the world's units: at the camera, and more for each unit of distance.
  struct Tolerance {
    float near, perDistance;
  };
  void Clear(Tolerance tolerance = {0, 0});
  void Add(const Item& item);  // with a simpler mesh where that is within the tolerance
  void ReplaceMaterials(Material& material) {
    for (Item& item : items_) item.material = &material;
  }
  void Draw(Ref<Camera> camera, bool opaqueByDistance, bool recordOnly);

 private:
  struct Key {
    uint64_t major;  // sort key: order, queue and the group's distance
    uint64_t minor;  // sort key within that: group and distance
    uint32_t item;
    bool operator<(const Key& o) const {
      return major != o.major ? major < o.major : minor != o.minor ? minor < o.minor : item < o.item;
    }
  };
  struct Look {  // of an item: what must be equal to be drawn together
    const Mesh* mesh;
    const Material* material;
    int subMesh;
    Cull cull;
    bool mirrored;
    bool alone;  // it has values or bones of its own
    friend bool operator==(const Look&, const Look&) = default;
  };
  struct Group {
    Look look;
    float nearest;
  };
  struct Batch {
    uint32_t item;  // the first
    int copies;
    size_t data, bones;  // where they begin
  };
  Look LookOf(const Item& item) const;
  uint32_t GroupOf(const Look& look);
  void Sort(bool opaqueByDistance);
  void Gather();
  void AddCopy(const Item& item);
  void AddCopies(const Item& item);
  void Submit(const Batch& batch);

  Tolerance tolerance_{0, 0};
  std::vector<Item> items_;
  std::vector<Look> looks_;
  std::vector<Key> keys_;
  std::vector<Group> groups_;
  std::vector<uint32_t> groupPlaces_;  // a hash table of groups_, by look
  std::vector<uint32_t> itemGroups_;   // each item's group
  std::vector<Batch> batches_;
  std::vector<Vec4> data_, bones_;
  GlHandle copyBuffer_, boneBuffer_;
};

}  // namespace engine
