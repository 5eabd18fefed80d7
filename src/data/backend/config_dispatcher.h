#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/delegate.h"
#include "engine/objects/value.h"
#include "engine/text/json.h"

namespace game {

class EventBus;

// A remote configuration of one type, as it was downloaded.
struct ItemConfig {
  std::string Type;
  std::string Url;         // tells versions apart
  std::string Hash;        // SHA-256 of the text as it came
  std::string ClientHash;  // SHA-256 of the document written anew
  engine::Json Data;
  int64_t DownloadTimeMs = 0;  // 0 from the cache
  std::string ToText() const;
};

struct UpdateItemConfigurationListener {
  virtual ~UpdateItemConfigurationListener() = default;
  virtual void UpdateItemConfig(const ItemConfig& config) = 0;
  virtual void UpdateItemConfigToDefault(const std::string& type) = 0;
};
struct UpdateGridConfigListener {
  virtual ~UpdateGridConfigListener() = default;
  virtual void UpdateGridConfig(const engine::Json& grid) = 0;
};

// Brings remote configurations to the features that use them. A feature is told its latest one, or to use its default,
// as soon as it registers. Changes wait until a screen is shown that allows them. Listeners live as long as this.
class ConfigDispatcher : public engine::Object {
 public:
  using Config = std::shared_ptr<const ItemConfig>;  // null: the default

  void Init(EventBus& bus);  // this edition never does: everyone keeps the default

  void AddItemConfigListenerAndUpdate(UpdateItemConfigurationListener& listener, const std::string& type);
  void AddGridListener(UpdateGridConfigListener& listener);
  bool TryToRemoveGridListener(UpdateGridConfigListener& listener);  // whether it was there

  void OnItemCacheUpdate(const std::string& type, const Config& config);  // there is something new
  void OnGridRecieved(const engine::Value& grid);
  void Deliver();  // what has waited, if the screen allows it now

  engine::Delegate<bool()> CanLoadGrid;  // the current screen allows changes; unset: always

 private:
  using KeyDataConfigPair = std::pair<std::string, Config>;
  void UpdateGridConfigurations();
  void UpdateItemConfigurations();
  static void Tell(UpdateItemConfigurationListener& listener, const KeyDataConfigPair& update);

  std::vector<UpdateGridConfigListener*> GridConfigListeners;
  std::map<std::string, std::vector<UpdateItemConfigurationListener*>> ItemConfigsListenersById;
  std::map<std::string, Config> LatestItemConfigs;
  std::vector<KeyDataConfigPair> PendingItemConfigUpdates;  // one a type
  engine::Json grid_;
  bool IsGridDirty = false;  // it hasn't been passed on yet
};

// The base of a listener that makes a configuration of its own from the grid.
template <class T>
class ConfigurationManager : public UpdateGridConfigListener {
 public:
  explicit ConfigurationManager(T configuration) : Configuration(std::move(configuration)) {}
  void UpdateGridConfig(const engine::Json& grid) override {
    Configuration = ParseBackendConfiguration(grid);
    OnConfigurationChanged();
  }
  virtual T ParseBackendConfiguration(const engine::Json& grid) = 0;

  T Configuration;
  engine::Event<> OnConfigurationChanged;
};

}  // namespace game
