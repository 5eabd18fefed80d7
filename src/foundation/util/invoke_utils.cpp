#include "foundation/util/invoke_utils.h"

#include <map>
#include <unordered_map>

#include "engine/objects/per_root.h"
#include "foundation/logging/assert.h"

namespace game {

using namespace engine;

namespace {

struct Method {
  size_t arguments = 0;
  const Operation* operation = nullptr;
};
PerRoot<std::unordered_map<const ClassInfo*, std::map<std::string, Method, std::less<>>>> methods;

}  // namespace

Value InvokeUtils::Invoke(Object& object, std::string_view name, std::span<const Value> parameters) {
  auto& known = (*methods)[&object.Class()];
  auto found = known.find(name);
  if (found == known.end() || found->second.arguments != parameters.size()) {
    const Operation* operation = object.Class().FindCall(name, parameters.size());
    Assert::IsTrue(operation || !object.Class().HasCall(name), "{0} of {1} doesn't take {2} arguments", name,
                   object.Class().Name(), parameters.size());
    found = known.insert_or_assign(std::string(name), Method{parameters.size(), operation}).first;
  }
  return found->second.operation ? found->second.operation->call(object, parameters) : Value();
}

}  // namespace game
