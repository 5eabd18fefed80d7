#include "runner/track/buff_ui_controller.h"

namespace game {

CLASS(BuffUIController);

}  // namespace game
