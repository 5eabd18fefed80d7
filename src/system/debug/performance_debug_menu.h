#pragma once
#include "system/debug/performance_tools.h"

namespace game {

// Base of the pages of the debug panels: plain objects whose marked members become controls.
class DebugMenu : public engine::Object {};

// The switches of the tools that measure speed, and a few of the picture.
class PerformanceDebugMenu : public DebugMenu {
 public:
  bool FlashOnStutter() const { return performanceMonitor && performanceMonitor->FlashOnStutter; }
  void SetFlashOnStutter(bool on);
  bool ShowPerformanceInfo() const { return performanceMonitor && performanceMonitor->Running(); }
  void SetShowPerformanceInfo(bool on);
  bool OverdrawEnable() const { return OverdrawEnabled; }
  void SetOverdrawEnable(bool on);
  bool RenderToTextureEnabled() const;
  void SetRenderToTextureEnabled(bool on);
  bool ShowFpsPing() const { return *FpsController::ShowFpsPing; }
  void SetShowFpsPing(bool on) { *FpsController::ShowFpsPing = on; }

  void SwitchResolution();  // to half the picture's size, and back
  void PrewarmShaders();
  void RunBenchmark();
  void SetPerformanceTestResult(const PerformanceTest::TestResult& result);

  std::string LastPerformanceReport;

 private:
  engine::Ref<PerformanceMonitor> performanceMonitor;  // made when it is first shown
  bool OverdrawEnabled = false;
  bool isHalved_ = false;
};

}  // namespace game
