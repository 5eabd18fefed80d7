#pragma once
// An authored list of things a player can choose from, such as skins.
#include <algorithm>
#include <vector>

#include "engine/content/resources.h"
#include "foundation/logging/assert.h"

namespace game {

struct Customization {
  std::string Id;
  bool IsDefault = false, IsLocked = false;
  int CustomizationIndex = 0;
  void Describe(engine::Fields& f) {
    f("Id", Id)("IsDefault", IsDefault)("IsLocked", IsLocked)("CustomizationIndex", CustomizationIndex);
  }
};

class BaseData : public engine::Asset {
 public:
  void Describe(engine::Fields& f) override { f("Customization", customization)("SortIndex", SortIndex); }
  Customization customization;
  int SortIndex = 0;
};

template <class T>  // derived from BaseData
class BaseCustomizations : public engine::Asset {
 public:
  void Describe(engine::Fields& f) override { f("List", List); }
  std::vector<engine::Ref<T>> List;

  virtual T& GetById(std::string_view id) const {
    for (auto& item : List) {
      if (item->customization.Id == id) return *item;
    }
    throw ArgumentError(engine::Format("Unable to find {0} with id: {1}", engine::ClassOf<T>().Name(), id));
  }
  virtual std::vector<Customization> GetCustomizations() const {  // by their index
    std::vector<Customization> all;
    for (auto& item : List) all.push_back(item->customization);
    std::stable_sort(all.begin(), all.end(),
                     [](auto& a, auto& b) { return a.CustomizationIndex < b.CustomizationIndex; });
    return all;
  }
};

}  // namespace game
