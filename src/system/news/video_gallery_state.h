#pragma once
#include "system/news/native_state.h"

namespace game {

// The device side's gallery of videos.
class VideoGalleryState : public NativeState {
 public:
  explicit VideoGalleryState(FCGameStateManager& manager) : NativeState(manager, GameStates::VideoGallery) {}
};

}  // namespace game
