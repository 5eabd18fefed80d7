/*
 * Turns a time within an animation into progress by one switch over the curve types. The fractions
 * that the formulas share are worked out once before it. The elastic curves use a small wave
 * helper, and the bounce curves come down to the arcs of the bounce-out one. Nothing is kept
 * between calls.
 */
#include "sequencing/plover_ease_utility.h"

#include <algorithm>
#include <cmath>

namespace sequencing {

namespace {

// A time that rounding puts a hair outside must not become "not a number".
double Root(double v) { return std::sqrt(std::max(v, 0.0)); }

constexpr double kSinglePi = 3.1415927410125732;  // content was tuned with this one

struct Elastic {
  double amplitude, period, shift;
  // An amplitude below 1 is raised to 1, as the arcsine has no value for a ratio above 1. The
  // shift makes amplitude * Wave(0) equal -1, so that an out curve leaves from 0 and an in curve
  // arrives at 1. With 2 wanted and a period of 0.3, asin(0.5) is a twelfth of a turn and the
  // shift 0.025.
  Elastic(double wanted, double period) : amplitude(wanted < 1 ? 1 : wanted), period(period) {
    shift = wanted < 1 ? period / 4 : period / PloverEaseUtility::c_TwoPi * std::asin(1 / wanted);
  }
  double Wave(double time) const { return std::sin((time - shift) * PloverEaseUtility::c_TwoPi / period); }
};

}  // namespace

double PloverEaseUtility::Evaluate(EPloverEaseType easeType, double time, double duration, double amplitude,
                                   double period) {
  using enum EPloverEaseType;
  const double t = time / duration, p = t - 1;                     // from the start, to the end
  // Over the length u runs from 0 to 2, w from -1 to 1 and v from -2 to 0. The exact middle counts
  // as the second half.
  const double u = time / (duration * 0.5), w = u - 1, v = u - 2;  // the same for two halves
  const bool firstHalf = u < 1;
  // clang-format off
  switch (easeType) {
    case Linear: return t;
    case InSine: return 1 - std::cos(t * c_PiOver2);
    case OutSine: return std::sin(t * c_PiOver2);
    case InOutSine: return -0.5 * (std::cos(time * kSinglePi / duration) - 1);
    case InQuad: return t * t;
    case InOutQuad: return firstHalf ? 0.5 * u * u : -0.5 * (w * (w - 2) - 1);
    case InCubic: return t * t * t;
    case OutCubic: return p * p * p + 1;
    case InOutCubic: return firstHalf ? 0.5 * u * u * u : 0.5 * (v * v * v + 2);
    case InQuart: return t * t * t * t;
    case OutQuart: return -(p * p * p * p - 1);
    case InOutQuart: return firstHalf ? 0.5 * u * u * u * u : -0.5 * (v * v * v * v - 2);
    case InQuint: return t * t * t * t * t;
    case OutQuint: return p * p * p * p * p + 1;
    case InOutQuint: return firstHalf ? 0.5 * u * u * u * u * u : 0.5 * (v * v * v * v * v + 2);
    // Without the check the start would give 2^-10, about 0.001, instead of 0. The other
    // exponential curves set their ends for the same reason.
    case InExpo: return time == 0 ? 0 : std::pow(2, 10 * p);
    case OutExpo: return time == duration ? 1 : 1 - std::pow(2, -10 * time / duration);
    case InOutExpo:
      if (time == 0 || time == duration) return time == 0 ? 0 : 1;
      return firstHalf ? 0.5 * std::pow(2, 10 * w) : 0.5 * (2 - std::pow(2, -10 * w));
    case InCirc: return 1 - Root(1 - t * t);
    case OutCirc: return Root(1 - p * p);
    case InOutCirc: return firstHalf ? -0.5 * (Root(1 - u * u) - 1) : 0.5 * (Root(1 - v * v) + 1);
    case InElastic:
    case OutElastic: {
      if (time == 0 || t == 1) return time == 0 ? 0 : 1;
      const Elastic e(amplitude, period == 0 ? duration * 0.3 : period);
      return easeType == InElastic ? -(e.amplitude * std::pow(2, 10 * p) * e.Wave(p * duration))
                                   : e.amplitude * std::pow(2, -10 * t) * e.Wave(t * duration) + 1;
    }
    case InOutElastic: {
      if (time == 0 || u == 2) return time == 0 ? 0 : 1;
      const Elastic e(amplitude, period == 0 ? duration * (0.3 * 1.5) : period);
      const double wave = e.Wave(w * duration);
      return firstHalf ? -0.5 * e.amplitude * std::pow(2, 10 * w) * wave
                       : 0.5 * e.amplitude * std::pow(2, -10 * w) * wave + 1;
    }
    // An amplitude of 1 gives -0.03125 at t = 0.25, so the curve first runs backwards; 0 leaves a
    // plain cubic.
    case InBack: return t * t * ((amplitude + 1) * t - amplitude);
    case OutBack: return p * p * ((amplitude + 1) * p + amplitude) + 1;
    case InOutBack: {
      const double s = amplitude * 1.525;
      return firstHalf ? 0.5 * u * u * ((s + 1) * u - s) : 0.5 * (v * v * ((s + 1) * v + s) + 2);
    }
    case InBounce: return BounceEaseIn(time, duration);
    case OutBounce: return BounceEaseOut(time, duration);
    case InOutBounce: return BounceEaseInOut(time, duration);
    // Only the exact length gives 1; a time past it gives 0 again.
    case Hard: return t == 1 ? 1 : 0;
    case OutQuad: break;
  }
  // clang-format on
  return -t * (t - 2);  // OutQuad, and for numbers without a curve
}

double PloverEaseUtility::BounceEaseOut(double time, double duration) {
  const double x = time / duration;
  // 7.5625 is 2.75 squared, so the first arc reaches 1 at x = 1 / 2.75. Each later arc starts and
  // ends at 1 too: the second one dips to 0.75 half way. Change a middle or a height alone and the
  // curve jumps.
  auto arc = [x](double middle, double height) { return 7.5625 * (x - middle) * (x - middle) + height; };
  if (x < 1 / 2.75) return arc(0, 0);
  if (x < 2 / 2.75) return arc(1.5 / 2.75, 0.75);
  if (x < 2.5 / 2.75) return arc(2.25 / 2.75, 0.9375);
  return arc(2.625 / 2.75, 0.984375);
}

double PloverEaseUtility::BounceEaseIn(double time, double duration) {
  // Bounce-out mirrored in both time and value.
  return 1 - BounceEaseOut(duration - time, duration);
}

double PloverEaseUtility::BounceEaseInOut(double time, double duration) {
  if (time < duration * 0.5) return 0.5 * BounceEaseIn(time * 2, duration);
  return 0.5 * BounceEaseOut(time * 2 - duration, duration) + 0.5;
}

EPloverEaseType PloverEaseUtility::EaseHotkeys(EPloverEaseType current, bool downKey, bool upKey) {
  constexpr int kCount = int(EPloverEaseType::Hard) + 1;
  // Adding kCount - 1 steps back by one without a negative operand, whose remainder would be
  // negative. With 32 curves, up from 0 gives 31, and both keys together cancel out.
  return EPloverEaseType((int(current) + (downKey ? 1 : 0) + (upKey ? kCount - 1 : 0)) % kCount);
}

}  // namespace sequencing
