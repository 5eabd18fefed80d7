#include "shell/states/base_game_state.h"

#include <algorithm>

#include "characters/grades/vi_vivor_state.h"
#include "engine/drawing/camera.h"
#include "engine/platform/system.h"
#include "foundation/common/app_plugin.h"
#include "home/hub/home_state.h"
#include "progression/guide/vi_vivor_openfun_mgr.h"
#include "progression/levels/game_level_state.h"
#include "publisher/rz_ad_mgr.h"
#include "shell/build_store.h"
#include "shell/layout/ui_manager.h"
#include "shell/main.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/scene_controller.h"
#include "shell/states/ui_controller.h"
#include "shops/mall/mall_state.h"
#include "system/start/no_connection_state.h"

namespace game {

BaseGameState::BaseGameState(FCGameStateManager& manager, GameStates id)
    : State(manager), gameStateManager(manager), GameState(id) {
  Data.GameState = id;
  Data.Name = engine::NameOf(id);  // until the table says more
}

void BaseGameState::OnLoad(BaseGameState*, const Value&) {
  if (uiController) uiController->OnLoad();
}

void BaseGameState::OnEnter(BaseGameState* previousState, const Value&) {
  UIManager& ui = *Main::Instance().uiManager;
  if (sceneController && sceneController->StateCamera) {
    ui.SetMainCamera(sceneController->StateCamera.Get(), sceneController->StateCameraDepth());
  } else {
    ui.EnableUICamera();
  }
  if (GameState == GameStates::Home) return;  // the hub decides about ads by itself
  const std::string name = engine::NameOf(GameState);
  RZADMgr& ads = RZADMgr::Instance();
  if (previousState && ads.CheckIsCanShowInterstitial(engine::NameOf(previousState->GameState), name) &&
      previousState->GameState != GameStates::RZLoading) {
    ads.InterestitialAD_Show();
  }
  const auto& withBanner = ads.StateList_Banner;
  if (std::find(withBanner.begin(), withBanner.end(), name) != withBanner.end())
    ads.BannerAD_Show(0);
  else
    ads.HideBanner();
}

void BaseGameState::OnAction(GameAction action, const Value& data) {
  gameStateManager->FireUnhandledAction(action, data);
}

void BaseGameState::OpenUrl(const std::string& url, bool force) {
  if (BuildStore::Group == StoreGroup::China)
    AppPlugin::ShowNativeHtml(url);
  else if (force || AppPlugin::IsNetworkAvailable())
    engine::System::OpenUrl(url);
  else
    ChangeState(gameStateManager->noConnectionState.Get());
}

void BaseGameState::ChangeStateByMissionRecordType(MissionRecordType type) {
  FCGameStateManager& states = *gameStateManager;
  switch (type) {
    case MissionRecordType::OpenBox_Total:
      if (Main::Instance().viVivorOpenfunMgr->mVorodMall)
        ChangeState(states.mallState.Get());
      else
        CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, "商城未开启！", 0);
      return;
    case MissionRecordType::GameLevelAcross_SingleMax:
    case MissionRecordType::Raccoon_Total:
      return void(ChangeState(states.gameLevelState.Get()));
    case MissionRecordType::VorodUpgrade_SingleMax:
    case MissionRecordType::WeaponUpgrade_Total:
      return void(ChangeState(states.viVivorState.Get()));
  }
  ChangeState(states.homeState.Get());
}

}  // namespace game
