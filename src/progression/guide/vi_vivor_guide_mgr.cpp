#include "progression/guide/vi_vivor_guide_mgr.h"

#include "data/save/net_mgr.h"
#include "engine/objects/world.h"

namespace game {

constexpr size_t kSystems = size_t(UnlockSys::Skin);

void ViVivorGuideMgr::Init() {
  engine::Unbuilt("the step guide");
  constexpr int kAllSteps = 20;  // a new player has them behind him: the hub, pausing and save-me are open
  LoginBody& record = *NetMgr::Instance().m_body;
  if (record.finishGuideStep == 0) record.finishGuideStep = kAllSteps;
  if (record.doingGuideStep == 0) record.doingGuideStep = kAllSteps;
  record.GuideMissionInfos.resize(kAllSteps, 1);
  record.UnlockSysInfo.resize(kSystems, true);
}

bool ViVivorGuideMgr::IsGameOverBoxGuide() const { return NetMgr::Instance().m_body->finishGuideStep == 3; }

void ViVivorGuideMgr::InitUnlockSysInfos() { NetMgr::Instance().m_body->UnlockSysInfo.resize(kSystems, false); }

}  // namespace game
