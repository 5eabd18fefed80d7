#pragma once
// The sounds' enumerations with their names.
#include "engine/content/enum_names.h"

namespace game {

ENUM(EPlayMode, Sequential, Probability, RandomNoRepeat, UserDefined, Custom, RandomNoRepeatGlobal)  // the next clip
ENUM(ELoopMode, OneShot, LoopSingle, LoopCycle)  // LoopCycle goes on with the next clip
ENUM(EPriority, Low, Normal, High, Epic)         // a stronger sound may take a weaker one's place
ENUM(EFadeDirection, Idle, FadeIn, FadeOut)

// Bits.
ENUM(EAudioEventState, Stopped = 0, Playing = 1, Paused = 2, Stopping = 4, DelayedPlay = 8, DelayedStop = 16,
     DelayedFade = 32, CrossFade = 64)
ENUM(EAudioEventAttributes, None, AutoDelete,
     StopOnSceneChange);  // AutoDelete: the pool takes it back at its end
ENUM(EAudioEventDataAttributes, None, StopOnSceneChange)

// What the music follows.
ENUM(MusicState, Ignore = -1, None, Hub, BuilderBad, BuilderGood, Run, Outro, StopAll, Rooftop, BossMusic, BossQte,
     BossWin, Portal, HubIntro, Go, GoIntro, Gadget)

}  // namespace game
