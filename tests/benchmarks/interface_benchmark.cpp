// A screen of 200 widgets on the main thread, without the graphics side: at rest, after small changes, and while it
// moves.
#include <benchmark/benchmark.h>

#include "engine/drawing/camera.h"
#include "engine/drawing/frame_record.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/texture.h"
#include "engine/interface/button.h"
#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/interface/layout_group.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/world.h"
#include "memory_count.h"

namespace {

using namespace engine;

struct Menu {
  World world{{{"content", "build/bench/store", "build/bench/cache"}}};
  SceneObject& root = NewObject("Menu");
  std::vector<Text*> labels;

  Menu() {
    Screen::Instance().Open({.draw = false});
    world.AddStep(World::Step::Draw, DrawScene);
    root.Add<CanvasScaler>();
    root.Add<Canvas>();
    Sprite& frame = NewAsset<Sprite>();
    frame.SetUp(&NewAsset<Texture>(), {0, 0, 120, 120}, {40, 40, 40, 40});
    auto& grid = root.Add<GridLayout>();
    grid.SetCellSize({200, 80});
    for (int i = 0; i < 100; ++i) {  // a button and its label
      SceneObject& button = NewObject("button", &root);
      button.Add<Image>().SetSprite(&frame);
      button.Add<Button>();
      labels.push_back(&NewObject("Label", &button).Add<Text>());
      labels.back()->Area().SetAnchors(Vec2(0), Vec2(1));
      labels.back()->SetText("领取 " + std::to_string(i));
    }
    for (int i = 0; i < 5; ++i) world.Frame(0.016);
  }

  void Run(benchmark::State& state, void (*change)(Menu&, int)) {
    MemoryCount memory(state);
    int round = 0;
    for (auto _ : state) {
      change(*this, ++round);
      world.Frame(0.016);
    }
    state.counters["draws"] = double(FrameRecord::Last().draws.size());
  }
};

void RestingMenu(benchmark::State& state) {
  Menu().Run(state, [](Menu&, int) {});
}
BENCHMARK(RestingMenu)->Unit(benchmark::kMicrosecond);

void MenuAfterOneTextChanged(benchmark::State& state) {
  Menu().Run(state, [](Menu& menu, int round) { menu.labels[50]->SetText(round % 2 ? "领取" : "收集"); });
}
BENCHMARK(MenuAfterOneTextChanged)->Unit(benchmark::kMicrosecond);

void MenuThatMoves(benchmark::State& state) {
  Menu().Run(state, [](Menu& menu, int round) { menu.root.Child(3).SetLocalScale(Vec3(1 + float(round % 7) / 100)); });
}
BENCHMARK(MenuThatMoves)->Unit(benchmark::kMicrosecond);

// As a run has it: nothing changes on the canvas, but it goes with its camera.
void MenuOnAMovingCamera(benchmark::State& state) {
  Menu menu;
  menu.root.Get<Canvas>()->SetCamera(&NewObject("eye").Add<Camera>());
  menu.Run(state, [](Menu& menu, int round) {
    menu.root.Get<Canvas>()->GetCamera()->Node().SetPosition({0, 2, float(round)});
  });
}
BENCHMARK(MenuOnAMovingCamera)->Unit(benchmark::kMicrosecond);

void MenuThatIsLaidOut(benchmark::State& state) {
  Menu().Run(state, [](Menu& menu, int round) { menu.root.Get<GridLayout>()->SetSpacing(Vec2(float(round % 7))); });
}
BENCHMARK(MenuThatIsLaidOut)->Unit(benchmark::kMicrosecond);

}  // namespace
