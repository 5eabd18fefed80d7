#pragma once
// The stack of screens and modes. The last active state is the current one; those below stay loaded. Changing to one
//
//   that is active             closes everything above it and enters it again
//   that isn't, mode Stack     opens it over the current one
//   that isn't, mode Default   closes everything first
//
// An action of the player goes to the current state, and from there down until one takes it. A change is carried out
// within the call, also a second one and one that comes out of a state's own entry.
#include "foundation/state/game_state_manager.h"
#include "shell/states/base_game_state.h"

namespace game {

class FCGameStateManager : public GameStateManager<BaseGameState, GameAction> {
  using Base = GameStateManager<BaseGameState, GameAction>;

 public:
  FCGameStateManager();
  ~FCGameStateManager() override;
  std::string Tag() const override { return "FCGameStateManager"; }

  void Init() override;    // makes the states and shows the loading bar
  void EnterFirstState();  // the loading bar, then the entry state; after a benchmark the hub

  // Without a state: back to the one below. The last one's closing ends the app.
  bool ChangeState(BaseGameState* state, const Value& data = {}) override;
  bool ChangeState(GameStates id, const Value& data = {}) { return ChangeState(&StateOf(id), data); }
  bool ChangeStateDirect(BaseGameState* state, const Value& data = {}) { return ChangeState(state, data); }
  bool RZChangeState(BaseGameState* state) { return ChangeState(state, static_cast<engine::Object*>(this)); }
  bool CloseAndChangeState(BaseGameState* state, const Value& data = {});     // in place of the current one
  bool CloseAllAndChangeState(BaseGameState* state, const Value& data = {});  // without announcing what closes

  bool FireAction(GameAction action, const Value& data = {}) override;
  void FireUnhandledAction(GameAction action, const Value& data);  // for states: to the one below
  bool OnBackPress() override;

  BaseGameState& StateOf(GameStates id) const;  // throws for an id that no state has
  template <class T>
  T& StateOf() const {  // StateOf<AlertState>().ShowDialog(…); throws when there is none
    return static_cast<T&>(StateOf(typeid(T)));
  }
  BaseGameState* GetParentState() const;  // the one below the current one, or null
  bool IsOverlayPresent() const { return ActiveStates.size() > 1; }
  bool IsActive(const BaseGameState& state) const;
  using Base::IsActive;

  void OnUpdate() override;
  bool BlockStateChange(BaseGameState* state) override;
  void StartStateChange() override;
  void ToNullState() override;
  bool CanLoadLevel() override { return false; }
  std::string LoadLevelName() override { return NextState->Name(); }
  Pair<BaseGameState*, Value> GetEntryStateAndData() override;

  std::vector<std::unique_ptr<BaseGameState>> AllStates;
  std::vector<engine::Ref<BaseGameState>> ActiveStates;                   // the lowest first
  GameAction LastAction{};                                                // that a state got
  engine::Event<BaseGameState*> OnFirstStateChange;                       // the first state after the loading bar
  engine::Delegate<void()> OnNullStateEnter;                              // no state is left
  engine::Event<> OnChangeAsked;                                          // after each ChangeState, also a refused one
  engine::Event<const BaseGameState&, const BaseGameState*> OnChooseAds;  // a state's entry, with the previous state
  engine::Delegate<bool()> IsGuideRunning;                                // the back key does nothing meanwhile
  engine::Delegate<bool()> IsMallOpen;

 protected:
  void HandleFireAction(GameAction action, const Value& data) override;

 private:
  void MakeStates();
  BaseGameState& StateOf(const std::type_info& type) const;
  void LoginComplete();
  void LoadingComplete();
  void EnterGame(BaseGameState& state, const Value& data);
  std::vector<std::string> CloseFor(const BaseGameState& next);
  void CloseTop();
  void HandleActionsAtTop() { ActionHandlingStateIndex = int(ActiveStates.size()) - 1; }

  int ActionHandlingStateIndex = -1;  // in ActiveStates: who gets the action that is being handled
  bool CloseCurrentScene = false;     // the change closes only the current state
  bool FirstStateChangeDone = false;
  Value entryData_;
};

}  // namespace game
