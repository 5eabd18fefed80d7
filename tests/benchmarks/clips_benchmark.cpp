// What moving figures costs: thirty that run, each with a clip on a second layer, sampled once a frame.
#include <benchmark/benchmark.h>

#include "engine/clips/clip_animation.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"
#include "memory_count.h"

namespace {

using namespace engine;

void ThirtyFiguresSampled(benchmark::State& state, bool secondLayer) {
  World world(WorldOptions{{.persistent = "build/bench/store", .cache = "build/bench/cache"}});
  for (int i = 0; i < 30; ++i) {
    SceneObject& node = NewObject("Figure");
    node.SetActive(false);
    node.Add<SkinnedMeshRenderer>().mesh = Resources::Load<Mesh>("meshes/rufo");
    auto& player = node.Add<ClipAnimation>();
    node.SetActive(true);
    player.AddClip(*Resources::Load<AnimationClip>("clips/rufo/run"));
    player.Play("run");
    if (!secondLayer) continue;
    ClipState& lean = player.AddClip(*Resources::Load<AnimationClip>("clips/rufo/lane_left"));
    lean.layer = 1;
    lean.wrap = WrapMode::Loop;
    player.Play("lane_left");
    lean.weight = 0.5f;
  }
  for (int i = 0; i < 100; ++i) world.Frame(1 / 60.0);
  MemoryCount memory(state);
  for (auto _ : state) world.Frame(1 / 60.0);
}
BENCHMARK_CAPTURE(ThirtyFiguresSampled, running, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(ThirtyFiguresSampled, leaning, true)->Unit(benchmark::kMicrosecond);

}  // namespace
