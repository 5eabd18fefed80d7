#include "engine/content/bundle.h"

#include <gmock/gmock.h>

#include <atomic>
#include <chrono>

#include "engine/geometry/random.h"
#include "engine/objects/per_root.h"
#include "engine/platform/http.h"
#include "engine/storage/digest.h"
#include "engine/storage/files.h"
#include "engine/support.h"
#include "loopback_server.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct BundleTest : testing::Test {
  BundleTest() {
    SetAppFolders({.persistent = folder / "player", .cache = folder / "cache"});
    WriteFileSafely(folder / "world/look/coin.svg", "<svg/>");
    WriteFileSafely(folder / "world/level.json", std::string(100'000, ' ') + "{}");
    WriteFileSafely(folder / "world/空", "");
    EXPECT_TRUE(PackBundle(folder / "world", folder / "world.bundle"));
    archive = *ReadFile(folder / "world.bundle");
  }
  ~BundleTest() override { detail::EndRoot(); }  // and with it the folders

  // Runs frames until the request is done; gives up after a while.
  static BundleRequest Finish(BundleRequest request) {
    for (int i = 0; i < 10'000 && !request.Done(); ++i) {
      DeliverHttp();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_TRUE(request.Done());
    return request;
  }

  static std::string SumOf(const std::string& data) {
    Sha256 sum;
    sum.Add(data);
    return sum.Text();
  }

  TempFolder folder;
  std::string archive;
};

}  // namespace

TEST_F(BundleTest, FolderAndArchiveReadTheSame) {
  EXPECT_LT(archive.size(), 1000u);
  for (auto path : {"world", "world.bundle"}) {
    SCOPED_TRACE(path);
    auto bundle = Bundle::Open(folder / path);
    ASSERT_TRUE(bundle);
    EXPECT_THAT(bundle->Names(), ElementsAre("level.json", "look/coin.svg", "空"));
    EXPECT_EQ(bundle->Read("look/coin.svg"), "<svg/>");
    EXPECT_EQ(bundle->Read("coin.svg"), "<svg/>");
    EXPECT_EQ(bundle->Read("level.json")->size(), 100'002u);
    EXPECT_EQ(bundle->Read("空"), "");
    EXPECT_EQ(bundle->Read("../world/level.json"), std::nullopt);
    EXPECT_EQ(bundle->Read("oin.svg"), std::nullopt);
  }
  EXPECT_FALSE(Bundle::Open(folder / "missing"));
}

TEST_F(BundleTest, DamageIsNoticed) {
  ErrorLines errors;
  std::string path = folder / "bad";
  WriteFileSafely(path, archive.substr(0, archive.size() - 1));
  EXPECT_FALSE(Bundle::Open(path));
  EXPECT_THAT(errors.text, HasSubstr(path));

  Random random(1);
  for (int i = 0; i < 3000; ++i) {  // whatever stands there, it is refused or read as it was
    std::string bad = archive;
    for (int n = random.Range(1, 4); n > 0; --n)
      bad[size_t(random.Range(0, int(bad.size())))] = char(random.Range(0, 256));
    DeleteFile(path);
    AppendToFile(path, bad);
    auto bundle = Bundle::Open(path);
    if (!bundle) continue;
    for (auto& name : bundle->Names()) {
      auto data = bundle->Read(name);
      ASSERT_TRUE(!data || data == ReadFile(folder / "world/" + name)) << name;
    }
  }
}

TEST_F(BundleTest, AnArchiveCannotTellOfMoreThanWeTake) {
  const ErrorLines expected;
  WriteFileSafely(folder / "huge/zeros", std::string(size_t(Bundle::kLargestFile) + 1, '\0'));
  ASSERT_TRUE(PackBundle(folder / "huge", folder / "huge.bundle"));
  EXPECT_LT(FileSize(folder / "huge.bundle"), 1 << 20);
  EXPECT_FALSE(Bundle::Open(folder / "huge.bundle"));
}

TEST_F(BundleTest, AVersionIsDownloadedOnce) {
  std::atomic<int> asked = 0;
  WriteFileSafely(folder / "world/new", "");
  ASSERT_TRUE(PackBundle(folder / "world", folder / "newer"));
  const std::string newer = *ReadFile(folder / "newer"), v1 = SumOf(archive), v2 = SumOf(newer);
  LoopbackServer server([&](const LoopbackServer::Request& r) {
    if (r.path == "/bad/world") return LoopbackServer::Answer(200, "no bundle");
    if (!r.path.starts_with("/cdn/world")) return LoopbackServer::Answer(404, "");
    return LoopbackServer::Answer(200, ++asked == 1 ? archive : newer);
  });
  std::string url = server.url + "/cdn/world?token=1";
  EXPECT_FALSE(IsBundleCached(url, v1));
  BundleRequest request = RequestBundle(url, v1);
  EXPECT_FALSE(request.Done());
  EXPECT_EQ(Finish(request).Result()->Read("coin.svg"), "<svg/>");
  EXPECT_EQ(request.Progress(), 1);
  EXPECT_TRUE(IsBundleCached(url, v1));
  EXPECT_TRUE(RequestBundle(url, v1).Result()) << "from the cache";
  EXPECT_EQ(asked, 1);
  EXPECT_TRUE(Finish(RequestBundle(url, v2)).Result());
  Finish(RequestBundle(url));
  Finish(RequestBundle(url));
  EXPECT_EQ(asked, 4);
  EXPECT_FALSE(IsBundleCached(url, ""));

  ErrorLines expected;
  EXPECT_EQ(Finish(RequestBundle(server.url + "/bad/world", v1, "bad")).Error(), "the answer has another sum");
  EXPECT_FALSE(IsBundleCached(url, v1, "bad"));
  EXPECT_EQ(Finish(RequestBundle(server.url + "/bad/world", SumOf("no bundle"))).Error(), "it is damaged");
  EXPECT_FALSE(IsBundleCached(url, SumOf("no bundle")));
  EXPECT_EQ(Finish(RequestBundle(server.url + "/missing", v1)).Error(), "status 404");

  Finish(RequestBundle(server.url + "/cdn/world2", v2));
  EXPECT_TRUE(DeleteCachedBundles("world"));
  EXPECT_FALSE(IsBundleCached(url, v1) || IsBundleCached(url, v2));
  EXPECT_TRUE(IsBundleCached(server.url + "/cdn/world2", v2));
  EXPECT_TRUE(ClearBundleCache());
  EXPECT_FALSE(IsBundleCached(server.url + "/cdn/world2", v2));
}

TEST_F(BundleTest, NamesFromOutsideStayInTheCache) {
  LoopbackServer server([&](const LoopbackServer::Request&) { return LoopbackServer::Answer(200, archive); });
  auto before = ListFiles(folder.path, true);
  for (auto address : {"/..", "/%2e%2e", "/a\\..\\b", "/"}) {
    Finish(RequestBundle(server.url + address, SumOf(archive)));
    EXPECT_TRUE(IsBundleCached(server.url + address, SumOf(archive)));
    for (auto version : {"../../../player/store", "..", "/tmp/x"}) {
      EXPECT_FALSE(Finish(RequestBundle(server.url + address, version)).Result());
    }
  }
  DeleteCachedBundles("..");
  DeleteCachedBundles("");
  auto after = ListFiles(folder.path, true);
  std::erase_if(after, [](auto& name) { return name.starts_with("cache/bundles/"); });
  EXPECT_EQ(after, before);
}
