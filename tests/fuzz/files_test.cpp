// Files that the player's disk or the web has damaged.
#include <gtest/gtest.h>

#include "engine/content/bundle.h"
#include "engine/drawing/mesh.h"
#include "engine/storage/digest.h"
#include "engine/storage/files.h"
#include "engine/storage/store.h"
#include "engine/support.h"
#include "engine/test_world.h"
#include "fuzz/mutated_text.h"
#include "home/gallery_builder/drawing/mesh_caching_utils.h"

namespace engine {
namespace {

const std::vector<std::string>& BinaryPieces() {
  static const std::vector<std::string> pieces = {std::string(4, '\0'), std::string(4, '\xFF'),
                                                  std::string("\xFF\xFF\xFF\x7F", 4), std::string("\x01\0\0\0", 4),
                                                  std::string("\0\0\0\x80", 4)};
  return pieces;
}

// A third of the damage is followed by a sound digest: whoever writes the file anew also reaches what the digest
// guards.
std::string WithDigest(std::string text, Random& random) {
  constexpr size_t kDigestStart = 8, kDigestSize = 32, kBody = kDigestStart + kDigestSize + 1;
  if (text.size() > kBody && random.Range(0, 3) == 0)
    text.replace(kDigestStart, kDigestSize, QuickDigest(std::string_view(text).substr(kBody)));
  return text;
}

TEST(Fuzz, StoreFiles) {
  const TempFolder folder;
  const std::string path = folder / "store", record = R"({"roleId":7,"GameItemInfo":[{"Id":2,"Count":900}]})";
  {
    Store store(path);
    store.SetText("all_message", record);
    store.SetInt("count", -3);
    store.SetFloat("volume", 0.25f);
    store.SetText("name", "小狐狸\n=");
    store.Save();
  }
  const std::string good = *ReadFile(path);
  const std::vector<std::string> pieces = {"int ", "real ", "text ", "=", "\n", " ", "99999999999999999999", "-1", "0"};
  Random random(Rounds::Seed());
  for (Rounds rounds(500); rounds.Next();) {
    std::filesystem::remove_all(folder.path);
    const std::string damaged = WithDigest(Mutated(good, pieces, random), random);
    const bool hasEarlier = random.Range(0, 2) == 0;
    WriteFileSafely(path, damaged);
    if (hasEarlier) WriteFileSafely(path + ".bak", good);
    Store store(path);
    if (store.GetText("all_message") == record) continue;
    ASSERT_FALSE(hasEarlier && !store.Has("all_message") && ReadFile(path) != damaged) << damaged;
    store.SetInt("count", 4);
    store.Save();
    bool isKept = false;
    for (auto& file : std::filesystem::directory_iterator(folder.path)) isKept |= ReadFile(file.path()) == damaged;
    ASSERT_TRUE(isKept) << "the record is lost: " << damaged;
  }
}

TEST(Fuzz, Bundles) {
  const TempFolder folder;
  WriteFileSafely(folder / "world/look/coin.svg", "<svg/>");
  WriteFileSafely(folder / "world/level.json", std::string(5000, ' ') + "{}");
  ASSERT_TRUE(PackBundle(folder / "world", folder / "good"));
  const std::string good = *ReadFile(folder / "good"), path = folder / "bad";
  const ErrorLines expected;
  Random random(Rounds::Seed());
  for (Rounds rounds(300); rounds.Next();) {
    DeleteFile(path);
    AppendToFile(path, Mutated(good, BinaryPieces(), random));
    const auto bundle = Bundle::Open(path);
    if (!bundle) continue;
    for (const std::string& name : bundle->Names()) {
      const auto data = bundle->Read(name);
      ASSERT_TRUE(!data || data == ReadFile(folder / "world/" + name)) << name;
    }
  }
}

TEST(Fuzz, CachedMeshes) {
  game::CachedMeshData mesh;
  mesh.Name = "street";
  mesh.Vertices = {{0, 0, 0}, {1, 0, 0}, {0, 1, 0}, {1, 1, 0}};
  mesh.Triangles = {0, 1, 2, 2, 1, 3};
  mesh.Uv.resize(4);
  mesh.Colors.resize(4);
  mesh.Normals.resize(4);
  const std::string good = mesh.ToBytes();
  const TestWorld world;
  Random random(Rounds::Seed());
  int read = 0;
  Rounds rounds(20000);
  while (rounds.Next()) {
    try {
      Destroy(&game::CachedMeshData::FromBytes(Mutated(good, BinaryPieces(), random)).CreateNewMesh(false));
      ++read;
    } catch (const std::runtime_error&) {
    }
  }
  EXPECT_GT(read, 0);
}

}  // namespace
}  // namespace engine
