#pragma once
// The named values by which game code steers a sequence, and the conditions on them that gate its events.
#include <memory>
#include <string>
#include <vector>

#include "engine/geometry/curve.h"
#include "engine/geometry/math.h"
#include "engine/objects/object.h"
#include "sequencing/enums.h"

namespace engine {
class Fields;
class SceneObject;
struct Type;
}  // namespace engine

namespace sequencing {

using PloverActorList = std::vector<engine::Ref<engine::SceneObject>>;

// A member that a copy of its owner begins without.
template <class T>
struct NotCopied {
  T value{};
  NotCopied() = default;
  NotCopied(const NotCopied&) {}
  NotCopied& operator=(const NotCopied&) {
    value = {};
    return *this;
  }
};

// Every kind of parameter has its place among these values; setters and getters don't ask for the kind.
//
//   { "Name": "Glow", "Type": "Color", "Vector": [1, 0.7, 0, 1] }
struct PloverParameter {
  std::string m_Name;
  EPloverParameterType m_ParameterType = EPloverParameterType::Int;
  int m_ValueInt = 0;  // also Bool, the enumerations and the triggers
  float m_ValueFloat = 0;
  engine::Vec4 m_ValueVector{0};  // also a colour
  engine::Ref<engine::Object> m_ValueObject;
  engine::Gradient m_ValueGradient;
  PloverActorList authoredActors;
  NotCopied<std::shared_ptr<PloverActorList>>
      m_ValueActorList;  // the game's own list, shared with it; null: the authored one
  void Describe(engine::Fields&);

  void SetInt(int value) { m_ValueInt = value; }
  void SetFloat(float value) { m_ValueFloat = value; }
  void SetBool(bool value) { m_ValueInt = value ? 1 : 0; }
  void SetVector(engine::Vec4 value) { m_ValueVector = value; }
  void SetObject(engine::Ref<engine::Object> value) { m_ValueObject = value; }
  void SetGradient(engine::Gradient value) { m_ValueGradient = std::move(value); }
  void SetActorList(std::shared_ptr<PloverActorList> actors);  // null empties it
  PloverActorList& Actors() { return m_ValueActorList.value ? *m_ValueActorList.value : authoredActors; }
  void AddActor(engine::Ref<engine::SceneObject> actor) { Actors().push_back(actor); }
  void ClearActorList() { Actors().clear(); }

  // A trigger stays set until someone resets it; playing doesn't.
  void SetBoolTrigger() { m_ValueInt = 1; }
  void SetIntTrigger(int value) { m_ValueInt = value; }
  void ResetTrigger();

  bool IsTrigger() const;
  bool IsEnum() const;
  bool IsIndexer() const;  // a whole number, of whatever meaning
  // Whether a value of that type can be taken from it.
  bool CanBeAssignedTo(const engine::Type* target) const;
};

//   { "Parameter": "Level", "Is": "GreaterOrEqual", "Value": 3 }
struct PloverCondition {
  std::string parameterName, valueParameterName;
  EPloverConditionMode m_ConditionMode = EPloverConditionMode::Equal;
  double value = 0;           // as authored, for every kind of parameter
  int m_ParameterIndex = -1;  // the tested one
  int m_ValueIndex = -1;      // one whose value takes the place of the constant
  void Describe(engine::Fields&);

  bool IsTrue(const std::vector<PloverParameter>& parameters) const;  // false without its parameter
  void ResetTrigger(std::vector<PloverParameter>& parameters) const;  // if it tests one
};

}  // namespace sequencing
