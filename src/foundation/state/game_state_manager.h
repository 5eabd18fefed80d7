#pragma once
// The base of the app's main machine: chooses the first state, may load a scene before a change is complete, handles
// one action a frame, and lets the current state open others by itself.
#include <functional>
#include <vector>

#include "engine/objects/world.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/state/state_manager.h"
#include "foundation/util/pair.h"

namespace game {

// A state that can open without an action of the player.
struct IAutoOpenState {
  virtual ~IAutoOpenState() = default;
  virtual bool CanOpen() = 0;
  virtual bool AutoClear() = 0;  // leaves the list of those that wait once it was chosen
};

template <class S, class A>
class GameStateManager : public StateMachine<S, A> {
  using Base = StateMachine<S, A>;

 public:
  using typename Base::StateChangeEvent;
  using typename Base::Value;

  StateChangeEvent OnStatePreExitPostRender;
  engine::Ref<S> EntryState;
  engine::Ref<S> InclusiveCurrentState;  // the one that is, or is about to become, the current state
  std::vector<std::function<bool()>> PendingDialogOpenChecks;
  engine::Ref<StateManager> dialogStateManager;  // told when game states are left
  bool IsEditorInitializerTestMode = false;

  virtual void Init() { EnterInitialState(); }
  virtual bool CanLoadLevel() = 0;  // a change loads a scene and is complete at OnLevelWasLoaded
  virtual std::string LoadLevelName() = 0;
  virtual Pair<S*, Value> GetEntryStateAndData() = 0;
  virtual bool OnBackPress() = 0;

  // Prepares the entry state, without entering it.
  void EnterInitialState() {
    constexpr const char* key = "GameStateManager.IsEditorInitializerTestMode";
    IsEditorInitializerTestMode = UserPrefs::GetBool(key);
    UserPrefs::SetBool(key, false);
    Pair<S*, Value> entry = GetEntryStateAndData();
    this->Data = entry.Second;
    EntryState = entry.First;
    Assert::IsTrue(bool(EntryState), "Entry state must never be null");
    this->NextState = InclusiveCurrentState = EntryState;
    if (!this->PreviousState) this->OnStatePreEnterEvent(entry.First, nullptr, entry.Second);
  }

  bool FireAction(A gameAction, const Value& data = {}) override {
    return !*this->ActionTriggeredInUpdate && Base::FireAction(gameAction, data);
  }
  void StartStateChange() override {
    InclusiveCurrentState = this->NextState;
    *this->StateChanging = *this->StateChangedInternal = true;
    if (CanLoadLevel())
      engine::World::Instance().LoadScene(LoadLevelName());
    else
      Base::StartStateChange();
  }
  virtual void OnLevelWasLoaded(int /*level*/) { this->OnStateChanged(); }

  void OnUpdate() override {
    if (!this->CurrentState || *this->StateChanging) return;
    PendingDialogOpenChecks.clear();
    this->CurrentState->OnUpdate();
    CheckAndOpenAllDialogs();
    PendingDialogOpenChecks.clear();
  }

  // For the current state's frame step: the checks run after it, until one says that it opened something.
  void TryToAutoOpen(std::function<bool()> check) { PendingDialogOpenChecks.push_back(std::move(check)); }
  void CheckAndOpenAllDialogs() {
    for (size_t i = 0; i < PendingDialogOpenChecks.size() && CanAutoOpen(); ++i) {
      const auto check = PendingDialogOpenChecks[i];  // it may add others
      if (check()) return;
    }
  }
  virtual bool CanAutoOpen() { return !*this->ActionTriggeredInUpdate && !*this->StateChanging; }

  virtual bool CheckAndOpenState(IAutoOpenState* state, const Value& data) {
    Assert::NotNull(state, "state");
    return !IsDialogOpen() && state->CanOpen() && Open(state, data);
  }
  // Opens the first that can, with this manager as its data.
  bool CheckAndOpenStates(std::vector<IAutoOpenState*>& states) {
    if (IsDialogOpen()) return false;
    for (size_t i = 0; i < states.size(); ++i) {
      IAutoOpenState* state = states[i];
      if (!state->CanOpen()) continue;
      if (state->AutoClear()) states.erase(states.begin() + long(i));
      return Open(state, static_cast<engine::Object*>(this));
    }
    return false;
  }

  // After drawing, between the start and the end of a change that loads a scene.
  void OnStatePreExitPostRenderEvent() {
    Assert::IsTrue(*this->StateChanging, "[Assertion failed] - this expression must be true");
    if (this->CurrentState) OnStatePreExitPostRender(this->NextState.Get(), this->Data);
  }

 protected:
  void OnStateExitEvent(S* state, S* nextState, const Value& data) override {
    if (dialogStateManager) dialogStateManager->OnGameStateExit(state, data);
    Base::OnStateExitEvent(state, nextState, data);
  }

 private:
  bool IsDialogOpen() const { return dialogStateManager && dialogStateManager->IsActive(); }
  bool Open(IAutoOpenState* state, const Value& data) {
    S* own = dynamic_cast<S*>(state);
    if (!own) return false;
    ScopedValue<bool> executing(this->OnActionExecuting, true);
    return this->ChangeState(own, data);
  }
};

}  // namespace game
