#include "shell/states/base_game_state.h"

#include "data/save/app_const.h"
#include "engine/drawing/camera.h"
#include "engine/objects/scene_object.h"
#include "engine/platform/system.h"
#include "foundation/common/app_plugin.h"
#include "foundation/text/localization_manager.h"
#include "shell/actions/game_action.h"
#include "shell/build_store.h"
#include "shell/layout/ui_manager.h"
#include "shell/main.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "shell/states/scene_controller.h"
#include "shell/states/state_debug_panel.h"
#include "shell/states/ui_controller.h"

namespace game {

BaseGameState::BaseGameState(FCGameStateManager& manager, GameStates id)
    : State(manager), gameStateManager(manager), GameState(id) {
  Data.GameState = id;
  Data.Name = engine::NameOf(id);  // until the table says more
}

void BaseGameState::OnLoad(BaseGameState*, const Value&) {
  if (!uiController) return;
  uiController->OnLoad();
  if (Data.DebugController.empty() || !AppConst::Get().IsBlDebug) return;
  const engine::Ref<engine::SceneObject> panel = engine::Resources::Load<engine::SceneObject>(Data.DebugController);
  DebugController = engine::Instantiate(*panel, &uiController->Node());
  DebugController->Get<IStateDebugPanel>()->Init(*gameStateManager);
}

void BaseGameState::OnEnter(BaseGameState* previousState, const Value&) {
  UIManager& ui = *Main::Instance().uiManager;
  if (sceneController && sceneController->StateCamera) {
    ui.SetMainCamera(sceneController->StateCamera.Get(), sceneController->StateCameraDepth());
  } else {
    ui.EnableUICamera();
  }
  gameStateManager->OnChooseAds(*this, previousState);
}

bool BaseGameState::ChangeState(GameStates id, const Value& data) {
  return ChangeState(&gameStateManager->StateOf(id), data);
}

void BaseGameState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::Debug && DebugController) return DebugController->Get<IStateDebugPanel>()->ShowDebugMenu();
  gameStateManager->FireUnhandledAction(action, data);
}

void BaseGameState::OpenUrl(const std::string& url, bool force) {
  if (url.empty())
    CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, L10n::GetText("web.no_address"), 0);
  else if (BuildStore::Group == StoreGroup::China)
    AppPlugin::ShowNativeHtml(url);
  else if (force || AppPlugin::IsNetworkAvailable())
    engine::System::OpenUrl(url);
  else
    ChangeState(GameStates::NoConnection);
}

void BaseGameState::ChangeStateByMissionRecordType(MissionRecordType type) {
  switch (type) {
    case MissionRecordType::OpenBox_Total:
      if (gameStateManager->IsMallOpen())
        ChangeState(GameStates::Mall);
      else
        CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, "商城未开启！", 0);
      return;
    case MissionRecordType::GameLevelAcross_SingleMax:
    case MissionRecordType::Raccoon_Total:
      return void(ChangeState(GameStates::GameLevel));
    case MissionRecordType::VorodUpgrade_SingleMax:
    case MissionRecordType::WeaponUpgrade_Total:
      return void(ChangeState(GameStates::Rerur));
  }
  ChangeState(GameStates::Home);
}

}  // namespace game
