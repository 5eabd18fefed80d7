/*
 * Turns the time within an event into a value, which the owning property then combines and writes
 * to its targets. Initialize has to come first, as it stores the property through which linked
 * objects are read. At entry the target's value is offered before OnEnter, and EvaluateAtTime
 * follows for each time asked. The set value and the tween leave the choice of their values to
 * PloverValueSource, while curves take the target's value into their own keys.
 */
#pragma once
// The three kinds of animation data.
#include "engine/geometry/curve.h"
#include "sequencing/plover_animation_property.h"

namespace sequencing {

// Drawn by keyframe curves, one for each component of the value. With Current the first keys take the target's value at
// entry.
template <class T>
class PloverAnimationDataCurve : public PloverAnimationDataBase<T> {
 public:
  std::vector<engine::Curve> m_Curves;
  EPloverEaseType m_EaseType = EPloverEaseType::Linear;
  EPloverValueType m_ValueType = EPloverValueType::Constant;
  int m_RepeatCount = 1;
  bool m_Mirror = false;
  bool m_UniformCurves = false;  // the first curve draws every component

  void EvaluateAtTime(double time, double duration, T& value) override {
    // With a duration of 2, two cycles and mirroring, the time 1.25 lies a quarter into the second
    // cycle: that is 0.5 of the stretched time, and backwards 1.5.
    if (m_RepeatCount > 1 || m_Mirror) time = GetTimeForRepeatableMirror(time, duration, m_RepeatCount, m_Mirror);
    // Easing bends the time first, and the curves are then read at that progress, so their keys
    // don't depend on the event's duration.
    const float progress = float(PloverEaseUtility::Evaluate(m_EaseType, time, duration, 1, 1));
    auto curve = [&](int i) { return m_Curves[m_UniformCurves ? 0 : size_t(i)].Evaluate(progress); };
    if constexpr (FloatTuple<T>) {
      for (int i = 0; i < c_ValueCount<T>; ++i) Components(value)[i] = curve(i);
    } else if constexpr (std::is_same_v<T, bool>) {
      // A bool turns true only once the curve reaches 1: 0.99 is still false.
      value = curve(0) >= 1;
    } else if constexpr (std::is_same_v<T, int>) {
      // The fraction is cut off, not rounded: 2.9 gives 2.
      value = engine::TruncateToInt(double(curve(0)));
    } else {
      value = T(curve(0));
    }
  }

 protected:
  bool ShouldSyncStartingValues() const override { return m_ValueType == EPloverValueType::Current; }
  // Overwrites the first key in place and leaves the later ones as authored: keys of 0 and 5 on a
  // target at 3 run from 3 to 5.
  void SyncStartingValues(const T& value) override {
    for (size_t i = 0; i < m_Curves.size(); ++i) {
      if (m_Curves[i].keys.empty()) continue;
      if constexpr (FloatTuple<T>)
        m_Curves[i].keys[0].value = Components(value)[i];
      else
        m_Curves[i].keys[0].value = float(value);
    }
  }
};

// One value, chosen when the event is entered. It stays when the event ends.
template <class T>
class PloverAnimationDataSet : public PloverAnimationDataBase<T> {
 public:
  PloverValueSource<T> m_Start;

  void Initialize(PloverSequence& sequence, PloverAnimationPropertyBase<T>& property) override {
    PloverAnimationDataBase<T>::Initialize(sequence, property);
    m_Start.Initialize(sequence, property.m_MemberName);
  }
  void OnEnter() override { m_Start.OnEnter(); }
  // The time plays no part, but the source is read at each evaluation, so a linked parameter may
  // still change the value during the event.
  void EvaluateAtTime(double, double, T& value) override { value = m_Start.Read(*this->m_Property); }

 protected:
  bool ShouldSyncStartingValues() const override { return m_Start.TakesCurrent(); }
  void SyncStartingValues(const T& value) override { m_Start.Sync(value); }
};

// From a start value to an end value, shaped by an easing curve or one of its own.
template <class T>
class PloverAnimationDataTween : public PloverAnimationDataBase<T> {
 public:
  PloverValueSource<T> m_Start, m_End;
  bool m_UseCustomEaseCurve = false;
  EPloverEaseType m_EaseType = EPloverEaseType::Linear;
  engine::Curve m_EaseCurve = engine::Curve::EaseInOut(0, 0, 1, 1);
  double m_EaseAmplitude = 1, m_EasePeriod = 1;
  int m_RepeatCount = 1;
  bool m_Mirror = false;
  // For single numbers: the value is itself the progress between these two.
  bool m_Remap = false;
  double m_RemapStart = 0, m_RemapEnd = 1;

  void Initialize(PloverSequence& sequence, PloverAnimationPropertyBase<T>& property) override {
    PloverAnimationDataBase<T>::Initialize(sequence, property);
    m_Interpolator = &PloverInterpolatorOverseer::GetInterpolator<T>();
    m_Start.Initialize(sequence, property.m_MemberName);
    m_End.Initialize(sequence, property.m_MemberName);
  }
  // A range is drawn here once for each end, so all cycles of a repeated tween share the same two
  // values.
  void OnEnter() override {
    m_Start.OnEnter();
    m_End.OnEnter();
  }
  void EvaluateAtTime(double time, double duration, T& value) override {
    // Both references point into their own source, so reading the end doesn't disturb the start.
    const T& start = m_Start.Read(*this->m_Property);
    const T& end = m_End.Read(*this->m_Property);
    if (m_RepeatCount > 1 || m_Mirror) time = GetTimeForRepeatableMirror(time, duration, m_RepeatCount, m_Mirror);
    // A custom curve replaces the easing type, and the amplitude and period then have no effect.
    const double progress =
        m_UseCustomEaseCurve ? double(m_EaseCurve.Evaluate(float(time / duration)))
                             : PloverEaseUtility::Evaluate(m_EaseType, time, duration, m_EaseAmplitude, m_EasePeriod);
    Blend(start, end, progress, value);
    if constexpr (std::is_floating_point_v<T>) {
      // Between 10 and 30, a blended value of 0.25 becomes 15.
      if (m_Remap) m_Interpolator->Interpolate(T(m_RemapStart), T(m_RemapEnd), double(value), value);
    }
  }

 protected:
  // Either end may want the target's value, so it is always offered; each source takes it only if
  // it is set to Current and has no parameter index.
  bool ShouldSyncStartingValues() const override { return true; }
  void SyncStartingValues(const T& value) override {
    m_Start.Sync(value);
    m_End.Sync(value);
  }
  // An override changes only how the two ends are mixed; repeating, easing and remapping stay in
  // EvaluateAtTime.
  virtual void Blend(const T& start, const T& end, double progress, T& value) {
    m_Interpolator->Interpolate(start, end, progress, value);
  }
  const PloverValueInterpolatorBase<T>* m_Interpolator = nullptr;
};

}  // namespace sequencing
