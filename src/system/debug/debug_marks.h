#pragma once
// Marks that put members of a class on its tab of the debug panel. In the class's source file:
//
//   DEBUG_CLASS(RunnerDebugMenu, "Runner")
//       .DebugField("GodMode", &RunnerDebugMenu::GodMode, &RunnerDebugMenu::SetGodMode)
//       .DebugLabel(&RunnerDebugMenu::Report, "Last run:")
//       .DebugMethod("EmptyLevel", &RunnerDebugMenu::EmptyLevel);
//
// A bool becomes a check box, an int or a float a slider. A plain member needs no mark here: a label in the class's
// description does the same, f("Speed", Speed).Label("Speed", 0, 30).
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/content/describe.h"

namespace game {

struct DebugRange {
  float StartF = 0, EndF = 1;
  float Size = 400;  // the slider's width
};

// What a class shows on its tab.
struct DebugMarks {
  struct Field {
    std::string name;
    std::string caption;
    DebugRange range;
    std::function<engine::Value(engine::Object&)> get;  // a bool, an int or a float
    std::function<void(engine::Object&, float)> set;    // an int takes the whole part
  };
  struct Label {
    std::optional<std::string> name;  // stands before the value
    std::function<engine::Value(engine::Object&)> get;
  };
  struct Method {
    std::string caption;
    std::function<void(engine::Object&)> call;
  };

  std::string TabName;
  std::vector<Field> CheckBoxes, Sliders;
  std::vector<Label> Labels;
  std::vector<Method> Buttons;
  std::vector<Method> InitMethods;  // run each time the tab opens

  static DebugMarks Of(const engine::Object& object);  // with those of its base classes and of its description
  static DebugMarks& Declared(const engine::ClassInfo& type);
};

template <class C>
class DebugClass {
 public:
  explicit DebugClass(const char* tabName) : marks_(&DebugMarks::Declared(engine::ClassOf<C>())) {
    marks_->TabName = tabName;
  }

  template <class T>
  DebugClass& DebugField(const char* name, T (C::*get)() const, void (C::*set)(T), DebugRange range = {}) {
    const auto write = [set](engine::Object& object, float value) { (static_cast<C&>(object).*set)(T(value)); };
    (std::is_same_v<T, bool> ? marks_->CheckBoxes : marks_->Sliders).push_back({name, name, range, Reader(get), write});
    return *this;
  }
  DebugClass& DebugLabel(auto member, std::optional<std::string> name = {}) {
    marks_->Labels.push_back({std::move(name), Reader(member)});
    return *this;
  }
  DebugClass& DebugMethod(const char* caption, void (C::*method)()) {
    marks_->Buttons.push_back({caption, Caller(method)});
    return *this;
  }
  DebugClass& DebugInit(void (C::*method)()) {
    marks_->InitMethods.push_back({"", Caller(method)});
    return *this;
  }

 private:
  static auto Reader(auto member) {
    return [member](engine::Object& object) { return engine::Value(std::invoke(member, static_cast<C&>(object))); };
  }
  static auto Caller(void (C::*method)()) {
    return [method](engine::Object& object) { (static_cast<C&>(object).*method)(); };
  }
  DebugMarks* marks_;
};

#define DEBUG_CLASS(Class, tabName) \
  [[maybe_unused]] static const auto ENGINE_JOIN(debugClass, __COUNTER__) = ::game::DebugClass<Class>(tabName)

}  // namespace game
