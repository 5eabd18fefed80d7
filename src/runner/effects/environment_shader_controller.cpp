#include "runner/effects/environment_shader_controller.h"

namespace game {

CLASS(EnvironmentShaderController);

}  // namespace game
