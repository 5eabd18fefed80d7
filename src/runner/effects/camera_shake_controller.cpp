#include "runner/effects/camera_shake_controller.h"

namespace game {

CLASS(CameraShakeController);

}  // namespace game
