#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Stands in for the device side's video gallery.
class VideoGalleryState : public BaseGameState {
 public:
  explicit VideoGalleryState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::VideoGallery) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the video gallery");
  }
};

}  // namespace game
