#include "foundation/common/add_on_cache_handler.h"

#include "engine/storage/files.h"
#include "foundation/common/app_plugin.h"
#include "foundation/common/rest_call.h"
#include "foundation/threading/thread_executor.h"

namespace game {

using namespace engine;

void AddOnCacheHandler::Init() {
  userAgentName_ = AppPlugin::UserAgentName();
  cacheReaderWriter_ = std::make_unique<JsonFileReaderWriter>(AppFolders().persistent +
                                                              Format("/BlAddOns_{0}.json", AppPlugin::AppVersion()));
}

void AddOnCacheHandler::ClearPrefs() const { DeleteFileSafely(cacheReaderWriter_->FilePath()); }

Json AddOnCacheHandler::LoadAddOnsCache() {
  if (cache_.IsNull()) cache_ = cacheReaderWriter_->ReadJson();
  if (cache_.IsNull()) return {};
  url_ = ScalarText(cache_["url"]);
  return cache_["content"];
}

void AddOnCacheHandler::SaveAddOnsCache(const Json& content, const std::string& url) {
  cache_ = Json::Members{{"url", url}, {"content", content}};
  cacheReaderWriter_->WriteJson(cache_);
  url_ = url;
}

void AddOnCacheHandler::DownloadAddOns(const std::string& url, const TaskFeedback<Json>& feedback) const {
  SimpleWorker::RunAsync([url, agent = userAgentName_, report = ExecutorTaskFeedbackWrapper<Json>(feedback),
                          executor = mainExecutor, timeout = FetchTimeoutMs] {
    report.OnStart();
    try {
      report.OnFinish(RestCall::ParseBody(
          ThreadedRestCall::Fetch(*executor, timeout, url, {{RestCall::Header::UserAgent, agent}})));
    } catch (const std::exception&) {
      report.OnError(std::current_exception());
    }
  });
}

}  // namespace game
