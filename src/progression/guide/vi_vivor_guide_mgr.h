#pragma once
#include "data/enums.h"
#include "engine/objects/object.h"

namespace game {

struct GuideInfo;
struct LoginBody;
struct MainGuideData;

// What the guide presents on the hub. Its flag in the record's UnlockSysInfo is the one before its number.
ENUM(UnlockSys, MainMission = 1, Map, SpecialEvent, Skin)

// Leads a new player through the steps of the table MainGuideData. A step starts when its screen opens or when the game
// asks for it, and shows its branches one after the other on the GuideUIController. The record's finishGuideStep says
// how far he is, and many screens show their buttons by it; doingGuideStep is the step that is being played.
//
// A step that is interrupted, by another screen or by the end of the app, starts again on its screen: with the branches
// of its NeedReplay, then where it stopped.
class ViVivorGuideMgr : public engine::Object {
 public:
  void Init();
  void InitUnlockSysInfos();  // a hub's button without a flag has been presented only if the guide is over

  void OpenPanel();     // starts the step that waits for the screen that is shown; before Init there is none
  void TriggerGuide();  // starts the step that waits for what has just happened
  void UpdateNextStep(int branch, const std::string& objectName);  // the player has done what the branch asks
  // Finishes the step that waits for that deed; the caller saves. False when none does, or when it is finished already.
  bool CheckMissionFinish(GuideMissionType type);
  // The next step waits for a deed that is done already, or can't be done any more; the caller saves.
  void PassOver(GuideMissionType type);
  void CheckEndlessCount(int missionId);
  static void SavefirstEnter(int value);
  void CancelBranch();  // whatever is scheduled, waits or is shown

  bool IsTutorialDone() const;
  bool IsGameOverBoxGuide() const;  // the result is to fill one box
  bool AreBoxesOpen() const;        // the hub has its button to them

  void FinishAllToturial();                     // and goes to the hub
  static void MarkFinished(LoginBody& record);  // the next Init fills in the lists

  bool CanOpenGameoverBox = false;
  bool mGuideIng = false;  // a forced branch is shown or near, or its step goes on
  bool isNoDelay = false;  // the next branch is shown without its delay
  bool isShowHit = false;  // the counter of raccoons shows itself when the guide closes

 private:
  void Scan(int trigger);
  bool Start(GuideInfo& info, const MainGuideData& row);
  void SkipPast(const MainGuideData& row);
  void SetGuideMissionInfos(int step, int value);
  void Advance(const MainGuideData& row);
  void AdvanceReplay(const MainGuideData& row);
  void CloseStep();
  void PlayBranch(int branch, float delay = 0);
  void ShowScheduledBranch(float);
  static void SaveInfo();

  GuideInfo* mGuideInfo = nullptr;  // of the step that is being played, in the record's list; null before Init
  size_t mStep = 0;                 // in that step's Branch
  size_t mNeedStep = 0;             // in its NeedReplay
  bool mNeedStepState = false;      // it is being replayed
  int playStep = 0;                 // the branch that was scheduled last
  bool branchIsOpen_ = false;       // and hasn't been reported yet
};

}  // namespace game
