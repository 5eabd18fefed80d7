#include "shell/states/state_controller_manager.h"

#include "engine/content/resources.h"
#include "foundation/prefs/user_prefs.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/scene_controller.h"
#include "shell/states/ui_controller.h"

namespace game {

using namespace engine;

CLASS(StateControllerManager);

namespace {

constexpr const char* IsFullDebugPref = "IsFullDebug";

// A copy of the template with the controller on its root; null when there is none.
template <class T>
T* Make(const std::string& path, SceneObject* parent) {
  if (path.empty()) return nullptr;
  auto* tree = Resources::Load<SceneObject>(path);
  if (!tree || !tree->Get<T>()) {
    ReportContent(path + ".json", 0, "", "needs a " + ClassOf<T>().Name());
    return nullptr;
  }
  return Instantiate(*tree, parent).template Get<T>();
}

void Show(BaseGameState& state, bool visible) {
  state.IsVisible = visible;
  if (state.uiController) state.uiController->Node().SetActive(visible);
}

}  // namespace

void StateControllerManager::Describe(Fields& f) {
  Component::Describe(f);
  f("AudioEventOpen", AudioEventOpen)("AudioEventClose", AudioEventClose)("TransformRootUIMain", TransformRootUIMain);
  f("TransformRootUIDebug", TransformRootUIDebug)("TransformRootUIOverlay", TransformRootUIOverlay);
  f("TransformRootUIHome", TransformRootUIHome);
}

void StateControllerManager::Init() { isFullDebug_ = UserPrefs::GetBool(IsFullDebugPref, true); }

void StateControllerManager::SetDebugMode(bool full) {
  isFullDebug_ = full;
  UserPrefs::SetBool(IsFullDebugPref, full);
}

FCGameStateManager* StateControllerManager::GetCurrentGameStateManager() {
  return Main::Instance().gameStateManager.Get();
}

void StateControllerManager::LoadState(BaseGameState& state) {
  const StateData& data = state.Data;
  state.sceneController = Make<SceneController>(data.SceneController, nullptr);
  if (state.sceneController) state.sceneController->gameStateManager = state.gameStateManager;
  const auto& root = data.OverlayUI ? TransformRootUIOverlay : data.HomeUI ? TransformRootUIHome : TransformRootUIMain;
  state.uiController = Make<UIController>(data.UIController, root.Get());
  if (state.uiController) state.uiController->gameStateManager = state.gameStateManager;
  state.IsVisible = true;
}

void StateControllerManager::InstantiateState(BaseGameState& state) {
  LoadState(state);
  LoadedStates.push_back(&state);
  bool covered = false;
  for (size_t i = LoadedStates.size(); i-- > 0;) {
    if (covered) Show(*LoadedStates[i], false);
    covered = covered || LoadedStates[i]->Data.IsFullscreen;
  }
  if (state.sceneController) state.sceneController->OnAwake();
  if (state.uiController) state.uiController->OnAwake();
  PlayOpenSound(state);
}

void StateControllerManager::DestroyState(BaseGameState& state) {
  state.IsVisible = false;
  state.OnUnload();
  if (state.sceneController) Destroy(&state.sceneController->Node());
  if (state.uiController) Destroy(&state.uiController->Node());
  std::erase(LoadedStates, Ref<BaseGameState>(state));
  for (size_t i = LoadedStates.size(); i-- > 0;) {
    Show(*LoadedStates[i], true);
    if (LoadedStates[i]->Data.IsFullscreen) break;
  }
  if (state.Data.Mode == StateMode::Stack) AudioEventClose.Play();
}

void StateControllerManager::PlayOpenSound(BaseGameState& state) {
  if (state.Data.Mode != StateMode::Stack || !state.uiController) return;
  AudioEventObject& own = state.uiController->OpenDialogSound;
  (own.audioEventData ? own : AudioEventOpen).Play();
}

void StateControllerManager::OnUpdate() {
  for (size_t i = 0; i < LoadedStates.size(); ++i) {  // one may change the stack
    const Ref<BaseGameState> state = LoadedStates[i];
    if (state->IsVisible && state->sceneController) state->sceneController->OnUpdate();
    if (state->IsVisible && state->uiController) state->uiController->OnUpdate();
  }
}

void StateControllerManager::OnLateUpdate() {
  for (size_t i = 0; i < LoadedStates.size(); ++i) {
    const Ref<BaseGameState> state = LoadedStates[i];
    if (state->IsVisible && state->sceneController) state->sceneController->OnLateUpdate();
    if (state->IsVisible && state->uiController) state->uiController->OnLateUpdate();
  }
}

}  // namespace game
