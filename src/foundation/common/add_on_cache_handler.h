#pragma once
// The last downloaded list of add-ons, in a file of this app version.
#include <memory>
#include <string>

#include "engine/objects/object.h"
#include "engine/text/json.h"
#include "foundation/io/files.h"
#include "foundation/threading/task_feedback.h"

namespace game {

// Unused in this edition.
class AddOnCacheHandler {
 public:
  virtual ~AddOnCacheHandler() = default;
  void Init();
  void ClearPrefs() const;         // deletes the file; what was read stays
  engine::Json LoadAddOnsCache();  // null when there is none
  void SaveAddOnsCache(const engine::Json& content, const std::string& url);
  // Reports on the calling thread, which needs a looper.
  virtual void DownloadAddOns(const std::string& url, const TaskFeedback<engine::Json>& feedback) const;
  const std::string& Url() const { return url_; }  // where the cached list came from

  engine::Ref<MainExecutor> mainExecutor;  // makes the requests
  int FetchTimeoutMs = 120000;

 private:
  std::string url_, userAgentName_;
  std::unique_ptr<JsonFileReaderWriter> cacheReaderWriter_;
  engine::Json cache_;
};

}  // namespace game
