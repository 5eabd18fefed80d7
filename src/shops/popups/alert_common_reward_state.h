#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

ENUM(RewardVideoType, None, Sign, Mail, EndlessBox)  // what a video after it would give

// The list of what the player just received.
class AlertCommonRewardState : public BaseGameState {
 public:
  explicit AlertCommonRewardState(FCGameStateManager& manager)
      : BaseGameState(manager, GameStates::AlertCommonReward) {}

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    BaseGameState::OnEnter(previousState, data);
    engine::Unbuilt("the common reward popup");
  }

  RewardVideoType RewardType = RewardVideoType::None;
};

}  // namespace game
