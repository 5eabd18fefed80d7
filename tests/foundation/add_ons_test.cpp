#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/objects/scene_object.h"
#include "engine/test_world.h"
#include "foundation/common/add_on_manager.h"
#include "foundation/events/common_events.h"
#include "foundation/events/event_bus.h"
#include "foundation/logging/assert.h"

namespace game {
namespace {

using namespace engine;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

struct Factory : CommonAddOnFactory {
  std::shared_ptr<AddOnItem> CreateDevelAddOn(const std::string&, int) override { return nullptr; }
  std::shared_ptr<AddOnItem> UnmarshalAddOn(const Json& node, int position) override {
    AddOnDefinition made;
    made.Id = made.DefaultName = node["id"].AsText();
    made.CurrencyId = "gold";
    made.NameL10nMap = node["name"];
    made.Price = 5;
    ParseNumber(ScalarText(node["price"]), made.Price);
    made.Booster = int(node["booster"].AsInteger());
    made.UnlockLevel = 3;
    made.Position = position;
    return std::make_shared<AddOnItem>(made);
  }
  using CommonAddOnFactory::AppVersion;
  using CommonAddOnFactory::TryParseAndCheckBlackListedPlatformRegex;
  using CommonAddOnFactory::TryParseAndCheckMaxVersion;
  using CommonAddOnFactory::TryParseAndCheckMinVersion;
};

struct Store : AddOnStockStore {
  AddOnStock LoadAddOnStock() override { return stock; }
  void SaveAddOnStock(const AddOnStock& saved, bool bought, bool enabled, bool newlyUnlocked) override {
    stock = saved;
    saves.push_back({bought, enabled, newlyUnlocked});
  }
  AddOnStock stock;
  std::vector<std::vector<bool>> saves;
};

struct AddOnTest : ::testing::Test {
  AddOnTest() {
    manager.eventBus = &bus;
    manager.mainExecutor = &executor;
    manager.addOnFactory = factory;
    manager.addOnCacheHandler = cache;
    manager.addOnStockStore = &store;
    cache->mainExecutor = &executor;
    cache->FetchTimeoutMs = 20;
    cache->Init();
  }
  TestWorld world{{"addons.json", R"([{"id": "magnet", "booster": 2, "name": {"zh": "磁铁"}},
                                      {"id": "rocket", "booster": -5}, {"id": "shield", "booster": 3}])"}};
  MainExecutor& executor = NewObject("Main").Add<MainExecutor>();
  EventBus bus;
  std::shared_ptr<Factory> factory = std::make_shared<Factory>();
  std::shared_ptr<AddOnCacheHandler> cache = std::make_shared<AddOnCacheHandler>();
  Store store;
  AddOnManager manager;
};

TEST_F(AddOnTest, RepairsTheStockAtOnce) {
  store.stock = AddOnStock({"magnet", "rocket=3", "shield=x", "gone"}, {"magnet", "shield"}, {"gone"});
  manager.Init();
  EXPECT_THAT(store.stock.GetCompactBoughtItems(), ElementsAre("magnet", "rocket=3"));
  EXPECT_THAT(store.stock.EnabledItems, ElementsAre("magnet"));
  EXPECT_THAT(store.stock.NewlyUnlockedItems, IsEmpty());
  EXPECT_THAT(store.saves, ElementsAre(std::vector<bool>{true, true, true}));
  EXPECT_EQ(manager.GetAddOn("rocket")->Stock(), 3);
  EXPECT_EQ(manager.GetAddOn("gone"), nullptr);
}

TEST_F(AddOnTest, BuysUsesAndConsumes) {
  manager.Init();
  AddOnItem &magnet = *manager.GetAddOn("magnet"), &rocket = *manager.GetAddOn("rocket");
  EXPECT_THROW(manager.EnableAddOn(magnet, false), InvalidOperationError);
  manager.BuyAddOn(magnet, false);
  EXPECT_THROW(manager.BuyAddOn(magnet, false), InvalidOperationError);
  EXPECT_FALSE(manager.SetAsPreBoughtAddOn(magnet, 1, false));
  EXPECT_EQ(manager.BoughtAddOnsBoosterSum(), 2);
  for (int i = 0; i < 2; ++i) manager.BuyOneConsumableAddOn(rocket, false);
  manager.EnableAddOn(rocket, true);
  manager.ConsumeOneAddOn(rocket, true);
  EXPECT_TRUE(rocket.IsEnabled());
  manager.ConsumeOneAddOn(rocket, true);
  EXPECT_EQ(rocket.State, AddOnItemState::NotBought);
  EXPECT_THAT(store.stock.GetCompactBoughtItems(), ElementsAre("magnet"));
  EXPECT_THAT(store.stock.EnabledItems, IsEmpty());
  manager.SetNewlyUnlockedAddOns({&rocket}, true);
  EXPECT_THROW(manager.SetNewlyUnlockedAddOns({&rocket}, true), InvalidOperationError);
  manager.UnlockAndBuyAllAddOns(true);
  EXPECT_EQ(manager.BoughtAddOnsBoosterSum(), 5);
  EXPECT_EQ(manager.NewlyUnlockedAddOnsCount(), 0);
  EXPECT_FALSE(manager.WriteChanges(false));
}

TEST_F(AddOnTest, ACachedListReplacesDefinitions) {
  cache->SaveAddOnsCache(
      Json::Parse(
          R"([{"id": "magnet", "price": 9}, {"id": "magnet", "price": 1}, {"id": "rocket", "price": -1}, {"id": "new"}])"),
      "https://lists.example");
  manager.addOnCacheHandler = std::make_shared<AddOnCacheHandler>();
  manager.addOnCacheHandler->Init();
  manager.Init();
  EXPECT_EQ(manager.addOnCacheHandler->Url(), "https://lists.example");
  EXPECT_EQ(manager.GetAddOn("magnet")->Price, 9);
  EXPECT_EQ(manager.GetAddOn("rocket")->Price, 5);
  EXPECT_EQ(manager.GetAddOn("new"), nullptr);
  cache->ClearPrefs();
  manager.addOnCacheHandler = std::make_shared<AddOnCacheHandler>();
  manager.addOnCacheHandler->Init();
  EXPECT_TRUE(manager.addOnCacheHandler->LoadAddOnsCache().IsNull());
}

TEST_F(AddOnTest, ADownloadWithoutServerEndsInAnError) {
  manager.Init();
  std::string told;
  cache->DownloadAddOns("https://lists.example", {{nullptr, [&] { told += 's'; }},
                                                  {nullptr, [&] { told += 'c'; }},
                                                  {nullptr, [&](Json) { told += 'f'; }},
                                                  {nullptr, [&](std::exception_ptr) { told += 'e'; }}});
  for (int i = 0; i < 5000 && told.size() < 2; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    world.Frames();
  }
  EXPECT_EQ(told, "se");
}

struct Server : AddOnCacheHandler {
  void DownloadAddOns(const std::string&, const TaskFeedback<Json>& feedback) const override {
    feedback.OnFinish(Json::Parse(R"([{"id": "magnet", "price": 9}, {"id": "rocket", "price": 8}])"));
  }
};

TEST_F(AddOnTest, ADownloadReplacesDefinitions) {
  auto server = std::make_shared<Server>();
  server->Init();
  manager.addOnCacheHandler = server;
  int changes = 0;
  bus.AddListener(CommonEvents::ADDONS_CHANGE, {&bus, [&](const Value&) { ++changes; }});
  manager.Init();
  manager.UpdateItemsCache("https://lists.example");
  manager.Init();  // the catalogue is another one now
  world.Frames(5);
  EXPECT_EQ(manager.GetAddOn("magnet")->Price, 5);
  EXPECT_EQ(server->Url(), "");
  manager.UpdateItemsCache("https://lists.example");
  world.Frames(5);
  EXPECT_EQ(manager.GetAddOn("magnet")->Price, 9);
  EXPECT_EQ(changes, 1);
  EXPECT_EQ(cache->LoadAddOnsCache().Size(), 2);
}

TEST_F(AddOnTest, IgnoresWhatTheConfigurationNames) {
  manager.Init();
  AddOnItem& magnet = *manager.GetAddOn("magnet");
  const Json grid =
      Json::Parse(R"({"cIsCs": [{"t": "SKINS"}, {"t": "ADDONS", "iIs": ["magnet", "rocket"], "uIs": "rocket"}]})");
  manager.UpdateIgnoredItems(AddOnManager::FindGridConfig(grid));
  EXPECT_TRUE(manager.IsAddOnIgnored(magnet));
  EXPECT_FALSE(manager.IsAddOnIgnored(*manager.GetAddOn("rocket")));
  manager.BuyAddOn(magnet, false);
  EXPECT_FALSE(manager.IsAddOnIgnored(magnet));
}

TEST_F(AddOnTest, TwoShippedOnesOfOneIdAreAMistake) {
  std::ofstream(world.Folder() + "/content/addons.json") << R"([{"id": "magnet"}, {"id": "magnet"}])";
  EXPECT_THROW(manager.Init(), ArgumentError);
}

TEST_F(AddOnTest, ChecksVersionsAndPlatforms) {
  factory->AppVersion = {1, 2};
  std::optional<Version> version;
  EXPECT_TRUE(factory->TryParseAndCheckMinVersion("1.2", version));
  EXPECT_FALSE(factory->TryParseAndCheckMaxVersion("1.2", version));
  EXPECT_TRUE(factory->TryParseAndCheckMaxVersion(" ", version) && !version);
  std::optional<RemotePattern> pattern;
  EXPECT_TRUE(Factory::TryParseAndCheckBlackListedPlatformRegex("^ android", pattern));
  EXPECT_FALSE(Factory::TryParseAndCheckBlackListedPlatformRegex("", pattern) || pattern);
  EXPECT_THROW(Factory::TryParseAndCheckBlackListedPlatformRegex("(", pattern), ArgumentError);
  EXPECT_THROW(Factory::TryParseAndCheckBlackListedPlatformRegex(std::string(513, 'a'), pattern), ArgumentError);
  EXPECT_FALSE(RemotePattern("^(a+)+$").Matches(std::string(60, 'a') + "b")) << "and at once";
}

}  // namespace
}  // namespace game
