#pragma once
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

#include "data/backend/config_dispatcher.h"
#include "foundation/threading/task_feedback.h"
#include "foundation/threading/thread_executor.h"

namespace game {

// Keeps downloaded item configurations on the device, one file for each type, and fetches missing ones on a worker. A
// file is believed only while its document has the digest that was written with it.
class ItemConfigCache : public engine::Object {
 public:
  using Config = ConfigDispatcher::Config;
  static constexpr int FetchTimeoutMs = 120000;

  void Init(MainExecutor& mainExecutor);  // before the first look-up; this edition never does

  Config TryToGetCachedItems(const std::string& url,
                             const std::string& type);  // null unless it is whole and from there
  void DownloadAndCacheItems(const TaskFeedback<Config>& feedback, std::string url, std::string type,
                             std::string expectedHash);

  // Raises when both are there and differ.
  static void ValidateHash(const std::string& expected, const std::string& actual);

  // The text at an address, asked for on the worker; an error is raised. Our backend, unless a test sets another.
  std::function<std::string(const std::string& url)> FetchGridCacheFromBackend;

 private:
  Config Fetch(const std::string& url, const std::string& type, const std::string& expectedHash);
  std::string GetFilePath(const std::string& type) const;
  std::optional<engine::Json> Load(const std::string& type);
  void Save(const std::string& type, engine::Json document);

  std::mutex lock_;  // of the documents and their files: the worker writes, the main thread reads
  std::map<std::string, engine::Json> CachedItems;
  std::string PersistentFilePath;
  std::unique_ptr<ThreadExecutor> worker_;
};

}  // namespace game
