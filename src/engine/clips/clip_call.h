#pragma once
// A call that a clip, or whoever plays it, makes by name. Only what a class lists with `.Call` can be called:
//
//   { "Time": 0.4, "Call": "PlaySound", "With": ["@sounds/step", 0.5] }
//   "EndLanding"                                                          without time and arguments
//
// The arguments are read as the types that the operation takes: numbers, truth values, texts, names of an enumeration,
// assets by "@path", and curves.
#include "engine/content/describe.h"
#include "engine/text/json.h"

namespace engine {

struct ClipCall {
  float Time = 0;  // seconds into the clip
  std::string Call;
  std::vector<Json> With;
  DESCRIBE(Time, Call, With)
  int Line = 0;  // where content writes it

  // A list as content writes it; faults are reported with that place.
  static std::vector<ClipCall> ReadList(const Json& list, const std::string& place);

  // Looks the operation up and reads the arguments, once for each class, so that calling takes no memory. False when
  // the class has no such operation; arguments that don't fit are reported as a fault of content.
  bool Prepare(const ClassInfo& type) const { return For(type).operation != nullptr; }
  void Invoke(Object& receiver) const;  // one without the operation ignores it

 private:
  struct Prepared {
    const ClassInfo* type;
    const Operation* operation;
    std::vector<Value> arguments;
  };
  const Prepared& For(const ClassInfo& type) const;
  mutable std::vector<Prepared> prepared_;
};

}  // namespace engine
