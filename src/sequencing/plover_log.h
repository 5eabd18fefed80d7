#pragma once
// The library's own log and assertion. The app switches this log off at its start.
#include <functional>

#include "foundation/logging/assert.h"
#include "foundation/logging/bl_log.h"

namespace sequencing {

using ELogLevel = game::LogLevel;

// The forms of BlLog: PloverLog::Error("{0} is gone", name), PloverLog::ErrorT("Plover", exception, "can't play {0}",
// name).
class PloverLog {
  template <ELogLevel level, bool tagged>
  struct Form {
    template <class... A>
    void operator()(std::string_view first, const A&... arguments) const {
      if (!Enabled(level)) return;
      if constexpr (tagged)
        Write(first, arguments...);
      else
        Write({}, first, arguments...);
    }
    template <class... A>
    void operator()(const std::exception& error, std::string_view format, const A&... arguments) const {
      if (Enabled(level)) Write({}, error, format, arguments...);
    }

   private:
    template <class... A>
    static void Write(std::string_view tag, std::string_view format, const A&... arguments) {
      Log(level, tag, engine::Format(format, arguments...), nullptr);
    }
    template <class... A>
    static void Write(std::string_view tag, const std::exception& error, std::string_view format,
                      const A&... arguments) {
      Log(level, tag, engine::Format(format, arguments...), &error);
    }
  };

 public:
  static constexpr Form<ELogLevel::VERBOSE, false> Verbose{};
  static constexpr Form<ELogLevel::DEBUG, false> Debug{};
  static constexpr Form<ELogLevel::INFO, false> Info{};
  static constexpr Form<ELogLevel::WARN, false> Warn{};
  static constexpr Form<ELogLevel::ERROR, false> Error{};
  static constexpr Form<ELogLevel::VERBOSE, true> VerboseT{};
  static constexpr Form<ELogLevel::DEBUG, true> DebugT{};
  static constexpr Form<ELogLevel::INFO, true> InfoT{};
  static constexpr Form<ELogLevel::WARN, true> WarnT{};
  static constexpr Form<ELogLevel::ERROR, true> ErrorT{};

  // Messages below the level are dropped, and their texts never put together.
  static ELogLevel Level();
  static void SetLevel(ELogLevel level);
  static bool Enabled(ELogLevel level) { return Level() <= level; }

  // Takes every message that passes. Without one, errors go to BlLog and the rest vanishes.
  using LogDelegate = std::function<void(const std::string& text, ELogLevel level)>;
  static void SetLogCallback(LogDelegate callback);
  static void SetMainThread() { game::BlLog::SetMainThread(); }

 private:
  static void Log(ELogLevel level, std::string_view tag, const std::string& text, const std::exception* error);
};

// Always active: a broken contract is an argument error for the caller.
struct PloverAssert {
  static void IsTrue(bool expression) { IsTrue(expression, "[Assertion failed] - this expression must be true"); }
  template <class... A>
  static void IsTrue(bool expression, std::string_view message, const A&... arguments) {
    game::Assert::IsTrue(expression, message, arguments...);
  }
};

}  // namespace sequencing
