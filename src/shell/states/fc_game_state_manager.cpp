#include "shell/states/fc_game_state_manager.h"

#include "foundation/events/common_events.h"
#include "foundation/logging/bl_log.h"
#include "shell/actions/game_action.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/states/game_states.h"
#include "shell/states/state_controller_manager.h"

#include <stdexcept>

namespace game {

// --- changes ---

bool FCGameStateManager::ChangeState(BaseGameState* state, const Value& data) {
  const bool accepted = Base::ChangeState(state ? state : GetParentState(), data);
  OnChangeAsked();
  return accepted;
}

bool FCGameStateManager::CloseAndChangeState(BaseGameState* state, const Value& data) {
  ScopedValue<bool> closing(CloseCurrentScene, true);
  return Base::ChangeState(state, data);
}

bool FCGameStateManager::CloseAllAndChangeState(BaseGameState* state, const Value& data) {
  if (BlockStateChange(state)) return false;
  while (!ActiveStates.empty()) CloseTop();
  ForceStateReload = true;  // the target may be the current state, which is closed now, too
  return Base::ChangeState(state, data);
}

bool FCGameStateManager::BlockStateChange(BaseGameState* state) {
  return *StateChanging && (state || ActiveStates.size() != 1);
}

void FCGameStateManager::StartStateChange() {
  InclusiveCurrentState = NextState;
  BaseGameState& next = *NextState;
  if (CurrentState == &next && IsActive(next)) {  // a reload, or another state passed on to this one
    Base::StartStateChange();
    return HandleActionsAtTop();
  }
  const std::vector<std::string> closed = CurrentState ? CloseFor(next) : std::vector<std::string>();
  const bool isNew = !IsActive(next);
  if (isNew) {
    Main::Instance().SceneControllerManager->InstantiateState(next);
    ActiveStates.push_back(&next);
    next.OnLoad(CurrentState.Get(), Data);
  }
  OnStateChanged();
  HandleActionsAtTop();
  EventBus& bus = *Main::Instance().eventBus;
  for (const std::string& name : closed) bus.FireEvent(CommonEvents::RZ_STATE_UNLOAD, name);
  if (isNew) bus.FireEvent(CommonEvents::RZ_STATE_LOAD, next.Name());
}

// Returns the names of what it closes, the uppermost first.
std::vector<std::string> FCGameStateManager::CloseFor(const BaseGameState& next) {
  std::vector<std::string> closed;
  const bool isActive = IsActive(next), onlyTop = std::exchange(CloseCurrentScene, false) && !isActive;
  if (next.Data.Mode == StateMode::Stack && !isActive && !onlyTop) return closed;
  while (!ActiveStates.empty() && ActiveStates.back() != &next) {
    closed.push_back(ActiveStates.back()->Name());
    CloseTop();
    if (onlyTop) break;
  }
  return closed;
}

void FCGameStateManager::CloseTop() {
  BaseGameState& state = *ActiveStates.back();
  Main::Instance().SceneControllerManager->DestroyState(state);
  std::erase(ActiveStates, engine::Ref<BaseGameState>(state));
}

void FCGameStateManager::ToNullState() {
  if (OnNullStateEnter) OnNullStateEnter();
}

BaseGameState& FCGameStateManager::StateOf(GameStates id) const {
  for (auto& state : AllStates)
    if (state->GameState == id) return *state;
  throw std::out_of_range("No state has the id " + engine::NameOf(id));
}

BaseGameState& FCGameStateManager::StateOf(const std::type_info& type) const {
  for (auto& state : AllStates) {
    if (const BaseGameState& made = *state; typeid(made) == type) return *state;
  }
  throw std::out_of_range(std::string("No state is a ") + type.name());
}

BaseGameState* FCGameStateManager::GetParentState() const {
  return ActiveStates.size() < 2 ? nullptr : ActiveStates[ActiveStates.size() - 2].Get();
}

bool FCGameStateManager::IsActive(const BaseGameState& state) const {
  for (auto& active : ActiveStates)
    if (active == &state) return true;
  return false;
}

// --- actions ---

void FCGameStateManager::OnUpdate() {
  Base::OnUpdate();
  HandleActionsAtTop();
}

bool FCGameStateManager::OnBackPress() { return !IsGuideRunning() && FireAction(GameAction::BackButton); }

bool FCGameStateManager::FireAction(GameAction action, const Value& data) {
  return !ActionProcessing && Base::FireAction(action, data);
}

void FCGameStateManager::HandleFireAction(GameAction action, const Value& data) {
  LastAction = action;
  HandleActionsAtTop();
  ActiveStates.back()->OnAction(action, data);
}

void FCGameStateManager::FireUnhandledAction(GameAction action, const Value& data) {
  if (--ActionHandlingStateIndex >= 0) return ActiveStates[size_t(ActionHandlingStateIndex)]->OnAction(action, data);
  BlLog::ErrorT(Tag(), "Unhandled action {0} in {1}", engine::NameOf(action), CurrentState ? CurrentState->Name() : "");
}

}  // namespace game
