#include "progression/tutorial/runner_tutorials_controller.h"

#include "data/save/net_mgr.h"
#include "engine/objects/world.h"

namespace game {

void RunnerTutorialsController::TryToStartTutorial() {
  engine::Unbuilt("tutorials within a run");
  NetMgr::Instance().SaveToServer(UpdateType::isPassBaseRunnerTutorial, 1);  // its level block is enough
}

}  // namespace game
