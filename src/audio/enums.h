#pragma once
// The sounds' enumerations with their names.
#include "engine/enum_names.h"

namespace game {

ENUM(EAudioEventAttributes, None, AutoDelete,
     StopOnSceneChange);  // bits; AutoDelete: the pool takes it back at its end

// What the music follows.
ENUM(MusicState, Ignore = -1, None, Hub, BuilderBad, BuilderGood, Run, Outro, StopAll, Rooftop, BossMusic, BossQte,
     BossWin, Portal, HubIntro, Go, GoIntro, Gadget)

}  // namespace game
