#pragma once

namespace game {

class ActionInvoker {
 public:
  // Calls what may be absent. An Event needs no such care: without listeners its call does nothing.
  template <class F, class... A>
  static void TryCallAction(const F& callback, const A&... args) {
    if (callback) callback(args...);
  }
};

}  // namespace game
