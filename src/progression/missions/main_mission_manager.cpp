#include "progression/missions/main_mission_manager.h"

namespace game {

CLASS(MainMissionManager);

}  // namespace game
