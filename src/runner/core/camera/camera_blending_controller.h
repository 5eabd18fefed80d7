#pragma once
#include <vector>

#include "engine/geometry/curve.h"

namespace game {

// Smooths the height of the run camera. Each new height eases in from wherever the earlier ones have brought it.
class CameraBlendingController {
 public:
  explicit CameraBlendingController(engine::Curve ease);
  void AddBlendState(float height, float time);  // seconds; dropped while ten others run
  void HardReset(float height);
  float UpdateBlendStep(float deltaTime);           // the height of this frame
  float LastHeight() const { return lastHeight_; }  // that was asked for last
  size_t BlendStatesCount() const { return ActiveBlendStates.size(); }

 private:
  struct BlendState {
    float Height;
    float AnimationLength;  // the blend's rate: progress in a second
    float Progress;
  };
  static constexpr size_t kMostStates = 11;
  std::vector<BlendState> ActiveBlendStates;  // the first is the settled height
  engine::Curve BlendingAC;
  float lastHeight_ = 0;
};

}  // namespace game
