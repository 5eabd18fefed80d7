#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// A weapon up close.
class VorodWeaponPreviewState : public BaseGameState {
 public:
  explicit VorodWeaponPreviewState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::VorodWeaponPreview) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the preview of a weapon");
  }
};

}  // namespace game
