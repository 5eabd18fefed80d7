/*
 * Merges the meshes of many parts into one and manages the meshes those parts borrow meanwhile.
 * LoadPartMesh fills a part from the cache, Combine bakes the parts into a target, and ReleaseMesh
 * gives a mesh up again.
 */
#include "home/gallery_builder/drawing/combine_meshes_utils.h"

#include "engine/objects/scene_object.h"
#include "foundation/util/resources_cache.h"

namespace game {

using namespace engine;

namespace {

// At rest and without bones, with only the corners that its triangles use.
Mesh& CutOut(const Mesh& whole, size_t subMesh) {
  constexpr uint32_t kUnused = ~0u;
  Mesh& cut = NewAsset<Mesh>();
  cut.SetName(whole.Name());
  std::vector<uint32_t>& triangles = cut.subMeshes.emplace_back();
  std::vector<uint32_t> newIndex(whole.vertices.size(), kUnused);
  for (uint32_t corner : whole.subMeshes.at(subMesh)) {
    // A corner gets its new number at first use: triangle corners 7, 9, 8 become 0, 1, 2, and a
    // later 9 becomes 1 again.
    if (newIndex[corner] == kUnused) {
      newIndex[corner] = uint32_t(cut.vertices.size());
      cut.vertices.push_back(whole.vertices[corner]);
      if (!whole.normals.empty()) cut.normals.push_back(whole.normals[corner]);
      if (!whole.colors.empty()) cut.colors.push_back(whole.colors[corner]);
    }
    triangles.push_back(newIndex[corner]);
  }
  cut.Changed();
  return cut;
}

}  // namespace

Mesh& CombineMeshesUtils::Combine(std::span<const Ref<MeshFilter>> sources, MeshFilter& target,
                                  bool markNoLongerReadable, const Mat4& worldToLocal) {
  std::vector<Mesh::Part> parts;
  for (const auto& source : sources) {
    // A source without a mesh adds nothing but is still switched off.
    if (source->mesh)
      parts.push_back({.mesh = source->mesh.Get(), .place = worldToLocal * source->Node().LocalToWorld()});
    source->Node().SetActive(false);
  }
  // The target must not be among the sources, since its mesh is given up here while the parts
  // still point to theirs.
  ReleaseMesh(target);
  Mesh& mesh = NewAsset<Mesh>();
  mesh.SetName(target.Name());
  mesh.Combine(parts, true);
  if (markNoLongerReadable) mesh.Upload(true);
  target.mesh = mesh;
  return mesh;
}

void LoadPartMesh(MeshFilter& part, std::string_view path) {
  if (part.mesh) return;
  const size_t mark = path.find('#');
  const auto* resource = ResourcesCache<Mesh>::Load(path.substr(0, mark));
  if (!resource) return;
  Mesh& whole = *resource->Ref;
  if (mark == path.npos) {
    part.mesh = whole;
    return;
  }
  part.mesh = CutOut(whole, std::stoul(std::string(path.substr(mark + 1))));
  // The cut holds copies of its corners, so the whole mesh can go back to the cache.
  ResourcesCache<Mesh>::Unload(&whole);
}

void ReleaseMesh(MeshFilter& filter) {
  const Ref<Mesh> mesh = std::exchange(filter.mesh, nullptr);
  if (!mesh) return;
  // An empty path marks a mesh made at run time, which no cache owns.
  if (mesh->Path().empty())
    Destroy(mesh.Get());
  else
    ResourcesCache<Mesh>::Unload(mesh.Get());
}

}  // namespace game
