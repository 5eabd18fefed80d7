/*
 * Registers fields, properties and methods of a class under names so that sequences can read,
 * write or call them. Each call in a BIND_MEMBERS chain builds one Row and adds it to
 * PropertyReflectionCompiledOutput. The member is a template argument, so the stored functions are
 * plain function pointers that capture nothing. They take an engine::Object and go through Target
 * to get the real class.
 */
#pragma once
// Makes members of a class reachable for sequences, one line each, in the source file of the class:
//
//   BIND_MEMBERS(ScorePanelController)
//       .Field<&ScorePanelController::CleanProgress>("CleanProgress")
//       .Property<&ScorePanelController::Shine, &ScorePanelController::SetShine>("Shine")
//       .Call<&ScorePanelController::Reset>("Reset");
//
// Tracks name them "ScorePanelController.CleanProgress"; those of a base class also go by the names of the derived
// ones. Of several overloads With<int>(&Class::Member) picks one. Functions that take the object first will do as well.
#include "sequencing/plover_trigger_property.h"

namespace sequencing {

template <class C>
class BoundMembers {
 public:
  // Drops any namespace: "game::Swing" becomes "Swing". Without a colon rfind gives npos, and npos
  // + 1 wraps to 0, which keeps the whole name. The view doesn't own its text, so the name must
  // outlive this object, as the macro's literal does.
  explicit BoundMembers(std::string_view name) : class_(name.substr(name.rfind(':') + 1)) {}

  // A key is given only where stored content needs it; else it is formed from the names.
  template <auto Member>
  BoundMembers& Field(const char* name, uint64_t key = 0) {
    // Get serves fields as well as getters, since std::invoke on a pointer to a data member yields
    // that member.
    return Add<std::decay_t<decltype(std::declval<C&>().*Member)>>(
        name, key, &Get<Member>, +[](engine::Object* component, const ValueOf<Member>& value) {
          if (C* target = Target(component)) target->*Member = value;
        });
  }
  template <auto Getter, auto Setter>
  BoundMembers& Property(const char* name, uint64_t key = 0) {
    return Add<ValueOf<Getter>>(
        name, key, &Get<Getter>, +[](engine::Object* component, const ValueOf<Getter>& value) {
          if (C* target = Target(component)) std::invoke(Setter, *target, value);
        });
  }
  template <auto Method>
  BoundMembers& Call(const char* name, uint64_t key = 0) {
    // Method is passed a second time as an ordinary argument so that overload resolution can
    // deduce its parameter types.
    AddCall<Method>(name, key, Method);
    return *this;
  }

 private:
  using Row = PropertyReflectionCompiledOutput::Row;
  template <auto Getter>
  using ValueOf = std::decay_t<std::invoke_result_t<decltype(Getter), C&>>;
  // Objects are held by reference among the authored values.
  template <class P, class Plain = std::remove_cvref_t<std::remove_pointer_t<std::remove_cvref_t<P>>>>
  using Argument =
      std::conditional_t<std::is_base_of_v<engine::Object, Plain>, engine::Ref<Plain>, std::remove_cvref_t<P>>;

  // Null stays null, and callers treat it as nothing to do: getters return a zero value, while
  // setters and calls are skipped. An object of a foreign class throws std::bad_cast.
  static C* Target(engine::Object* component) {
    if (component && !component->Class().IsA(engine::ClassOf<C>())) throw std::bad_cast();
    return static_cast<C*>(component);
  }
  template <auto Getter>
  static ValueOf<Getter> Get(engine::Object* component) {
    C* target = Target(component);
    return target ? std::invoke(Getter, *target) : ZeroValue<ValueOf<Getter>>();
  }
  template <class P>
  static decltype(auto) Pass(const Argument<P>& value) {
    // Turns a stored value back into what the method expects. An object taken by pointer comes
    // from Get(), one taken by reference is dereferenced, and an int passes through unchanged.
    if constexpr (std::is_pointer_v<P>)
      return value.Get();
    else if constexpr (!std::is_same_v<Argument<P>, std::remove_cvref_t<P>>)
      return *value;
    else
      return value;
  }

  template <auto Method, class R, class B, class... P>
  void AddCall(const char* name, uint64_t key, R (B::*)(P...)) {
    AddCall<Method, P...>(name, key);
  }
  template <auto Method, class R, class B, class... P>
  void AddCall(const char* name, uint64_t key, R (B::*)(P...) const) {
    AddCall<Method, P...>(name, key);
  }
  template <auto Method, class R, class B, class... P>
  void AddCall(const char* name, uint64_t key, R (*)(B&, P...)) {
    AddCall<Method, P...>(name, key);
  }
  template <auto Method, class... P>
  void AddCall(const char* name, uint64_t key) {
    Row row = Named(name, key);
    // A call fills slot 0 only, whereas a field or property puts its getter in slot 0 and its
    // setter in slot 1.
    row.callables[0] = +[](engine::Object* component, const Argument<P>&... values) {
      if (C* target = Target(component)) std::invoke(Method, *target, Pass<P>(values)...);
    };
    row.argumentCount = sizeof...(P);
    row.makeTrigger = &MakeTrigger<Argument<P>...>;
    PropertyReflectionCompiledOutput::Add(std::move(row));
  }
  template <class... A>
  static std::unique_ptr<PloverTriggerPropertyComponentBase> MakeTrigger(const engine::Json& arguments,
                                                                         const engine::ReadOptions& options) {
    // Every argument is read in order, even after a failure, and one failure is enough to return
    // null. If the second of three fails, good goes true, false, false, because the third result
    // is combined with the earlier false.
    auto property = std::make_unique<PloverTriggerPropertyBase<A...>>();
    bool good = true;
    int i = 0;
    std::apply(
        [&](A&... values) {
          ((good = engine::ReadValue(arguments[i++], engine::TypeOf<A>(), &values, options, "Args") && good), ...);
        },
        property->m_Values);
    return good ? std::move(property) : nullptr;
  }

  template <class T>
  BoundMembers& Add(const char* name, uint64_t key, PloverPropertyGetter<T> getter, PloverPropertySetter<T> setter) {
    Row row = Named(name, key);
    row.callables[0] = getter;
    row.callables[1] = setter;
    row.value = &engine::TypeOf<T>();
    PropertyReflectionCompiledOutput::Add(std::move(row));
    return *this;
  }
  Row Named(const char* name, uint64_t key) const {
    Row row;
    row.name = std::string(class_) + "." + name;
    // A key of 0 means none was given, and "Class.Member" is hashed instead. Renaming a class or
    // member thus changes its key, unless the old one is passed explicitly.
    row.key = key ? key : PloverUtility::HashString(row.name);
    return row;
  }
  std::string_view class_;
};

}  // namespace sequencing

// The counter gives each use in a source file its own variable, whose initialisation runs the
// chain. It ends without a semicolon so that the member calls can follow.
#define BIND_MEMBERS(Class) \
  [[maybe_unused]] static const auto ENGINE_JOIN(boundMembers, __COUNTER__) = ::sequencing::BoundMembers<Class>(#Class)
