#pragma once
#include "data/enums.h"
#include "engine/objects/world.h"

namespace game {

// What the guide presents on the hub. Its flag in the record's UnlockSysInfo is the one before its number.
ENUM(UnlockSys, MainMission = 1, Map, SpecialEvent, Skin)

// Leads a new player step by step.
class ViVivorGuideMgr : public engine::Object {
 public:
  void Init();
  void FinishAllToturial() { engine::Unbuilt("skipping the guide"); }
  void InitUnlockSysInfos();  // none of the hub's buttons has been presented
  bool IsTutorialDone() const { return true; }
  void CheckMissionFinish(GuideMissionType) {}  // the step that waits for it is done
  void CheckEndlessCount(int /*missionId*/) {}  // that main mission is finished
  void TriggerGuide() {}                        // the present step may begin
  void OpenPanel() {}  // shows the step of the screen that just opened; before Init there is none

  bool IsGameOverBoxGuide() const;  // the result is to fill one box

  bool CanOpenGameoverBox = false;
  bool mGuideIng = false;  // a step is on the screen and takes every tap
  bool isShowHit = false;  // the counter of raccoons shows itself when the guide closes
};

}  // namespace game
