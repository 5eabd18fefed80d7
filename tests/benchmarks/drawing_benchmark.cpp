// What a frame's picture costs the main thread: choosing, sorting and gathering without a display, and the whole with
// one.
#include <benchmark/benchmark.h>

#include "engine/drawing/camera.h"
#include "engine/drawing/frame_record.h"
#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/particle_system.h"
#include "engine/drawing/screen.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"
#include "memory_count.h"

namespace {

using namespace engine;

// A run's worth of things: 600 objects of 30 kinds, 30 figures with bones, and particles.
class Street {
 public:
  explicit Street(bool draw) : world_(WorldOptions{{.persistent = "build/bench/store", .cache = "build/bench/cache"}}) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Screen::Instance().Open({.draw = draw});
    world_.AddStep(World::Step::Draw, DrawScene);
    SceneObject& eye = NewObject("Camera");
    eye.SetPosition({0, 3, -5});
    eye.Add<Camera>().farClip = 92;
    auto* material = Resources::Load<Material>("materials/prop");
    std::vector<Mesh*> meshes;
    for (int i = 0; i < 30; ++i) {
      meshes.push_back(&NewAsset<Mesh>());
      AddShape(*meshes.back(), {.Size = {0.5f + float(i % 3), 1 + float(i % 5), 1}, .Round = 0.1f});
      meshes.back()->Changed();
    }
    for (int i = 0; i < 600; ++i) {
      SceneObject& node = NewObject("Thing");
      node.SetPosition({float(i % 2 ? 3 : -3) + float(i % 7) * 0.5f, 0, float(i) * 0.15f});
      node.Add<MeshFilter>().mesh = meshes[size_t(i * 7 % 30)];
      node.Add<MeshRenderer>().SetSharedMaterial(material);
      things_.push_back(&node);
    }
    for (int i = 0; i < 30; ++i) {
      SceneObject& node = NewObject("Figure");
      node.SetActive(false);
      node.SetPosition({float(i % 3 - 1) * 1.25f, 0, float(i) * 2});
      auto& renderer = node.Add<SkinnedMeshRenderer>();
      renderer.mesh = Resources::Load<Mesh>("meshes/rufo");
      renderer.SetSharedMaterial(Resources::Load<Material>("materials/character"));
      node.SetActive(true);
      things_.push_back(&node);
    }
    for (int i = 0; i < 5; ++i) {
      auto& particles = NewObject("Sparks").Add<ParticleSystem>();
      particles.rate = 50;
      particles.SetSharedMaterial(Resources::Load<Material>("materials/spark"));
      particles.Node().SetPosition({0, 1, float(i) * 5});
    }
    for (int i = 0; i < 200; ++i) Frame();
  }
  void Frame() {
    for (SceneObject* thing : things_) thing->SetLocalPosition(thing->LocalPosition() + Vec3(0, 0, 1e-5f));
    world_.Frame(1 / 60.0);
    Screen::Instance().Present();
  }

 private:
  World world_;
  std::vector<SceneObject*> things_;
};

void PictureOfARun(benchmark::State& state, bool draw) {
  Street street(draw);
  {
    MemoryCount memory(state);
    for (auto _ : state) street.Frame();
  }
  state.counters["draws"] = double(FrameRecord::Last().draws.size());
  state.counters["triangles"] = FrameRecord::Last().Triangles();
}
BENCHMARK_CAPTURE(PictureOfARun, recorded, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(PictureOfARun, drawn, true)->Unit(benchmark::kMicrosecond);

}  // namespace
