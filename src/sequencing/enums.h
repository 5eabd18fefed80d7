#pragma once
// The numbers are stored with authored sequences.
#include "engine/content/enum_names.h"

namespace sequencing {

ENUM(EPloverEaseType, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
     InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc,
     InOutCirc, InElastic, OutElastic, InOutElastic, InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce, Hard)

// Where a value comes from: as authored, drawn between two bounds at each entry, or the target's own at entry.
ENUM(EPloverValueType, Constant, Range, Current)

// How an animated value meets the target's: the plain ones take the target's value at entry, the relative ones that of
// now.
ENUM(EPloverAnimationPropertyType, Set, Add, RelativeAdd, Multiply, RelativeMultiply)

ENUM(EPloverParameterType, Int, Float, Bool, Enum, BoolTrigger, IntTrigger, EnumTrigger, EnumBitMask, Vector4, Object,
     ActorList, Gradient, Color)  // a colour is kept as a Vector4

ENUM(EPloverConditionMode, Equal, Less, LessOrEqual, GreaterOrEqual, Greater, NotEqual, BitSet, BitNotSet, BitMaskSet,
     BitMaskNotSet)

ENUM(EPloverBookmarkType, Ignore, Pause, Stop, Loop)
ENUM(EPloverEventType, Bookmark, Trigger, Continuous)
ENUM(EPloverEventTriggerPointType, Start = 1000, Process = 2000, Pause = 3000, Bookmark = 4000, Barrier = 5000,
     End = 6000)

ENUM(PloverSequencePlayFlags, kNone = 0,
     kPlayIfDisabled = 1,    // a play that isn't instant starts even on an inactive object
     kPersistOnDisable = 2)  // disabling the component doesn't stop the sequence
inline PloverSequencePlayFlags operator|(PloverSequencePlayFlags a, PloverSequencePlayFlags b) {
  return PloverSequencePlayFlags(int(a) | int(b));
}
inline bool Contains(PloverSequencePlayFlags flags, PloverSequencePlayFlags one) {
  return (int(flags) & int(one)) != 0;
}

}  // namespace sequencing
