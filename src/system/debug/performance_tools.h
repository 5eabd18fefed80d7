#pragma once
// What measures how smoothly the game runs. Times are seconds of the machine's own clock, also in a stepped session.
#include <array>

#include "engine/objects/component.h"
#include "engine/objects/per_root.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

enum class GameStates : int;

// Frame times in ten buckets.
class TimingHistogram {
 public:
  struct HistoItem {
    int Count = 0;
    float Duration = 0;
  };

  void AppendTiming(float seconds);
  void Reset() { *this = {}; }
  std::string ToString() const;  // "Frames: 4", then lines such as "12-15: 1 (25.00 %)" for the milliseconds

  std::array<HistoItem, 10> Items;
  float TotalDuration = 0;
  int TotalFrameCount = 0;
};

// Measures the frames of a benchmark, each from the state's step to the end of its drawing.
class PerformanceTest : public engine::Component {
 public:
  struct TestResult {
    TimingHistogram histogram;
    float averageFps = 0;  // 0 when no frame was measured
  };

  void OnEnable() override;
  void OnUpdate();
  TestResult Result() const;

 private:
  engine::Routine Measure();

  TimingHistogram histogram_;
  float TotalDuration = 0;  // of the measured frames, with their waiting
  double FrameStartTime = 0;
};

// Counts frames over an interval.
class FrameRate {
 public:
  void Restart();
  std::optional<float> Count(float interval);  // one more frame; the frames a second when the interval is over

 private:
  double start_ = 0;
  int frames_ = 0;
};

// Shows frame rate, memory and the histogram of the current game state, and can flash when a frame takes too long.
class PerformanceMonitor : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override;
  void FrameTick() override;

  bool FlashOnStutter = false;

 private:
  void Reset();
  void ResetIfStateIsChanged();
  engine::Routine Measure();
  engine::Routine Flash();

  engine::Ref<engine::Text> UIText, HistoText;
  engine::Ref<engine::Image> StutterFlash;
  float UpdateInterval = 1;

  FrameRate rate_;
  float FramesAverage = 0;       // the sum of the rates since the reset
  int FramesAveragePerTick = 0;  // how many those are
  TimingHistogram histogram_;
  double FrameStartTime = 0;
  int HistogramFramesProcessed = 0;
  GameStates LastState{};
  engine::RoutineHandle flash_;
};

// The frame rate as a bare number, while its switch is on.
class FpsController : public engine::Component {
 public:
  static inline engine::PerRoot<bool> ShowFpsPing;

  void Describe(engine::Fields&) override;
  void FrameTick() override;

 private:
  engine::Ref<engine::Text> FpsText;
  engine::Ref<engine::SceneObject> Content;
  float FpsUpdateInterval = 0.5f;
  float Accum = 0;  // seconds since the text was written
  int Frames = 0;
};

// The frame rate with one decimal, shown while the debug switch is on.
class ShowFPS : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void FirstFrame() override;
  void FrameTick() override;

 private:
  engine::Ref<engine::Text> m_Text;
  engine::Ref<engine::SceneObject> BG;  // the text lies on it
  float f_UpdateInterval = 0.5f;
  FrameRate rate_;
};

}  // namespace game
