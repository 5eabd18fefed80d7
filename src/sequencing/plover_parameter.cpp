#include "sequencing/plover_parameter.h"

#include "engine/describe.h"
#include "engine/scene_object.h"
#include "sequencing/plover_log.h"

namespace sequencing {

void PloverParameter::Describe(engine::Fields& f) {
  f("Name", m_Name)("Type", m_ParameterType)("Int", m_ValueInt)("Float", m_ValueFloat)("Vector", m_ValueVector);
  f("Object", m_ValueObject)("Gradient", m_ValueGradient)("Actors", authoredActors);
}

void PloverParameter::SetActorList(std::shared_ptr<PloverActorList> actors) {
  m_ValueActorList.value = actors ? std::move(actors) : std::make_shared<PloverActorList>();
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
  return IsEnum() || m_ParameterType == EPloverParameterType::Int || m_ParameterType == EPloverParameterType::IntTrigger;
}

bool PloverParameter::CanBeAssignedTo(const engine::Type* target) const {
  using enum EPloverParameterType;
  using Kind = engine::TypeKind;
  if (!target) return false;
  if (m_ParameterType == Vector4 || m_ParameterType == Color) return target->kind >= Kind::Vec2 && target->kind <= Kind::Rect;
  if (m_ParameterType == Object || target->kind == Kind::Double) return true;  // the bound member is read from an object
  if (m_ParameterType == Float) return target->kind == Kind::Float;
  if (m_ParameterType == Bool || m_ParameterType == BoolTrigger) return target->kind == Kind::Bool;
  if (m_ParameterType == Gradient) return target == &engine::TypeOf<engine::Gradient>();
  return m_ParameterType != ActorList && target->kind == Kind::Int32;
}

void PloverCondition::Describe(engine::Fields& f) {
  f("Parameter", parameterName)("Is", m_ConditionMode)("Value", value)("ValueParameter", valueParameterName);
}

namespace {

bool Compare(float p, float v, EPloverConditionMode mode) {
  constexpr float kNear = 0.0001f;
  switch (mode) {
    case EPloverConditionMode::Equal: return std::fabs(p - v) < kNear;
    case EPloverConditionMode::Less: return p < v;
    case EPloverConditionMode::LessOrEqual: return p <= v;
    case EPloverConditionMode::GreaterOrEqual: return p >= v;
    case EPloverConditionMode::Greater: return p > v;
    case EPloverConditionMode::NotEqual: return std::fabs(p - v) >= kNear;
    case EPloverConditionMode::BitSet:
    case EPloverConditionMode::BitNotSet:
    case EPloverConditionMode::BitMaskSet:
    case EPloverConditionMode::BitMaskNotSet:
      throw std::runtime_error(engine::NameOf(mode) + " cannot be used with float parameter!");
  }
  return false;
}

bool Compare(int p, int v, EPloverConditionMode mode) {
  const int bit = int(1u << (unsigned(v) % 32));
  switch (mode) {
    case EPloverConditionMode::Equal: return p == v;
    case EPloverConditionMode::Less: return p < v;
    case EPloverConditionMode::LessOrEqual: return p <= v;
    case EPloverConditionMode::GreaterOrEqual: return p >= v;
    case EPloverConditionMode::Greater: return p > v;
    case EPloverConditionMode::NotEqual: return p != v;
    case EPloverConditionMode::BitSet: return (p & bit) > 0;  // so the sign bit never counts as set
    case EPloverConditionMode::BitNotSet: return (p & bit) == 0;
    case EPloverConditionMode::BitMaskSet: return (p & v) == v;
    case EPloverConditionMode::BitMaskNotSet: return (p & v) == 0;
  }
  return false;
}

const PloverParameter* ParameterAt(const std::vector<PloverParameter>& parameters, int index) {
  return index >= 0 && size_t(index) < parameters.size() ? &parameters[size_t(index)] : nullptr;
}

}  // namespace

bool PloverCondition::IsTrue(const std::vector<PloverParameter>& parameters) const {
  using enum EPloverParameterType;
  const PloverParameter* tested = ParameterAt(parameters, m_ParameterIndex);
  const PloverParameter* other = ParameterAt(parameters, m_ValueIndex);
  if (!tested) return false;
  const EPloverParameterType type = tested->m_ParameterType;
  PloverAssert::IsTrue(type != Vector4 && type != Color && type != Object && type != ActorList,
                       "Can't compare Vector4 or Component parameters");
  if (type == Float) return Compare(tested->m_ValueFloat, other ? other->m_ValueFloat : float(value), m_ConditionMode);
  return Compare(tested->m_ValueInt, other ? other->m_ValueInt : engine::TruncateToInt(value), m_ConditionMode);
}

void PloverCondition::ResetTrigger(std::vector<PloverParameter>& parameters) const {
  if (ParameterAt(parameters, m_ParameterIndex) && parameters[size_t(m_ParameterIndex)].IsTrigger()) {
    parameters[size_t(m_ParameterIndex)].ResetTrigger();
  }
}

}  // namespace sequencing
