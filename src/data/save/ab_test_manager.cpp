/*
 * Keeps the SDK's answer about A/B tests, picks one experiment from it and takes the group's name
 * from that experiment's first variable.
 */
#include "data/save/ab_test_manager.h"

#include "engine/content/fields_json.h"
#include "engine/platform/log.h"

namespace game {

void ABTestManager::InitAb(const std::string& answer) {
  RZSDKABTestInfo read;
  // Read into a local first, so an answer that fails to parse leaves the earlier data as it was.
  ReadRecord(engine::Json::Parse(answer), read);
  ABData = std::move(read);
  if (ABData.code == 0) IsSuccess = true;
}

// An experiment that doesn't run (status 1) any more or not yet counts before all in front of it; of running ones the
// newest.
const RZSDKABTestExperimentInfos* ABTestManager::GetExperimentInfos() const {
  if (!IsSuccess) return nullptr;
  const RZSDKABTestExperimentInfos* choice = nullptr;
  for (const RZSDKABTestExperimentInfos& one : ABData.experiment_infos) {
    // Ids 5 (running), 9 (stopped), 7 (running) choose 9, since 7 is not above it; a running 12 at
    // the end would win.
    if (!choice || one.task_status != 1 || one.experiment_id > choice->experiment_id) choice = &one;
  }
  return choice;
}

int ABTestManager::GetExperimentId() const {
  auto* experiment = GetExperimentInfos();
  return experiment ? experiment->experiment_id : 0;
}

int ABTestManager::GetExperimentVerion() const {
  auto* experiment = GetExperimentInfos();
  return experiment ? experiment->experiment_verion : 0;
}

const std::string& ABTestManager::GetABGroupName() {
  // An empty name isn't kept, so the next call searches again.
  if (!GroupsNameBuffer.empty()) return GroupsNameBuffer;
  if (auto* experiment = GetExperimentInfos()) {
    if (experiment->variables.empty())
      engine::LogError("ab测试的variables字段有异常");
    else
      GroupsNameBuffer = experiment->variables[0].value;
  }
  engine::LogWarning("ab test groups:" + GroupsNameBuffer);
  return GroupsNameBuffer;
}

}  // namespace game
