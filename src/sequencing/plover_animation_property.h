#pragma once
// The heart of every animated property: from what its data yields for a time to what is written to each target.
#include "sequencing/plover_animation_data.h"
#include "sequencing/plover_trigger_property.h"

namespace sequencing {

template <class T>
class PloverAnimationPropertyBase : public PloverAnimationPropertyComponentBase {
 public:
  std::unique_ptr<PloverAnimationDataBase<T>> m_AnimationData;
  EPloverAnimationPropertyType m_PropertyType = EPloverAnimationPropertyType::Set;
  std::optional<double> m_Multiplier;  // before the offset
  std::optional<T> m_Offset;
  bool m_ExecuteFunctionOnly = false;  // the value goes to the trigger property alone, when there is one that takes it
  std::array<bool, 4> m_ApplyValues{true, true, true, true};  // in Set: the components that are written

  void Initialize(PloverSequence& sequence) override {
    if (m_TriggerProperty) m_TriggerProperty->Initialize(sequence);
    m_AnimationData->Initialize(sequence, *this);
    m_Interpolator = &PloverInterpolatorOverseer::GetInterpolator<T>();
  }

  void OnEnter() override {
    for (size_t i = 0; i < TargetCount(); ++i) {
      engine::Object* target = Target(i);
      if (HasOverridenTargetComponents()) {
        if (target) m_EnterValues[i] = GetValue(target);
      } else {
        m_EnterValues[0] = GetValue(target);
        m_AnimationData->TrySyncStartingValues(m_EnterValues[0]);
      }
    }
    m_AnimationData->OnEnter();
  }

  void EvaluateAtTime(double time, double duration) override {
    for (size_t i = 0, count = TargetCount(); i < count && i < TargetCount(); ++i) {  // a call may take targets away
      engine::Object* target = Target(i);
      // The data serves all targets: each time it starts from the one that is next.
      if (HasOverridenTargetComponents()) m_AnimationData->TrySyncStartingValues(m_EnterValues[i]);
      m_AnimationData->EvaluateAtTime(time, duration, m_Value);
      if (m_Multiplier) m_Interpolator->MultiplyScalar(m_Value, *m_Multiplier);
      if (m_Offset) m_Interpolator->Add(m_Value, *m_Offset);
      Combine(m_EnterValues[i], target);
      PostEvaluateAtTime(m_Value, target);
      m_AnimationData->PostprocessFinalValue(m_Value, target);
    }
  }

  void OnExit() override { m_AnimationData->OnExit(); }

  // Any object may be asked, not only a target.
  virtual T GetValue(engine::Object* target) = 0;
  virtual void SetValue(const T& value, engine::Object* target) = 0;

 protected:
  bool HasData() const override { return m_AnimationData != nullptr; }
  void OnSetTargets(size_t count) override { m_EnterValues.resize(count); }

  // The trigger property, when there is one that takes the value.
  virtual bool HasTrigger() const = 0;
  virtual void Trigger(const T& value, engine::Object* target) = 0;

 private:
  void PostEvaluateAtTime(const T& value, engine::Object* target) {
    if (!HasTrigger() || !m_ExecuteFunctionOnly) SetValue(value, target);
    if (HasTrigger()) Trigger(value, target);
  }

  void Combine(const T& enterValue, engine::Object* target) {
    using enum EPloverAnimationPropertyType;
    if (m_PropertyType == Set) return ProcessValueComponents(target);
    PloverAssert::IsTrue(m_PropertyType >= Set && m_PropertyType <= RelativeMultiply, "{0} not handled",
                         int(m_PropertyType));
    m_Combined = m_PropertyType == Add || m_PropertyType == Multiply ? enterValue : GetValue(target);
    if (m_PropertyType == Add || m_PropertyType == RelativeAdd)
      m_Interpolator->Add(m_Combined, m_Value);
    else
      m_Interpolator->Multiply(m_Combined, m_Value);
    std::swap(m_Value, m_Combined);
  }

  // Components that aren't to be written keep the target's present value.
  void ProcessValueComponents(engine::Object* target) {
    if constexpr (FloatTuple<T>) {
      const auto end = m_ApplyValues.begin() + c_ValueCount<T>;
      if (std::find(m_ApplyValues.begin(), end, false) == end) return;
      const T now = GetValue(target);
      for (int i = 0; i < c_ValueCount<T>; ++i) {
        if (!m_ApplyValues[size_t(i)]) Keep(i, Components(now)[i]);
      }
    }
  }
  void Keep(int index, float value) {
    if constexpr (std::is_same_v<T, engine::Rect>) {  // its left and lower edges move alone: the opposite ones stay
      if (index < 2) Components(m_Value)[index + 2] += Components(m_Value)[index] - value;
    }
    if constexpr (FloatTuple<T>) Components(m_Value)[index] = value;
  }

  const PloverValueInterpolatorBase<T>* m_Interpolator = nullptr;
  std::vector<T> m_EnterValues = std::vector<T>(1);
  T m_Value{}, m_Combined{};  // kept, so gradients use their memory again
};

// What the trigger property gets: the value, and for some families one thing more.
template <class T, class... More>
class PloverTriggeringPropertyBase : public PloverAnimationPropertyBase<T> {
 protected:
  virtual std::tuple<More...> MoreArguments(engine::Object*) { return {}; }

 private:
  bool BindTrigger() override {
    m_TriggerPropertyCast = dynamic_cast<PloverTriggerPropertyBase<T, More...>*>(this->m_TriggerProperty.get());
    return HasTrigger();
  }
  bool HasTrigger() const override { return m_TriggerPropertyCast != nullptr; }
  void Trigger(const T& value, engine::Object* target) override {
    std::apply([&](const More&... more) { m_TriggerPropertyCast->ManualExecute(value, more...); },
               MoreArguments(target));
  }
  PloverTriggerPropertyBase<T, More...>* m_TriggerPropertyCast = nullptr;
};

}  // namespace sequencing
