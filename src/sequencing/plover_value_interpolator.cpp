/*
 * Does the arithmetic of animated values: blending, adding, scaling, drawing at random and finding
 * extremes, with one object without state for each kind. A static initializer at the end enters
 * these objects in PloverInterpolatorOverseer, and lookups must come after it has run. Compound
 * kinds pass their work on through the same registry: a particle gradient to the interpolators of
 * Gradient and Color, a gradient to those of float and Color, the drawing of a rotation to that of
 * Vec3. Such calls go through the base class, whose methods are public while the overrides here
 * aren't.
 */
#include "sequencing/plover_value_interpolator.h"

#include <limits>

#include "engine/drawing/material.h"
#include "engine/drawing/particle_system.h"
#include "engine/interface/sprite.h"
#include "sequencing/static_random.h"
#include "sequencing/value_types.h"

namespace sequencing {

namespace {

using engine::Color;
using engine::Gradient;
using engine::ParticleGradient;
using engine::Quat;
using engine::Ref;
using engine::Vec3;

// Left without a body, so that registering a kind that no specialization covers fails when the
// program is built, not when it runs.
template <class T>
class PloverValueInterpolator;

template <>
class PloverValueInterpolator<bool> : public PloverValueInterpolatorBase<bool> {
  void Interpolate(const bool& start, const bool& end, double t, bool& result) const override {
    // The change comes at the half: 0.49 still gives the start, 0.5 the end. Below 0 the start
    // stays, above 1 the end.
    result = t < 0.5 ? start : end;
  }
  // With true as 1 and false as 0, a sum is "or" and a product is "and".
  void Add(bool& value, const bool& add) const override { value = value || add; }
  void Multiply(bool& value, const bool& by) const override { value = value && by; }
  void MultiplyScalar(bool&, double) const override {}
  void Random(const bool&, const bool&, bool& result) const override { result = StaticRandom::NextBool(); }
  // The least is 1 only when both are true, the greatest is 0 only when both are false.
  double MinValue(const bool& a, const bool& b) const override { return a && b ? 1 : 0; }
  double MaxValue(const bool& a, const bool& b) const override { return a || b ? 1 : 0; }
};

// Sums and differences of whole numbers wrap around; what comes from a real is cut off and stays in range.
template <Number T>
class PloverValueInterpolator<T> : public PloverValueInterpolatorBase<T> {
  static constexpr bool kWhole = std::is_same_v<T, int>;
  // Brings a result worked out in double back to the kind. For int the fraction is dropped, not
  // rounded: 2.9 becomes 2.
  static T From(double v) {
    if constexpr (kWhole)
      return engine::TruncateToInt(v);
    else
      return T(v);
  }
  void Interpolate(const T& start, const T& end, double t, T& result) const override {
    T difference;
    // The detour through unsigned is there because overflow of signed numbers is undefined in C++,
    // while unsigned ones wrap.
    if constexpr (kWhole)
      difference = int(unsigned(end) - unsigned(start));
    else
      difference = end - start;
    // From 10 to 20 at 0.25 an int gets 10 * 0.25 + 10 = 12.5, cut to 12. The cut comes last,
    // after the start is added, so no fraction is lost on the way.
    result = From(double(difference) * t + double(start));
  }
  void Add(T& value, const T& add) const override {
    if constexpr (kWhole)
      value = int(unsigned(value) + unsigned(add));
    else
      value += add;
  }
  void Multiply(T& value, const T& by) const override {
    if constexpr (kWhole)
      value = int(unsigned(value) * unsigned(by));
    else
      value *= by;
  }
  // Unlike Multiply this works in double, so an int can be scaled by a fraction: 3 by 0.5 is 1.5,
  // cut to 1.
  void MultiplyScalar(T& value, double scalar) const override { value = From(double(value) * scalar); }
  void Random(const T& min, const T& max, T& result) const override {
    if constexpr (kWhole)
      result = StaticRandom::Next(min, max);
    else if constexpr (std::is_same_v<T, float>)
      result = StaticRandom::NextFloat(min, max);
    else
      result = StaticRandom::NextDouble(min, max);
  }
  double MinValue(const T& a, const T& b) const override { return double(std::min(a, b)); }
  double MaxValue(const T& a, const T& b) const override { return double(std::max(a, b)); }
};

template <FloatTuple T>
class PloverValueInterpolator<T> : public PloverValueInterpolatorBase<T> {
  // Calls `change` with a reference to each component and its index; the index lets the caller's
  // lambda read the same component of a second value.
  template <class F>
  static void ForEach(T& value, F&& change) {
    for (int i = 0; i < c_ValueCount<T>; ++i) change(Components(value)[i], i);
  }

 protected:
  void Interpolate(const T& start, const T& end, double t, T& result) const override {
    const float progress = float(t);
    for (int i = 0; i < c_ValueCount<T>; ++i) {
      // Nothing holds the progress within 0 to 1, so eases can overshoot: from 2 to 6 at 1.25
      // gives 2 + 4 * 1.25 = 7. Each component is read before its own place is written and no
      // other is touched, so `result` may be `start`.
      Components(result)[i] = Components(start)[i] + (Components(end)[i] - Components(start)[i]) * progress;
    }
  }
  void Add(T& value, const T& add) const override {
    ForEach(value, [&](float& v, int i) { v += Components(add)[i]; });
  }
  void Multiply(T& value, const T& by) const override {
    ForEach(value, [&](float& v, int i) { v *= Components(by)[i]; });
  }
  void MultiplyScalar(T& value, double scalar) const override {
    ForEach(value, [by = float(scalar)](float& v, int) { v *= by; });
  }
  void Random(const T& min, const T& max, T& result) const override {
    ForEach(result, [&](float& v, int i) { v = StaticRandom::NextFloat(Components(min)[i], Components(max)[i]); });
  }
  double MinValue(const T& a, const T& b) const override {
    // Any component will do as the first guess, as the loop looks at all of both values: (1, 5)
    // and (3, 0) give 0.
    float least = Components(a)[0];
    for (int i = 0; i < c_ValueCount<T>; ++i) least = std::min({least, Components(a)[i], Components(b)[i]});
    return double(least);
  }
  double MaxValue(const T& a, const T& b) const override {
    float greatest = Components(a)[0];
    for (int i = 0; i < c_ValueCount<T>; ++i) greatest = std::max({greatest, Components(a)[i], Components(b)[i]});
    return double(greatest);
  }
};

// Rotations turn one after the other when they are added; products and draws are those of their Euler angles.
class RotationInterpolator : public PloverValueInterpolator<Quat> {
  void Interpolate(const Quat& start, const Quat& end, double t, Quat& result) const override {
    // Follows the arc between the rotations, where blending the four components one by one would
    // leave unit length. Unclamped, so a progress of 1.1 turns past the end.
    result = engine::SlerpUnclamped(start, end, float(t));
  }
  // The order of the factors matters: swapped, they would in general give another rotation.
  void Add(Quat& value, const Quat& add) const override { value = value * add; }
  void Multiply(Quat& value, const Quat& by) const override {
    value = engine::EulerRotation(engine::EulerAngles(value) * engine::EulerAngles(by));
  }
  void MultiplyScalar(Quat& value, double scalar) const override {
    value = engine::EulerRotation(engine::EulerAngles(value) * float(scalar));
  }
  void Random(const Quat& min, const Quat& max, Quat& result) const override {
    Vec3 angles;
    // Each angle is drawn on its own between those of the two bounds, and the rotation is then
    // built from the three.
    PloverInterpolatorOverseer::GetInterpolator<Vec3>().Random(engine::EulerAngles(min), engine::EulerAngles(max),
                                                               angles);
    result = engine::EulerRotation(angles);
  }
};

// Two gradients are combined key by key; the times and the mode are the first one's.
template <>
class PloverValueInterpolator<Gradient> : public PloverValueInterpolatorBase<Gradient> {
  // Pairs key i of one gradient with key i of the other and changes the first in place. `combine`
  // is called with floats for the alpha keys and with colours for the rest, so it has to be a
  // generic lambda. The counts are checked first because the loops index `other` by the size of
  // `value`.
  template <class Combine>
  static void ForEach(Gradient& value, const Gradient& other, Combine&& combine) {
    PloverAssert::IsTrue(value.alphas.size() == other.alphas.size(), "Alpha keys length mismatch!");
    PloverAssert::IsTrue(value.colors.size() == other.colors.size(), "Color keys length mismatch!");
    PloverAssert::IsTrue(value.fixed == other.fixed, "Gradient mode mismatch!");
    const auto& alphas = PloverInterpolatorOverseer::GetInterpolator<float>();
    const auto& colors = PloverInterpolatorOverseer::GetInterpolator<Color>();
    for (size_t i = 0; i < value.alphas.size(); ++i) combine(alphas, value.alphas[i].alpha, other.alphas[i].alpha);
    for (size_t i = 0; i < value.colors.size(); ++i) combine(colors, value.colors[i].color, other.colors[i].color);
  }
  void Interpolate(const Gradient& start, const Gradient& end, double t, Gradient& result) const override {
    // The copy brings the times, the mode and the start values; after it `result` is both start
    // and target of each key's blend. `result` must not be `end`, which the copy would overwrite
    // before it is read.
    if (&result != &start) result = start;
    ForEach(result, end, [t](auto& with, auto& value, auto& other) { with.Interpolate(value, other, t, value); });
  }
  void Add(Gradient& value, const Gradient& add) const override {
    ForEach(value, add, [](auto& with, auto& v, auto& other) { with.Add(v, other); });
  }
  void Multiply(Gradient& value, const Gradient& by) const override {
    ForEach(value, by, [](auto& with, auto& v, auto& other) { with.Multiply(v, other); });
  }
  void MultiplyScalar(Gradient& value, double scalar) const override {
    // The value stands in as its own partner, which meets the checks of ForEach; the lambda
    // ignores it.
    ForEach(value, value, [scalar](auto& with, auto& v, auto&) { with.MultiplyScalar(v, scalar); });
  }
  void Random(const Gradient& min, const Gradient& max, Gradient& result) const override {
    if (&result != &min) result = min;
    ForEach(result, max, [](auto& with, auto& value, auto& other) {
      // The key holds the lower bound and also receives the draw. The bound is copied because only
      // Interpolate promises that its result may be its first argument.
      auto low = value;
      with.Random(low, other, value);
    });
  }
  double MinValue(const Gradient& a, const Gradient& b) const override {
    // Starts at the largest double so that any number found replaces it; without colour keys it is
    // returned as it is.
    double least = std::numeric_limits<double>::max();
    ForEachPair(a, b, [&](auto& with, auto& x, auto& y) { least = std::min(least, with.MinValue(x, y)); });
    return least;
  }
  double MaxValue(const Gradient& a, const Gradient& b) const override {
    // lowest() is the most negative double. min() would be the smallest positive one, and would
    // win over gradients whose numbers are all negative.
    double greatest = std::numeric_limits<double>::lowest();
    ForEachPair(a, b, [&](auto& with, auto& x, auto& y) { greatest = std::max(greatest, with.MaxValue(x, y)); });
    return greatest;
  }
  // The reading counterpart of ForEach: both gradients are const, and `look` only gathers from the
  // pairs of colours.
  template <class F>
  static void ForEachPair(const Gradient& a, const Gradient& b, F&& look) {
    PloverAssert::IsTrue(a.colors.size() == b.colors.size(), "Color keys length mismatch!");
    const auto& colors = PloverInterpolatorOverseer::GetInterpolator<Color>();
    for (size_t i = 0; i < a.colors.size(); ++i) look(colors, a.colors[i].color, b.colors[i].color);
  }
};

// What a particle system's particles begin with: the like parts of both are combined, as the mode says.
template <>
class PloverValueInterpolator<ParticleGradient> : public PloverValueInterpolatorBase<ParticleGradient> {
  // Picks the parts by the mode of `value` alone; callers that need both modes to agree go through
  // ForEachPair. Modes with two parts do the Min part and fall through to the one they share with
  // the simple mode, so the order of the cases matters: TwoColors combines colorMin, then color.
  template <class Combine>
  static void ForEachPart(ParticleGradient& value, const ParticleGradient& other, Combine&& combine) {
    const auto& colors = PloverInterpolatorOverseer::GetInterpolator<Color>();
    const auto& gradients = PloverInterpolatorOverseer::GetInterpolator<Gradient>();
    switch (value.mode) {
      case engine::ParticleColorMode::TwoColors:
        combine(colors, value.colorMin, other.colorMin);
        [[fallthrough]];
      case engine::ParticleColorMode::Color:
        return combine(colors, value.color, other.color);
      case engine::ParticleColorMode::TwoGradients:
        combine(gradients, value.gradientMin, other.gradientMin);
        [[fallthrough]];
      case engine::ParticleColorMode::Gradient:
        return combine(gradients, value.gradient, other.gradient);
      default:
        // For a mode without a case here no part is combined.
        PloverAssert::IsTrue(false, "ParticleGradient mode {0} not implemented!", engine::NameOf(value.mode));
    }
  }
  template <class Combine>
  static void ForEachPair(ParticleGradient& value, const ParticleGradient& other, Combine&& combine) {
    PloverAssert::IsTrue(value.mode == other.mode, "ParticleGradient modes don't match!");
    ForEachPart(value, other, combine);
  }
  void Interpolate(const ParticleGradient& start, const ParticleGradient& end, double t,
                   ParticleGradient& result) const override {
    // As with gradients, the copy sets the mode and the parts that the blend then changes in
    // place, so `result` must not be `end`.
    if (&result != &start) result = start;
    ForEachPair(result, end, [t](auto& with, auto& value, auto& other) { with.Interpolate(value, other, t, value); });
  }
  void Add(ParticleGradient& value, const ParticleGradient& add) const override {
    ForEachPair(value, add, [](auto& with, auto& v, auto& other) { with.Add(v, other); });
  }
  void Multiply(ParticleGradient& value, const ParticleGradient& by) const override {
    ForEachPair(value, by, [](auto& with, auto& v, auto& other) { with.Multiply(v, other); });
  }
  void MultiplyScalar(ParticleGradient& value, double scalar) const override {
    ForEachPart(value, value, [scalar](auto& with, auto& v, auto&) { with.MultiplyScalar(v, scalar); });
  }
  void Random(const ParticleGradient& min, const ParticleGradient& max, ParticleGradient& result) const override {
    if (&result != &min) result = min;
    ForEachPair(result, max, [](auto& with, auto& value, auto& other) {
      // With gradients as parts this copies a whole Gradient, keys included, for each draw.
      auto low = value;
      with.Random(low, other, value);
    });
  }
  double MinValue(const ParticleGradient& a, const ParticleGradient& b) const override {
    double least = std::numeric_limits<double>::max();
    // ForEachPart takes its first value as one that may change, so it gets a copy of the const
    // `a`.
    ParticleGradient first = a;
    ForEachPart(first, b, [&](auto& with, auto& x, auto& y) { least = std::min(least, with.MinValue(x, y)); });
    return least;
  }
  double MaxValue(const ParticleGradient& a, const ParticleGradient& b) const override {
    double greatest = std::numeric_limits<double>::lowest();
    ParticleGradient first = a;
    ForEachPart(first, b, [&](auto& with, auto& x, auto& y) { greatest = std::max(greatest, with.MaxValue(x, y)); });
    return greatest;
  }
};

// Assets can't be blended: the first one stays.
template <class T>
class PloverValueInterpolator<Ref<T>> : public PloverValueInterpolatorBase<Ref<T>> {
  // The end is never reached, not even at progress 1.
  void Interpolate(const Ref<T>& start, const Ref<T>&, double, Ref<T>& result) const override { result = start; }
  void Add(Ref<T>&, const Ref<T>&) const override {}
  void Multiply(Ref<T>&, const Ref<T>&) const override {}
  void MultiplyScalar(Ref<T>&, double) const override {}
  void Random(const Ref<T>& min, const Ref<T>& max, Ref<T>& result) const override {
    // A draw gives one of the two assets, as there is nothing between them.
    result = StaticRandom::NextBool() ? min : max;
  }
  // Assets have no numbers to compare, so their range is fixed at 0 to 1.
  double MinValue(const Ref<T>&, const Ref<T>&) const override { return 0; }
  double MaxValue(const Ref<T>&, const Ref<T>&) const override { return 1; }
};

// Makes one interpolator for each listed kind. They are never deleted, since the registry keeps
// bare pointers to them until the program ends.
template <class... T>
void RegisterAll() {
  (PloverInterpolatorOverseer::RegisterInterpolator<T>(*new PloverValueInterpolator<T>), ...);
}

// Exists for its initializer, which runs the registration at the program's start; nothing reads
// the value. The registry's pointers begin as constant nulls, set before any such initializer
// runs, so they can't be reset afterwards.
[[maybe_unused]] const bool areRegistered = [] {
  RegisterAll<bool, int, float, double, engine::Vec2, Vec3, engine::Vec4, Color, engine::Rect, Gradient,
              ParticleGradient, Ref<engine::Sprite>, Ref<engine::Material>>();
  // Quat is entered apart from the list, because RegisterAll would make the plain component-wise
  // interpolator that RotationInterpolator overrides.
  PloverInterpolatorOverseer::RegisterInterpolator<Quat>(*new RotationInterpolator);
  return true;
}();

}  // namespace

}  // namespace sequencing
