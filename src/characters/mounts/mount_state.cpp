/*
 * Runs the mount screen as a popup state. Entering turns on the character camera, switches the
 * interface type and prepares the screen; leaving turns the camera off, and unloading brings back
 * the main interface type. In between, OnAction closes panels, passes purchases and videos on with
 * the mount's row, and offers other actions to the tab bar before the base state.
 */
#include "characters/mounts/mount_state.h"

#include "characters/items/gear_trade.h"
#include "characters/mounts/mount_ui_controller.h"
#include "data/config/item_tables.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "home/hub/bottom_panel.h"
#include "publisher/sdk_center_manager.h"
#include "runner/character/character_manager.h"
#include "runner/character/rt_character_mgr.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"

namespace game {

void MountState::OnEnter(BaseGameState* previousState, const Value& data) {
  PopupState::OnEnter(previousState, data);
  Main& root = Main::Instance();
  root.rtCharacterMgr->SetCameraState(true);
  SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::equip_tap_change);
  root.ShowUIType(ShowUIType::mount);
  Screen().InitView();
}

void MountState::OnUpdate() {
  PopupState::OnUpdate();
  // The popup's own update doesn't tick the characters, so this state passes them the frame's time
  // itself.
  Main::Instance().characterManager->OnUpdate(engine::Time::Delta());
}

void MountState::OnExit(BaseGameState*, const Value&) { Main::Instance().rtCharacterMgr->SetCameraState(false); }

void MountState::OnUnload() {
  Main::Instance().ShowUIType(ShowUIType::main);
  Main::Instance().rtCharacterMgr->SetASMState(true);
}

void MountState::OnAction(GameAction action, const Value& data) {
  // Null when the action carries something other than an item's row; Buy and WatchVideo then do
  // nothing.
  const auto* mount = data.As<GameItemsData>();
  switch (action) {
    case GameAction::BackButton:  // also of the preview's own button
      // Back undoes one layer at a time: the skill panel first, then the preview, and only with
      // both closed does it leave the screen.
      if (Screen().mountSkillView->Node().ActiveSelf()) return OnAction(GameAction::Close, data);
      if (!Screen().mountPreview->Node().ActiveSelf()) return GoBack();
      return Screen().mountPreview->Close();
    case GameAction::Close:
      return Screen().mountSkillView->Node().SetActive(false);
    case GameAction::Show:
    case GameAction::JumpToReason:
      // Taken here without effect, so neither the tab bar nor the base state gets to see them.
      return;
    case GameAction::Buy:
      if (mount) TryBuyMount(*mount);
      return;
    case GameAction::WatchVideo:
      if (mount) WatchVideoForFragments(*mount, ADPositon::skateDebris, GameItemChangedReason::Video);
      return;
    default:
      if (!BottomPanel::Follow(*this, action)) BaseGameState::OnAction(action, data);
  }
}

}  // namespace game
