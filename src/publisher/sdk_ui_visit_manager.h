#pragma once
#include <string>
#include <vector>

#include "foundation/threading/singleton.h"
#include "publisher/enums.h"

namespace game {

struct SdkUiVisitInfo {  // as it is reported
  int sys_id = 0;
  int num = 0;  // visits
  std::string sys_name;
  int cost_time = 0;  // seconds
  DESCRIBE(sys_id, num, sys_name, cost_time)
};

// Counts which screens the player visits, how often and for how long, since the app last came to the front. The
// publisher gets it whenever the app leaves.
class SdkUiVisitManager : public Singleton<SdkUiVisitManager> {
 public:
  void SwitchUi(SdkUiVisitType type);  // it is shown; None: no screen that counts
  void UpdateCurrentUiTime();          // before the list is reported
  void Reset();                        // the present screen counts anew

  static SdkUiVisitInfo CreateSystemLogInfo(SdkUiVisitType type) { return {int(type), 0, engine::NameOf(type), 0}; }
  SdkUiVisitInfo* GetReportLogUiInfo(SdkUiVisitType type);  // null: it wasn't visited
  SdkUiVisitType GetCurrentUi() const { return m_CurrentUi; }
  const std::vector<SdkUiVisitInfo>& GetUiVisitList() const { return m_UiLogList; }  // in the order of first visits
  int GetReportLogUiVisitTotal() const;

 private:
  int m_LastSwitchUiTime = 0;  // Unix seconds
  SdkUiVisitType m_CurrentUi = SdkUiVisitType::None;
  std::vector<SdkUiVisitInfo> m_UiLogList;
};

}  // namespace game
