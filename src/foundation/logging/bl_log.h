#pragma once
// The app's log. Each line that passes the minimum level goes to this start's log file and to the engine's console:
//
//   BlLog::InfoT("NetMgr", "saved {0} fields", count);     // with a tag
//   BlLog::Error(exception, "the table {0} is broken", name);
//
// The format is a text with items ("{0}"); without arguments its braces stay as they are. Any thread may log.
#include <exception>
#include <functional>
#include <string>
#include <string_view>

#include "engine/text/format.h"
#include "foundation/enums.h"

namespace game {

class BlLog {
 public:
  static LogLevel Level();  // VERBOSE at first; NONE silences everything
  static void SetLevel(LogLevel level);
  static bool Enabled(LogLevel level) { return level >= Level(); }
  static void SetIncludeStackTraceInFileLog(bool on);  // for every line; at first only errors have one

  // The lines of this thread show the frame. It is also the one that may touch the list of log files, so the root calls
  // this before anything else logs.
  static void SetMainThread();
  // What it returns joins every line's head.
  static void SetCustomLogDataCallback(std::function<std::string()> callback);

  // One finished message. "" is no tag.
  static void Log(LogLevel level, std::string_view tag, std::string_view message,
                  const std::exception* error = nullptr);

#define LOG_FORMS(Name, level)                                                                                        \
  template <class... A>                                                                                               \
  static void Name(std::string_view format, const A&... args) {                                                       \
    Write(level, {}, nullptr, format, args...);                                                                       \
  }                                                                                                                   \
  template <class... A>                                                                                               \
  static void Name(const std::exception& error, std::string_view format, const A&... args) {                          \
    Write(level, {}, &error, format, args...);                                                                        \
  }                                                                                                                   \
  template <class... A>                                                                                               \
  static void Name##T(std::string_view tag, std::string_view format, const A&... args) {                              \
    Write(level, tag, nullptr, format, args...);                                                                      \
  }                                                                                                                   \
  template <class... A>                                                                                               \
  static void Name##T(std::string_view tag, const std::exception& error, std::string_view format, const A&... args) { \
    Write(level, tag, &error, format, args...);                                                                       \
  }
  LOG_FORMS(Verbose, LogLevel::VERBOSE)
  LOG_FORMS(Debug, LogLevel::DEBUG)
  LOG_FORMS(Info, LogLevel::INFO)
  LOG_FORMS(Warn, LogLevel::WARN)
  LOG_FORMS(Error, LogLevel::ERROR)
#undef LOG_FORMS

 private:
  template <class... A>
  static void Write(LogLevel level, std::string_view tag, const std::exception* error, std::string_view format,
                    const A&... args) {
    if (!Enabled(level)) return;
    if constexpr (sizeof...(A) == 0)
      Log(level, tag, format, error);
    else
      Log(level, tag, engine::Format(format, args...), error);
  }
};

}  // namespace game
