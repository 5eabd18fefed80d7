#include "progression/guide/vi_vivor_guide_mgr.h"

#include "data/config/mission_tables.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/bl_log.h"
#include "foundation/threading/timer_manager.h"
#include "home/builder/builder_manager.h"
#include "home/hub/home_state.h"
#include "home/hub/home_ui_controller.h"
#include "progression/guide/guide_ui_controller.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/rewards/boxes_manager.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

namespace {

constexpr const char* kTag = "ViVivorGuideMgr";
constexpr size_t kSystems = size_t(UnlockSys::Skin);
constexpr int kByScreen = 2, kByEvent = 4;  // a step's Trigger
constexpr float kFirstLook = 1.5f;          // seconds for which the hub is bright before its first step

// An empty row for step 0, which comes before the first.
const MainGuideData& Row(int step) {
  static const MainGuideData none;
  const MainGuideData* row = MainGuideDataMgr::Find(step);
  return row ? *row : none;
}

ChapterMissionType StateOfMission(const MainGuideData& row) {
  return Main::Instance().mainMissionManager->CheckMissionState(row.MissionFinishId);
}

bool IsNext(int step) { return step == Record().finishGuideStep + 1 || step == Record().doingGuideStep + 1; }

bool IsDueOnScreen(const MainGuideData& row) {
  const bool standsIn = row.SkipStep != 0 && Row(row.SkipStep).runTimes == 0 && IsNext(row.SkipStep);
  const auto& recorded = Record().GuideMissionInfos;
  const size_t place = size_t(row.Id - 1);
  const bool isRecorded = row.FinishMission != 0 && place < recorded.size() && recorded[place] == row.FinishMission;
  return (IsNext(row.Id) || standsIn) && !isRecorded;
}

bool IsDueOnEvent(const MainGuideData& row) {
  const LoginBody& record = Record();
  const bool isAllowed = IsNext(row.Id) || Row(record.doingGuideStep).MissionTrigger == row.Id ||
                         Row(row.SkipStep).MissionTrigger == row.Id ||
                         (row.CanTriggerStep != 0 && record.finishGuideStep >= row.CanTriggerStep);
  const int runs = row.runTimesType == 0 ? record.nomalEndlessCount : record.guideEndlessCount;
  return isAllowed && runs >= row.runTimes &&
         (row.MissionFinishId == 0 || StateOfMission(row) == ChapterMissionType::Finish);
}

// The hub's steps point at its buttons. Those can't be tapped below another screen, on the way into a run, or while the
// hub waits for the swipe to the second world.
bool HubTakesTaps() {
  const Main& root = Main::Instance();
  const HomeState& hub = root.gameStateManager->StateOf<HomeState>();
  return root.gameStateManager->CurrentState == &hub && hub.uiController->Node().Active() &&
         !root.builderManager->isFirstWorldUnlock;
}

// The log service numbers the confirm button's branches in its own way.
int TutorialNumber(int branch, const std::string& objectName, bool isReplay) {
  if (objectName != "ZIZGuideConfirmButton") return branch;
  const bool isRenumbered = isReplay ? branch == 7 || branch == 11 : branch == 3 || branch == 9 || branch == 13;
  return isRenumbered ? branch - 1 : isReplay ? 2 : branch;
}

void ReportCompleted(int branch, const std::string& objectName, bool isReplay) {
  const BranchGuideData* row = BranchGuideDataMgr::Find(branch);
  if (!row) return;
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  sdk.ReportAliCloudEvent(row->Force == 1 ? AliCloudEvent::guide_force_complete : AliCloudEvent::guide_free_complete,
                          AliCloudLogMissionCompleteInfo(branch));
  sdk.ReportAliCloudEvent2(AliCloudEvent2::tutorials_complete,
                           AliCloudLogTutorialCompleteInfo(TutorialNumber(branch, objectName, isReplay)));
}

// A wrong table must not end the game.
void Guarded(const char* name, auto work) {
  try {
    work();
  } catch (const std::exception& error) {
    BlLog::ErrorT(kTag, "{0} catch exception :{1},StackTrace:", name, error.what());
  }
}

}  // namespace

void ViVivorGuideMgr::Init() {
  LoginBody& record = Record();
  const auto rows = MainGuideDataMgr::List();
  if (record.finishGuideStep == GuideStep::None) {
    record.guideInfo.clear();
    record.GuideMissionInfos.clear();
  }
  for (size_t i = record.guideInfo.size(); i < rows.size(); ++i) record.guideInfo.push_back({.Id = rows[i].Id});
  record.GuideMissionInfos.resize(record.guideInfo.size());
  InitUnlockSysInfos();
  record.GuidefinishMissionType.clear();
  for (const MainGuideData& row : rows) record.GuidefinishMissionType.push_back(int(row.MissionType));
  if (record.finishGuideStep >= GuideStep::Farewell) {
    for (size_t i = 0; i < rows.size(); ++i) {
      record.guideInfo[i] = {rows[i].Id, GuideInfoType::Done, std::max(int(rows[i].Branch.size()) - 1, 0)};
      if (record.GuideMissionInfos[i] == 0) record.GuideMissionInfos[i] = rows[i].FinishMission;
    }
  }
  if (!record.guideInfo.empty()) mGuideInfo = &record.guideInfo.front();  // the comic reports to it without a scan
  CanOpenGameoverBox =
      record.finishGuideStep == GuideStep::FirstRaccoon || record.finishGuideStep == GuideStep::WayToBoxes;
}

void ViVivorGuideMgr::InitUnlockSysInfos() { Record().UnlockSysInfo.resize(kSystems, IsTutorialDone()); }

// By the step's number, for the steps that were skipped never become Done.
bool ViVivorGuideMgr::IsTutorialDone() const { return Record().finishGuideStep >= GuideStep::Farewell; }

bool ViVivorGuideMgr::IsGameOverBoxGuide() const { return Record().finishGuideStep == GuideStep::FirstRaccoon; }

bool ViVivorGuideMgr::AreBoxesOpen() const {
  constexpr size_t kPlace = GuideStep::FirstRun - 1;
  const auto& recorded = Record().GuideMissionInfos;
  return Record().finishGuideStep >= GuideStep::FirstRun && recorded.size() > kPlace && recorded[kPlace] != 0;
}

// --- how steps start ---

void ViVivorGuideMgr::OpenPanel() {
  if (mGuideInfo) Guarded("OpenPanelCallback", [this] { Scan(kByScreen); });
}

void ViVivorGuideMgr::TriggerGuide() {
  if (!mGuideInfo) return;
  const auto scan = [this] { Guarded("TriggerGuideCallback", [this] { Scan(kByEvent); }); };
  const MainGuideData& current = Row(Record().doingGuideStep);
  if (current.MissionFinishId == 0 || StateOfMission(current) == ChapterMissionType::Finish) return scan();
  if (StateOfMission(current) == ChapterMissionType::Reward) SkipPast(current);
  for (const MainGuideData& row : MainGuideDataMgr::List()) {
    if (row.MissionFinishId == 0 || row.CanTriggerStep > Record().doingGuideStep) continue;
    if (StateOfMission(row) == ChapterMissionType::Reward) SkipPast(row);
    if (StateOfMission(row) == ChapterMissionType::Finish) scan();
  }
}

// Its mission has been claimed already, so the steps that lead to the claim are left out.
void ViVivorGuideMgr::SkipPast(const MainGuideData& row) {
  Record().doingGuideStep = row.SkipStep;
  SetGuideMissionInfos(row.SkipStep, Row(row.SkipStep).FinishMission);
  SaveInfo();
}

void ViVivorGuideMgr::Scan(int trigger) {
  const ShowUIType screen = Main::Instance().ShowUItype;
  if (mGuideIng || branchIsOpen_ || (screen == ShowUIType::main && !HubTakesTaps())) return;
  for (GuideInfo& info : Record().guideInfo) {
    const MainGuideData& row = Row(info.Id);
    if (row.Trigger != trigger || std::ranges::count(row.OpenPanel, int(screen)) == 0) continue;
    if (Record().finishGuideStep >= row.EndBranch) continue;
    if (!(trigger == kByScreen ? IsDueOnScreen(row) : IsDueOnEvent(row)) || !Start(info, row)) continue;
    if (branchIsOpen_ && trigger == kByScreen) isNoDelay = row.OpenPanel.front() != int(screen);
    return;
  }
}

// False for a step that has nothing left to show.
bool ViVivorGuideMgr::Start(GuideInfo& info, const MainGuideData& row) {
  mGuideInfo = &info;
  mStep = size_t(info.curStep);
  mNeedStep = 0;
  mNeedStepState = info.curStep > 0;
  if (info.curStep >= row.EndBranch) {
    CloseStep();
    SaveInfo();
    return false;
  }
  Record().doingGuideStep = row.Id;
  const bool isFirstLook = row.Id == GuideStep::FirstRun && !mNeedStepState;
  PlayBranch((mNeedStepState ? row.NeedReplay : row.Branch).at(0), isFirstLook ? kFirstLook : 0);
  return true;
}

// --- branches ---

void ViVivorGuideMgr::PlayBranch(int branch, float delay) {
  if (std::exchange(playStep, branch) == branch) return;
  branchIsOpen_ = true;
  TimerManager::Instance().DoTimer(delay, {this, &ViVivorGuideMgr::ShowScheduledBranch}, 1);
  Main::Instance().guideUIController->Announce(branch, delay > 0);
  if (delay > 0) mGuideIng = true;  // neither taps nor keys get through
}

void ViVivorGuideMgr::ShowScheduledBranch(float) {
  Main& root = Main::Instance();
  const BranchGuideData* row = BranchGuideDataMgr::Find(playStep);
  if (!row) return CancelBranch();
  if (row->Type != BranchType::EnterComic) return root.guideUIController->PlayBranch(row->Id);
  root.gameStateManager->RZChangeState(&root.gameStateManager->StateOf(GameStates::EnterComicState));
}

void ViVivorGuideMgr::CancelBranch() {
  if (!branchIsOpen_ && !mGuideIng) return;
  branchIsOpen_ = mGuideIng = isNoDelay = false;
  playStep = 0;
  Record().doingGuideStep = Record().finishGuideStep;
  TimerManager::Instance().Remove({this, &ViVivorGuideMgr::ShowScheduledBranch});
  Main::Instance().guideUIController->ClickClose();
}

void ViVivorGuideMgr::UpdateNextStep(int branch, const std::string& objectName) {
  branchIsOpen_ = false;
  Guarded("UpdateNextStep", [&] {
    const MainGuideData& row = Row(mGuideInfo->Id);
    if (!mNeedStepState && mStep >= row.Branch.size()) return;
    const int expected = mNeedStepState ? row.NeedReplay.at(mNeedStep) : row.Branch[mStep];
    ReportCompleted(expected, objectName, mNeedStepState);
    if (branch != expected) return CloseStep();
    mNeedStepState ? AdvanceReplay(row) : Advance(row);
  });
}

void ViVivorGuideMgr::AdvanceReplay(const MainGuideData& row) {
  if (++mNeedStep < row.NeedReplay.size()) return PlayBranch(row.NeedReplay[mNeedStep]);
  mNeedStepState = mGuideIng = false;
  // Also when the step is Done: it only starts again when the deed that its last button stands for didn't come about.
  PlayBranch(row.Branch.at(mStep));
}

void ViVivorGuideMgr::Advance(const MainGuideData& row) {
  if (++mStep < row.Branch.size()) {
    mGuideInfo->curStep = int(mStep);
    PlayBranch(row.Branch[mStep]);
  } else {
    CloseStep();
    if (row.MissionType == GuideMissionType::None || row.MissionType == GuideMissionType::BtnClick)
      SetGuideMissionInfos(row.Id, row.FinishMission);
  }
  SaveInfo();
}

// --- how steps end ---

void ViVivorGuideMgr::CloseStep() {
  mGuideInfo->State = GuideInfoType::Done;
  mGuideIng = false;
}

bool ViVivorGuideMgr::CheckMissionFinish(GuideMissionType type) {
  const MainGuideData& row = Row(Record().doingGuideStep);
  if (row.Id == 0 || row.MissionType != type) return false;
  const bool isNew = Record().finishGuideStep < row.Id;
  SetGuideMissionInfos(row.Id, row.FinishMission);
  return isNew;
}

void ViVivorGuideMgr::PassOver(GuideMissionType type) {
  const MainGuideData& next = Row(Record().finishGuideStep + 1);
  if (next.Id != 0 && next.MissionType == type) SetGuideMissionInfos(next.Id, next.FinishMission);
}

void ViVivorGuideMgr::SetGuideMissionInfos(int step, int value) {
  Record().finishGuideStep = step;
  auto& recorded = Record().GuideMissionInfos;
  std::replace(recorded.begin(), recorded.begin() + std::clamp(step, 0, int(recorded.size())), 0, value);
}

void ViVivorGuideMgr::CheckEndlessCount(int missionId) {
  if (missionId != 0 && Row(Record().finishGuideStep).MissionFinishId == missionId) Record().guideEndlessCount = 0;
}

void ViVivorGuideMgr::SaveInfo() { GameDataManager::SaveAll(); }

void ViVivorGuideMgr::SavefirstEnter(int value) { NetMgr::Instance().SaveToServer(UpdateType::firstEnter, value); }

void ViVivorGuideMgr::MarkFinished(LoginBody& record) {
  record.finishGuideStep = record.doingGuideStep = GuideStep::Farewell;
  record.isPassBaseRunnerTutorial = record.isFirstBuySkin = 1;
  record.isFirstUpgradeAttractions = std::max(record.isFirstUpgradeAttractions, 1);
  record.enterEndlessCount = std::max(record.enterEndlessCount, 1);  // else the hub has the next run teach him again
  record.isFirstEnd = record.isLastTutorialStep = true;
  record.UnlockSysInfo.assign(kSystems, true);
  BoxesManager::ForgetFirstBox();
}

void ViVivorGuideMgr::FinishAllToturial() {
  Main& root = Main::Instance();
  CancelBranch();
  MarkFinished(Record());
  Record().isFirstSpecalEvent = std::max(Record().isFirstSpecalEvent, 1);
  Record().isFirstOpenBox = true;
  Init();
  root.boxesManager->Init();
  SaveInfo();
  root.ShowUItype = ShowUIType::main;
  root.gameStateManager->ChangeState(GameStates::Home, engine::Value::Of(HomeStateData()));
  if (const auto& hub = root.gameStateManager->StateOf<HomeState>().homeUIController) hub->RefreshBtns();
}

}  // namespace game
