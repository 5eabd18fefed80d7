#pragma once
#include "engine/objects/world.h"

namespace engine {
class Image;
class Text;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

class RunnerController;

// The current mission at the foot of the run's display. When it reaches its target it is settled on the spot, and the
// next one is announced and counts from 0; where none follows, a banner shows. All of it waits while a boss is there.
class RunnerMainMissionUIController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void LateTick() override;

  void Init(RunnerController& run);
  void PlayMissionIn();  // the run begins

 private:
  bool IsBossShown() const;
  void ShowMission();
  void UpdateCount();
  void UpdateOpenMission();
  void UpdateBanner();
  void UpdateTip();
  void HidePanel();
  void SlideIn();
  void ShowTick();                            // of a finished mission, in place of the panel
  void Celebrate();                           // with the tick, and the banner after it
  bool CheckMissionFinishAndSetNewMission();  // true when the mission stays current
  void RefreshNewMissionUIifNeed();

  engine::Ref<engine::SceneObject> MissionProgress, MissionFinish, missionFinFx, NextMissionTips;
  engine::Ref<engine::Text> MissionDesc, AmountText, NextMissionTipsText;
  engine::Ref<engine::Image> MissionIcon, FillAmount;
  engine::Ref<sequencing::PloverSequence> missionProRs;  // slides the panel in

  engine::Ref<RunnerController> run_;
  int missionId_ = 0;    // the shown mission
  int shownCount_ = -1;  // so that the text is written only when it changes
  bool IsFinish = false;
  bool IsBossFinish = false;       // the banner waits for the boss to leave
  bool IsNextMissionTips = false;  // the announcement is still to come
  double time = 0;                 // unscaled seconds at which the banner is due; 0 for none
  double tipsTime = 0;             // at which the announcement ends
};

}  // namespace game
