#pragma once
#include <map>
#include <string>

#include "data/backend/config_dispatcher.h"

namespace game {

class ItemConfigCache;

// Reads from the remote grid which item configurations there are, and gets each from the device or the web. What the
// grid no longer names goes back to its default.
class ItemConfigManager : public engine::Object, public UpdateGridConfigListener {
 public:
  void Init(ConfigDispatcher& dispatcher, ItemConfigCache& cache);  // this edition never does
  void UpdateGridConfig(const engine::Json& grid) override;
  void OnAppResume();  // what failed less than three times is tried again

  // The type, and its configuration or null for the default.
  engine::Event<const std::string&, const ConfigDispatcher::Config&> OnItemConfigCacheUpdate;

 private:
  struct Request {
    std::string Type, Hash;
    int NumberOfFails = 0;
  };
  void UpdateItemsCache(const std::string& type, const std::string& url, const std::string& hash);
  bool IsWanted(const std::string& type, const std::string& url) const;  // a newer grid may have replaced it
  void MarkRequestAsFailed(const std::string& url, const std::string& type, const std::string& hash);

  engine::Ref<ItemConfigCache> cache_;
  std::map<std::string, std::string> addresses_;  // by type, as the latest grid has them
  std::map<std::string, Request> FailedRequests;  // by address
};

}  // namespace game
