/*
 * Fills the configuration tables in two layers, the shipped ones first and the current download
 * over them, then calls back if tables went in. A finished download raises a flag, which stays up
 * until LoadWaiting finds that the screen allows a load. Both ways go through LoadDownloaded.
 */
#include "data/config/data_mgr.h"

#include "data/config/downloaded_tables.h"
#include "data/config/tables.h"
#include "data/loading_time_log.h"
#include "data/save/app_const.h"
#include "engine/platform/log.h"
#include "engine/storage/files.h"

namespace game {

void DataMgr::StartUp() { DownloadedTables::TakeOver(); }

void DataMgr::FirstFrame() {
  LoadingTimeLog::Instance().Begin(LoadingTimeType::ConfigInit);
  bool loaded = InstallTables(ShippedTables(), kShippedTables);
  // With |= the download is read even when the shipped tables went in; || would skip it.
  loaded |= LoadDownloaded();
  LoadingTimeLog::Instance().End(LoadingTimeType::ConfigInit);
  if (loaded && DownFileFinishCallBack) DownFileFinishCallBack();
}

void DataMgr::DownFileCallback() {
  isWaiting_ = true;
  LoadWaiting();
}

// A screen that shows a price must also charge it.
void DataMgr::LoadWaiting() {
  if (!isWaiting_ || (CanLoad && !CanLoad())) return;
  // Lowered before the load, so a callback that calls this again doesn't load twice.
  isWaiting_ = false;
  if (LoadDownloaded() && DownFileFinishCallBack) DownFileFinishCallBack();
}

bool DataMgr::LoadDownloaded() {
  if (!AppConst::Get().IsSeverJson) return false;
  for (std::string name = DownloadedTables::Current(); !name.empty(); name = DownloadedTables::Current()) {
    const std::string file = DownloadedTables::Folder(name) + kTablesFile;
    if (!engine::FileExists(file)) return false;
    engine::LogWarning("read grid:" + file);
    try {
      if (auto text = engine::ReadFile(file);
          text && InstallTables(engine::Json::Parse(*text), kTablesFile, false, FindTableFaults))
        return true;
    } catch (const engine::JsonError& error) {
      engine::LogError(kTablesFile + std::string(": ") + error.what());
    }
    // Say B is current and A earlier: B fails, A is tried, and if A fails too, Current() is "" and
    // the loop ends.
    DownloadedTables::TakeBack();
  }
  return false;
}

CLASS(DataMgr);

}  // namespace game
