#pragma once
// Where an animated property gets its values from: the base of curves, tweens and set values, and what they share.
#include "engine/objects/scene_object.h"
#include "sequencing/plover_ease_utility.h"
#include "sequencing/plover_property_component.h"
#include "sequencing/plover_sequence.h"
#include "sequencing/plover_value_interpolator.h"
#include "sequencing/value_types.h"

namespace sequencing {

template <class T>
class PloverAnimationPropertyBase;

template <class T>
class PloverAnimationDataBase {
 public:
  virtual ~PloverAnimationDataBase() = default;
  virtual void Initialize(PloverSequence&, PloverAnimationPropertyBase<T>& property) { m_Property = &property; }
  // The event begins and ends. Before it begins, and with several targets before each evaluation, the data is offered
  // the target's own value at entry.
  virtual void OnEnter() {}
  virtual void OnExit() {}
  void TrySyncStartingValues(const T& value) {
    if (ShouldSyncStartingValues()) SyncStartingValues(value);
  }
  virtual void EvaluateAtTime(double time, double duration, T& value) = 0;
  virtual void PostprocessFinalValue(const T&, engine::Object*) {}  // when it was applied

 protected:
  virtual bool ShouldSyncStartingValues() const = 0;
  virtual void SyncStartingValues(const T& value) = 0;
  PloverAnimationPropertyBase<T>* m_Property = nullptr;
};

// Folds the time of an event into one of its cycles, stretched over the whole duration. Mirrored, every other cycle
// runs backwards, and a single one does too; else the end of a cycle holds the last value.
double GetTimeForRepeatableMirror(double time, double duration, int repeatCount, bool mirror);

// The value of a parameter as another kind, whatever kind the parameter is of.
template <class T>
void ReadParameter(const PloverParameter& parameter, T& value) {
  if constexpr (std::is_same_v<T, bool>)
    value = parameter.m_ValueInt == 1;
  else if constexpr (std::is_same_v<T, int>)
    value = parameter.m_ValueInt;
  else if constexpr (Number<T>)
    value = T(parameter.m_ValueFloat);
  else if constexpr (FloatTuple<T>)
    std::copy_n(&parameter.m_ValueVector.x, c_ValueCount<T>, Components(value));
  else if constexpr (std::is_same_v<T, engine::Gradient>)
    value = parameter.m_ValueGradient;
  else if constexpr (requires { typename T::Target; }) {  // an asset
    engine::Object* object = parameter.m_ValueObject.Get();
    value = object && object->Class().IsA(engine::ClassOf<typename T::Target>())
                ? static_cast<typename T::Target*>(object)
                : nullptr;
  }
}

// One end of a tween, or the value that is set: authored, drawn from a range, the target's own, that of a parameter, or
// that of another object.
template <class T>
struct PloverValueSource {
  T m_ValueStart = ZeroValue<T>(), m_ValueEnd = ZeroValue<T>();  // the constant, or the range
  EPloverValueType m_ValueType = EPloverValueType::Constant;
  engine::Ref<engine::Object> m_ValueObjectLink;  // the bound member is read from it
  bool m_ValueIsObjectLink = false;
  int m_ParameterIndex = -1;

  void Initialize(PloverSequence& sequence, std::string_view owner) {
    parameter_ = sequence.GetParameterAtIndex(m_ParameterIndex);
    if (m_ParameterIndex < 0 || parameter_) return;
    PloverLog::ErrorT("Plover", "Parameter at index {0} does not exist for {1}! Ignoring.", m_ParameterIndex, owner);
  }
  bool TakesCurrent() const { return m_ValueType == EPloverValueType::Current; }
  void Sync(const T& value) {
    if (m_ParameterIndex < 0 && TakesCurrent()) value_ = value;
  }
  void OnEnter() {
    if (parameter_ || m_ValueIsObjectLink || TakesCurrent()) return;
    if (m_ValueType == EPloverValueType::Range) {
      PloverInterpolatorOverseer::GetInterpolator<T>().Random(m_ValueStart, m_ValueEnd, value_);
    } else {
      value_ = m_ValueStart;
    }
  }
  // Parameters and other objects are read each time, so the value follows them.
  const T& Read(PloverAnimationPropertyBase<T>& property) {
    if (parameter_) {
      engine::Object* object =
          parameter_->m_ParameterType == EPloverParameterType::Object ? parameter_->m_ValueObject.Get() : nullptr;
      const bool inScene = object && FindTarget(object, engine::ClassOf<engine::SceneObject>());
      if (inScene)
        read_ = property.GetValue(object);
      else
        ReadParameter(*parameter_, read_);
      return read_;
    }
    if (m_ValueIsObjectLink) return read_ = property.GetValue(m_ValueObjectLink.Get());
    return value_;
  }
  const PloverParameter* BoundParameter() const { return parameter_; }
  const T& Value() const { return value_; }

 private:
  const PloverParameter* parameter_ = nullptr;
  T value_ = ZeroValue<T>(), read_{};
};

}  // namespace sequencing
