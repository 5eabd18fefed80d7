#pragma once
#include "engine/objects/world.h"
#include "shell/states/base_game_state.h"

namespace game {

// Opens gifts and lottery boxes for other features. It is never entered itself.
class TreasureState : public BaseGameState {
 public:
  explicit TreasureState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::Treasure) {}

  // Shows a popup for each lottery box, then answers with the data.
  void TryOpenGameLotteys(const std::vector<int>& /*lotteryIds*/, engine::Delegate<void(const Value&)> onQueueComplete,
                          const Value& data) {
    engine::Unbuilt("lottery boxes");
    onQueueComplete(data);
  }
};

}  // namespace game
