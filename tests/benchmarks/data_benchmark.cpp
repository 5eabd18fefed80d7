#include <benchmark/benchmark.h>

#include "data/config/tables.h"
#include "data/test_data.h"
#include "engine/text/json.h"
#include "memory_count.h"

namespace game {
namespace {

void SaveRecordOf600Items(benchmark::State& state) {
  TestData game;
  game.EnterGame();
  for (int id = 100000; id < 100600; ++id) game.Items().GetItemInfo(id).Count = id;
  int value = 0;
  for (auto _ : state) NetMgr::Instance().SaveToServer(UpdateType::newrank, ++value);
}
BENCHMARK(SaveRecordOf600Items)->Unit(benchmark::kMicrosecond);

void LoadTablesOfOneMegabyte(benchmark::State& state) {
  TestData game;
  engine::Json document = ShippedTables();
  auto& rows = document.Find("DefaultGridConfiguration")->Find("GameItemsData")->Find("GameItemsData")->GetItems();
  const auto some = rows;
  while (document.Write().size() < 1'000'000) {
    for (int i = 0; i < 20; ++i) rows.insert(rows.end(), some.begin(), some.end());
  }
  std::string text = document.Write();
  for (auto _ : state) InstallTables(engine::Json::Parse(text), "benchmark");
}
BENCHMARK(LoadTablesOfOneMegabyte)->Unit(benchmark::kMillisecond);

void IdleFrame(benchmark::State& state) {
  TestData game;
  game.EnterGame();
  game.Run(70);
  MemoryCount count(state);
  for (auto _ : state) game.Frames(1, 1e-6);  // too short for any timer
}
BENCHMARK(IdleFrame)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
