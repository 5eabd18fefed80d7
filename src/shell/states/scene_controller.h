#pragma once
#include "engine/objects/component.h"

namespace engine {
class Camera;
}

namespace game {

class FCGameStateManager;

// Base of a game state's scene: what lies behind its screen. It lives as long as the state is loaded.
class SceneController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;

  virtual float StateCameraDepth() const { return 1; }  // how far before the camera the interface hangs
  virtual void OnAwake() {}                             // once, with scene and screen made
  virtual void OnUpdate() {}                            // each frame while the state can be seen
  virtual void OnLateUpdate() {}

  engine::Ref<FCGameStateManager> gameStateManager;  // from OnAwake on
  engine::Ref<engine::Camera> StateCamera;           // sees the interface, too; the interface's own one without it
};

}  // namespace game
