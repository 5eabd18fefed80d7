#include "characters/grades/vi_vivor_state.h"

#include "characters/grades/vorod_ui_controller.h"
#include "characters/items/gear_trade.h"
#include "characters/weapons/vorod_weapon_view.h"
#include "data/config/item_tables.h"
#include "engine/objects/time.h"
#include "foundation/events/common_events.h"
#include "home/hub/bottom_panel.h"
#include "publisher/sdk_center_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/rt_character_mgr.h"
#include "shell/actions/game_action.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/states/state_data_type.h"

namespace game {

STATE_DATA(Rerur, VorodTab);

void ViVivorState::OnEnter(BaseGameState* previousState, const Value& data) {
  PopupState::OnEnter(previousState, data);
  Main& root = Main::Instance();
  root.rtCharacterMgr->SetCameraState(true);
  root.characterManager->SelectedCharacter->mainCharacterAnimationController->Reset();
  Screen().OnEnter(data.Or(Screen().CurrentTab()));
}

void ViVivorState::OnUpdate() {
  PopupState::OnUpdate();
  Main::Instance().characterManager->OnUpdate(engine::Time::Delta());
}

void ViVivorState::OnExit(BaseGameState*, const Value&) {
  Main::Instance().rtCharacterMgr->SetCameraState(false);
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

void ViVivorState::OnUnload() {
  Main& root = Main::Instance();
  root.ShowUIType(ShowUIType::main);
  root.eventBus->FireEvent(RedPointEvents::REDPOINT_Vorod);
  root.eventBus->FireEvent(RedPointEvents::REDPOINT_VorodWeapon);
  root.eventBus->FireEvent(RedPointEvents::REDPOINT_VorodFashion);
}

void ViVivorState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      return GoBack();
    case GameAction::Buy:
    case GameAction::SelectedItem:
    case GameAction::VideoGet:
    case GameAction::JumpToReason:
    case GameAction::Strengthen:
      return Screen().WeaponView().OnAction(action, data);
    case GameAction::WatchVideo:
      if (const auto* item = data.As<GameItemsData>())
        WatchVideoForFragments(*item, ADPositon::equipmentDebris, GameItemChangedReason::skinchipVideo);
      return;
    case GameAction::Advance:
      ChangeState(GameStates::VorodGrade);
      return;
    case GameAction::tg_Vorod:
      return Screen().Init(VorodTab::Rerur, false);
    case GameAction::tg_Weapon:
      return Screen().Init(VorodTab::Weapon, false);
    case GameAction::tg_Fashion:
      return Screen().Init(VorodTab::Fashion, false);
    case GameAction::SwitchModel:
      ChangeState(GameStates::VorodWeaponPreview, Screen().WeaponView().GetSelectedWeaponConfigId());
      return;
    case GameAction::Fashion_All:
    case GameAction::Fashion_Head:
    case GameAction::Fashion_Clothes:
    case GameAction::Fashion_Trousers:
    case GameAction::Fashion_Shoes:
    case GameAction::Fashion_Weapon:
      return SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::equip_tap_change);
    default:
      BottomPanel::Follow(*this, action);
  }
}

}  // namespace game
