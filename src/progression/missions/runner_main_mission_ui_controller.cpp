#include "progression/missions/runner_main_mission_ui_controller.h"

#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/time.h"
#include "engine/text/format.h"
#include "foundation/text/localization_manager.h"
#include "progression/missions/main_mission_global_instance.h"
#include "progression/missions/main_mission_manager.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/core/runner_controller.h"
#include "sequencing/plover_sequence.h"
#include "shell/main.h"

namespace game {

CLASS(RunnerMainMissionUIController).MustBind();

namespace {

constexpr double kDelay = 2;  // seconds until the banner, and of the announcement
constexpr engine::Vec3 kHiddenPosition{0, -200, 0};

double Now() { return engine::Time::UnscaledSeconds(); }

}  // namespace

void RunnerMainMissionUIController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("MissionProgress", MissionProgress)("MissionIcon", MissionIcon)("MissionDesc", MissionDesc);
  f("FillAmount", FillAmount)("AmountText", AmountText)("MissionFinish", MissionFinish);
  f("missionProRs", missionProRs)("missionFinFx", missionFinFx);
  f("NextMissionTips", NextMissionTips)("NextMissionTipsText", NextMissionTipsText);
}

void RunnerMainMissionUIController::Init(RunnerController& run) {
  run_ = run;
  MissionFinish->SetActive(false);
  NextMissionTips->SetActive(false);
  ShowMission();
}

bool RunnerMainMissionUIController::IsBossShown() const { return run_->bossFightController->isBossShow(); }

void RunnerMainMissionUIController::ShowMission() {
  IsBossFinish = false;
  time = tipsTime = 0;
  shownCount_ = -1;
  missionId_ = Missions().CurMissionId();
  const MainMission& mission = *Missions().GetMainMissionConfigById(missionId_);
  MissionIcon->SetSprite(RZItemMgr::GetItemIconImageName(mission.icon));
  MissionDesc->SetText(HighlightMissionText(L10n::GetText(mission.detail)));
  UpdateCount();
}

void RunnerMainMissionUIController::UpdateCount() {
  MainMissionManager& missions = *Main::Instance().mainMissionManager;
  const MainMissionInfo* info = missions.mainMissionGoalsState.GetMainMissionById(missionId_);
  if (!info) return;
  const int count = std::min(info->curNum + missions.GetFillAmount(missionId_), info->totalNum);
  IsFinish = count >= info->totalNum;
  if (std::exchange(shownCount_, count) == count) return;
  FillAmount->SetFillAmount(IsFinish ? 1 : float(count) / float(info->totalNum));
  AmountText->SetText(engine::Format("{0}/{1}", count, info->totalNum));
}

void RunnerMainMissionUIController::PlayMissionIn() {
  if (IsFinish)
    Celebrate();
  else
    SlideIn();
}

void RunnerMainMissionUIController::HidePanel() {
  MissionProgress->SetActive(false);
  MissionProgress->SetLocalPosition(kHiddenPosition);
}

void RunnerMainMissionUIController::SlideIn() {
  MissionProgress->SetLocalPosition(kHiddenPosition);
  MissionProgress->SetActive(true);
  missionProRs->Play(true, false);
}

void RunnerMainMissionUIController::ShowTick() {
  HidePanel();
  missionFinFx->SetActive(false);
  missionFinFx->SetActive(true);
}

void RunnerMainMissionUIController::Celebrate() {
  Main::Instance().mainMissionManager->curRunnerIsFinish = true;
  IsBossFinish = IsBossShown();
  if (IsBossFinish) return;
  time = Now() + kDelay;
  ShowTick();
}

void RunnerMainMissionUIController::LateTick() {
  if (!run_) return;
  if (!IsFinish) UpdateOpenMission();
  UpdateTip();
  UpdateBanner();
}

void RunnerMainMissionUIController::UpdateOpenMission() {
  if (IsBossShown())
    HidePanel();
  else if (tipsTime == 0 && !MissionProgress->ActiveSelf())
    SlideIn();
  UpdateCount();
  if (!IsFinish) return;
  // Where another mission follows, its announcement brings the tick.
  if (CheckMissionFinishAndSetNewMission() || Main::Instance().mainMissionManager->IsFirstMissionComplete())
    Celebrate();
}

void RunnerMainMissionUIController::UpdateTip() {
  if (IsNextMissionTips && !IsBossShown()) {
    IsNextMissionTips = false;
    tipsTime = Now() + kDelay;
    ShowTick();
  }
  if (Now() >= tipsTime) tipsTime = 0;
  NextMissionTips->SetActive(tipsTime != 0);
}

void RunnerMainMissionUIController::UpdateBanner() {
  if (time != 0 && Now() >= time) {
    time = 0;
    IsBossFinish = IsBossShown();
    if (!IsBossFinish) MissionFinish->SetActive(true);
  }
  if (IsBossFinish && !IsBossShown() && tipsTime == 0) Celebrate();
}

bool RunnerMainMissionUIController::CheckMissionFinishAndSetNewMission() {
  MainMissionManager& missions = Missions();
  missions.SaveRunnerProgress();
  if (missionId_ == missions.CurMissionId()) return true;
  RefreshNewMissionUIifNeed();
  return false;
}

// After the story's first mission the run goes on without one: the guide leads to its reward first.
void RunnerMainMissionUIController::RefreshNewMissionUIifNeed() {
  if (Main::Instance().mainMissionManager->IsFirstMissionComplete()) return;
  ShowMission();
  IsNextMissionTips = true;
  const MainMissionGlobalInstance& cursors = MainMissionGlobalInstance::Instance();
  NextMissionTipsText->SetText(engine::Format("{0} {1}{2}", L10n::GetText(cursors.CurChapter().nameLink),
                                              L10n::GetText("CurMission"), cursors.CurMissionIndex() + 1));
}

}  // namespace game
