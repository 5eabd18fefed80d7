// What a remote grid brings: configurations that are kept and believed only while they are whole, and bundles of
// content that are fetched once.
#include <gtest/gtest.h>

#include "data/assets/asset_bundles_debug_settings.h"
#include "data/assets/world_loader.h"
#include "data/assets/worlds_manager.h"
#include "data/backend/item_config_cache.h"
#include "data/backend/item_config_manager.h"
#include "engine/storage/files.h"
#include "foundation/util/crypto_utils.h"
#include "loopback_server.h"
#include "test_data.h"

namespace game {
namespace {

using engine::Json;

const std::string kPrices = R"({ "prices": [100, 200] })";

// One start of the program, with what it hears of each type.
class Remote {
 public:
  explicit Remote(std::function<std::string(const std::string&)> fetch) {
    cache_.FetchGridCacheFromBackend = std::move(fetch);
    cache_.Init(*Main::Instance().Node().Get<MainExecutor>());
    manager_.Init(dispatcher_, cache_);
    manager_.OnItemConfigCacheUpdate.Add(
        {&manager_, [this](const std::string& type, const ConfigDispatcher::Config& config) {
           if (type == "BUILDER_UPGRADE_PRICES")
             heard += config ? "price " + ScalarText(config->Data["prices"][1]) + ";" : "default;";
         }});
  }
  void Grid(const std::string& sha, const std::string& url = "prices/1") {
    manager_.UpdateGridConfig(
        Json::Parse(R"({ "cIsCs": [ { "t": "BUILDER_UPGRADE_PRICES", "u": ")" + url + R"(", "sha": ")" + sha +
                    R"(" }, { "t": "BUILDER_UPGRADE_PRICES", "u": "prices/2" }, { "t": "OTHER", "u": "x" } ] })"));
  }
  ItemConfigManager& Manager() { return manager_; }
  std::string heard;

 private:
  ItemConfigCache cache_;
  ItemConfigManager manager_;
  ConfigDispatcher dispatcher_;
};

TEST(RemoteContent, KeepsConfigurationsAndRefusesChangedOnes) {
  TestData game;
  const std::string sha = CryptoUtils::Sha256(kPrices);
  {
    Remote first(
        [](const std::string& url) { return url == "prices/1" ? kPrices : throw std::runtime_error("no such page"); });
    first.Grid(sha);
    EXPECT_EQ(first.heard, "");
    EXPECT_TRUE(game.WaitFor([&] { return !first.heard.empty(); }));
    EXPECT_EQ(first.heard, "price 200;");
    first.Manager().UpdateGridConfig(Json::Parse("{ \"cIsCs\": [] }"));
    first.Manager().UpdateGridConfig(Json::Parse("{}"));
    EXPECT_EQ(first.heard, "price 200;default;");
  }
  int asked = 0;
  auto dead = [&](const std::string&) -> std::string {
    ++asked;
    throw std::runtime_error("no network");
  };
  {
    Remote second(dead);
    second.Grid(sha);
    EXPECT_EQ(second.heard, "price 200;");  // from the device, before the call returns
  }
  const std::string file = game.Folder() + "/BUILDER_UPGRADE_PRICES.json";
  std::string text = *engine::ReadFile(file);
  text.replace(text.find("200"), 3, "001");
  engine::WriteFileSafely(file, text);
  Remote third(dead);
  third.Grid(sha);
  EXPECT_TRUE(game.WaitFor([&] { return !third.heard.empty(); }));
  EXPECT_EQ(third.heard, "default;");
  for (int i = 0; i < 4; ++i) {
    third.Manager().OnAppResume();
    game.WaitFor([&] { return third.heard.size() >= size_t(8 * (i + 2)) || i >= 2; });
  }
  EXPECT_EQ(asked, 3);  // then it gives up

  Remote forged([](const std::string&) { return R"({ "prices": [0, 0] })"; });
  forged.Grid(sha);
  EXPECT_TRUE(game.WaitFor([&] { return !forged.heard.empty(); }));
  EXPECT_EQ(forged.heard, "default;");
}

TEST(RemoteContent, ARetryNeverBringsBackWhatANewerGridReplaced) {
  TestData game;
  bool lost = false;
  Remote remote([&](const std::string& url) {
    if (!std::exchange(lost, true)) throw std::runtime_error("no network");
    return R"({ "prices": [0, ")" + url.substr(url.size() - 1) + R"("] })";
  });
  auto grid = [&](const std::string& url, const std::string& told) {
    remote.Grid("", url);
    EXPECT_TRUE(game.WaitFor([&] { return remote.heard.ends_with(told); }));
  };
  grid("prices/1", "default;");
  grid("prices/3", "price 3;");
  remote.Manager().OnAppResume();
  grid("prices/4", "price 4;");
  EXPECT_EQ(remote.heard, "default;price 3;price 4;");
}

TEST(RemoteContent, FetchesABundleOnceAndCountsWhatThePlayerAsked) {
  TestData game;
  const std::string folder = game.Folder() + "/made";
  engine::WriteFileSafely(folder + "/world.txt", "a new world");
  ASSERT_TRUE(engine::PackBundle(folder, game.Folder() + "/made.bundle"));
  const std::string archive = *engine::ReadFile(game.Folder() + "/made.bundle");
  std::atomic<int> asked = 0;
  LoopbackServer server([&](auto&) {
    ++asked;
    return LoopbackServer::Answer(200, archive);
  });
  const Json grid =
      Json::Parse(R"({ "cIsCs": { "t": "TESTBUNDLE", "u": ")" + server.url + R"(/worlds/7?v=2", "sha": ")" +
                  CryptoUtils::Sha256(archive) + R"(", "s": 1500000 } })");
  std::string heard;
  auto start = [&](AssetBundleManager& bundles, ConfigDispatcher& dispatcher) {
    bundles.OnBundleLoadingStarted.Add({&bundles, [&](auto& load) {
                                          heard += "start" + std::to_string(load.Attempt) +
                                                   (load.LoadFromCache ? "cached " : " ");
                                        }});
    bundles.OnBundleLoadingSucceeded.Add({&bundles, [&](auto&) { heard += "done "; }});
    bundles.Init(dispatcher);
    dispatcher.OnGridRecieved(engine::Value::Of(grid));
  };

  {
    AssetBundleManager bundles;
    ConfigDispatcher dispatcher;
    start(bundles, dispatcher);
    EXPECT_EQ(bundles.GetBundleInfo("testbundle")->FileSizeText(), "1.50");
    WorldsManager& worlds = Main::Instance().Node().Add<WorldsManager>();
    worlds.worldsData = engine::NewAsset<WorldsData>();
    worlds.worldsData->Worlds = {{{}, ""}, {{}, "testbundle"}};
    AssetWorldData &own = worlds.worldsData->Worlds[0], &far = worlds.worldsData->Worlds[1];
    WorldLoader loader;
    loader.Init(bundles, worlds);
    EXPECT_TRUE(loader.IsWorldDownloaded(own));
    EXPECT_FALSE(loader.IsWorldDownloaded(far));
    loader.DownloadWorld(far, AssetBundleLoadMode::Manual);
    EXPECT_TRUE(loader.IsDownloadingWorld(far));
    loader.DownloadWorld(far, AssetBundleLoadMode::Manual);  // it is on its way
    EXPECT_TRUE(game.WaitFor([&] {
      AssetManager::LoadingTick();
      bundles.OnUpdate();
      return loader.IsWorldDownloaded(far);
    }));
    EXPECT_EQ(heard, "start1 done ");
    EXPECT_EQ(AssetBundleRepository().GetNumberOfManualDownloads("testbundle"), 1);
    bundles.UnloadBundle("testbundle");
  }
  heard.clear();
  AssetBundleManager bundles;  // the next start
  ConfigDispatcher dispatcher;
  start(bundles, dispatcher);
  EXPECT_TRUE(game.WaitFor([&] {
    AssetManager::LoadingTick();
    bundles.OnUpdate();
    return bundles.IsBundleLoaded("testbundle");
  }));
  EXPECT_EQ(heard, "start1cached done ");
  EXPECT_EQ(asked, 1);
  bundles.MarkBundleAsInvalid("testbundle");
  EXPECT_FALSE(bundles.IsBundleCached("testbundle"));
  EXPECT_FALSE(bundles.IsBundleLoaded("testbundle"));
  EXPECT_FALSE(bundles.IsBundleUnlocked("testbundle"));
}

TEST(RemoteContent, AWorldThatIsGivenUpOnItsWayCanBeFetchedAgain) {
  TestData game;
  const std::string folder = game.Folder() + "/testbundle";
  engine::WriteFileSafely(folder + "/world.txt", "a new world");
  const Json grid = Json::Parse(R"({ "cIsCs": { "t": "TESTBUNDLE", "u": ")" + folder + R"(" } })");
  UserPrefs::SetString("Repository.AssetBundle", "{}");  // no list: it counts from the start
  AssetBundleManager bundles;
  WorldsManager& worlds = Main::Instance().Node().Add<WorldsManager>();
  worlds.worldsData = engine::NewAsset<WorldsData>();
  worlds.worldsData->Worlds = {{{}, "testbundle"}};
  const AssetWorldData& world = worlds.worldsData->Worlds[0];
  WorldLoader loader;
  loader.Init(bundles, worlds);
  int failed = 0;
  loader.OnWorldLoadingFailed.Add({&loader, [&](auto&) { ++failed; }});
  auto fetch = [&] {
    bundles.configurationManager.UpdateGridConfig(grid);
    loader.DownloadWorld(world, AssetBundleLoadMode::Manual);
    EXPECT_TRUE(loader.IsDownloadingWorld(world));
  };
  auto arrive = [&] {
    AssetManager::LoadingTick();
    bundles.OnUpdate();
    EXPECT_FALSE(loader.IsDownloadingWorld(world));
  };

  fetch();
  loader.UnloadWorld(world);
  EXPECT_FALSE(loader.IsDownloadingWorld(world));
  fetch();
  bundles.configurationManager.UpdateGridConfig(Json::Parse(R"({ "cIsCs": [] })"));
  arrive();
  EXPECT_EQ(failed, 1);
  EXPECT_FALSE(loader.IsWorldDownloaded(world));
  fetch();
  arrive();
  EXPECT_TRUE(loader.IsWorldDownloaded(world));
  EXPECT_EQ(AssetBundleRepository().GetNumberOfManualDownloads("testbundle"), 3);

  loader.UnloadWorld(world);
  AssetBundlesDebugSettings::Get().CorruptAssetBundles = true;
  fetch();
  arrive();
  EXPECT_EQ(failed, 2);
  AssetBundlesDebugSettings::Get().UseAssetBundles = false;
  EXPECT_TRUE(loader.IsWorldDownloaded(world)) << "as if it came with the game";
  EXPECT_FALSE(bundles.GetBundle("testbundle"));
}

}  // namespace
}  // namespace game
