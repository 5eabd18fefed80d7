#include "runner/effects/vfx_manager.h"

namespace game {

CLASS(VfxManager);

}  // namespace game
