/*
 * Fills one label for each quality with its lottery value as a percentage when the popup wakes,
 * and goes back on Close or the back key.
 */
#include "shops/arena/ziz_shop_pr_tips_state.h"

#include "data/config/item_tables.h"
#include "engine/interface/text.h"
#include "engine/text/format.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(ZIZShopPRTipsUIController).MustBind();

void ZIZShopPRTipsState::OnAction(GameAction action, const Value&) {
  if (action == GameAction::Close || action == GameAction::BackButton) GoBack();
}

void ZIZShopPRTipsUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_ButtonClose", m_ButtonClose)("m_QualityLableList", m_QualityLableList);
}

void ZIZShopPRTipsUIController::OnAwake() {
  m_ButtonClose->RegisterClick(*gameStateManager, GameAction::Close);
  const auto qualities = QualityConfigMgr::List();
  // Labels and table rows are matched by position, so if their numbers differ none is written and
  // the labels keep their text.
  if (qualities.size() != m_QualityLableList.size()) return;
  for (size_t i = 0; i < qualities.size(); ++i)
    m_QualityLableList[i]->SetText(engine::Format("{0}%", qualities[i].lottery));
}

}  // namespace game
