#pragma once
// The machine under every game state and dialog: one current state, changes that run through fixed steps, and actions
// that the current state handles. Main thread only.
#include "engine/content/describe.h"
#include "engine/objects/delegate.h"
#include "engine/objects/per_root.h"
#include "engine/objects/value.h"
#include "foundation/logging/assert.h"
#include "foundation/util/scoped_value.h"

namespace game {

// What all machines of the app share: a running change of one blocks the others, too.
class StateManager : public engine::Object {
 public:
  using Flag = engine::PerRoot<bool>;          // *StateManager::StateChanging = true
  static inline Flag ActionTriggeredInUpdate;  // an action was handled in this frame
  static inline Flag StateChanging;            // a change runs, or was completed in this frame
  static inline Flag StateChangedInternal;     // a started change isn't complete yet
  static inline Flag IsUpdateBlocked;          // neither frame steps nor actions
  static inline Flag IsActionBlocked;          // no actions
  static bool IsActionAndUpdateBlocked() { return *IsUpdateBlocked && *IsActionBlocked; }
  static void SetActionAndUpdateBlocked(bool blocked) { *IsUpdateBlocked = *IsActionBlocked = blocked; }
  static void AfterUpdate() {  // once a frame, in the root's late step
    *ActionTriggeredInUpdate = false;
    if (!*StateChangedInternal) *StateChanging = false;
  }

  virtual bool IsActive() const = 0;
  virtual void OnGameStateExit(engine::Object* /*state*/, const engine::Value& /*data*/) {}
  virtual void OnGameStateEnter(engine::Object* /*state*/, const engine::Value& /*data*/) {}
};

// S is the class of the states, derived from StateMachine<S, A>::State; A is the enumeration of the actions.
template <class S, class A>
class StateMachine : public StateManager {
 public:
  using Value = engine::Value;
  using StateChangeEvent = engine::Event<S*, const Value&>;  // the other state of the change, and its data

  class State : public engine::Object {
   public:
    explicit State(StateMachine& manager) : stateManager(manager) {}

    virtual void OnEnter(S* previousState, const Value& data) = 0;
    virtual void OnExit(S* nextState, const Value& data) = 0;
    virtual void OnAction(A gameAction, const Value& data) = 0;
    // The state that is really to be entered.
    virtual S* OnPreEnter(S* /*previousState*/, const Value& /*data*/) { return static_cast<S*>(this); }
    virtual void OnPreExit(S* /*nextState*/, const Value& /*data*/) {}
    virtual void OnAppResume() {}
    virtual void OnAppPause() {}
    virtual void OnUpdate() {  // states that override it call it: a change that was refused is tried again here
      if (EnqueuedState && ChangeState(EnqueuedState.Get(), EnqueuedData)) ForgetEnqueued();
    }
    virtual void OnLateUpdate() {}
    virtual bool ChangeState(S* newState, const Value& data = {}) { return stateManager->ChangeState(newState, data); }

    // Changes now, or as soon as no other change runs. False while an earlier request waits.
    bool EnqueueStateChange(S* newState, const Value& data = {}) {
      if (EnqueuedState) return false;
      EnqueuedState = newState;
      EnqueuedData = data;
      if (ChangeState(newState, data)) ForgetEnqueued();
      return true;
    }

    engine::Ref<S> EnqueuedState;
    Value EnqueuedData;
    const engine::Ref<StateMachine> stateManager;

   private:
    void ForgetEnqueued() {
      EnqueuedState = nullptr;
      EnqueuedData = {};
    }
  };

  StateChangeEvent OnStatePreEnter;  // each after the state's own hook of that name
  StateChangeEvent OnStatePreExit;
  StateChangeEvent OnStateExit;
  StateChangeEvent OnStateEnter;
  bool ActionProcessing = false;
  engine::Ref<S> CurrentState;
  engine::Ref<S> PreviousState;
  engine::Ref<S> NextState;  // the target of the running or the last change
  Value Data;                // of the running change
  Value PassForwardData;     // of the action that is being handled: a change it makes without data takes this
  bool IsFirstRoomLoaded = false;
  bool ForceStateReload = false;   // lets the next change to the current state go ahead
  bool OnActionExecuting = false;  // a state opens by itself

  bool IsActive() const override { return bool(CurrentState); }
  virtual std::string Tag() const { return Class().Name(); }  // for the log

  void Tick() {
    if (!*IsUpdateBlocked) OnUpdate();
  }
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {
    if (CurrentState) CurrentState->OnLateUpdate();
  }
  virtual void OnAppPause() {
    if (CurrentState) CurrentState->OnAppPause();
  }
  virtual void OnAppResume() {
    if (CurrentState) CurrentState->OnAppResume();
  }

  // True when the action reached a state, whatever that made of it.
  virtual bool FireAction(A gameAction, const Value& data = {}) {
    if (*IsUpdateBlocked || *IsActionBlocked || !CurrentState) return false;
    Assert::IsTrue(
        !ActionProcessing,
        "It's invalid to fire an action inside any of the State's methods. Fired action {0} in current state {1}.",
        engine::NameOf(gameAction), CurrentState->ToText());
    if (*StateChanging) return false;
    {
      ScopedValue<bool> processing(ActionProcessing, true);
      Assert::IsTrue(!OnActionExecuting, "Can't call OnAction from the same stack twice or more...");
      ScopedValue<Value> forward(PassForwardData, data);
      HandleFireAction(gameAction, data);
    }
    *ActionTriggeredInUpdate = true;
    return true;
  }
  virtual void HandleFireAction(A gameAction, const Value& data) { CurrentState->OnAction(gameAction, data); }

  // To no state with null. False when it is refused.
  virtual bool ChangeState(S* newState, const Value& data = {}) {
    if (BlockStateChange(newState)) return false;
    const Value passed = data ? data : PassForwardData;
    if (!newState) {
      NextState = nullptr;
      if (CurrentState) {
        OnStatePreExitEvent(CurrentState.Get(), nullptr, passed);
        OnStateExitEvent(CurrentState.Get(), nullptr, passed);
      }
      PreviousState = CurrentState;
      CurrentState = nullptr;
      ToNullState();
      return true;
    }
    if (CurrentState == newState && !ForceStateReload) return true;
    Data = passed;
    NextState = newState;
    PreviousState = CurrentState;
    if (CurrentState) OnStatePreExitEvent(CurrentState.Get(), newState, passed);
    OnStatePreEnterEvent(newState, PreviousState.Get(), passed);
    StartStateChange();
    ForceStateReload = false;
    return true;
  }
  virtual bool BlockStateChange(S* newState) { return *StateChanging && newState; }

  // Completes the change at once, or later by a call of OnStateChanged.
  virtual void StartStateChange() {
    *StateChangedInternal = true;
    OnStateChanged();
  }
  virtual void OnStateChanged() {
    *StateChangedInternal = false;
    const Value data = Data;
    if (PreviousState) OnStateExitEvent(PreviousState.Get(), NextState.Get(), data);
    CurrentState = NextState;
    OnStateEnterEvent(CurrentState.Get(), PreviousState.Get(), data);
    Data = {};
    IsFirstRoomLoaded = true;
  }
  virtual void ToNullState() = 0;  // the machine was left without a state

 protected:
  void OnStatePreExitEvent(S* state, S* nextState, const Value& data) {
    state->OnPreExit(nextState, data);
    OnStatePreExit(nextState, data);
  }
  virtual void OnStateExitEvent(S* state, S* nextState, const Value& data) {
    state->OnExit(nextState, data);
    OnStateExit(nextState, data);
  }
  void OnStateEnterEvent(S* state, S* previousState, const Value& data) {
    state->OnEnter(previousState, data);
    OnStateEnter(previousState, data);
  }
  // Asks state after state until one answers with itself. The state that was left stays the previous one.
  void OnStatePreEnterEvent(S* state, S* previousState, const Value& data) {
    while (S* answer = state->OnPreEnter(previousState, data)) {
      if (answer == state) {
        OnStatePreEnter(previousState, data);
        return;
      }
      NextState = state = answer;
    }
    throw ArgumentError(
        "Exiting the app from state rerouting Not supported yet! / "
        "Actually no need for this and this is implemented to aviod accidental closes!");
  }
};

}  // namespace game
