#pragma once
// The one way to check a contract: a failed check throws at once, with a formatted message. The first exception that
// reaches the engine ends the app, so these are for mistakes in code, never for bad data or an expected failure.
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/objects/object.h"
#include "engine/objects/type_name.h"
#include "engine/objects/value.h"
#include "engine/text/format.h"
#include "foundation/util/string_utils.h"

namespace game {

class ArgumentError : public std::invalid_argument {
 public:
  explicit ArgumentError(const std::string& message, std::string_view name = {})
      : std::invalid_argument(message), argument(name) {}
  std::string argument;  // which one; "" when the message says it
};
class ArgumentNullError : public ArgumentError {
  using ArgumentError::ArgumentError;
};
class ArgumentRangeError : public ArgumentError {
  using ArgumentError::ArgumentError;
};
class InvalidOperationError : public std::logic_error {
  using std::logic_error::logic_error;
};

// Messages are format texts: "{0}" is the first argument behind the message.
class Assert {
 public:
  // For pointers, callbacks, optional values and shared records.
  template <class T>
  static void NotNull(const T& argument, std::string_view name) {
    NotNull(argument, name, "Argument '{0}' must not be null", name);
  }
  template <class T>
  static void NotNull(const engine::Ref<T>& object, std::string_view name) {
    NotNull(object, name, "Engine object '{0}' must not be destroyed", name);
  }
  template <class T, class... A>
  static void NotNull(const T& argument, std::string_view name, std::string_view message, const A&... args) {
    if (!argument) throw ArgumentNullError(engine::Format(message, args...), name);
  }

  // More than white space.
  static void HasText(std::string_view text, std::string_view name) {
    HasText(text, name, "Argument '{0}' must not be null or resolve to an empty string", name);
  }
  template <class... A>
  static void HasText(std::string_view text, std::string_view name, std::string_view message, const A&... args) {
    if (!StringUtils::HasText(text)) throw ArgumentNullError(engine::Format(message, args...), name);
  }

  template <class C>
  static void HasLength(const C& collection, std::string_view name) {
    HasLength(collection, name, "Argument '{0}' must not be null or resolve to an empty collection", name);
  }
  template <class C, class... A>
  static void HasLength(const C& collection, std::string_view name, std::string_view message, const A&... args) {
    if (std::empty(collection)) throw ArgumentNullError(engine::Format(message, args...), name);
  }

  // For collections of what NotNull takes.
  template <class C>
  static void HasElements(const C& collection, std::string_view name) {
    HasElements(collection, name,
                "Argument '{0}' must not be null or resolve to an empty collection and must contain non-null elements",
                name);
  }
  template <class C, class... A>
  static void HasElements(const C& collection, std::string_view name, std::string_view message, const A&... args) {
    bool ok = !std::empty(collection);
    for (const auto& element : collection) ok = ok && element;
    if (!ok) throw ArgumentNullError(engine::Format(message, args...), name);
  }

  template <class... A>
  static void IsTrue(bool condition, std::string_view message, const A&... args) {
    if (!condition) throw ArgumentError(engine::Format(message, args...));
  }
  template <class... A>
  static void State(bool condition, std::string_view message, const A&... args) {
    if (!condition) throw InvalidOperationError(engine::Format(message, args...));
  }

  // Nothing at all passes, too: that is NotNull's business.
  template <class T>
  static void Type(const engine::Value& argument, std::string_view name) {
    if (!argument || argument.As<T>()) return;
    Type<T>(argument, name, "Argument '{0}' must be instance of {1}", name, engine::ShortName(typeid(T)));
  }
  template <class T, class... A>
  static void Type(const engine::Value& argument, std::string_view name, std::string_view message, const A&... args) {
    if (argument && !argument.As<T>()) throw ArgumentError(engine::Format(message, args...), name);
  }

  // The action must throw exactly an E; a class derived from it doesn't count.
  template <class E, class F>
  static void Fail(F&& action) {
    Fail<E>(action, "Action must throw {0}", engine::ShortName(typeid(E)));
  }
  template <class E, class F, class... A>
  static void Fail(F&& action, std::string_view message, const A&... args) {
    try {
      action();
    } catch (const std::exception& error) {
      if (typeid(error) == typeid(E)) return;
      throw ArgumentError(
          engine::Format("Expected {0} but got {1}", engine::ShortName(typeid(E)), engine::ShortName(typeid(error))));
    }
    throw InvalidOperationError(engine::Format(message, args...));
  }
};

}  // namespace game
