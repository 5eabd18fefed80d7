#pragma once
#include "system/news/native_state.h"

namespace game {

// The device side's gallery of videos.
class VideoGalleryState : public NativeState {
 public:
  using NativeState::NativeState;
};

}  // namespace game
