#include "data/config/data_mgr.h"

#include "data/config/tables.h"
#include "data/loading_time_log.h"
#include "data/save/app_const.h"
#include "data/save/game_data_manager.h"
#include "engine/platform/log.h"
#include "engine/storage/files.h"
#include "engine/storage/store.h"

namespace game {

void DataMgr::FirstFrame() {
  LoadingTimeLog::Instance().Begin(LoadingTimeType::ConfigInit);
  bool loaded = InstallTables(ShippedTables(), kShippedTables);
  loaded |= LoadDownloaded();
  LoadingTimeLog::Instance().End(LoadingTimeType::ConfigInit);
  if (loaded && DownFileFinishCallBack) DownFileFinishCallBack();
}

void DataMgr::DownFileCallback() {
  if (LoadDownloaded() && DownFileFinishCallBack) DownFileFinishCallBack();
}

bool DataMgr::LoadDownloaded() {
  engine::Store& store = engine::Store::Instance();
  std::string file = engine::AppFolders().persistent + "/DataTable/" + kTablesFile;
  if (!AppConst::Get().IsSeverJson || store.GetText(GameDataKey::FinishDown) != "1" || !engine::FileExists(file))
    return false;
  engine::LogWarning("read grid:" + file);
  try {
    if (auto text = engine::ReadFile(file);
        text && InstallTables(engine::Json::Parse(*text), kTablesFile, false, CheckTableIds))
      return true;
  } catch (const engine::JsonError& error) {
    engine::LogError(kTablesFile + std::string(": ") + error.what());
  }
  store.SetText(GameDataKey::FinishDown, "0");
  store.Save();
  return false;
}

CLASS(DataMgr);

}  // namespace game
