#pragma once
// The enumerations of the common library's services. Few need them, so they stay out of the foundation's own.
#include "engine/content/enum_names.h"

namespace game {

ENUM(EInProgressSyncType, None, Normal, Forced);  // of messages
// Check: not asked yet; Request: may be requested; Asking: the player must act in the device's settings.
ENUM(PermissionState, Check, Request, Asking, Granted, Denied);
ENUM(AddOnItemState, NotBought, Ready, Enabled);  // Ready: bought, not in use
ENUM(ImageFormat, Unknown, Jpeg, Png);
ENUM(ImageLoadResult, Loaded, FileNotExistsError, FileReadError, FileEmptyError, TextureLoadError);

}  // namespace game
