/*
 * Keeps one entry per visited screen and charges it with the time between two switches. SwitchUi
 * closes the old screen's account before it opens the new one's.
 */
#include "publisher/sdk_ui_visit_manager.h"

#include <algorithm>

#include "data/save/rz_time_date_mgr.h"

namespace game {

SdkUiVisitInfo* SdkUiVisitManager::GetReportLogUiInfo(SdkUiVisitType type) {
  auto found = std::find_if(m_UiLogList.begin(), m_UiLogList.end(), [&](auto& ui) { return ui.sys_id == int(type); });
  return found == m_UiLogList.end() ? nullptr : &*found;
}

void SdkUiVisitManager::SwitchUi(SdkUiVisitType type) {
  UpdateCurrentUiTime();
  m_CurrentUi = type;
  m_LastSwitchUiTime = RZTimeDateMgr::GetNowTimeSpan(true);
  if (type == SdkUiVisitType::None) return;
  SdkUiVisitInfo* visited = GetReportLogUiInfo(type);
  // A new entry starts with 0 visits, so the increment below makes it 1.
  if (!visited) visited = &m_UiLogList.emplace_back(CreateSystemLogInfo(type));
  ++visited->num;
}

void SdkUiVisitManager::UpdateCurrentUiTime() {
  // The start time stays as it is: Reset should come before the next switch or update, or the same
  // seconds are added twice.
  if (SdkUiVisitInfo* visited = GetReportLogUiInfo(m_CurrentUi))
    visited->cost_time += RZTimeDateMgr::GetNowTimeSpan(true) - m_LastSwitchUiTime;
}

void SdkUiVisitManager::Reset() {
  m_UiLogList.clear();
  SwitchUi(m_CurrentUi);
}

int SdkUiVisitManager::GetReportLogUiVisitTotal() const {
  int total = 0;
  for (const SdkUiVisitInfo& ui : m_UiLogList) total += ui.num;
  return total;
}

}  // namespace game
