/*
 * Turns typed entities into JSON objects and back, and offers lookup and editing by id on the
 * resulting list. Lookups and edits load the list through detail::ReadCollection; an edit changes
 * that copy and hands all of it to Save, which replaces what was stored. The repository holds only
 * its collection's name, so two of them with the same name work on the same data, and the cost of
 * a call grows with the length of the list.
 */
#pragma once
// Small collections in the key-value store: one JSON list under "Repository.<name>", read and written whole.
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/text/json.h"

namespace game {

class EntityAlreadyExistsException : public std::exception {};
class EntityNotFoundException : public std::exception {};

// Unused in this edition.
struct BaseEntity {
  std::string Id;
  virtual ~BaseEntity() = default;
  virtual void Deserialize(const engine::Json& json) { Id = json["id"].AsText(); }
  virtual engine::Json Serialize() const { return engine::Json::Members{{"id", Id}}; }
};

namespace detail {
std::vector<engine::Json> ReadCollection(const std::string& name);
void WriteCollection(const std::string& name, std::vector<engine::Json> entities, bool later);  // saves the store, too
void DeleteCollection(const std::string& name, bool later);
}  // namespace detail

template <class T>
class BaseUserPrefsRepository {
 public:
  explicit BaseUserPrefsRepository(std::string collectionName) : name_(std::move(collectionName)) {}

  // T must be default-constructible: each element is created empty in the vector and then filled
  // by its own Deserialize.
  std::vector<T> GetAll() const {
    std::vector<T> all;
    for (const engine::Json& json : detail::ReadCollection(name_)) all.emplace_back().Deserialize(json);
    return all;
  }
  // Parses the whole list even when the first entity matches. The result is a copy, so changes to
  // it reach the store only through Update.
  std::optional<T> GetById(const std::string& id) const {
    for (T& entity : GetAll())
      if (entity.Id == id) return std::move(entity);
    return std::nullopt;
  }
  // Both checks come before the write: an empty id or one already stored throws and leaves the
  // collection as it was.
  void Add(const T& entity) {
    if (entity.Id.empty()) throw std::invalid_argument("entity.id");
    std::vector<T> all = GetAll();
    for (const T& old : all)
      if (old.Id == entity.Id) throw EntityAlreadyExistsException();
    all.push_back(entity);
    Save(all);
  }
  // The entity keeps its position in the list; an unknown id throws before anything is written.
  void Update(const T& entity) {
    std::vector<T> all = GetAll();
    for (T& old : all) {
      if (old.Id != entity.Id) continue;
      old = entity;
      return Save(all);
    }
    throw EntityNotFoundException();
  }
  // An unknown id is no error: the list is then written back unchanged.
  void DeleteById(const std::string& id) {  // the first of them
    std::vector<T> all = GetAll();
    for (size_t i = 0; i < all.size(); ++i) {
      if (all[i].Id != id) continue;
      all.erase(all.begin() + long(i));
      break;
    }
    Save(all);
  }
  // Takes the list as given; ids are checked for being empty or duplicate in Add alone.
  void Save(const std::vector<T>& all, bool later = false) {
    std::vector<engine::Json> entities;
    for (const T& entity : all) entities.push_back(entity.Serialize());
    detail::WriteCollection(name_, std::move(entities), later);
  }
  void DeleteAll(bool later = false) { detail::DeleteCollection(name_, later); }

 private:
  std::string name_;
};

// How often the player asked for each bundle. Unused in this edition.
struct AssetBundleEntity : BaseEntity {
  int NumberOfManualDownloads = 0;
  void Deserialize(const engine::Json& json) override;
  engine::Json Serialize() const override;
};

class AssetBundleRepository : public BaseUserPrefsRepository<AssetBundleEntity> {
 public:
  AssetBundleRepository() : BaseUserPrefsRepository("AssetBundle") {}
  int IncreaseNumberOfManualDownloads(const std::string& bundle);  // the new number
  int GetNumberOfManualDownloads(const std::string& bundle) const;
};

}  // namespace game
