#include "progression/guide/vi_vivor_openfun_mgr.h"

#include "data/config/mission_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/net_mgr.h"
#include "popups/alert_state.h"
#include "progression/levels/game_level_manager.h"
#include "shell/main.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

namespace {

enum Condition { kAtGameLevel = 1, kAfterRuns, kAtPlayerLevel };

const GameLevelInfo* NextLevel() { return Main::Instance().gameLevelManager->GetCurGameLevelData(); }
bool IsAnnounced(const OpenFunInfo& entry) { return entry.State == OpenFunInfoType::Done; }

bool IsDue(const FunOpenData& row) {
  switch (row.Condition) {
    case kAtGameLevel:
      return NextLevel() && NextLevel()->Id == row.Level;
    case kAfterRuns:
      return Record().enterEndlessCount >= row.RunTimes;
    case kAtPlayerLevel:
      return Main::Instance().rzItemMgr->GetCurrency(ItemType::Level) == row.Level;
    default:
      return false;
  }
}

}  // namespace

void ViVivorOpenfunMgr::Init() {
  if (!Record().openFunInfo.empty()) return;
  for (const FunOpenData& row : FunOpenDataMgr::List()) Record().openFunInfo.push_back({row.Id});
  NetMgr::Instance().SaveToServer(UpdateType::OpenFunInfo);
}

bool ViVivorOpenfunMgr::CheckOpen(const FunOpenData& row, const GameLevelInfo* level, int endlessRuns) {
  if (row.Condition == kAtGameLevel) return !level || level->Id >= row.Level;
  return row.Condition == kAfterRuns && endlessRuns >= row.RunTimes;
}

bool* ViVivorOpenfunMgr::FlagOf(OpenFunType feature) {
  switch (feature) {
    case OpenFunType::Task:
      return &mTask;
    case OpenFunType::Fashion:
      return &mFashion;
    case OpenFunType::VorodMall:
      return &mVorodMall;
    case OpenFunType::Skate:
      return &mSkate;
    default:
      return nullptr;
  }
}

bool ViVivorOpenfunMgr::UpdateFlag(const FunOpenData& row) {
  const bool isOpen = CheckOpen(row, NextLevel(), Record().enterEndlessCount);
  if (bool* flag = FlagOf(row.Function)) *flag = isOpen;
  return isOpen;
}

bool ViVivorOpenfunMgr::MayEnter(OpenFunType feature) {
  if (const bool* flag = FlagOf(feature); flag && *flag) return true;
  for (const FunOpenData& row : FunOpenDataMgr::List()) {
    if (row.Function != feature) continue;
    CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, row.desc, 0);
    return false;
  }
  return true;
}

bool ViVivorOpenfunMgr::IsOpenFun(OpenFunType feature) const {
  return std::ranges::any_of(Record().openFunInfo, [feature](const OpenFunInfo& entry) {
    const FunOpenData* row = FunOpenDataMgr::Find(entry.Id);
    return row && row->Function == feature && IsAnnounced(entry);
  });
}

bool ViVivorOpenfunMgr::IsFinish() const { return std::ranges::all_of(Record().openFunInfo, IsAnnounced); }

void ViVivorOpenfunMgr::OpenPanel(engine::Delegate<void()> afterwards) {
  mOpenPanelAction = std::move(afterwards);
  if (!showFunOpen) OpenFun();
}

void ViVivorOpenfunMgr::FireAction() {
  showFunOpen = false;
  OpenFun();
}

void ViVivorOpenfunMgr::OpenFun() {
  for (OpenFunInfo& entry : Record().openFunInfo) {
    const FunOpenData* row = FunOpenDataMgr::Find(entry.Id);
    if (!row || IsAnnounced(entry) || !IsDue(*row)) continue;
    entry.State = OpenFunInfoType::Done;
    NetMgr::Instance().SaveToServer(UpdateType::OpenFunInfo);
    showFunOpen = true;
    return Main::Instance().gameStateManager->StateOf<AlertState>().ShowFunOpen(row->Id);
  }
  if (const auto afterwards = std::exchange(mOpenPanelAction, {})) afterwards();
}

}  // namespace game
