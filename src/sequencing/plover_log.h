#pragma once
// The library's own log and assertion. The app switches the log off at its start.
#include <exception>
#include <functional>
#include <stdexcept>

#include "engine/enum_names.h"
#include "engine/format.h"

namespace sequencing {

ENUM(ELogLevel, VERBOSE, DEBUG, INFO, WARN, ERROR, NONE)

// PloverLog::Error("{0} is gone", name), PloverLog::ErrorT("Plover", error, "can't play {0}", name): for each level a form
// without and with a tag, each with or without an exception. Texts are put together only when someone will read them.
class PloverLog {
  template <ELogLevel level>
  struct Form {
    template <class... A>
    void operator()(std::string_view format, const A&... arguments) const {
      if (Enabled(level)) Log(level, {}, engine::Format(format, arguments...), nullptr);
    }
    template <class... A>
    void operator()(const std::exception& error, std::string_view format, const A&... arguments) const {
      if (Enabled(level)) Log(level, {}, engine::Format(format, arguments...), &error);
    }
  };
  template <ELogLevel level>
  struct TaggedForm {
    template <class... A>
    void operator()(std::string_view tag, std::string_view format, const A&... arguments) const {
      if (Enabled(level)) Log(level, tag, engine::Format(format, arguments...), nullptr);
    }
    template <class... A>
    void operator()(std::string_view tag, const std::exception& error, std::string_view format, const A&... arguments) const {
      if (Enabled(level)) Log(level, tag, engine::Format(format, arguments...), &error);
    }
  };

 public:
  static constexpr Form<ELogLevel::VERBOSE> Verbose{};
  static constexpr Form<ELogLevel::DEBUG> Debug{};
  static constexpr Form<ELogLevel::INFO> Info{};
  static constexpr Form<ELogLevel::WARN> Warn{};
  static constexpr Form<ELogLevel::ERROR> Error{};
  static constexpr TaggedForm<ELogLevel::VERBOSE> VerboseT{};
  static constexpr TaggedForm<ELogLevel::DEBUG> DebugT{};
  static constexpr TaggedForm<ELogLevel::INFO> InfoT{};
  static constexpr TaggedForm<ELogLevel::WARN> WarnT{};
  static constexpr TaggedForm<ELogLevel::ERROR> ErrorT{};

  // Messages below the level are dropped; NONE drops all.
  static ELogLevel Level();
  static void SetLevel(ELogLevel level);
  static bool Enabled(ELogLevel level) { return Level() <= level; }

  // Takes every message that passes. Without one, errors go to the common log and the rest vanishes.
  using LogDelegate = std::function<void(const std::string& text, ELogLevel level)>;
  static void SetLogCallback(LogDelegate callback);

 private:
  static void Log(ELogLevel level, std::string_view tag, const std::string& text, const std::exception* error);
};

// Always active: a broken contract is an argument error for the caller.
struct PloverAssert {
  static void IsTrue(bool expression) { IsTrue(expression, "[Assertion failed] - this expression must be true"); }
  template <class... A>
  static void IsTrue(bool expression, std::string_view format, const A&... arguments) {
    if (!expression) throw std::invalid_argument(engine::Format(format, arguments...));
  }
};

}  // namespace sequencing
