#pragma once
#include "data/config/mission_tables.h"
#include "engine/world.h"

namespace game {

// The main missions and their progress.
class MainMissionManager : public engine::Component {
 public:
  void Init() { engine::Unbuilt("main missions"); }
  const MainMission* GetMainMissionConfigById(int id) const { return MainMissionMgr::Find(id); }

  int CurMissionId = 1;
};

}  // namespace game
