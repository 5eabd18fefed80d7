#include "data/config/rz_file_manager.h"

#include "data/config/downloaded_tables.h"
#include "data/config/tables.h"
#include "data/save/ab_test_manager.h"
#include "data/save/app_const.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"
#include "data/save/servers.h"
#include "engine/platform/http.h"
#include "engine/platform/log.h"
#include "engine/storage/files.h"
#include "engine/text/json.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

using engine::HttpResponse;

namespace {

constexpr const char* kManifest = "ver.txt";

constexpr int kAtOnce = 4;  // files that are asked for at the same time

// What a content server may put on the player's disk; the game's own tables are one file of less than 1 MB.
constexpr size_t kMostFiles = 500;
constexpr int64_t kMostBytes = 128 << 20;

// Saved at once: a kill must not leave an older answer behind.
void SetFinishDown(const char* state) {
  UserPrefs::SetString(GameDataKey::FinishDown, state);
  UserPrefs::Save();
}

std::string SegmentOr(const std::string& text, const char* fallback) {
  std::string segment = engine::EncodeSegment(text);
  return segment.empty() ? fallback : segment;
}

}  // namespace

struct RZFileManager::Download {
  std::string folder;  // on the server, with a final "/"
  std::string place;   // its name here, without the last letter: downloads from one place take turns with two folders
  std::string target;  // the folder that it fills
  engine::Delegate<void()> finish;
  std::string manifestText;
  std::vector<std::string> toFetch;
  size_t missing = 0;         // files that haven't come yet
  int64_t room = kMostBytes;  // that is left for them

  bool Keep(const std::string& name, const std::string& data) {
    room -= int64_t(data.size());
    return room >= 0 && engine::WriteFileSafely(DownloadedTables::Folder(target) + name, data);
  }
};

void RZFileManager::BeginTableDownload(engine::Delegate<void()> finish) {
  if (!AppConst::Get().IsSeverJson) return;
  const PublisherAccount& sdk = NetMgr::Instance().publisher;
  bool global = sdk.AppId() == std::to_string(AppConst::GlobalAppid);
  const std::string& server = global ? Servers::Get().TablesGlobal : Servers::Get().TablesChina;
  if (server.empty()) return engine::Log("No content server is configured: the tables stay as they are");
  engine::LogError("CDN_URI" + server);
  engine::LogError("GetPlatformId:" + std::to_string(sdk.GetPlatformId()));

  current_ = std::make_shared<Download>();
  const std::string build = AppConst::Get().IsRelease ? "gleamwise-release" : "gleamwise-debug";
  const std::string version = SegmentOr(sdk.GetVersionNumber(), "1.0.1");
  const std::string group = SegmentOr(ABTestManager::Instance().GetABGroupName(), "default");
  current_->folder = server + "/" + build + "/" + version + "/" + group + "/DataTable/";
  current_->place = build + "+" + version + "+" + group + "+";
  current_->finish = std::move(finish);
  engine::LogWarning("url:" + current_->folder);

  engine::StartHttp({.url = current_->folder + kManifest}, [this, download = current_](const HttpResponse& response) {
    if (response.Ok())
      ManifestArrived(download, response.body);
    else
      engine::LogError("RZFileManager: the manifest didn't come: " + response.error);
  });
}

bool RZFileManager::StringToArray(const std::string& text, Manifest& manifest) {
  const size_t start = text.starts_with("\xEF\xBB\xBF") ? 3 : 0;  // some tools mark UTF-8 files
  for (size_t begin = start; begin < text.size();) {
    size_t end = std::min(text.find('|', begin), text.size());
    std::string entry = text.substr(begin, end - begin);
    begin = end + 1;
    if (entry.empty()) continue;
    size_t mark = entry.find('#');
    std::string name = entry.substr(0, mark);
    if (mark == std::string::npos || !engine::IsPlainFileName(name) || name == kManifest) return false;
    manifest[name] = entry.substr(mark + 1);
    if (manifest.size() > kMostFiles) return false;
  }
  return !manifest.empty();
}

void RZFileManager::ManifestArrived(const std::shared_ptr<Download>& download, const std::string& text) {
  if (download != current_) return;
  Manifest wanted, have;
  if (!StringToArray(text, wanted))
    return engine::LogError("RZFileManager: the manifest is damaged: " + text.substr(0, 200));
  const std::string current = DownloadedTables::Current();
  const bool isSamePlace = current.size() == download->place.size() + 1 && current.starts_with(download->place);
  const std::string old = DownloadedTables::Folder(current);
  if (isSamePlace) {
    if (auto local = engine::ReadFile(old + kManifest)) StringToArray(*local, have);
  }
  if (have == wanted) return FinishConfigDownCallback(*download);

  SetFinishDown("0");
  download->manifestText = text;
  download->target = download->place + (isSamePlace && current.back() == 'a' ? 'b' : 'a');
  DownloadedTables::ClearOthers();
  for (auto& [name, tag] : wanted) {
    const auto found = have.find(name);
    const bool isSame = found != have.end() && found->second == tag;
    const auto data = isSame ? engine::ReadFile(old + name) : std::nullopt;
    if (!data || !download->Keep(name, *data)) download->toFetch.push_back(name);
  }
  download->missing = download->toFetch.size();
  if (download->missing == 0) return FinishConfigDownCallback(*download);
  for (int i = 0; i < kAtOnce; ++i) FetchNext(download);
}

void RZFileManager::FetchNext(const std::shared_ptr<Download>& download) {
  if (download != current_ || download->toFetch.empty()) return;
  const std::string name = std::move(download->toFetch.back());
  download->toFetch.pop_back();
  engine::Log("DataTable down url:" + download->folder + name);
  engine::StartHttp({.url = download->folder + name, .timeout = 0},
                    [this, download, name](const HttpResponse& response) {
                      if (!response.Ok())
                        return engine::LogError("RZFileManager: " + name + " didn't come: " + response.error);
                      FileArrived(download, name, response.body);
                    });
}

void RZFileManager::FileArrived(const std::shared_ptr<Download>& download, const std::string& name,
                                const std::string& data) {
  if (download != current_) return;
  try {
    if (name == kTablesFile) engine::Json::Parse(data);  // nothing reads the others
  } catch (const engine::JsonError& error) {
    return engine::LogError("RZFileManager: " + name + " is damaged: " + error.what());
  }
  const bool isKept = download->Keep(name, data);
  if (download->room < 0) {
    engine::LogError("RZFileManager: the tables are larger than " + std::to_string(kMostBytes) + " bytes");
    current_ = nullptr;
    return DownloadedTables::ClearOthers();
  }
  if (!isKept) return;
  if (--download->missing == 0) return FinishConfigDownCallback(*download);
  FetchNext(download);
}

void RZFileManager::FinishConfigDownCallback(const Download& download) {
  if (!download.target.empty()) {
    if (!engine::WriteFileSafely(DownloadedTables::Folder(download.target) + kManifest, download.manifestText)) return;
    DownloadedTables::Use(download.target);
  } else {
    SetFinishDown("1");
  }
  if (download.finish) download.finish();
}

}  // namespace game
