#include "shops/offers/weapon_trail_ui_mgr.h"

#include <utility>

#include "data/save/game_data_manager.h"
#include "data/save/login_body.h"
#include "data/save/rz_time_date_mgr.h"
#include "foundation/threading/timer_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "shell/main.h"
#include "shell/player_data.h"

namespace game {

namespace {
constexpr int kTrialSeconds = 1800;
constexpr int kRunsBeforeOffer = 6;
constexpr int kMostTrials = 3;
}  // namespace

void WeaponTrailUIMgr::Init() {
  const auto& stored = Record().trailInfo;
  if (!stored || !stored->IsTrail) return;
  Dotimer();
  StartTime();
}

TrailInfo& WeaponTrailUIMgr::Info() const {
  auto& info = Record().trailInfo;
  return info ? *info : info.emplace();
}

int WeaponTrailUIMgr::SecondsTried() const { return RZTimeDateMgr::GetNowTimeSpan(true) - Info().trailTime; }

bool WeaponTrailUIMgr::JudgeTrail() const {
  return Record().enterEndlessCount >= kRunsBeforeOffer && !Main::Instance().viVivorGuideMgr->mGuideIng &&
         Info().canTrail;
}

void WeaponTrailUIMgr::BeginTrail() {
  TrailInfo& trial = Info();
  ++trial.trailCount;
  trial.trailTime = RZTimeDateMgr::GetNowTimeSpan(true);
  trial.IsTrail = true;
  trial.canTrail = false;
  GameDataManager::SaveAll();
  StartTime();
}

void WeaponTrailUIMgr::StartTime() {
  if (SecondsTried() >= kTrialSeconds) return;
  TimerManager::Instance().Remove(timeId);
  timeId = TimerManager::Instance().DoTimer(1, {this, &WeaponTrailUIMgr::Dotimer}, 0);
}

void WeaponTrailUIMgr::Dotimer(float) {
  if (SecondsTried() <= kTrialSeconds) return;
  TimerManager::Instance().Remove(std::exchange(timeId, 0));
  Info().IsTrail = false;
  if (Info().trailCount >= kMostTrials) Info().canTrail = false;
  GameDataManager::SaveAll();
}

}  // namespace game
