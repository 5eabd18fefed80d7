#include "data/backend/config_dispatcher.h"

#include <gtest/gtest.h>

#include "foundation/logging/assert.h"
#include "test_data.h"

namespace game {
namespace {

class Feature : public UpdateItemConfigurationListener {
 public:
  void UpdateItemConfig(const ItemConfig& config) override { told += config.Url + " "; }
  void UpdateItemConfigToDefault(const std::string&) override { told += "default "; }
  std::string Told() { return std::exchange(told, {}); }
  std::string told;
};

class Screen : public BaseGameState {
 public:
  explicit Screen(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Home) {}
  bool CanLoadGrid() const override { return allows; }
  bool allows = true;
};

ConfigDispatcher::Config Version(const char* url) {
  auto config = std::make_shared<ItemConfig>();
  config->Url = url;
  return config;
}

TEST(ConfigDispatcher, TellsEveryFeatureItsLatestWhenAScreenAllowsIt) {
  TestData game;
  FCGameStateManager& states = *Main::Instance().gameStateManager;
  ConfigDispatcher dispatcher;
  ConnectToStates(dispatcher, states);
  dispatcher.Init(*Main::Instance().eventBus);
  Feature builder, other, late;
  dispatcher.AddItemConfigListenerAndUpdate(builder, "PRICES");
  EXPECT_EQ(builder.Told(), "default ");
  EXPECT_THROW(dispatcher.AddItemConfigListenerAndUpdate(builder, "PRICES"), ArgumentError);

  dispatcher.OnItemCacheUpdate("PRICES", Version("a"));
  dispatcher.OnItemCacheUpdate("PRICES", Version("a"));
  EXPECT_EQ(builder.Told(), "a ");

  Screen run(states);
  run.allows = false;
  states.CurrentState = run;
  dispatcher.OnItemCacheUpdate("PRICES", Version("b"));
  dispatcher.OnItemCacheUpdate("PRICES", Version("c"));
  dispatcher.OnItemCacheUpdate("VIDEOS", Version("v"));
  EXPECT_EQ(builder.Told(), "");
  dispatcher.AddItemConfigListenerAndUpdate(other, "PRICES");
  EXPECT_EQ(other.Told(), "c ");
  run.allows = true;
  states.OnStateEnter(nullptr, {});
  EXPECT_EQ(builder.Told(), "c ");
  dispatcher.AddItemConfigListenerAndUpdate(late, "VIDEOS");
  EXPECT_EQ(late.Told(), "v ");
}

TEST(ConfigDispatcher, PassesTheGridOn) {
  struct Counts : ConfigurationManager<int64_t> {
    Counts() : ConfigurationManager(7) {}
    int64_t ParseBackendConfiguration(const engine::Json& grid) override { return int64_t(grid["cIsCs"].Size()); }
  } counts;
  TestData game;
  ConfigDispatcher dispatcher;
  dispatcher.Init(*Main::Instance().eventBus);
  dispatcher.AddGridListener(counts);
  EXPECT_THROW(dispatcher.AddGridListener(counts), ArgumentError);
  engine::Json grid = engine::Json::Parse(R"({"cIsCs":[{},{}]})");
  Main::Instance().eventBus->FireEvent(CommonEvents::FRESH_GRID_DOWNLOAD, engine::Value::Of(grid));
  EXPECT_EQ(counts.Configuration, 2);
}

}  // namespace
}  // namespace game
