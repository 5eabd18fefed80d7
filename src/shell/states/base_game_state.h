#pragma once
// Base of every screen and mode of the game. The state manager makes one of each at the start and stacks those that are
// open; managers are reached through Main::Instance().
//
//   loaded      OnLoad … OnUnload     scene and screen exist
//   current     OnEnter … OnExit      on top of the stack; may happen several times while it is loaded
#include "foundation/state/state_manager.h"
#include "shell/states/states_data.h"

namespace game {

class FCGameStateManager;
class SceneController;
class UIController;
enum class GameAction : int;
enum class MissionRecordType : int;

class BaseGameState : public StateMachine<BaseGameState, GameAction>::State {
 public:
  using Value = engine::Value;

  BaseGameState(FCGameStateManager& manager, GameStates id);
  const std::string& Name() const override { return Data.Name; }  // for events and logs

  virtual void OnLoad(BaseGameState* previousState, const Value& data);
  void OnEnter(BaseGameState* previousState, const Value& data) override;  // also chooses camera and ads
  void OnAction(GameAction action, const Value& data) override;            // hands it to the state below
  void OnExit(BaseGameState* /*nextState*/, const Value& /*data*/) override {}
  virtual void OnUnload() {}
  virtual bool CanLoadGrid() const { return false; }  // remote configuration may change while it is current

  using State::ChangeState;
  bool ChangeState(GameStates id, const Value& data = {});  // needs no header of the other state

  // In the browser; without network the no-connection popup opens, unless it is forced.
  void OpenUrl(const std::string& url, bool force = false);
  void ChangeStateByMissionRecordType(MissionRecordType type);  // to where that kind of mission makes progress

  const engine::Ref<FCGameStateManager> gameStateManager;
  const GameStates GameState;
  StateData Data;
  bool IsVisible = false;                        // no full-screen state lies above it: only then its controllers tick
  engine::Ref<SceneController> sceneController;  // while it is loaded
  engine::Ref<UIController> uiController;
  engine::Ref<engine::SceneObject> DebugController;  // its debug panel, an IStateDebugPanel; mostly none
};

}  // namespace game
