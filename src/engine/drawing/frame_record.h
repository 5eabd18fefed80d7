#pragma once
// What the last frame drew, in its order; written with and without a display. Tests, benchmarks and panels read it.
#include <vector>

#include "engine/objects/object.h"

namespace engine {

class Camera;
class Material;
class Mesh;

struct FrameRecord {
  struct Draw {
    Ref<Camera> camera;  // none for the interface
    Ref<Material> material;
    Ref<Mesh> mesh;  // none for batches
    int copies;
    int triangles;  // of all copies together
  };
  std::vector<Draw> draws;
  int seen = 0;    // renderers in a camera's view
  int culled = 0;  // renderers outside it

  int Triangles() const {
    int sum = 0;
    for (const Draw& d : draws) sum += d.triangles;
    return sum;
  }
  void Clear() {
    draws.clear();
    seen = culled = 0;
  }
  static FrameRecord& Last();
};

}  // namespace engine
