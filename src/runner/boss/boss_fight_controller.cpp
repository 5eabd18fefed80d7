#include "runner/boss/boss_fight_controller.h"

namespace game {

CLASS(BossFightController);

}  // namespace game
