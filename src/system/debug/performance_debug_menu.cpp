#include "system/debug/performance_debug_menu.h"

#include "engine/drawing/screen.h"
#include "engine/objects/scene_object.h"
#include "engine/platform/log.h"
#include "engine/text/format.h"
#include "runner/core/benchmark_runner_state.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/effects/performance_manager.h"
#include "shell/layout/ui_manager.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "system/debug/debug_marks.h"

namespace game {

using Page = PerformanceDebugMenu;

DEBUG_CLASS(Page, "Performance")
    .DebugField("ShowPerformanceInfo", &Page::ShowPerformanceInfo, &Page::SetShowPerformanceInfo)
    .DebugField("FlashOnStutter", &Page::FlashOnStutter, &Page::SetFlashOnStutter)
    .DebugField("OverdrawEnable", &Page::OverdrawEnable, &Page::SetOverdrawEnable)
    .DebugField("RenderToTextureEnabled", &Page::RenderToTextureEnabled, &Page::SetRenderToTextureEnabled)
    .DebugField("ShowFpsPing", &Page::ShowFpsPing, &Page::SetShowFpsPing)
    .DebugLabel(&Page::LastPerformanceReport)
    .DebugMethod("SwitchResolution", &Page::SwitchResolution)
    .DebugMethod("PrewarmShaders", &Page::PrewarmShaders)
    .DebugMethod("RunBenchmark", &Page::RunBenchmark);

void Page::SetFlashOnStutter(bool on) {
  if (performanceMonitor) performanceMonitor->FlashOnStutter = on;
}

void Page::SetShowPerformanceInfo(bool on) {
  if (!performanceMonitor) {
    const auto* monitor = engine::Resources::Load<engine::SceneObject>("debug/monitor");
    performanceMonitor = engine::Instantiate(*monitor, &Main::MainOverlayUI()).Get<PerformanceMonitor>();
  }
  performanceMonitor->Node().SetActive(on);
}

void Page::SetOverdrawEnable(bool on) {
  OverdrawEnabled = on;
  Main::Instance().cameraFollowPlayer->EnableOverdraw(on);
}

bool Page::RenderToTextureEnabled() const { return Main::Instance().uiManager->ToggleUICamera; }
void Page::SetRenderToTextureEnabled(bool on) { Main::Instance().uiManager->ToggleUICamera = on; }

void Page::SwitchResolution() {
  engine::Screen& screen = engine::Screen::Instance();
  isHalved_ = !isHalved_;
  screen.SetResolution(isHalved_ ? screen.Size() / 2 : engine::Vec2i(0));
}

void Page::PrewarmShaders() { Main::Instance().performanceManager->WarmUpAllShaderVariants(); }

void Page::RunBenchmark() {
  constexpr int PERFORMANCE_TEST_FRAME_COUNT = 1030;  // a thousand after the warm-up
  const BenchmarkRunnerStateData test{BenchmarkMode::PerformanceTest, PERFORMANCE_TEST_FRAME_COUNT};
  Main::Instance().gameStateManager->ChangeState(GameStates::BenchmarkRunnerState, engine::Value::Of(test));
}

void Page::SetPerformanceTestResult(const PerformanceTest::TestResult& result) {
  LastPerformanceReport = engine::Format("Average FPS: {0}\n", result.averageFps) + result.histogram.ToString();
  engine::Log(LastPerformanceReport);
}

}  // namespace game
