#pragma once
// What everything that draws shares: the values of the view, and a material made ready on the graphics side.

#include "engine/drawing/gl_handle.h"
#include "engine/drawing/material.h"
#include "engine/geometry/math.h"

namespace engine {

// As the shaders' View block has it.
struct ViewValues {
  Mat4 viewProjection{1};
  Vec4 eye{0}, right{1, 0, 0, 0}, up{0, 1, 0, 0}, forward{0, 0, 1, 0};
  Vec4 pictureSize{1}, time{0};
};

class Pipeline {
 public:
  static Pipeline& Instance();

  void SetView(const ViewValues& view);
  // Binds the program, values, textures and states. `values` take the place of the material's own.
  void Use(Material& material, bool skinned, const ValueBlock* values);
  void SetCull(Cull cull, bool mirrored);  // mirrored: the copies' scale turns the triangles round

 private:
  void RefreshGlobals();  // a shader that is read in the middle of a frame may bring new ones
  GlHandle globals_, view_;
  uint32_t globalsVersion_ = 0;
  std::vector<Vec4> scratch_;
};

}  // namespace engine
