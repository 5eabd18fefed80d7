/*
 * Moves whole entity lists between JSON and UserPrefs for the repository template, and builds a
 * download counter per bundle on top of that. Nothing is kept here between calls: each read asks
 * UserPrefs again, and a change to an entity counts only once the full list has been written back.
 */
#include "data/assets/entity_repository.h"

#include "engine/text/format.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

using engine::Json;

namespace {

std::string KeyOf(const std::string& name) { return "Repository." + name; }
void SaveStore(bool later) { later ? UserPrefs::SaveDelayed() : UserPrefs::Save(); }

}  // namespace

std::vector<Json> detail::ReadCollection(const std::string& name) {
  const Json stored = UserPrefs::GetJson(KeyOf(name));
  return stored.GetItems();  // none when something else is stored there
}

void detail::WriteCollection(const std::string& name, std::vector<Json> entities, bool later) {
  UserPrefs::SetJson(KeyOf(name), Json(std::move(entities)));
  SaveStore(later);
}

void detail::DeleteCollection(const std::string& name, bool later) {
  UserPrefs::Remove(KeyOf(name));
  SaveStore(later);
}

void AssetBundleEntity::Deserialize(const Json& json) {
  BaseEntity::Deserialize(json);
  engine::ParseNumber(ScalarText(json["numberOfManualDownloads"]), NumberOfManualDownloads);
}

// Builds its members itself instead of extending the base's object, so a field added to
// BaseEntity::Serialize has to be added here too.
Json AssetBundleEntity::Serialize() const {
  return Json::Members{{"id", Id}, {"numberOfManualDownloads", NumberOfManualDownloads}};
}

int AssetBundleRepository::IncreaseNumberOfManualDownloads(const std::string& bundle) {
  std::optional<AssetBundleEntity> entity = GetById(bundle);
  bool isNew = !entity;
  // A bundle without an entry starts from 0, so its first call stores and returns 1.
  if (isNew) entity.emplace().Id = bundle;
  ++entity->NumberOfManualDownloads;
  isNew ? Add(*entity) : Update(*entity);
  return entity->NumberOfManualDownloads;
}

int AssetBundleRepository::GetNumberOfManualDownloads(const std::string& bundle) const {
  std::optional<AssetBundleEntity> entity = GetById(bundle);
  return entity ? entity->NumberOfManualDownloads : 0;
}

}  // namespace game
