#pragma once
#include <map>

#include "data/enums.h"
#include "foundation/threading/singleton.h"

namespace game {

// How long the phases of loading took, in seconds, for the analytics records.
class LoadingTimeLog : public Singleton<LoadingTimeLog> {
 public:
  void Begin(LoadingTimeType phase);             // anew when it was known
  bool End(LoadingTimeType phase);               // false when it never began
  int GetCostTime(LoadingTimeType phase) const;  // -1 until it has ended

 private:
  struct LoadingTimeInfo {
    int StartTimeDate = -1, EndTimeDate = -1, CostTime = -1;
  };
  std::map<LoadingTimeType, LoadingTimeInfo> phases_;
};

}  // namespace game
