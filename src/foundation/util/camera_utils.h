#pragma once
#include "engine/objects/component.h"

namespace engine {
class Camera;
}

namespace game {

// Scenes and clips are framed for a picture of 9 to 16. A narrower one shows as much from side to side, and more above
// and below. Angles are degrees from the lower to the upper edge.
float AsWideAsAuthored(const engine::Camera& camera, float fieldOfView);

// Gives the camera on its object, or else the main camera, another field of view on displays that are narrower than
// usual.
class AspectUtility : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake();  // called by the hub's scene
  void FrameTick() override;
  void SetCameraFieldOfView();

  float WantedAspectRatio = 0.56f;                // width by height
  float FieldOfViewChangeForNarrowDisplays = 60;  // degrees

 private:
  engine::Ref<engine::Camera> camera_;
  float usualFieldOfView_ = 0;
  engine::Vec2i fittedTo_{0};  // the picture's size
};

// Remembers which layers a menu camera showed before a run.
class CameraFreezer : public engine::Component {
 public:
  void EnterRunner() { savedCullingMask = -1; }
  int savedCullingMask = 0;
};

}  // namespace game
