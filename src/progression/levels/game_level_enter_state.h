#pragma once
#include <vector>

#include "data/config/run_tables.h"
#include "shell/states/popup_state.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;
class GameLeveRewards;
class GameLevelMissionItem;

class GameLevelEnterUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init(const GameLevelData& level, bool isFirst);

 private:
  engine::Ref<engine::Text> lb_name, reward_title;
  engine::Ref<GameActionButton> btn_enter, btn_goBack;
  std::vector<engine::Ref<GameLevelMissionItem>> missionItems;
  engine::Ref<GameLeveRewards> rewards;
};

// The briefing of the chosen level: its three goals and what it pays.
class GameLevelEnterState : public PopupState<GameLevelEnterUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game
