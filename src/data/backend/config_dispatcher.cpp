#include "data/backend/config_dispatcher.h"

#include <algorithm>

#include "engine/objects/type_name.h"
#include "engine/text/format.h"
#include "foundation/events/common_events.h"
#include "foundation/events/event_bus.h"
#include "foundation/logging/assert.h"

namespace game {

using engine::Json;

std::string ItemConfig::ToText() const {
  return engine::Format("Type: {0}, Url: {1}, Hash: {2}, Data: {3}, DownloadTimeMs: {4}", Type, Url, Hash,
                        (Data.IsArray() ? Data : Json(Json::Items{Data})).Write(), DownloadTimeMs);
}

void ConfigDispatcher::Init(EventBus& bus) {
  bus.AddListener(CommonEvents::FRESH_GRID_DOWNLOAD, {this, &ConfigDispatcher::OnGridRecieved});
}

void ConfigDispatcher::Tell(UpdateItemConfigurationListener& listener, const KeyDataConfigPair& update) {
  if (update.second)
    listener.UpdateItemConfig(*update.second);
  else
    listener.UpdateItemConfigToDefault(update.first);
}

void ConfigDispatcher::AddItemConfigListenerAndUpdate(UpdateItemConfigurationListener& listener,
                                                      const std::string& type) {
  auto& listeners = ItemConfigsListenersById[type];
  Assert::IsTrue(std::find(listeners.begin(), listeners.end(), &listener) == listeners.end(),
                 "Registring listener {0} for {1} multiple times ", engine::ShortName(typeid(listener)), type);
  listeners.push_back(&listener);
  auto latest = LatestItemConfigs.find(type);
  if (latest == LatestItemConfigs.end()) return listener.UpdateItemConfigToDefault(type);
  Tell(listener, *latest);
  if (listeners.size() > 1) return;  // those that came before still wait for it
  std::erase_if(PendingItemConfigUpdates, [&](auto& update) { return update.first == type; });
}

void ConfigDispatcher::AddGridListener(UpdateGridConfigListener& listener) {
  Assert::IsTrue(
      std::find(GridConfigListeners.begin(), GridConfigListeners.end(), &listener) == GridConfigListeners.end(),
      "Listener already defined: {0}", engine::ShortName(typeid(listener)));
  GridConfigListeners.push_back(&listener);
}

bool ConfigDispatcher::TryToRemoveGridListener(UpdateGridConfigListener& listener) {
  return std::erase(GridConfigListeners, &listener) > 0;
}

void ConfigDispatcher::OnItemCacheUpdate(const std::string& type, const Config& config) {
  auto [latest, isNew] = LatestItemConfigs.try_emplace(type, config);
  bool changed = isNew || (config && (!latest->second || latest->second->Url != config->Url));
  latest->second = config;
  auto pending = std::find_if(PendingItemConfigUpdates.begin(), PendingItemConfigUpdates.end(),
                              [&](auto& update) { return update.first == type; });
  if (pending != PendingItemConfigUpdates.end())
    pending->second = config;
  else if (changed)
    PendingItemConfigUpdates.emplace_back(type, config);
  Deliver();
}

void ConfigDispatcher::OnGridRecieved(const engine::Value& grid) {
  if (const Json* document = grid.As<Json>()) grid_ = *document;
  IsGridDirty = true;
  Deliver();
}

void ConfigDispatcher::Deliver() {
  if (CanLoadGrid && !CanLoadGrid()) return;
  if (std::exchange(IsGridDirty, false)) UpdateGridConfigurations();
  UpdateItemConfigurations();
}

void ConfigDispatcher::UpdateGridConfigurations() {
  for (UpdateGridConfigListener* listener : std::vector(GridConfigListeners)) listener->UpdateGridConfig(grid_);
}

// What nobody listens to yet goes on waiting, and so does what a listener failed at.
void ConfigDispatcher::UpdateItemConfigurations() {
  for (size_t i = 0; i < PendingItemConfigUpdates.size();) {
    const KeyDataConfigPair update = PendingItemConfigUpdates[i];
    auto listeners = ItemConfigsListenersById.find(update.first);
    if (listeners == ItemConfigsListenersById.end()) {
      ++i;
      continue;
    }
    for (UpdateItemConfigurationListener* listener : std::vector(listeners->second)) Tell(*listener, update);
    std::erase(PendingItemConfigUpdates, update);
  }
}

}  // namespace game
