#pragma once
#include "engine/objects/scene_object.h"

namespace game {

ENUM(HomeCameraMode, Home, CharacterSelection)

// On the hub's camera. The run's camera takes over from it at Go.
class HomeCameraController : public engine::Component {
 public:
  bool CameraEnabled() const { return Node().ActiveSelf(); }
  void SetCameraEnabled(bool enabled) { Node().SetActive(enabled); }  // with its listener

  // For sequences that move the camera to another screen.
  void SetCameraModeHome() { CameraMode = HomeCameraMode::Home; }
  void SetCameraModeCharacterSelection() { CameraMode = HomeCameraMode::CharacterSelection; }
  void OnToBuilderFinish();

  HomeCameraMode CameraMode = HomeCameraMode::Home;
};

}  // namespace game
