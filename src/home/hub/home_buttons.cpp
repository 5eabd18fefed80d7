#include "home/hub/home_buttons.h"

#include "data/save/rz_time_date_mgr.h"
#include "engine/clips/clip_animation.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "progression/events/special_events_manager.h"
#include "progression/missions/main_mission_manager.h"

namespace game {

CLASS(HomeGoBtnAnim);
CLASS(CurMainMissionTipAnim).MustBind();
CLASS(HomeUIBtnMainMissionController).MustBind();
CLASS(HomeUIBtnSpecialEventController).MustBind();

namespace {

bool RunsOut(float& seconds) { return (seconds -= engine::Time::Delta()) < 0; }

}  // namespace

// --- Go ---

void HomeGoBtnAnim::StartUp() { anim = Get<engine::ClipAnimation>(); }

void HomeGoBtnAnim::FrameTick() {
  if (!isStop || !anim->Enabled() || !RunsOut(stopTime)) return;
  isStop = false;
  stopTime = kPause;
  anim->Play();
}

void HomeGoBtnAnim::SetAnimPlay(bool play) {
  nextStop = play && anim->Enabled();
  if (!play) return;
  anim->SetEnabled(true);
  anim->Play();
  isStop = true;
}

void HomeGoBtnAnim::SetAnimHide() {
  anim->Stop();
  Node().SetLocalScale(engine::Vec3(1));  // a stopped clip would leave it as large as it happens to be
  isStop = true;
  if (std::exchange(nextStop, false)) anim->SetEnabled(false);
}

// --- the tip ---

void CurMainMissionTipAnim::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("anim", anim);
}

void CurMainMissionTipAnim::PlayGuideAnim(HomeGoBtnAnim& goButton) {
  homeGoBtnAnim = goButton;
  isStop = false;
  if (!isDoingMainMission) return goButton.SetAnimPlay(true);
  Node().SetLocalScale(engine::Vec3(1));
  anim->Play();
  isPlay = true;
  playTime = anim->States().front()->Length();
  goButton.SetAnimHide();
}

void CurMainMissionTipAnim::FrameTick() {
  if (isPlay && RunsOut(playTime)) HideTips();
  if (isStop && RunsOut(stopTime)) PlayGuideAnim(*homeGoBtnAnim);
}

void CurMainMissionTipAnim::HideTips() {
  Node().SetLocalScale(engine::Vec3(0));
  anim->Stop();
  isPlay = false;
  isStop = true;
  stopTime = 3;
  homeGoBtnAnim->SetAnimPlay(true);
}

// --- missions ---

void HomeUIBtnMainMissionController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("SERedPos", SERedPos)("missionCount", missionCount);
}

void HomeUIBtnMainMissionController::Init(MainMissionManager& missions) { missions_ = missions; }

void HomeUIBtnMainMissionController::LateTick() {
  if (!missions_) return;
  const int finishCount = missions_->IsHaveReward();
  SERedPos->SetActive(finishCount > 0);
  missionCount->SetText(std::to_string(finishCount));
}

// --- the event ---

void HomeUIBtnSpecialEventController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("SERedPos", SERedPos)("TimeObj", TimeObj)("TimeText", TimeText);
}

void HomeUIBtnSpecialEventController::Init(SpecialEventsManager& events) {
  events_ = events;
  SetHasTask(events.IsHaveCanFinishTask());
}

void HomeUIBtnSpecialEventController::SetHasTask(bool hasTask) {
  isHaveCanFinishTask = hasTask;
  SERedPos->SetActive(hasTask);
  TimeObj->SetActive(!hasTask && events_->GetMinRefreshTimeGoalState());
}

void HomeUIBtnSpecialEventController::LateTick() {
  const auto* next = events_ && !isHaveCanFinishTask ? events_->GetMinRefreshTimeGoalState() : nullptr;
  if (!next) return;
  const double left = (next->GetRefreshTime() - engine::DateTime::Now()).TotalSeconds();
  if (left <= 0)
    SetHasTask(true);
  else if (std::exchange(shownSeconds_, int64_t(left)) != int64_t(left))
    TimeText->SetText(RZTimeDateMgr::Sec_to_hms(shownSeconds_));
}

}  // namespace game
