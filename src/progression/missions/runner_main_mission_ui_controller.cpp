#include "progression/missions/runner_main_mission_ui_controller.h"

namespace game {

CLASS(RunnerMainMissionUIController);

}  // namespace game
