#include "engine/objects/scene_object.h"
#include "engine/test_world.h"
#include "foundation/events/event_bus.h"
#include "foundation/logging/bl_log.h"
#include "foundation/text/localization_manager.h"
#include "foundation/threading/executor.h"
#include "foundation/threading/timer_manager.h"
#include "memory_count.h"

namespace game {
namespace {

using namespace engine;

void LogLine(benchmark::State& state) {
  TestWorld world;
  SetConsoleLog(false);
  MemoryCount count(state);
  for (auto _ : state) BlLog::InfoT("Runner", "{0} bars after {1} metres", 12, 345.5f);
}
BENCHMARK(LogLine);

void TextByItsKey(benchmark::State& state) {
  TestWorld world{{"Localizations/key.json", R"({"class": "LocalizationAsset", "Values": ["home.free"]})"},
                  {"Localizations/zh.json", R"({"class": "LocalizationAsset", "Values": ["免费"]})"}};
  L10nIniter::InitAppLanguage();
  MemoryCount count(state);
  for (auto _ : state) benchmark::DoNotOptimize(L10n::GetText("home.free"));
}
BENCHMARK(TextByItsKey);

void TickOf50Timers(benchmark::State& state) {
  TestWorld world;
  for (int i = 0; i < 50; ++i) TimerManager::Instance().DoTimer(1e6f, {nullptr, [](float) {}}, 0);
  MemoryCount count(state);
  for (auto _ : state) TimerManager::Instance().Tick();
}
BENCHMARK(TickOf50Timers);

}  // namespace
}  // namespace game
