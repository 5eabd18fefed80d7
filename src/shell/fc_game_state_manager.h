#pragma once
#include "engine/delegate.h"
#include "engine/value.h"

namespace game {

class AlertState;

class BaseGameState : public engine::Object {
 public:
  virtual bool CanLoadGrid() const { return false; }  // remote configurations may change while it is shown
};

// The screens and modes of the game, stacked.
class FCGameStateManager : public engine::Object {
 public:
  engine::Ref<BaseGameState> CurrentState;
  engine::Event<BaseGameState*, const engine::Value&> OnStateEnter;  // the previous state and the data
  engine::Ref<AlertState> alertState;
};

}  // namespace game
