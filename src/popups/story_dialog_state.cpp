#include "popups/story_dialog_state.h"

#include "data/config/mission_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/platform/log.h"
#include "foundation/text/localization_manager.h"
#include "home/hub/build_story_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(StoryDialogController).MustBind();

void StoryDialogState::OnEnter(BaseGameState* previousState, const Value& data) {
  PopupState::OnEnter(previousState, data);
  if (CurDialogInfo) return;  // a popup over it has closed
  const int* first = data.As<int>();
  if (!first) return GoBack();
  firstPage_ = *first;
  TurnTo(firstPage_);
}

void StoryDialogState::OnAction(GameAction action, const Value& data) {
  if (action != GameAction::NextItem && action != GameAction::BackButton) return BaseGameState::OnAction(action, data);
  if (CurDialogInfo->next == 0) return GoBack();
  TurnTo(CurDialogInfo->next);
}

void StoryDialogState::TurnTo(int pageId) {
  CurDialogInfo = DialogMgr::Find(pageId);
  if (!CurDialogInfo || CurDialogInfo->next == 0) Main::Instance().buildStoryManager->MarkTold(firstPage_);
  if (CurDialogInfo) return Screen().ShowPage(*CurDialogInfo);
  engine::LogError("对话内容不存在id:" + std::to_string(pageId));
  GoBack();
}

void StoryDialogState::OnExit(BaseGameState*, const Value&) { Main::Instance().viVivorGuideMgr->TriggerGuide(); }

void StoryDialogController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("BtnNext", BtnNext);
  f("LDialogBg", left_.panel)("LCharacterIcon", left_.portrait)("LCharacterName", left_.name);
  f("LDialogTxt", left_.words);
  f("RDialogBg", right_.panel)("RCharacterIcon", right_.portrait)("RCharacterName", right_.name);
  f("RDialogTxt", right_.words);
}

void StoryDialogController::OnAwake() {
  BtnNext->RegisterClick(*gameStateManager, GameAction::NextItem);
  left_.panel->SetActive(false);
  right_.panel->SetActive(false);
}

void StoryDialogController::ShowPage(const Dialog& page) {
  if (page.side != "L" && page.side != "R") return;
  Side& side = page.side == "L" ? left_ : right_;
  if (std::exchange(side.portraitName, page.bigIcon) != page.bigIcon) {
    side.portrait->SetSprite(RZItemMgr::GetItemIconImageName(page.bigIcon));
    side.panel->SetActive(false);  // a new speaker slides in
  }
  side.panel->SetActive(true);
  side.panel->SetLastSibling();
  side.name->SetText(L10n::GetText(page.nameLink));
  side.words->SetText(L10n::GetText(page.detailLink));
}

}  // namespace game
