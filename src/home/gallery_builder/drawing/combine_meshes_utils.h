#pragma once
#include <span>
#include <string_view>

#include "engine/drawing/mesh_renderer.h"

namespace game {

struct CombineMeshesUtils {
  // Gives the target one new mesh of all the sources', in place of its last one, and switches their objects off.
  static engine::Mesh& Combine(std::span<const engine::Ref<engine::MeshFilter>> sources, engine::MeshFilter& target,
                               bool markNoLongerReadable, const engine::Mat4& worldToLocal);
};

// A part of an attraction has its mesh only while it is combined or upgraded. Its path names a mesh, or one sub-mesh of
// it: "town/attractions/wheel/model#2". So the town's models serve this builder, too.
void LoadPartMesh(engine::MeshFilter& part, std::string_view path);  // nothing when it has one
void ReleaseMesh(engine::MeshFilter& filter);  // one that was loaded goes back to the cache, one that was made ends

}  // namespace game
