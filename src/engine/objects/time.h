#pragma once
// The frame's times, the same for everyone during a frame. Scaled time stands still at scale 0.
#include <cstdint>

namespace engine {

struct Time {
  static float Delta();  // scaled seconds since the last frame
  static float UnscaledDelta();
  static float SmoothDelta();  // Delta without single peaks
  static double Seconds();     // scaled, since the start
  static double UnscaledSeconds();
  static float Scale();
  static void SetScale(float scale);
  static int64_t Frame();  // 1 for the first
};

// Whether a time has come. Sums of frame times fall a little short of round numbers.
inline bool Reached(double now, double due) { return now >= due - 1e-7; }

}  // namespace engine
