#include "shell/states/scene_controller.h"

#include "engine/drawing/camera.h"

namespace game {

CLASS(SceneController);

void SceneController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f.Optional("StateCamera", StateCamera);
}

}  // namespace game
