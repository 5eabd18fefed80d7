#include <gtest/gtest.h>

#include "data/save/ab_test_manager.h"
#include "engine/text/format.h"
#include "test_data.h"

namespace game {
namespace {

// Experiments as "id/status", and which of them is chosen.
TEST(AbTest, ChoosesTheNewestRunningExperimentUnlessOneIsOver) {
  TestData game;
  struct {
    std::vector<std::pair<int, int>> experiments;
    int chosen;
  } cases[] = {
      {{}, 0}, {{{5, 1}, {7, 1}}, 7}, {{{7, 1}, {5, 1}}, 7}, {{{5, 1}, {3, 1}, {4, 2}}, 4}, {{{5, 2}, {6, 1}}, 6},
  };
  for (auto& c : cases) {
    std::string list;
    for (auto [id, status] : c.experiments) {
      list += (list.empty() ? "" : ",") + engine::Format(R"({{"experiment_id":{0},"task_status":{1}}})", id, status);
    }
    ABTestManager manager;
    EXPECT_EQ(manager.GetExperimentId(), 0);
    manager.InitAb(R"({"code":0,"experiment_infos":[)" + list + "]}");
    EXPECT_EQ(manager.GetExperimentId(), c.chosen) << list;
  }
}

TEST(AbTest, AGroupOnceFoundStays) {
  TestData game;
  auto answer = [](const char* group) {
    return engine::Format(R"({{"code":0,"experiment_infos":[{{"variables":[{{"value":"{0}"}}]}}]}})", group);
  };
  ABTestManager manager;
  manager.InitAb(R"({"code":3})");
  EXPECT_EQ(manager.GetABGroupName(), "");
  manager.InitAb(answer("B"));
  EXPECT_EQ(manager.GetABGroupName(), "B");
  manager.InitAb(answer("C"));
  EXPECT_EQ(manager.GetABGroupName(), "B");
}

}  // namespace
}  // namespace game
