#include "runner/effects/camera_overdraw_monitor.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/shader.h"

namespace game {

CLASS(CameraOverdrawMonitor);

void CameraOverdrawMonitor::OnAwake(engine::Camera& camera) { CameraReference = camera; }

void CameraOverdrawMonitor::SetEnabled(bool on) {
  CameraReference->background = engine::kBlack;  // until the next world sets its own
  CameraReference->SetReplacement(on ? &engine::Shader::Find("overdraw") : nullptr);
}

}  // namespace game
