#pragma once
// The sounds' enumerations with their names.
#include "engine/enum_names.h"

namespace game {

ENUM(EAudioEventAttributes, None, AutoDelete,
     StopOnSceneChange);  // bits; AutoDelete: the pool takes it back at its end

}  // namespace game
