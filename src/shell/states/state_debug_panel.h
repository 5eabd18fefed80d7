#pragma once

namespace game {

class FCGameStateManager;

// On the root of a game state's debug panel.
struct IStateDebugPanel {
  virtual ~IStateDebugPanel() = default;
  virtual void Init(FCGameStateManager& states) = 0;
  virtual void ShowDebugMenu() = 0;  // the state got the action Debug
};

}  // namespace game
