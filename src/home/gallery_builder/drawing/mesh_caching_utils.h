#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry/math.h"

namespace engine {
class Mesh;
}

namespace game {

// What a file of the mesh cache holds, in this order. A flag is one byte; a list is its length in four bytes and then
// its items as they lie in memory, for only this device reads them. Lists that aren't stored are empty. Unused in this
// edition.
struct CachedMeshData {
  bool StoreUv = false, StoreUv2 = false, StoreNormals = false, StoreColors = false;
  std::vector<engine::Vec3> Vertices;
  std::vector<uint32_t> Triangles;  // of all sub-meshes
  std::vector<engine::Vec2> Uv, Uv2;
  std::vector<engine::Vec3> Normals;
  std::vector<engine::Color> Colors;
  std::string Name;

  void SetMesh(const engine::Mesh& mesh);
  engine::Mesh& CreateNewMesh(bool markNoLongerReadable) const;  // without stored normals it works them out

  std::string ToBytes() const;
  static CachedMeshData FromBytes(std::string_view bytes);  // throws std::runtime_error for what is no such record
};

// Keeps combined meshes with their colours for the next start. A failure is an error line, and false or null.
struct MeshCachingUtils {
  static bool SaveMesh(const engine::Mesh& mesh, const std::string& path);
  static engine::Mesh* CreateMesh(const std::string& path);  // the caller destroys it
};

}  // namespace game
