/*
 * Describes the parameters of a sequence and tests conditions on them. A condition finds its
 * parameters by index in the list it is given, and compares the tested one with a second parameter
 * or, without one, with its own fixed value. Floats are compared as floats, and the other types
 * that can be tested by their integer value. Resetting after a test touches triggers only.
 */
#include "sequencing/plover_parameter.h"

#include "engine/content/describe.h"
#include "engine/objects/scene_object.h"
#include "sequencing/plover_log.h"

namespace sequencing {

void PloverParameter::Describe(engine::Fields& f) {
  f("Name", m_Name)("Type", m_ParameterType)("Int", m_ValueInt)("Float", m_ValueFloat)("Vector", m_ValueVector);
  f("Object", m_ValueObject)("Gradient", m_ValueGradient)("Actors", authoredActors);
}

void PloverParameter::SetActorList(std::shared_ptr<PloverActorList> actors) {
  // A null list becomes a new empty one, so readers find a list after this call.
  m_ValueActorList.value = actors ? std::move(actors) : std::make_shared<PloverActorList>();
}

void PloverParameter::ResetTrigger() {
  m_ValueInt = 0;
  m_ValueFloat = 0;
}

bool PloverParameter::IsTrigger() const {
  using enum EPloverParameterType;
  return m_ParameterType == BoolTrigger || m_ParameterType == IntTrigger || m_ParameterType == EnumTrigger;
}
bool PloverParameter::IsEnum() const {
  using enum EPloverParameterType;
  return m_ParameterType == Enum || m_ParameterType == EnumTrigger || m_ParameterType == EnumBitMask;
}
bool PloverParameter::IsIndexer() const {
  using enum EPloverParameterType;
  return IsEnum() || m_ParameterType == Int || m_ParameterType == IntTrigger;
}

bool PloverParameter::CanBeAssignedTo(const engine::Type* target) const {
  using enum EPloverParameterType;
  using Kind = engine::TypeKind;
  if (!target) return false;
  // This relies on the order of the type kinds, where the range from Vec2 to Rect must hold just
  // what a vector or colour can fill.
  if (m_ParameterType == Vector4 || m_ParameterType == Color)
    return target->kind >= Kind::Vec2 && target->kind <= Kind::Rect;
  // Vectors and colours have returned by now, so a double doesn't accept them.
  if (m_ParameterType == Object || target->kind == Kind::Double)
    return true;  // the bound member is read from an object
  if (m_ParameterType == Float) return target->kind == Kind::Float;
  if (m_ParameterType == Bool || m_ParameterType == BoolTrigger) return target->kind == Kind::Bool;
  if (m_ParameterType == Gradient) return target == &engine::TypeOf<engine::Gradient>();
  return m_ParameterType != ActorList && target->kind == Kind::Int32;
}

void PloverCondition::Describe(engine::Fields& f) {
  f("Parameter", parameterName)("Is", m_ConditionMode)("Value", value)("ValueParameter", valueParameterName);
}

namespace {

// The caller decides what counts as equal, which gives floats their tolerance. The ordering modes
// ignore it: 1.00005 equals 1 and is also greater.
template <class T>
bool CompareValues(T p, T v, bool equal, EPloverConditionMode mode) {
  using enum EPloverConditionMode;
  if (mode == Equal || mode == NotEqual) return equal == (mode == Equal);
  if (mode == Less || mode == LessOrEqual) return mode == Less ? p < v : p <= v;
  if (mode == Greater || mode == GreaterOrEqual) return mode == Greater ? p > v : p >= v;
  return false;
}

bool TestBits(int p, int v, EPloverConditionMode mode) {
  using enum EPloverConditionMode;
  // Here v is the number of a bit, wrapped to 0 to 31: 35 means bit 3, the value 8. The shift is
  // unsigned so that bit 31 can be formed.
  const int bit = int(1u << (unsigned(v) % 32));
  if (mode == BitSet) return (p & bit) > 0;  // so the sign bit never counts as set
  if (mode == BitNotSet) return (p & bit) == 0;
  // Here v is a mask. With p = 6 and v = 3 only one of the two bits is set, so both mask modes
  // fail: one wants every bit, the other none.
  return (p & v) == (mode == BitMaskSet ? v : 0);
}

const PloverParameter* ParameterAt(const std::vector<PloverParameter>& parameters, int index) {
  return index >= 0 && size_t(index) < parameters.size() ? &parameters[size_t(index)] : nullptr;
}

}  // namespace

bool PloverCondition::IsTrue(const std::vector<PloverParameter>& parameters) const {
  using enum EPloverParameterType;
  const PloverParameter* tested = ParameterAt(parameters, m_ParameterIndex);
  // An index outside the list gives null, and the fixed value is used instead.
  const PloverParameter* other = ParameterAt(parameters, m_ValueIndex);
  if (!tested) return false;
  const EPloverParameterType type = tested->m_ParameterType;
  PloverAssert::IsTrue(type != Vector4 && type != Color && type != Object && type != ActorList,
                       "Can't compare Vector4 or Component parameters");
  // The bit modes must stay next to each other in the enum for this range test.
  const bool isBitTest =
      m_ConditionMode >= EPloverConditionMode::BitSet && m_ConditionMode <= EPloverConditionMode::BitMaskNotSet;
  if (type == Float) {
    if (isBitTest) throw std::runtime_error(engine::NameOf(m_ConditionMode) + " cannot be used with float parameter!");
    // The second parameter is read as the type of the tested one, as a float here and as an
    // integer below, whatever its own type is.
    const float p = tested->m_ValueFloat, v = other ? other->m_ValueFloat : float(value);
    return CompareValues(p, v, std::fabs(p - v) < 0.0001f, m_ConditionMode);
  }
  const int p = tested->m_ValueInt, v = other ? other->m_ValueInt : engine::TruncateToInt(value);
  return isBitTest ? TestBits(p, v, m_ConditionMode) : CompareValues(p, v, p == v, m_ConditionMode);
}

void PloverCondition::ResetTrigger(std::vector<PloverParameter>& parameters) const {
  // An index outside the list is ignored, just as IsTrue answers false for it.
  if (!ParameterAt(parameters, m_ParameterIndex)) return;
  PloverParameter& tested = parameters[size_t(m_ParameterIndex)];
  if (tested.IsTrigger()) tested.ResetTrigger();
}

}  // namespace sequencing
