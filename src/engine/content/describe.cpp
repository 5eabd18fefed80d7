/*
 * Keeps what the engine knows of its classes at run time: names, bases, fields and callable
 * operations. ClassInfo::Edit makes an entry for a class and its bases on first use, and
 * ClassSetup adds it to the index by name. Fields are found only when asked for, by letting a
 * sample object describe itself. ConvertValue works on the same Type descriptions and writes a
 * loose Value into a typed member.
 */
#include "engine/content/describe.h"

#include <cxxabi.h>

#include <cmath>
#include <cstdlib>
#include <cstring>
#include <mutex>
#include <typeindex>

#include "engine/geometry/curve.h"
#include "engine/objects/component.h"
#include "engine/objects/type_name.h"

namespace engine {

namespace {

// The compiler's own record of a class knows its bases, so no class has to name its own.
const std::type_info* BaseType(const std::type_info& type) {
  // The type info for a single base at the object's own address; other cases come as the type with
  // a list.
  if (auto* single = dynamic_cast<const abi::__si_class_type_info*>(&type)) return single->__base_type;
  if (auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type)) {
    for (unsigned i = 0; i < several->__base_count; ++i) {
      // Of several bases the one at offset 0 counts, as it shares the object's address. For a
      // class derived from Component and then from some interface with virtual functions, that is
      // Component.
      if (several->__base_info[i].__offset() == 0) return several->__base_info[i].__base_type;
    }
  }
  return nullptr;
}

struct Classes {
  // Recursive, for Edit calls itself for the base, and Fields holds the lock while it runs
  // constructors and Describe, which may ask for classes again.
  std::recursive_mutex lock;
  std::unordered_map<std::type_index, std::unique_ptr<ClassInfo>> byType;
  std::map<std::string, const ClassInfo*, std::less<>> byName;
};
Classes& TheClasses() {
  // Made at first use, so that registrations can run in any order, and never deleted, so that
  // destructors at exit still find it.
  static auto* classes = new Classes;
  return *classes;
}

// A record that holds a list of itself is still being described when it is asked: then the answer is yes, to be safe.
bool HoldsReferences(const Type& type, int depth = 0) {
  switch (type.kind) {
    case TypeKind::Reference:
    case TypeKind::Value:
      return true;
    case TypeKind::List:
    case TypeKind::Map:
    case TypeKind::Optional:
      return HoldsReferences(*type.item, depth);
    case TypeKind::Record: {
      // Only records count towards the depth, not the lists around them. The outermost has depth
      // 0, so the tenth one inside another is answered with yes, which also ends an endless
      // nesting.
      if (depth > 8) return true;
      for (const Field& field : type.fields().fields)
        if (HoldsReferences(*field.type, depth + 1)) return true;
      return false;
    }
    default:
      return false;
  }
}

}  // namespace

std::string Type::Text() const {
  switch (kind) {
    case TypeKind::Bool:
      return "true or false";
    case TypeKind::Int16:
    case TypeKind::Int32:
    case TypeKind::Int64:
    case TypeKind::UInt64:
      return "whole number";
    case TypeKind::Float:
    case TypeKind::Double:
      return "number";
    case TypeKind::Text:
      return "text";
    case TypeKind::Enum:
      return "name of " + names->Type();
    case TypeKind::Vec2:
      return "2 numbers";
    case TypeKind::Vec3:
      return "3 numbers";
    case TypeKind::Vec4:
      return "4 numbers";
    case TypeKind::Quat:
      return "rotation (3 angles or 4 numbers)";
    case TypeKind::Color:
      return "colour (\"#RRGGBB\" or 3 to 4 numbers)";
    case TypeKind::Rect:
      return "rectangle (4 numbers)";
    case TypeKind::Bounds:
      return "box (center and extents)";
    case TypeKind::Record:
      return fields().name;
    case TypeKind::List:
      return "list of " + item->Text();
    case TypeKind::Map:
      return "named items of " + item->Text();
    case TypeKind::Optional:
    case TypeKind::Shared:
      return item->Text();
    case TypeKind::Reference:
      return target().Name();
    case TypeKind::Value:
      return "number, text, true or false";
    case TypeKind::Json:
      return "any value";
  }
  return {};
}

const Field* FieldTable::Find(std::string_view field) const {
  for (const Field& f : fields)
    if (f.name == field) return &f;
  return nullptr;
}

Fields& Fields::Add(const char* name, const void* member, const Type& type) {
  Field& field = table_.fields.emplace_back();
  field.name = name;
  // The distance from the start of the sample, which holds for any object of the same class. The
  // member must therefore lie inside the object itself, not behind a pointer.
  field.offset = uint32_t(static_cast<const char*>(member) - base_);
  field.type = &type;
  return *this;
}

std::string Fields::NextName(const char*& names) {
  // Takes one name off a list and moves the pointer behind it: "Time, Call" gives "Time" and
  // leaves ", Call". At the end of the list the name is empty.
  names += std::strspn(names, ", ");
  std::string name(names, std::strcspn(names, ", "));
  names += name.size();
  return name;
}

Fields& Fields::Label(std::string label, float low, float high) {
  // This and the setters below change the field added last, so they must follow an Add.
  Field& last = table_.fields.back();
  last.label = std::move(label);
  last.low = low;
  last.high = high;
  return *this;
}

Fields& Fields::PrimaryKey(bool automatic) {
  table_.fields.back().primaryKey = true;
  table_.fields.back().automatic = automatic;
  return *this;
}

Fields& Fields::NotNull() {
  table_.fields.back().notNull = true;
  return *this;
}

FieldTable detail::MakeTable(const std::type_info& type) { return {ShortName(type), {}}; }

ClassInfo& ClassInfo::Edit(const std::type_info& type) {
  Classes& classes = TheClasses();
  std::lock_guard guard(classes.lock);
  std::unique_ptr<ClassInfo>& info = classes.byType[type];
  if (!info) {
    info = std::make_unique<ClassInfo>();
    ClassInfo& made = *info;  // the map may move while the base is added
    made.name_ = ShortName(type);
    // Object ends the chain of bases. The other classes get their base entered here too, whether
    // or not it is ever registered, so walks along base_ find no gap.
    if (type != typeid(Object)) {
      const std::type_info* base = BaseType(type);
      if (base) made.base_ = &Edit(*base);
    }
    return made;
  }
  return *info;
}

// A class that was never registered gets an entry as well, but Find doesn't know it and Create
// throws for it.
const ClassInfo& ClassInfo::Of(const std::type_info& type) { return Edit(type); }

const ClassInfo* ClassInfo::Find(std::string_view name) {
  Classes& classes = TheClasses();
  std::lock_guard guard(classes.lock);
  auto found = classes.byName.find(name);
  return found == classes.byName.end() ? nullptr : found->second;
}

std::vector<const ClassInfo*> ClassInfo::All() {
  std::vector<const ClassInfo*> all;
  for (auto& [name, info] : TheClasses().byName) all.push_back(info);
  return all;
}

Object* ClassInfo::Create() const {
  // Only a class with a create function can be made from its ClassInfo.
  if (!create_) throw std::logic_error(name_ + " can't be created by its class.");
  Object* made = create_();
  // Set once the constructor has run, so the constructor can't count on it.
  made->class_ = this;
  return made;
}

const FieldTable& ClassInfo::Fields() const {
  Classes& classes = TheClasses();
  std::lock_guard guard(classes.lock);
  // Built at the first call and then kept. A class without a create function gets a table with its
  // name and no fields.
  if (!fields_) {
    auto table = std::make_unique<FieldTable>();
    table->name = name_;
    if (create_) {
      // The sample serves only to measure where members lie and is gone after this block; the
      // table keeps offsets, no pointers into it.
      std::unique_ptr<Object> sample(create_());
      engine::Fields fields(*table, sample.get());
      sample->Describe(fields);
      for (Field& field : table->fields) field.references = HoldsReferences(*field.type);
    }
    fields_ = std::move(table);
  }
  return *fields_;
}

const Operation* ClassInfo::FindCall(std::string_view name, size_t arguments) const {
  // The class itself comes before its bases, so its operation hides one of a base with the same
  // name and number of arguments. With another number both can be called.
  for (const ClassInfo* c = this; c; c = c->base_) {
    for (const Operation& call : c->calls_)
      if (call.name == name && call.parameters.size() == arguments) return &call;
  }
  return nullptr;
}

bool ClassInfo::HasCall(std::string_view name) const {
  for (const ClassInfo* c = this; c; c = c->base_) {
    for (const Operation& call : c->calls_)
      if (call.name == name) return true;
  }
  return false;
}

bool ClassInfo::MustBind() const {
  // A base that must be bound passes this on to what derives from it.
  for (const ClassInfo* c = this; c; c = c->base_)
    if (c->mustBind_) return true;
  return false;
}

ClassSetup::ClassSetup(const std::type_info& type, const char* name) : info_(&ClassInfo::Edit(type)) {
  Classes& classes = TheClasses();
  std::lock_guard guard(classes.lock);
  // Replaces the short name that Edit took from the type; a table of fields made later takes this
  // one.
  info_->name_ = name;
  // emplace leaves an existing entry alone. The same class may come twice, but a second class of
  // that name would make lookups by name ambiguous, so the program ends.
  auto [place, isNew] = classes.byName.emplace(name, info_);
  if (!isNew && place->second != info_) {
    std::fprintf(stderr, "two classes are registered as %s\n", name);
    std::abort();
  }
}

// The caller must pass an out that points to exactly the described type, since it is cast
// unchecked. On false the target keeps its value, except for a reference, which may have been
// cleared.
bool ConvertValue(const Value& value, const Type& type, void* out) {
  auto whole = [&](int64_t low, int64_t high, auto* to) {
    int64_t number = 0;
    // Out of range is refused, never cut off: 70000 doesn't become an Int16, nor 2 a bool.
    if (!value.ToInteger(number) || number < low || number > high) return false;
    *to = std::remove_pointer_t<decltype(to)>(number);
    return true;
  };
  double real = 0;
  switch (type.kind) {
    case TypeKind::Bool:
      return whole(0, 1, static_cast<bool*>(out));
    case TypeKind::Int16:
      return whole(INT16_MIN, INT16_MAX, static_cast<int16_t*>(out));
    case TypeKind::Int32:
      return whole(INT32_MIN, INT32_MAX, static_cast<int32_t*>(out));
    case TypeKind::Int64:
      return whole(INT64_MIN, INT64_MAX, static_cast<int64_t*>(out));
    case TypeKind::UInt64:
      // The number passes through an int64_t, so the upper half of the unsigned range can't be
      // reached.
      return whole(0, INT64_MAX, static_cast<uint64_t*>(out));
    case TypeKind::Float:
      if (!value.ToNumber(real)) return false;
      *static_cast<float*>(out) = float(real);
      return true;
    case TypeKind::Double:
      if (!value.ToNumber(real)) return false;
      *static_cast<double*>(out) = real;
      return true;
    case TypeKind::Text: {
      if (!value.As<std::string>() && !value.IsNone()) return false;
      *static_cast<std::string*>(out) = value.ToText();
      return true;
    }
    case TypeKind::Enum: {
      if (const std::string* name = value.As<std::string>()) {
        const EnumNames::Item* item = type.names->Find(*name);
        if (item) *static_cast<int*>(out) = item->value;
        return item != nullptr;
      }
      // A number is taken without a look at the names, so it may be one that no name stands for.
      return whole(INT32_MIN, INT32_MAX, static_cast<int32_t*>(out));
    }
    case TypeKind::Reference: {
      Object* object = value.As<Object>();
      if (object && !object->Class().IsA(type.target())) return false;
      *static_cast<AnyRef*>(out) = AnyRef(object);  // a Ref is nothing but its AnyRef
      // The object is null both for no value and for a value of another kind; only the first is a
      // valid null reference.
      return object || value.IsNone();
    }
    case TypeKind::Record: {
      // There is one Type object for each type, so comparing addresses tells a curve from other
      // records, which aren't converted.
      const Curve* curve = &type == &TypeOf<Curve>() ? value.As<Curve>() : nullptr;
      if (curve) *static_cast<Curve*>(out) = *curve;
      return curve != nullptr;
    }
    case TypeKind::Value:
      *static_cast<Value*>(out) = value;
      return true;
    default:
      return false;
  }
}

}  // namespace engine
