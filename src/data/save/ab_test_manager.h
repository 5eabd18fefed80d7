#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/content/describe.h"
#include "foundation/threading/singleton.h"

namespace game {

struct RZSDKABTestVariablesInfo {
  std::string key, value, type, desc;
  DESCRIBE(key, value, type, desc)
};
struct RZSDKABTestExperimentInfos {
  int experiment_id = 0, is_test = 0, experiment_verion = 0, task_status = 0;
  std::vector<RZSDKABTestVariablesInfo> variables;
  DESCRIBE(experiment_id, is_test, experiment_verion, task_status, variables)
};
struct RZSDKABTestInfo {
  int code = -1;
  std::string message;
  std::vector<RZSDKABTestExperimentInfos> experiment_infos;
  DESCRIBE(code, message, experiment_infos)
};

// Which A/B group the player is in. The SDK says it after each login; the group chooses the folder of the table
// download and travels with the analytics records.
class ABTestManager : public Singleton<ABTestManager> {
 public:
  void InitAb(const std::string& answer);                        // throws when it is no JSON
  const RZSDKABTestExperimentInfos* GetExperimentInfos() const;  // the chosen one, or null
  int GetExperimentId() const;
  int GetExperimentVerion() const;
  const std::string& GetABGroupName();  // "" for none; once found it stays

 private:
  RZSDKABTestInfo ABData;
  bool IsSuccess = false;
  std::string GroupsNameBuffer;
};

}  // namespace game
