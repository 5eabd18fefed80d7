#include "publisher/rz_sdk_manager.h"

#include "data/config/data_mgr.h"
#include "data/config/rz_file_manager.h"
#include "data/save/ab_test_manager.h"
#include "engine/platform/log.h"
#include "foundation/events/common_events.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"

namespace game {

void RZSDKManager::OnABTestVersionCallBack(const std::string& answer) {
  try {
    ABTestManager::Instance().InitAb(answer);
    DataMgr& tables = *Main::Instance().dataMgr;
    tables.DownFileFinishCallBack = {this, &RZSDKManager::FireFinishConfigDownCallback};
    RZFileManager::Instance().BeginTableDownload({&tables, &DataMgr::DownFileCallback});
  } catch (const std::exception& error) {
    engine::LogError(std::string("数据异常:") + error.what());
  }
}

void RZSDKManager::FireFinishConfigDownCallback() {
  engine::LogError("==FireFinishConfigDownCallback==" + std::to_string(CommonEvents::RZ_FILE_CONFIG_DOWN_FINISH));
  Main::Instance().eventBus->FireEvent(CommonEvents::RZ_FILE_CONFIG_DOWN_FINISH);
}

}  // namespace game
