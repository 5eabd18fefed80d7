// The prices of skins that a remote configuration can replace.
#include <gtest/gtest.h>

#include "data/backend/skin_purchase_config.h"
#include "data/test_data.h"
#include "foundation/logging/assert.h"

namespace game {
namespace {

class SkinPrices : public testing::Test {
 protected:
  SkinPrices() { parser_.Init({{{"Bodo", 40}, {"Pimmi", 60}}}, dispatcher_); }
  void Send(const char* prices) {
    ItemConfig config;
    config.Data = engine::Json::Parse(prices);
    parser_.UpdateItemConfig(config);
  }
  int Price(const char* skin) { return parser_.skinPurchaseConfig.GetInitialSkinPrice(skin); }

  TestData game_;
  SkinPurhcaseConfigurationParser parser_;
  ConfigDispatcher dispatcher_;
};

TEST_F(SkinPrices, RemoteOnesReplaceTheAuthoredOnesUntilTheyAreWithdrawn) {
  EXPECT_EQ(Price("Bodo"), 40);
  Send(R"([{"cId": "Bodo", "p": 5}, {"cId": "Bodo", "p": "7"}])");
  EXPECT_EQ(Price("Bodo"), 7);
  EXPECT_THROW(Price("Pimmi"), ArgumentError);
  parser_.UpdateItemConfigToDefault("SKIN_PURCHASES");
  EXPECT_EQ(Price("Pimmi"), 60);
  EXPECT_EQ(game_.Errors(), "");
}

TEST_F(SkinPrices, AListWithAFaultChangesNothing) {
  Send(R"([{"cId": "Bodo", "p": 5}])");
  for (const char* prices : {R"([{"cId": "Bodo", "p": 9}, {"cId": "Pimmi", "p": 0}])", R"([{"cId": "Bodo"}])",
                             R"([{"cId": "Bodo", "p": 9000000000}])", R"({"cId": "Bodo", "p": 9})"}) {
    SCOPED_TRACE(prices);
    Send(prices);
    EXPECT_EQ(Price("Bodo"), 5);
    EXPECT_NE(game_.Errors(), "");
  }
}

}  // namespace
}  // namespace game
