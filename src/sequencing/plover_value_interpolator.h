#pragma once
// How values of each kind are blended, added, scaled and drawn. There is one shared interpolator a kind; users look
// theirs up once. Results go into a value that the caller keeps, so gradients don't ask for memory at every frame.
#include "sequencing/plover_log.h"

namespace sequencing {

template <class T>
class PloverValueInterpolatorBase {
 public:
  virtual ~PloverValueInterpolatorBase() = default;
  // The value at an eased progress; outside 0 to 1 it goes on where the kind allows it. `result` may be `start`.
  virtual void Interpolate(const T& start, const T& end, double t, T& result) const = 0;
  virtual void Add(T& value, const T& addValue) const = 0;
  virtual void Multiply(T& value, const T& multiplyValue) const = 0;
  virtual void MultiplyScalar(T& value, double scalar) const = 0;
  virtual void Random(const T& min, const T& max, T& result) const = 0;  // between them
  // The least and the greatest single number in either value.
  virtual double MinValue(const T& value1, const T& value2) const = 0;
  virtual double MaxValue(const T& value1, const T& value2) const = 0;
};

// Those of all kinds in value_types.h are registered at the program's start.
class PloverInterpolatorOverseer {
 public:
  template <class T>
  static void RegisterInterpolator(const PloverValueInterpolatorBase<T>& interpolator) {
    registered<T> = &interpolator;
  }
  template <class T>
  static const PloverValueInterpolatorBase<T>& GetInterpolator() {
    PloverAssert::IsTrue(registered<T> != nullptr, "There is no interpolator for this kind of value.");
    return *registered<T>;
  }

 private:
  template <class T>
  static inline const PloverValueInterpolatorBase<T>* registered = nullptr;
};

}  // namespace sequencing
