#pragma once
// The data that travels with states, actions and events, of exactly the type that was put in.
#include <memory>
#include <string>
#include <typeinfo>
#include <variant>

#include "engine/content/enum_names.h"
#include "engine/objects/object.h"

namespace engine {

class Value {
 public:
  // These six stand in the source file: the variant's own are slow to compile, and nearly every file would need them.
  Value();
  Value(const Value&);
  Value(Value&&) noexcept;
  Value& operator=(const Value&);
  Value& operator=(Value&&) noexcept;
  ~Value();

  Value(std::nullptr_t) : Value() {}
  Value(bool v) : data_(v), type_(&typeid(bool)) {}
  Value(int v) : data_(int32_t(v)), type_(&typeid(int32_t)) {}
  Value(int64_t v) : data_(v), type_(&typeid(int64_t)) {}
  Value(float v) : data_(v), type_(&typeid(float)) {}
  Value(double v) : data_(v), type_(&typeid(double)) {}
  Value(const char* v) : Value(std::string(v)) {}
  Value(std::string v) : data_(std::move(v)), type_(&typeid(std::string)) {}
  template <class E, std::enable_if_t<std::is_enum_v<E>, int> = 0>
  Value(E v) : data_(EnumData{int(v), &NamesOf(v)}), type_(&typeid(E)) {}
  template <class T, std::enable_if_t<std::is_base_of_v<Object, T>, int> = 0>
  Value(T* object) : data_(AnyRef(object)), type_(object ? &typeid(Object) : nullptr) {}
  template <class T>
  Value(const Ref<T>& object) : Value(object.Get()) {}
  template <class T, std::enable_if_t<!std::is_base_of_v<Object, T>, int> = 0>
  Value(std::shared_ptr<T> record) : data_(std::shared_ptr<void>(record)), type_(record ? &typeid(T) : nullptr) {}
  // A record by value: Value::Of(HomeStateData{...}); copies of the value share it.
  template <class T>
  static Value Of(T record) {
    return Value(std::make_shared<T>(std::move(record)));
  }

  // The content when it is exactly a T (for objects: a T or derived from it), else null.
  template <class T>
  auto As() const {
    if constexpr (std::is_base_of_v<Object, T>) {
      auto* ref = std::get_if<AnyRef>(&data_);
      return ref ? dynamic_cast<T*>(ref->Get()) : static_cast<T*>(nullptr);
    } else if constexpr (std::is_enum_v<T>) {
      return Is<T>() ? reinterpret_cast<const T*>(&std::get<EnumData>(data_).value) : static_cast<const T*>(nullptr);
    } else if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, int> || std::is_same_v<T, int64_t> ||
                         std::is_same_v<T, float> || std::is_same_v<T, double> || std::is_same_v<T, std::string>) {
      return std::get_if<T>(&data_);
    } else {
      return Is<T>() ? static_cast<T*>(std::get<std::shared_ptr<void>>(data_).get()) : static_cast<T*>(nullptr);
    }
  }
  template <class T>
  T Or(T fallback) const {  // data.Or(0)
    auto* found = As<T>();
    return found ? *found : fallback;
  }
  template <class T>
  std::shared_ptr<T> Share() const {
    return Is<T>() ? std::static_pointer_cast<T>(std::get<std::shared_ptr<void>>(data_)) : nullptr;
  }

  bool IsNone() const;  // also when the object is gone
  explicit operator bool() const { return !IsNone(); }
  // Numbers, booleans and enumerations of any kind; false when it is something else.
  bool ToNumber(double& out) const;
  bool ToInteger(int64_t& out) const;
  std::string ToText() const;  // for messages: "" for nothing, "True", names of enumerations, the class of a record
  friend bool operator==(const Value& a, const Value& b);

 private:
  struct EnumData {
    int value;
    const EnumNames* names;
    friend bool operator==(const EnumData& a, const EnumData& b) { return a.value == b.value && a.names == b.names; }
  };
  template <class T>
  bool Is() const {
    return type_ && *type_ == typeid(T);
  }

  std::variant<std::monostate, bool, int32_t, int64_t, float, double, std::string, EnumData, AnyRef,
               std::shared_ptr<void>>
      data_;
  const std::type_info* type_ = nullptr;
};

}  // namespace engine
