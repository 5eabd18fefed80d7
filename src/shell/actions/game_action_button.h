#pragma once
#include "shell/actions/game_action_control.h"

namespace game {

// The button of all screens: a tap fires its action at the stack of states. It does so at the release already.
class GameActionButton : public GameActionControl<AbstractActionButton> {
 public:
  // Whoever is shown where to tap means it, however hastily.
  bool Costs() const override { return GameActionControl::Costs() && !ClickBranchCallBack; }
  engine::Delegate<void(engine::SceneObject&)> ClickBranchCallBack;  // the step guide follows the taps

 protected:
  bool FireActionUp() override;
  bool FireGameAction(GameAction action) override;
};

// A switch that turns only when its action is accepted.
class GameActionToggle : public GameActionControl<AbstractActionToggle> {
 protected:
  bool FireActionUp() override { return false; }
};

}  // namespace game
