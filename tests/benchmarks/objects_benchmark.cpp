// What the object system costs: frames, copies of templates, events, and how often each of them asks for memory.
#include <benchmark/benchmark.h>

#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"
#include "memory_count.h"

namespace {

using namespace engine;

class Spinner : public Component {
 public:
  void Describe(Fields& f) override {
    Component::Describe(f);
    f("Speed", speed)("Target", target)("Name", name);
  }
  void FrameTick() override { turned += speed; }
  float speed = 1, turned = 0;
  Ref<SceneObject> target;
  std::string name = "spinner";
};
CLASS(Spinner);

WorldOptions Folders() { return {{"build/bench/content", "build/bench/store", "build/bench/cache"}}; }

void FrameWithThousandComponents(benchmark::State& state) {
  World world(Folders());
  for (int i = 0; i < 1000; ++i) NewObject("n").Add<Spinner>();
  for (int i = 0; i < 10; ++i) world.Frame(0.01);
  MemoryCount memory(state);
  for (auto _ : state) world.Frame(0.01);
}
BENCHMARK(FrameWithThousandComponents)->Unit(benchmark::kMicrosecond);

void CopyOfFiftyNodes(benchmark::State& state) {
  World world(Folders());
  SceneObject original("tree");
  for (int i = 0; i < 49; ++i) (new SceneObject("child"))->SetParent(i % 7 ? &original.Child(0) : &original, false);
  auto fill = [&](auto& self, SceneObject& node) -> void {
    for (int i = 0; i < 3; ++i) node.Add<Spinner>().target = &original;
    for (SceneObject* child : node.Children()) self(self, *child);
  };
  fill(fill, original);
  MemoryCount memory(state);
  for (auto _ : state) {
    Destroy(&Instantiate(original));
    state.PauseTiming();
    world.Frame(0.01);
    state.ResumeTiming();
  }
}
BENCHMARK(CopyOfFiftyNodes)->Unit(benchmark::kMicrosecond);

void EventWithTenListeners(benchmark::State& state) {
  World world(Folders());
  Event<> event;
  for (int i = 0; i < 10; ++i) event.Add(&NewObject("n").Add<Spinner>(), &Spinner::FrameTick);
  MemoryCount memory(state);
  for (auto _ : state) event();
}
BENCHMARK(EventWithTenListeners);

}  // namespace
