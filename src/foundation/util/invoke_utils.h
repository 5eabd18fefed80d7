#pragma once
#include <span>
#include <string_view>

#include "engine/content/describe.h"

namespace game {

class InvokeUtils {
 public:
  // Calls an operation that the object's class lists, by its name. Nothing happens when it lists none of that name;
  // arguments that don't fit throw. The look-up is done once for each class and name. Main thread.
  static engine::Value Invoke(engine::Object& object, std::string_view name,
                              std::span<const engine::Value> parameters = {});
};

}  // namespace game
