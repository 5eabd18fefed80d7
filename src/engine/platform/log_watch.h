#pragma once
#include <functional>

#include "engine/platform/log.h"

namespace engine {

// Hears the log for as long as it lives, however many roots begin and end meanwhile: for those who judge a whole
// session from outside, as scripts and tests do. The rules of AddLogListener hold for the listener.
class LogWatch {
 public:
  explicit LogWatch(std::function<void(const LogMessage&)> listener);
  ~LogWatch() { RemoveLogListener(id_); }
  LogWatch(const LogWatch&) = delete;

 private:
  int id_;
};

}  // namespace engine
