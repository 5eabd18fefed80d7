#pragma once
#include "engine/objects/component.h"

namespace engine {
class Camera;
}

namespace game {

// Shows how often each pixel of the run is drawn: the brighter, the more often. For the debug page.
class CameraOverdrawMonitor : public engine::Component {
 public:
  void OnAwake(engine::Camera& camera);
  void SetEnabled(bool on);

 private:
  engine::Ref<engine::Camera> CameraReference;
};

}  // namespace game
