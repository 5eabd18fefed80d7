// What sequences cost: many that rest, one that plays 50 events, and the first play of a long one.
#include <benchmark/benchmark.h>

#include "engine/content/template_reader.h"
#include "engine/objects/world.h"
#include "engine/text/format.h"
#include "memory_count.h"
#include "sequencing/plover_sequence.h"

namespace {

using namespace engine;
using sequencing::PloverSequence;

WorldOptions Folders() { return {{"build/bench/content", "build/bench/store", "build/bench/cache"}}; }

// A minute at most; 50 objects that move, turn and grow the whole time.
struct Scene {
  explicit Scene(int seconds) {
    const char* members[] = {"LocalPosition", "LocalScale", "LocalEuler"};
    std::string tracks, children;
    for (int i = 0; i < 50; ++i) {
      const char* comma = i ? ", " : "";
      tracks += Format(
          R"({0}{{ "On": "#{1}", "Member": "SceneObject.{2}", "Events": [ {{ "For": {3}, "To": [1, 2, 3], "Ease": "OutQuad" }} ] }})",
          comma, i, members[i % 3], seconds * 30);
      children += Format(R"({0}{{ "name": "{1}" }})", comma, i);
    }
    tree = ReadTemplate(Json::Parse(R"({ "PloverSequence": { "Loop": true, "Tracks": [ )" + tracks +
                                    R"( ] }, "children": [ )" + children + " ] }"),
                        "bench", owned);
  }
  OwnedAssets owned;
  std::unique_ptr<SceneObject> tree;
};

void FrameWithSequences(benchmark::State& state) {  // that rest
  World world(Folders());
  for (int i = 0; i < state.range(0); ++i) NewObject("n").Add<PloverSequence>();
  for (int i = 0; i < 100; ++i) world.Frame(0.01);
  MemoryCount memory(state);
  for (auto _ : state) world.Frame(0.01);
}
BENCHMARK(FrameWithSequences)->Arg(0)->Arg(200);

void CopyOfFiftyTracks(benchmark::State& state) {  // with its objects, until it could play
  World world(Folders());
  Scene scene(10);
  MemoryCount memory(state);
  for (auto _ : state) {
    Destroy(&Instantiate(*scene.tree));
    state.PauseTiming();
    world.Frame(0.01);
    state.ResumeTiming();
  }
}
BENCHMARK(CopyOfFiftyTracks)->Unit(benchmark::kMicrosecond);

void StepOfFiftyEvents(benchmark::State& state) {
  World world(Folders());
  Scene scene(10);
  auto& sequence = *Instantiate(*scene.tree).Get<PloverSequence>();
  sequence.Play(true, false);
  for (int i = 0; i < 100; ++i) sequence.CustomUpdate(1 / 60.0);
  MemoryCount memory(state);
  for (auto _ : state) sequence.CustomUpdate(1 / 60.0);
}
BENCHMARK(StepOfFiftyEvents)->Unit(benchmark::kMicrosecond);

void FirstPlayOfTenSeconds(benchmark::State& state) {  // warmed up by some frames, or not
  World world(Folders());
  Scene scene(10);
  for (auto _ : state) {
    state.PauseTiming();
    auto& sequence = *Instantiate(*scene.tree).Get<PloverSequence>();
    for (int i = 0; i < state.range(0); ++i) world.Frame(0.01);
    state.ResumeTiming();
    sequence.Play(true, false);
    sequence.CustomUpdate(0);
    state.PauseTiming();
    Destroy(&sequence.Node());
    world.Frame(0.01);
    state.ResumeTiming();
  }
}
BENCHMARK(FirstPlayOfTenSeconds)->ArgName("warm")->Arg(0)->Arg(10)->Unit(benchmark::kMicrosecond);

}  // namespace
