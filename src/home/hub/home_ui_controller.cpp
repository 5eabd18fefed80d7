#include "home/hub/home_ui_controller.h"

#include "data/items/rz_item_mgr.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "foundation/events/common_events.h"
#include "home/hub/home_state.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(HomeUIController).MustBind();

void HomeUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("BtnMap", BtnMap)("BtnBox", BtnBox)("BtnSkin", BtnSkin)("GoButton", GoButton)("MainMissionButton",
                                                                                  MainMissionButton);
  f("SpecialEventButton", SpecialEventButton)("BtnLeft", BtnLeft)("BtnRight", BtnRight)("BtnSetting", BtnSetting);
  f("BtnShop", BtnShop)("Gold", Gold)("Token", Token)("Gems", Gems);
}

void HomeUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  GoButton->RegisterClick(*gameStateManager, GameAction::Go);
  Bind(BtnMap, GameAction::Map);
  Bind(BtnBox, GameAction::Box);
  Bind(BtnSkin, GameAction::Skin);
  Bind(BtnLeft, GameAction::PreviousWorld);
  Bind(BtnRight, GameAction::NextWorld);
  Bind(BtnSetting, GameAction::PlayerInfo);
  Bind(MainMissionButton, GameAction::MainMission);
  Bind(SpecialEventButton, GameAction::SpecialEvent);
  Bind(BtnShop, GameAction::Shop);
  Main::Instance().eventBus->AddListener(CommonEvents::RZ_CURRENCY_BALANCE_CHANGE,
                                         {this, &HomeUIController::ShowBalances});
  ShowBalances();
}

void HomeUIController::Bind(const engine::Ref<GameActionButton>& button, GameAction action) {
  button->RegisterClick(*gameStateManager, action);
  const auto screen = HomeState::ScreenOf(action);
  button->Node().SetActive(screen && !gameStateManager->StateOf(*screen).Data.UIController.empty());
}

void HomeUIController::ShowBalances(const engine::Value&) {
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  auto show = [&](const engine::Ref<engine::SceneObject>& pill, ItemType type) {
    pill->GetBelow<engine::Text>()->SetText(engine::Format("{0:N0}", items.GetCurrency(type)));
  };
  show(Gold, ItemType::Gold);
  show(Token, ItemType::Token);
  show(Gems, ItemType::Gems);
}

}  // namespace game
