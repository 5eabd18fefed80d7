#include "popups/alert_select_reward_state.h"

#include <algorithm>

#include "characters/items/reward_item_node.h"
#include "data/config/text_tables.h"
#include "engine/interface/text.h"
#include "foundation/text/localization_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/lists/cells.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"

namespace game {

CLASS(AlertSelectRewardUIController).MustBind();
STATE_DATA(AlertSelectReward, AlertSelectRewardInfo);

void AlertSelectRewardState::OnLoad(BaseGameState* previousState, const Value& data) {
  PopupState::OnLoad(previousState, data);
  CurrentInfo = data.Share<AlertSelectRewardInfo>();
  if (CurrentInfo) Screen().Init(*CurrentInfo);
}

void AlertSelectRewardState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::Cancel || action == GameAction::BackButton) return GoBack();
  if (!CurrentInfo) return;
  if (action == GameAction::SelectedItem) Toggle(data.Share<ItemPair>());
  if (action == GameAction::Confirm && IsComplete()) Confirm();
}

void AlertSelectRewardState::Toggle(const std::shared_ptr<ItemPair>& reward) {
  if (!reward) return;
  const bool wasChosen = std::erase(CurrSelectedItemIdList, reward) > 0;
  if (!wasChosen && IsComplete()) return;
  if (!wasChosen) CurrSelectedItemIdList.push_back(reward);
  Screen().ShowChoice(GetSelectedRewards(), CurrentInfo->SelectedNum);
}

void AlertSelectRewardState::Confirm() {
  const auto info = CurrentInfo;
  const ItemPairs chosen = GetSelectedRewards();
  GoBack();
  if (info->Method) info->Method(chosen);
}

void AlertSelectRewardState::OnUnload() {
  CurrentInfo = nullptr;
  CurrSelectedItemIdList.clear();
}

ItemPairs AlertSelectRewardState::GetSelectedRewards() const {
  ItemPairs chosen;
  for (const auto& reward : CurrSelectedItemIdList) chosen.push_back(*reward);
  return chosen;
}

void AlertSelectRewardUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_TitleLabel", m_TitleLabel)("m_ConfirmLabel", m_ConfirmLabel)("m_CancelButton", m_CancelButton);
  f("m_ConfirmButton", m_ConfirmButton)("m_ListRoot", m_ListRoot)("m_ItemPrefabs", m_ItemPrefabs);
}

void AlertSelectRewardUIController::OnAwake() {
  m_ConfirmLabelColor = m_ConfirmLabel->GetColor();
  m_CancelButton->RegisterClick(*gameStateManager, GameAction::Cancel);
  m_ConfirmButton->RegisterClick(*gameStateManager, GameAction::Confirm);
}

void AlertSelectRewardUIController::Init(const AlertSelectRewardInfo& info) {
  FillCells<RewardItemNode>(*m_ListRoot, *m_ItemPrefabs, info.Rewards, [](RewardItemNode& cell, const ItemPair& pair) {
    cell.Init(pair.at(0), pair.at(1), true);
  });
  m_TitleLabel->SetText(L10n::Fill(ClientStringMgr::Get().rewards_select, info.SelectedNum));
  ShowChoice({}, info.SelectedNum);
}

void AlertSelectRewardUIController::ShowChoice(const ItemPairs& chosen, int wanted) {
  for (RewardItemNode* cell : m_ListRoot->GetAllBelow<RewardItemNode>()) {
    const bool isChosen = std::ranges::count(chosen, ItemPair{cell->ItemConfigId(), cell->ItemCount()}) > 0;
    if (std::exchange(cell->IsSelected, isChosen) == isChosen) continue;
    if (isChosen)
      cell->Item().OnSelected();
    else
      cell->Item().OnCancelSelect();
  }
  const bool isComplete = int(chosen.size()) == wanted;
  const auto grey = engine::ParseHtmlColor(DefaultConfigMgr::Get().grey);
  m_ConfirmButton->SetInteractable(isComplete);
  m_ConfirmLabel->SetColor(isComplete ? m_ConfirmLabelColor : grey.value_or(m_ConfirmLabelColor));
  m_ConfirmLabel->SetText(L10n::Fill(ClientStringMgr::Get().rewards_select_num, chosen.size(), wanted));
}

}  // namespace game
