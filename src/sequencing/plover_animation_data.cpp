#include "sequencing/plover_animation_data.h"

namespace sequencing {

double GetTimeForRepeatableMirror(double time, double duration, int repeatCount, bool mirror) {
  // Dividing twice can miss the whole number at the end, which would begin another cycle.
  const double cycles = time == duration ? repeatCount : time / (duration / repeatCount);
  const int whole = engine::TruncateToInt(cycles);
  const double fraction = cycles - whole;
  const bool single = mirror && repeatCount == 1;
  const bool reversed = single || (mirror ? whole % 2 == 1 : fraction == 0 && time != 0);
  const double local = single && time == 1 ? 1 : fraction * duration;  // values that are set once ask for the time 1
  return reversed ? duration - local : local;
}

}  // namespace sequencing
