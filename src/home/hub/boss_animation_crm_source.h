#pragma once

namespace engine {
class SceneObject;
}

namespace game {

// A scene that the boss can visit says where he flies.
struct IBossAnimationCRMSource {
  virtual ~IBossAnimationCRMSource() = default;
  virtual engine::SceneObject* GetFarAnimationCRM(int farIndex) = 0;  // for that fly-by in the distance; or null
  virtual engine::SceneObject* GetRoot() = 0;                         // for when he comes close
};

}  // namespace game
