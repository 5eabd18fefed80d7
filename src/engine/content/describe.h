#pragma once
// Descriptions: which members of a class can be authored, copied, stored and shown, and which operations content may
// call.
//
//   void HomeScreen::Describe(Fields& f) {
//     Component::Describe(f);                 // base members first, in declaration order
//     f("Coins", coins_)("Rewards", rewards_);
//   }
//   CLASS(HomeScreen).Call("ShowGift", With<int>(&HomeScreen::ShowGift)).Needs(Bookmark, "Show", "Hide");
//
// A description runs once per class and leaves a table of offsets; reading and copying call no setters.
#include <array>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/content/enum_names.h"
#include "engine/geometry/math.h"
#include "engine/objects/object.h"
#include "engine/objects/value.h"

namespace engine {

class Curve;
class Gradient;
class Json;
class ClassInfo;
class Component;
struct FieldTable;

enum class TypeKind : uint8_t {
  Bool,
  Int16,
  Int32,
  Int64,
  UInt64,
  Float,
  Double,
  Text,
  Enum,
  Vec2,
  Vec3,
  Vec4,
  Quat,
  Color,
  Rect,
  Bounds,
  Record,     // members by value
  List,       // of any other kind; an array has a fixed size
  Map,        // named items, in their order
  Optional,   // absent or one item
  Shared,     // a record that several owners share; absent when null
  Reference,  // to an object, tree or asset
  Value,
  Json  // kept as it is written, for those who read it themselves
};

// What a member is, with the operations that reading, writing and copying need.
struct Type {
  TypeKind kind;
  uint32_t size;
  bool plain = false;  // copied byte by byte
  void (*copy)(void* to, const void* from) = nullptr;
  const Type* item = nullptr;  // of lists, maps, optional and shared ones
  size_t (*count)(const void*) = nullptr;
  void* (*at)(void* list, size_t index) = nullptr;
  bool (*resize)(void* list, size_t count) = nullptr;  // false when the size is fixed
  const std::string& (*key)(const void* map, size_t index) = nullptr;
  void* (*insert)(void* map, std::string key) = nullptr;  // the item's place
  const FieldTable& (*fields)() = nullptr;                // of records
  const EnumNames* names = nullptr;
  const ClassInfo& (*target)() = nullptr;  // of references
  std::string Text() const;                // "list of Reward", for messages
};

template <class T>
const Type& TypeOf();

struct Field {
  std::string name;
  uint32_t offset = 0;
  const Type* type = nullptr;
  bool optional = false;                                        // may stay unbound in a screen
  bool references = false;                                      // holds references at some depth
  bool primaryKey = false, automatic = false, notNull = false;  // columns of a database
  std::string label;                                            // for panels, with the range of their sliders
  float low = 0, high = 0;
};

struct FieldTable {
  std::string name;  // of the record or class
  std::vector<Field> fields;
  const Field* Find(std::string_view field) const;
};

// Hands the members of one object or record to the table that is being made.
class Fields {
 public:
  Fields(FieldTable& table, const void* base) : table_(table), base_(static_cast<const char*>(base)) {}
  template <class T>
  Fields& operator()(const char* name, T& member) {
    return Add(name, &member, TypeOf<T>());
  }
  template <class T>
  Fields& Optional(const char* name, T& member) {
    Add(name, &member, TypeOf<T>());
    table_.fields.back().optional = true;
    return *this;
  }
  template <class... T>
  Fields& Named(const char* names, T&... members) {  // "Id, Count", as DESCRIBE has them
    return (Add(NextName(names).c_str(), &members, TypeOf<T>()), ...);
  }
  // These mark the member listed last.
  Fields& Label(std::string label, float low = 0, float high = 0);
  Fields& PrimaryKey(bool automatic = false);
  Fields& NotNull();

 private:
  Fields& Add(const char* name, const void* member, const Type& type);
  static std::string NextName(const char*& names);  // takes it off the front
  FieldTable& table_;
  const char* base_;
};

namespace detail {

FieldTable MakeTable(const std::type_info& type);  // named after the type

template <class T>
const FieldTable& RecordFields() {
  static const FieldTable table = [] {
    FieldTable made = MakeTable(typeid(T));
    T record{};
    Fields fields(made, &record);
    record.Describe(fields);
    return made;
  }();
  return table;
}

template <class T>
void CopyAs(void* to, const void* from) {
  *static_cast<T*>(to) = *static_cast<const T*>(from);
}

template <class T>
Type Basic(TypeKind kind) {
  return {.kind = kind, .size = sizeof(T), .plain = std::is_trivially_copyable_v<T>, .copy = &CopyAs<T>};
}

template <class T>
struct TypeMaker {  // enumerations and records
  static Type Make() {
    if constexpr (std::is_enum_v<T>) {
      static_assert(sizeof(T) == sizeof(int), "described enumerations are ints; declare them with ENUM");
      Type type = Basic<T>(TypeKind::Enum);
      type.names = &NamesOf(T{});
      return type;
    } else {
      static_assert(!std::is_base_of_v<Object, T>, "objects are held by Ref<T>, never by value");
      Type type = Basic<T>(TypeKind::Record);
      type.fields = &RecordFields<T>;
      return type;
    }
  }
};
#define ENGINE_BASIC_TYPE(T, K)                          \
  template <>                                            \
  struct TypeMaker<T> {                                  \
    static Type Make() { return Basic<T>(TypeKind::K); } \
  }
ENGINE_BASIC_TYPE(bool, Bool);
ENGINE_BASIC_TYPE(int16_t, Int16);
ENGINE_BASIC_TYPE(int32_t, Int32);
ENGINE_BASIC_TYPE(int64_t, Int64);
ENGINE_BASIC_TYPE(uint64_t, UInt64);
ENGINE_BASIC_TYPE(float, Float);
ENGINE_BASIC_TYPE(double, Double);
ENGINE_BASIC_TYPE(std::string, Text);
ENGINE_BASIC_TYPE(engine::Vec2, Vec2);
ENGINE_BASIC_TYPE(engine::Vec3, Vec3);
ENGINE_BASIC_TYPE(engine::Vec4, Vec4);
ENGINE_BASIC_TYPE(engine::Quat, Quat);
ENGINE_BASIC_TYPE(engine::Color, Color);
ENGINE_BASIC_TYPE(engine::Rect, Rect);
ENGINE_BASIC_TYPE(engine::Bounds, Bounds);
ENGINE_BASIC_TYPE(engine::Value, Value);
#undef ENGINE_BASIC_TYPE

template <class T>
struct TypeMaker<Ref<T>> {
  static Type Make();
};

template <>
struct TypeMaker<engine::Json> {
  static Type Make();
};

template <class List>
struct ListMaker {
  static Type Make() {
    Type type = Basic<List>(TypeKind::List);
    type.item = &TypeOf<typename List::value_type>();
    type.count = [](const void* l) { return static_cast<const List*>(l)->size(); };
    type.at = [](void* l, size_t i) -> void* { return &(*static_cast<List*>(l))[i]; };
    type.resize = [](void* l, size_t n) {
      static_cast<List*>(l)->resize(n);
      return true;
    };
    return type;
  }
};
template <class T>
struct TypeMaker<std::vector<T>> : ListMaker<std::vector<T>> {
  static_assert(!std::is_same_v<T, bool>, "a vector of bool has no addresses; use a deque");
};
template <class T>  // for lists that grow while others keep references to their items
struct TypeMaker<std::deque<T>> : ListMaker<std::deque<T>> {};

template <class T, size_t N>
struct TypeMaker<std::array<T, N>> {
  using List = std::array<T, N>;
  static Type Make() {
    Type type = Basic<List>(TypeKind::List);
    type.item = &TypeOf<T>();
    type.count = [](const void*) { return N; };
    type.at = [](void* l, size_t i) -> void* { return &(*static_cast<List*>(l))[i]; };
    type.resize = [](void*, size_t n) { return n == N; };
    return type;
  }
};

template <class T>
struct TypeMaker<std::vector<std::pair<std::string, T>>> {
  using Map = std::vector<std::pair<std::string, T>>;
  static Type Make() {
    Type type = Basic<Map>(TypeKind::Map);
    type.item = &TypeOf<T>();
    type.count = [](const void* m) { return static_cast<const Map*>(m)->size(); };
    type.at = [](void* m, size_t i) -> void* { return &(*static_cast<Map*>(m))[i].second; };
    type.resize = [](void* m, size_t n) {
      static_cast<Map*>(m)->resize(n);
      return true;
    };
    type.key = [](const void* m, size_t i) -> const std::string& { return (*static_cast<const Map*>(m))[i].first; };
    type.insert = [](void* m, std::string key) -> void* {
      return &static_cast<Map*>(m)->emplace_back(std::move(key), T{}).second;
    };
    return type;
  }
};

template <class T>
struct TypeMaker<std::map<std::string, T>> {
  using Map = std::map<std::string, T>;
  static Type Make() {
    Type type = Basic<Map>(TypeKind::Map);
    type.item = &TypeOf<T>();
    type.count = [](const void* m) { return static_cast<const Map*>(m)->size(); };
    type.at = [](void* m, size_t i) -> void* { return &std::next(static_cast<Map*>(m)->begin(), long(i))->second; };
    type.resize = [](void* m, size_t n) {
      if (n == 0) static_cast<Map*>(m)->clear();
      return n == 0;
    };
    type.key = [](const void* m, size_t i) -> const std::string& {
      return std::next(static_cast<const Map*>(m)->begin(), long(i))->first;
    };
    type.insert = [](void* m, std::string key) -> void* { return &(*static_cast<Map*>(m))[std::move(key)]; };
    return type;
  }
};

template <class T>
struct TypeMaker<std::optional<T>> {
  using Holder = std::optional<T>;
  static Type Make() {
    Type type = Basic<Holder>(TypeKind::Optional);
    type.item = &TypeOf<T>();
    type.count = [](const void* o) { return size_t(static_cast<const Holder*>(o)->has_value()); };
    type.at = [](void* o, size_t) -> void* { return &**static_cast<Holder*>(o); };
    type.resize = [](void* o, size_t n) {
      auto& holder = *static_cast<Holder*>(o);
      if (n == 0)
        holder.reset();
      else if (!holder)
        holder.emplace();
      return n <= 1;
    };
    return type;
  }
};

template <class T>
struct TypeMaker<std::shared_ptr<T>> {
  using Holder = std::shared_ptr<T>;
  static Type Make() {
    Type type = Basic<Holder>(TypeKind::Shared);
    type.item = &TypeOf<T>();
    type.count = [](const void* o) { return size_t(*static_cast<const Holder*>(o) != nullptr); };
    type.at = [](void* o, size_t) -> void* { return static_cast<Holder*>(o)->get(); };
    type.resize = [](void* o, size_t n) {
      auto& holder = *static_cast<Holder*>(o);
      if (n == 0)
        holder.reset();
      else if (!holder)
        holder = std::make_shared<T>();
      return n <= 1;
    };
    return type;
  }
};

}  // namespace detail

template <class T>
const Type& TypeOf() {
  static const Type type = detail::TypeMaker<T>::Make();
  return type;
}

// --- Classes of objects ---

// A member function that content can call by its name, with arguments of the listed types.
struct Operation {
  std::string name;
  std::vector<const Type*> parameters;
  std::function<Value(Object&, std::span<const Value>)> call;
};

// Names that code asks its content for, such as the bookmarks of a sequence.
struct Need {
  std::string kind;
  std::vector<std::string> names;
};
inline constexpr const char* Bookmark = "bookmark";
inline constexpr const char* Parameter = "parameter";

class ClassInfo {
 public:
  const std::string& Name() const { return name_; }
  const ClassInfo* Base() const { return base_; }  // null for Object
  bool IsA(const ClassInfo& other) const {
    for (const ClassInfo* c = this; c; c = c->base_)
      if (c == &other) return true;
    return false;
  }
  bool CanCreate() const { return create_ != nullptr; }
  Object* Create() const;  // the caller owns it; throws for abstract classes
  const FieldTable& Fields() const;
  // The operation of that name that takes so many arguments, own ones before inherited ones.
  const Operation* FindCall(std::string_view name, size_t arguments) const;
  bool HasCall(std::string_view name) const;
  const std::vector<Need>& Needs() const { return needs_; }
  const std::vector<Operation>& Calls() const { return calls_; }
  bool MustBind() const;  // an unbound reference in content is an error; inherited
  uint32_t Hooks() const { return hooks_; }

  static const ClassInfo* Find(std::string_view name);
  static const ClassInfo& Of(const std::type_info& type);
  static std::vector<const ClassInfo*> All();  // by name

 private:
  template <class T>
  friend const ClassInfo& ClassOf();
  friend class ClassSetup;
  static ClassInfo& Edit(const std::type_info& type);

  std::string name_;
  const ClassInfo* base_ = nullptr;
  Object* (*create_)() = nullptr;
  uint32_t hooks_ = 0;
  bool mustBind_ = false, listed_ = false;
  std::vector<Operation> calls_;
  std::vector<Need> needs_;
  mutable std::unique_ptr<FieldTable> fields_;
};

// Which of the engine's callbacks a component overrides.
enum Hook : uint32_t {
  kStartUp = 1,
  kOnEnable = 2,
  kFirstFrame = 4,
  kFrameTick = 8,
  kLateTick = 16,
  kOnDisable = 32,
  kOnDestroy = 64,
  kOnAppPause = 128,
  kOnAppQuit = 256,
  kOnRectChange = 512,
  kOnParentChange = 1024,
  kOnChildrenChange = 2048
};

template <class T>
uint32_t HooksOf() {
  uint32_t hooks = 0;
  if constexpr (std::is_base_of_v<Component, T>) {
#define ENGINE_HOOK(name, ...) \
  if (!std::is_same_v<decltype(&T::name), void (Component::*)(__VA_ARGS__)>) hooks |= k##name
    ENGINE_HOOK(StartUp);
    ENGINE_HOOK(OnEnable);
    ENGINE_HOOK(FirstFrame);
    ENGINE_HOOK(FrameTick);
    ENGINE_HOOK(LateTick);
    ENGINE_HOOK(OnDisable);
    ENGINE_HOOK(OnDestroy);
    ENGINE_HOOK(OnAppPause, bool);
    ENGINE_HOOK(OnAppQuit);
    ENGINE_HOOK(OnRectChange);
    ENGINE_HOOK(OnParentChange);
    ENGINE_HOOK(OnChildrenChange);
#undef ENGINE_HOOK
  }
  return hooks;
}

template <class T>
const ClassInfo& ClassOf() {
  static const ClassInfo& info = []() -> const ClassInfo& {
    ClassInfo& made = ClassInfo::Edit(typeid(T));
    if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>) {
      made.create_ = []() -> Object* { return new T(); };
    }
    made.hooks_ = HooksOf<T>();
    return made;
  }();
  return info;
}

template <class T>
Type detail::TypeMaker<Ref<T>>::Make() {
  Type type = Basic<Ref<T>>(TypeKind::Reference);
  type.target = &ClassOf<T>;
  return type;
}

// Converts a value to the type an operation wants: numbers into one another when nothing is lost, names of
// enumerations.
bool ConvertValue(const Value& value, const Type& type, void* out);

// Picks one overload of several: With<int, Mood>(&HomeScreen::ShowGift).
template <class... A>
struct WithArguments {
  template <class R, class C>
  constexpr auto operator()(R (C::*method)(A...)) const {
    return method;
  }
  template <class R, class C>
  constexpr auto operator()(R (C::*method)(A...) const) const {
    return method;
  }
};
template <class... A>
inline constexpr WithArguments<A...> With{};

class ClassSetup {
 public:
  template <class T>
  static ClassSetup For(const char* name) {
    ClassOf<T>();
    return ClassSetup(typeid(T), name);
  }
  template <class R, class C, class... A>
  ClassSetup& Call(const char* name, R (C::*method)(A...)) {
    return AddCall<R, C, A...>(name, method);
  }
  template <class R, class C, class... A>
  ClassSetup& Call(const char* name, R (C::*method)(A...) const) {
    return AddCall<R, C, A...>(name, method);
  }
  template <class... Names>
  ClassSetup& Needs(const char* kind, Names... names) {
    info_->needs_.push_back({kind, {std::string(names)...}});
    return *this;
  }
  ClassSetup& MustBind() {
    info_->mustBind_ = true;
    return *this;
  }

 private:
  ClassSetup(const std::type_info& type, const char* name);
  template <class R, class C, class... A, class M>
  ClassSetup& AddCall(const char* name, M method) {
    auto call = [method](Object& object, std::span<const Value> values) -> Value {
      return Apply<R, C, A...>(method, object, values, std::index_sequence_for<A...>());
    };
    info_->calls_.push_back({name, {&TypeOf<std::decay_t<A>>()...}, std::move(call)});
    return *this;
  }
  template <class R, class C, class... A, class M, size_t... I>
  static Value Apply(M method, Object& object, std::span<const Value> values, std::index_sequence<I...>) {
    std::tuple<std::decay_t<A>...> arguments;
    if (values.size() != sizeof...(A) ||
        !(ConvertValue(values[I], TypeOf<std::decay_t<A>>(), &std::get<I>(arguments)) && ...)) {
      throw std::invalid_argument("The arguments don't fit the operation.");
    }
    C& target = static_cast<C&>(object);
    if constexpr (std::is_void_v<R> || !std::is_constructible_v<Value, R>) {
      (target.*method)(std::get<I>(arguments)...);
      return {};
    } else {
      return Value((target.*method)(std::get<I>(arguments)...));
    }
  }
  ClassInfo* info_;
};

}  // namespace engine

// The whole description of a plain record: its members under their own names, DESCRIBE(Id, Count).
// It is a template, so that only the files that describe the record pay for compiling it.
#define DESCRIBE(...) \
  void Describe(auto& fields) { fields.Named(#__VA_ARGS__, __VA_ARGS__); }

#define ENGINE_JOIN2(a, b) a##b
#define ENGINE_JOIN(a, b) ENGINE_JOIN2(a, b)
// Registers a class under its name, so that content can make it and call its listed operations. In the class's source
// file.
#define CLASS(T) CLASS_NAMED(T, #T)
#define CLASS_NAMED(T, name)                                                                \
  [[maybe_unused]] static const ::engine::ClassSetup ENGINE_JOIN(classSetup, __COUNTER__) = \
      ::engine::ClassSetup::For<T>(name)
