#include "data/backend/item_config_manager.h"

#include <stdexcept>

#include "data/backend/item_config_cache.h"
#include "foundation/io/build_config.h"
#include "foundation/util/simple_json_utils.h"

namespace game {

using engine::Json;

namespace {

constexpr int kMostFails = 3;
const std::vector<std::string> kSupportedItemConfigurations = {
    "BOUNTY_BOXES_FREE",      "BOUNTY_BOXES_RACCOON", "BOUNTY_BOXES_PREMIUM", "BOUNTY_BOXES_GADGET",
    "BUILDER_UPGRADE_PRICES", "RANDOM_REWARD_VIDEO",  "SKIN_PURCHASES"};

}  // namespace

void ItemConfigManager::Init(ConfigDispatcher& dispatcher, ItemConfigCache& cache) {
  cache_ = cache;
  OnItemConfigCacheUpdate.Add(&dispatcher, &ConfigDispatcher::OnItemCacheUpdate);
  dispatcher.AddGridListener(*this);
}

void ItemConfigManager::UpdateGridConfig(const Json& grid) {
  if (!grid.Has("cIsCs")) return;
  addresses_.clear();
  std::vector<std::string> missing = kSupportedItemConfigurations;
  for (const Json& entry : SimpleJsonUtils::EnsureJsonArray(grid["cIsCs"])) {
    const std::string &type = entry["t"].AsText(), &url = entry["u"].AsText();
    if (url.empty() || addresses_.contains(type)) {
      if (!BuildConfig::IsProdOrDevel) continue;
      throw std::runtime_error(url.empty() ? "No url provided - invalid grid data"
                                           : "Duplicated item configuration - invalid grid data");
    }
    if (std::erase(missing, type) == 0) continue;  // not one of ours
    addresses_[type] = url;
    UpdateItemsCache(type, url, entry["sha"].AsText());
  }
  for (const std::string& type : missing) OnItemConfigCacheUpdate(type, nullptr);
}

void ItemConfigManager::UpdateItemsCache(const std::string& type, const std::string& url, const std::string& hash) {
  if (ConfigDispatcher::Config cached = cache_->TryToGetCachedItems(url, type))
    return OnItemConfigCacheUpdate(type, cached);
  using Feedback = TaskFeedback<ConfigDispatcher::Config>;
  Action cancelled(this, [=, this] { MarkRequestAsFailed(url, type, hash); });
  Feedback::FinishCallback finished(this, [=, this](ConfigDispatcher::Config config) {
    if (IsWanted(type, url)) OnItemConfigCacheUpdate(type, config);
    FailedRequests.erase(url);
  });
  Feedback::ErrorCallback failed(this, [=, this](std::exception_ptr) {
    if (IsWanted(type, url)) OnItemConfigCacheUpdate(type, nullptr);
    MarkRequestAsFailed(url, type, hash);
  });
  cache_->DownloadAndCacheItems(Feedback(cancelled, finished, failed), url, type, hash);
}

bool ItemConfigManager::IsWanted(const std::string& type, const std::string& url) const {
  auto wanted = addresses_.find(type);
  return wanted != addresses_.end() && wanted->second == url;
}

void ItemConfigManager::MarkRequestAsFailed(const std::string& url, const std::string& type, const std::string& hash) {
  ++FailedRequests.try_emplace(url, Request{type, hash}).first->second.NumberOfFails;
}

void ItemConfigManager::OnAppResume() {
  for (auto& [url, request] : std::map(FailedRequests)) {
    if (request.NumberOfFails < kMostFails && IsWanted(request.Type, url))
      UpdateItemsCache(request.Type, url, request.Hash);
  }
}

}  // namespace game
