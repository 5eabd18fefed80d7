#include "system/debug/performance_tools.h"

#include <algorithm>
#include <chrono>

#include "data/save/app_const.h"
#include "engine/interface/image.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/platform/system.h"
#include "engine/text/format.h"
#include "foundation/common/app_plugin.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(PerformanceMonitor).MustBind();
CLASS(FpsController).MustBind();
CLASS(ShowFPS).MustBind();

namespace {

constexpr std::array kUpperBounds{0.010f, 0.012f, 0.015f, 0.020f, 0.025f, 0.032f, 0.040f, 0.050f, 0.066f};
constexpr std::array kBucketNames{"0-10",  "10-12", "12-15", "15-20", "20-25",
                                  "25-32", "32-40", "40-50", "50-66", "66-∞"};

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

}  // namespace

void TimingHistogram::AppendTiming(float seconds) {
  HistoItem& item = Items[size_t(std::ranges::upper_bound(kUpperBounds, seconds) - kUpperBounds.begin())];
  ++item.Count;
  item.Duration += seconds;
  ++TotalFrameCount;
  TotalDuration += seconds;
}

std::string TimingHistogram::ToString() const {
  std::string text = engine::Format("Frames: {0}", TotalFrameCount);
  for (size_t i = 0; i < Items.size(); ++i) {
    const double share = double(Items[i].Count) / std::max(TotalFrameCount, 1);
    text += engine::Format("\n{0}: {1} ({2:P})", kBucketNames[i], Items[i].Count, share);
  }
  return text;
}

void PerformanceTest::OnEnable() {
  OnUpdate();
  StartRoutine(Measure());
}

void PerformanceTest::OnUpdate() { FrameStartTime = Now(); }

engine::Routine PerformanceTest::Measure() {
  constexpr int FramesToSkip = 30;  // loading and first shaders
  for (int frame = 1;; ++frame) {
    co_await engine::EndOfFrame{};
    if (frame <= FramesToSkip) continue;
    histogram_.AppendTiming(float(Now() - FrameStartTime));
    TotalDuration += engine::Time::UnscaledDelta();
  }
}

PerformanceTest::TestResult PerformanceTest::Result() const {
  return {histogram_, TotalDuration > 0 ? float(histogram_.TotalFrameCount) / TotalDuration : 0};
}

void FrameRate::Restart() {
  start_ = Now();
  frames_ = 0;
}

std::optional<float> FrameRate::Count(float interval) {
  ++frames_;
  const double elapsed = Now() - start_;
  if (elapsed <= interval) return std::nullopt;
  const float rate = float(frames_ / elapsed);
  Restart();
  return rate;
}

void PerformanceMonitor::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("UIText", UIText)("HistoText", HistoText)("StutterFlash", StutterFlash)("UpdateInterval", UpdateInterval);
}

void PerformanceMonitor::OnEnable() {
  StutterFlash->SetEnabled(false);
  Reset();
  StartRoutine(Measure());
}

void PerformanceMonitor::Reset() {
  rate_.Restart();
  histogram_.Reset();
  FramesAverage = 0;
  FramesAveragePerTick = HistogramFramesProcessed = 0;
  FrameStartTime = Now();
}

void PerformanceMonitor::ResetIfStateIsChanged() {
  const auto& state = Main::Instance().gameStateManager->CurrentState;
  if (state && std::exchange(LastState, state->GameState) != state->GameState) Reset();
}

void PerformanceMonitor::FrameTick() {
  FrameStartTime = Now();
  const std::optional<float> fps = rate_.Count(UpdateInterval);
  if (!fps) return;
  FramesAverage += *fps;
  ++FramesAveragePerTick;
  constexpr int64_t kMegabyte = 1 << 20;
  constexpr int kGraphicsMemory = 0;  // the driver doesn't tell
  UIText->SetText(engine::Format(
      "FPS:{0}\nAverage FPS:{1:0.00}\nAllocMem:{2}MB\nRsrvdMem:{3}MB\nSysMem:{4}MB\nGPUMem:{5}", *fps,
      FramesAverage / float(FramesAveragePerTick), AppPlugin::NativeHeapSize() / kMegabyte,
      engine::System::MemoryUsed() / kMegabyte, engine::System::MemoryTotal() / kMegabyte, kGraphicsMemory));
  HistoText->SetText(histogram_.ToString());
}

engine::Routine PerformanceMonitor::Measure() {
  constexpr int FRAMES_TO_SKIP_IN_STATE = 180;  // a state's loading doesn't count
  constexpr float STUTTER_THRESHOLD = 0.04f;
  while (true) {
    co_await engine::EndOfFrame{};
    ResetIfStateIsChanged();
    const float seconds = float(Now() - FrameStartTime);
    if (++HistogramFramesProcessed > FRAMES_TO_SKIP_IN_STATE) histogram_.AppendTiming(seconds);
    if (seconds <= STUTTER_THRESHOLD || !FlashOnStutter) continue;
    StopRoutine(flash_);
    flash_ = StartRoutine(Flash());
  }
}

engine::Routine PerformanceMonitor::Flash() {
  StutterFlash->SetEnabled(true);
  for (float t = 0; t < 2; t += engine::Time::Delta() * 10) {  // up to white and back, in 0.2 s
    StutterFlash->SetAlpha(t < 1 ? t : 2 - t);
    co_await engine::NextFrame{};
  }
  StutterFlash->SetEnabled(false);
}

void FpsController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("FpsText", FpsText)("Content", Content)("FpsUpdateInterval", FpsUpdateInterval);
}

void FpsController::FrameTick() {
  Content->SetActive(*ShowFpsPing);
  if (!*ShowFpsPing) return;
  Accum += engine::Time::UnscaledDelta();
  ++Frames;
  if (Accum < FpsUpdateInterval) return;
  FpsText->SetText(std::to_string(std::lrint(float(Frames) / Accum)));
  Accum = 0;
  Frames = 0;
}

void ShowFPS::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_Text", m_Text)("BG", BG)("f_UpdateInterval", f_UpdateInterval);
}

void ShowFPS::FirstFrame() {
  rate_.Restart();
  BG->SetActive(AppConst::Get().IsBlDebug);
}

void ShowFPS::FrameTick() {
  if (const auto fps = rate_.Count(f_UpdateInterval)) m_Text->SetText(engine::Format("FPS:{0:#0.0}", *fps));
}

}  // namespace game
