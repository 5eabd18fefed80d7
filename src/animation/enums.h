#pragma once
// The animation's enumerations with their names.
#include "engine/content/enum_names.h"

namespace game {

// A trigger is cleared after the step in which a transition that tests it was taken.
ENUM(AnimationParameterType, Int, Float, Bool, Enum, BoolTrigger, IntTrigger, EnumTrigger, EnumBitMask)
ENUM(ConditionMode, Less, LessOrEqual, Equal, GreaterOrEqual, Greater, NotEqual, BitSet, BitNotSet)
ENUM(AnimationPriority, Low, Normal, High)  // the clips of a Low state are loaded when it first plays

}  // namespace game
