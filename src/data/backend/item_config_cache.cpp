#include "data/backend/item_config_cache.h"

#include <chrono>

#include "engine/storage/files.h"
#include "foundation/common/app_plugin.h"
#include "foundation/common/rest_call.h"
#include "foundation/util/crypto_utils.h"
#include "foundation/util/string_utils.h"

namespace game {

using engine::Json;

namespace {
constexpr const char *kUrl = "u", *kData = "d", *kHash = "h", *kClientHash = "c";
}

void ItemConfigCache::Init(MainExecutor& mainExecutor) {
  PersistentFilePath = engine::AppFolders().persistent;
  worker_ = std::make_unique<ThreadExecutor>("ItemConfigCache");
  if (FetchGridCacheFromBackend) return;
  FetchGridCacheFromBackend = [executor = engine::Ref<MainExecutor>(mainExecutor),
                               agent = AppPlugin::UserAgentName()](const std::string& url) {
    return ThreadedRestCall::Fetch(*executor, FetchTimeoutMs, url, {{RestCall::Header::UserAgent, agent}});
  };
}

void ItemConfigCache::ValidateHash(const std::string& expected, const std::string& actual) {
  auto same = [](char a, char b) {
    return std::tolower(static_cast<unsigned char>(a)) == std::tolower(static_cast<unsigned char>(b));
  };
  if (!expected.empty() && !std::equal(expected.begin(), expected.end(), actual.begin(), actual.end(), same)) {
    throw std::runtime_error("Invalid hash");
  }
}

std::string ItemConfigCache::GetFilePath(const std::string& type) const {
  return PersistentFilePath + "/" + type + ".json";
}

std::optional<Json> ItemConfigCache::Load(const std::string& type) {
  std::lock_guard guard(lock_);
  if (auto known = CachedItems.find(type); known != CachedItems.end()) return known->second;
  std::optional<std::string> text = engine::ReadFile(GetFilePath(type));
  if (!text) return std::nullopt;
  return CachedItems[type] = Json::Parse(*text);
}

void ItemConfigCache::Save(const std::string& type, Json document) {
  std::lock_guard guard(lock_);
  engine::WriteFileSafely(GetFilePath(type), WriteQuotedJson(document));
  CachedItems[type] = std::move(document);
}

ItemConfigCache::Config ItemConfigCache::TryToGetCachedItems(const std::string& url, const std::string& type) {
  try {
    std::optional<Json> document = Load(type);
    if (!document || (*document)[kUrl].AsText() != url) return nullptr;
    auto config = std::make_shared<ItemConfig>();
    config->Type = type;
    config->Url = url;
    config->Data = (*document)[kData];
    config->Hash = (*document)[kHash].AsText();
    config->ClientHash = (*document)[kClientHash].AsText();
    ValidateHash(config->ClientHash, CryptoUtils::Sha256(WriteQuotedJson(config->Data)));
    return config;
  } catch (const std::exception&) {  // unreadable or changed: it is fetched again
    return nullptr;
  }
}

ItemConfigCache::Config ItemConfigCache::Fetch(const std::string& url, const std::string& type,
                                               const std::string& expectedHash) {
  using Clock = std::chrono::steady_clock;
  auto config = std::make_shared<ItemConfig>();
  config->Type = type;
  config->Url = url;
  auto start = Clock::now();
  std::string text = FetchGridCacheFromBackend(url);
  config->DownloadTimeMs = std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now() - start).count();
  config->Data = RestCall::ParseBody(text);
  config->ClientHash = CryptoUtils::Sha256(WriteQuotedJson(config->Data));
  config->Hash = CryptoUtils::Sha256(text);
  ValidateHash(expectedHash, config->Hash);
  Save(type,
       Json::Members{{kUrl, url}, {kData, config->Data}, {kHash, config->Hash}, {kClientHash, config->ClientHash}});
  return config;
}

void ItemConfigCache::DownloadAndCacheItems(const TaskFeedback<Config>& feedback, std::string url, std::string type,
                                            std::string expectedHash) {
  ExecutorTaskFeedbackWrapper<Config> here(feedback);
  worker_->Post({nullptr, [=, this] {
                   here.OnStart();
                   Config config;
                   try {
                     config = Fetch(url, type, expectedHash);
                   } catch (...) {
                     return here.OnError(std::current_exception());
                   }
                   here.OnFinish(config);
                 }});
}

}  // namespace game
