#include "runner/core/camera/camera_blending_controller.h"

#include <limits>

namespace game {

CameraBlendingController::CameraBlendingController(engine::Curve ease) : BlendingAC(std::move(ease)) {
  ActiveBlendStates.reserve(kMostStates);
  HardReset(0);
}

void CameraBlendingController::AddBlendState(float height, float time) {
  if (ActiveBlendStates.size() == kMostStates) return;
  ActiveBlendStates.push_back({height, time > 0 ? 1 / time : std::numeric_limits<float>::infinity(), 0});
  lastHeight_ = height;
}

void CameraBlendingController::HardReset(float height) {
  ActiveBlendStates.clear();
  AddBlendState(height, 0);
}

float CameraBlendingController::UpdateBlendStep(float deltaTime) {
  float height = ActiveBlendStates[0].Height;
  for (size_t i = 1; i < ActiveBlendStates.size();) {
    BlendState& state = ActiveBlendStates[i];
    const bool atOnce = std::isinf(state.AnimationLength);  // also in a frame without time
    state.Progress = atOnce ? 1 : std::min(state.Progress + deltaTime * state.AnimationLength, 1.0f);
    height += (state.Height - height) * BlendingAC.Evaluate(state.Progress);
    if (state.Progress < 1)
      ++i;
    else
      ActiveBlendStates.erase(ActiveBlendStates.begin() + long(i) - 1);  // it holds its height from now on
  }
  return height;
}

}  // namespace game
