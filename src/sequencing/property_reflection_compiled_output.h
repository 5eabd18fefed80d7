#pragma once
// Everything that sequences can read, write or call, each with a small function of its own under a 64-bit key.
// Properties look their member up once, when they are initialised. bound_members.h fills the table.
#include <string>
#include <typeinfo>

#include "engine/content/describe.h"
#include "engine/content/fields_json.h"
#include "sequencing/plover_log.h"
#include "sequencing/plover_property_component.h"
#include "sequencing/value_types.h"

namespace sequencing {

// A target that is gone or was never set reads as zero and takes no write and no call; one of another class is an
// error.
template <class T>
using PloverPropertyGetter = T (*)(engine::Object* component);
template <class T>
using PloverPropertySetter = void (*)(engine::Object* component, const T& value);
template <class... A>
using PloverFunctionCall = void (*)(engine::Object* component, const A&... values);

template <class... A>
class PloverTriggerPropertyBase;
template <class T>
class PloverAnimationDataPropertyBase;

class PropertyReflectionCompiledOutput {
 public:
  class Callable {
   public:
    Callable() = default;
    template <class F>
    Callable(F function) : function_(reinterpret_cast<void (*)()>(function)), type_(&typeid(F)) {}
    template <class F>
    F As() const {  // an error when it takes or gives other types
      if (!function_ || *type_ != typeid(F)) throw std::bad_cast();
      return reinterpret_cast<F>(function_);
    }

   private:
    void (*function_)() = nullptr;
    const std::type_info* type_ = nullptr;
  };

  struct Row {
    std::string name;  // "CanvasGroup.Alpha"
    uint64_t key = 0;
    Callable callables[2];                // getter and setter, or the call
    const engine::Type* value = nullptr;  // of a member that is read and written
    // Of a member that is called: how many arguments it takes, and a property that calls it with those; null after a
    // fault.
    size_t argumentCount = 0;
    std::unique_ptr<PloverTriggerPropertyComponentBase> (*makeTrigger)(const engine::Json& arguments,
                                                                       const engine::ReadOptions&) = nullptr;
  };

  static void Add(Row row);  // from static initialisers; a name or key that is taken ends the program
  // The member of a class or of one that it derives from. Null when nobody bound it.
  static const Row* Find(const engine::ClassInfo& type, std::string_view member);
  static const Row& Get(uint64_t key);  // throws std::out_of_range
  static size_t Count();

  template <class... A>
  static void ConfigurePloverTriggerProperty(PloverTriggerPropertyBase<A...>& property) {
    property.SetOnExecuteCallback(Get(property.m_TargetHash).callables[0].template As<PloverFunctionCall<A...>>());
  }
  template <class T>
  static void ConfigurePloverAnimationProperty(PloverAnimationDataPropertyBase<T>& property) {
    const Row& row = Get(property.m_TargetHash);
    property.SetOnSyncCallback(row.callables[0].template As<PloverPropertyGetter<T>>());
    property.SetOnExecuteCallback(row.callables[1].template As<PloverPropertySetter<T>>());
  }
};

}  // namespace sequencing
