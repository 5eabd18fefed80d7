#pragma once
// The vocabulary of the hero's motion.
#include "engine/enum_names.h"

namespace game {

// Bits: a filter allows some of them.
ENUM(MoveActions, None, Left, Right, Up = 4, Down = 8, SpeedChange = 16, Crash = 32, Overdrive = 64)

ENUM(CrashMode, Normal, Small, Fall, Large, Left, Right, FallWater, WallSlam)

// What the hero's animation can be told to play.
ENUM(CharacterAction, None, Left = 3, Right, Jump, Duck, Fall = 9, Intro = 15, SaveMe = 17, SaveMeLarge = 22,
     GameoverToRunner = 36, Crash = 200)

}  // namespace game
