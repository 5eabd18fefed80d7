#pragma once
// The 32 easing curves.
#include "sequencing/enums.h"

namespace sequencing {

struct PloverEaseUtility {
  static constexpr double c_PiOver2 = 1.5707963267948966;
  static constexpr double c_TwoPi = 6.283185307179586;

  // The progress at a time of an animation of that length, both in one unit: 0 at its start, 1 at its end. In between,
  // the elastic and back curves leave that range; outside the length every curve goes on by its formula. The length
  // must be above 0. The period counts for elastic curves; 0 takes one that suits the length.
  static double Evaluate(EPloverEaseType easeType, double time, double duration, double overshootOrAmplitude,
                         double period);

  static double BounceEaseIn(double time, double duration);
  static double BounceEaseOut(double time, double duration);
  static double BounceEaseInOut(double time, double duration);

  // For tools: the down key steps to the next curve, the up key to the one before, around the ends.
  static EPloverEaseType EaseHotkeys(EPloverEaseType current, bool downKey, bool upKey);
};

}  // namespace sequencing
