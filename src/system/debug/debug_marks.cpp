/*
 * Collects what an object shows on the debug panel from two sources: the labelled fields of its
 * class description and the marks that static objects register for each class. Of begins with the
 * class name as the tab name and adds the described fields, then AddDeclared goes up to the root
 * base and appends on the way back down. Base marks therefore come first, and the most derived tab
 * name that isn't empty wins.
 */
#include "system/debug/debug_marks.h"

namespace game {

namespace {

template <class T>
DebugMarks::Field Described(const engine::Field& field) {
  const auto at = [offset = field.offset](engine::Object& object) -> T& {
    return *reinterpret_cast<T*>(reinterpret_cast<char*>(&object) + offset);
  };
  // Unless low is below high, the default range of 0 to 1 stands.
  const DebugRange range = field.low < field.high ? DebugRange{field.low, field.high} : DebugRange{};
  return {field.name, field.label, range, [at](engine::Object& object) { return engine::Value(at(object)); },
          [at](engine::Object& object, float value) { at(object) = T(value); }};
}

void AddDeclared(DebugMarks& all, const engine::ClassInfo& type) {
  if (type.Base()) AddDeclared(all, *type.Base());
  const DebugMarks& own = DebugMarks::Declared(type);
  const auto append = [](auto& to, const auto& from) { to.insert(to.end(), from.begin(), from.end()); };
  append(all.CheckBoxes, own.CheckBoxes);
  append(all.Sliders, own.Sliders);
  append(all.Labels, own.Labels);
  append(all.Buttons, own.Buttons);
  append(all.InitMethods, own.InitMethods);
  if (!own.TabName.empty()) all.TabName = own.TabName;
}

}  // namespace

DebugMarks& DebugMarks::Declared(const engine::ClassInfo& type) {
  // Being local, the map exists by the first registration, whichever source file makes it. A map
  // never moves its elements, so the pointer that a DebugClass keeps outlives later insertions.
  static std::map<const engine::ClassInfo*, DebugMarks> declared;  // filled before main, like the classes themselves
  return declared[&type];
}

DebugMarks DebugMarks::Of(const engine::Object& object) {
  DebugMarks all;
  all.TabName = object.Class().Name();
  for (const engine::Field& field : object.Class().Fields().fields) {
    if (field.label.empty()) continue;
    if (field.type->kind == engine::TypeKind::Bool) all.CheckBoxes.push_back(Described<bool>(field));
    if (field.type->kind == engine::TypeKind::Int32) all.Sliders.push_back(Described<int>(field));
    if (field.type->kind == engine::TypeKind::Float) all.Sliders.push_back(Described<float>(field));
  }
  AddDeclared(all, object.Class());
  return all;
}

}  // namespace game
