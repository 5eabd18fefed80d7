#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// The hero's skins.
class SkinSceneState : public BaseGameState {
 public:
  explicit SkinSceneState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::SkinState) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the skins");
  }
  void ReSetSelectSkin() { engine::Unbuilt("the skins"); }  // back to the one that is worn
};

}  // namespace game
