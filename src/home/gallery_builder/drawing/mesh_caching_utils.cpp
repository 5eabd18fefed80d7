/*
 * Turns a mesh into a flat record of bytes and back, so that it can be kept in a file. Saving goes
 * through SetMesh and ToBytes, loading through FromBytes and CreateNewMesh. Both directions walk
 * the same field list, and reading checks the record before a mesh is made from it.
 */
#include "home/gallery_builder/drawing/mesh_caching_utils.h"

#include <cstring>
#include <stdexcept>

#include "engine/drawing/mesh.h"
#include "engine/storage/files.h"
#include "foundation/logging/bl_log.h"

namespace game {

using engine::Mesh;

namespace {

void Require(bool sound, const char* otherwise) {
  if (!sound) throw std::runtime_error(otherwise);
}

// Writing and reading share this order. Moving, adding or removing a field changes the format, and
// files written before no longer match.
template <class Record, class Visit>
void ForEachField(Record& r, Visit visit) {
  std::apply([&](auto&... field) { (visit(field), ...); },
             std::tie(r.StoreUv, r.StoreUv2, r.StoreNormals, r.StoreColors, r.Vertices, r.Triangles, r.Uv, r.Uv2,
                      r.Normals, r.Colors, r.Name));
}

void Write(std::string& bytes, bool flag) { bytes += char(flag); }

// Three triangle indices take 4 + 12 = 16 bytes.
template <class List>
void Write(std::string& bytes, const List& list) {
  const auto length = uint32_t(list.size());
  bytes.append(reinterpret_cast<const char*>(&length), sizeof length);
  bytes.append(reinterpret_cast<const char*>(list.data()), list.size() * sizeof(list[0]));
}

// Returns the first `count` bytes and moves the view past them. The check comes first because
// substr would throw std::out_of_range, which CreateMesh doesn't catch.
std::string_view Take(std::string_view& bytes, size_t count) {
  Require(count <= bytes.size(), "The file ends too early.");
  return std::exchange(bytes, bytes.substr(count)).substr(0, count);
}

void Read(std::string_view& bytes, bool& flag) {
  const char byte = Take(bytes, 1)[0];
  Require(byte == 0 || byte == 1, "The file holds no mesh.");
  flag = byte;
}

template <class List>
void Read(std::string_view& bytes, List& list) {
  uint32_t length;
  std::memcpy(&length, Take(bytes, sizeof length).data(), sizeof length);
  // The bytes are taken before the list is resized, so a damaged length fails here instead of
  // asking for a huge amount of memory.
  const std::string_view items = Take(bytes, size_t(length) * sizeof(list[0]));
  list.resize(length);
  items.copy(reinterpret_cast<char*>(list.data()), items.size());
}

}  // namespace

// The store flags must be set before this call, as a list whose flag is off isn't copied.
// Sub-meshes are joined end to end and their borders are lost, so CreateNewMesh builds a single
// one.
void CachedMeshData::SetMesh(const Mesh& mesh) {
  Vertices = mesh.vertices;
  Triangles.clear();
  for (const auto& subMesh : mesh.subMeshes) Triangles.insert(Triangles.end(), subMesh.begin(), subMesh.end());
  if (StoreUv) Uv = mesh.uv;
  if (StoreUv2) Uv2 = mesh.uv2;
  if (StoreNormals) Normals = mesh.normals;
  if (StoreColors) Colors = mesh.colors;
  Name = mesh.Name();
}

Mesh& CachedMeshData::CreateNewMesh(bool markNoLongerReadable) const {
  Mesh& mesh = engine::NewAsset<Mesh>();
  mesh.SetName(Name);
  mesh.vertices = Vertices;
  mesh.subMeshes = {Triangles};
  mesh.uv = Uv;
  mesh.uv2 = Uv2;
  mesh.normals = Normals;
  mesh.colors = Colors;
  // Needs the vertices and triangles, so it comes after they are set.
  if (!StoreNormals) mesh.RecalculateNormals();
  mesh.Changed();
  if (markNoLongerReadable) mesh.Upload(true);
  return mesh;
}

std::string CachedMeshData::ToBytes() const {
  std::string bytes;
  ForEachField(*this, [&](const auto& field) { Write(bytes, field); });
  return bytes;
}

CachedMeshData CachedMeshData::FromBytes(std::string_view bytes) {
  CachedMeshData data;
  ForEachField(data, [&](auto& field) { Read(bytes, field); });
  Require(bytes.empty(), "The file goes on after the mesh.");
  const size_t corners = data.Vertices.size();
  // With 4 vertices a list may hold 0 or 4 items, but not 3.
  for (size_t count : {data.Uv.size(), data.Uv2.size(), data.Normals.size(), data.Colors.size()})
    Require(count == 0 || count == corners, "A list doesn't fit the vertices.");
  // Indices must come in threes and lie below the vertex count: with 4 vertices, 0 to 3 are
  // accepted.
  Require(
      data.Triangles.size() % 3 == 0 && std::ranges::all_of(data.Triangles, [&](uint32_t i) { return i < corners; }),
      "A triangle doesn't fit the vertices.");
  return data;
}

bool MeshCachingUtils::SaveMesh(const Mesh& mesh, const std::string& path) {
  CachedMeshData data;
  // Colours are the only optional list saved; normals are worked out again on loading.
  data.StoreColors = true;
  data.SetMesh(mesh);
  engine::NewFile file(path);
  if (file.Write(data.ToBytes()) && file.Commit(engine::Old::Drop)) return true;
  BlLog::ErrorT("MeshCachingUtils", "Error saving mesh to cache: mesh={0} path={1} exception={2}", mesh.Name(), path,
                file.Failure());
  return false;
}

Mesh* MeshCachingUtils::CreateMesh(const std::string& path) {
  try {
    const std::optional<std::string> bytes = engine::ReadFile(path);
    Require(bytes.has_value(), "The file can't be opened.");
    return &CachedMeshData::FromBytes(*bytes).CreateNewMesh(true);
  } catch (const std::runtime_error& error) {
    BlLog::ErrorT("MeshCachingUtils", "Error reading mesh from cache: path={0} exception={1}", path, error.what());
    return nullptr;
  }
}

}  // namespace game
