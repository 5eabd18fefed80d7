/*
 * Fills a reward cell, lets it appear after a delay and reports a tap on it. Init has to run
 * first: it makes the ItemPair that OnClick later sends to the current game state.
 */
#include "characters/items/reward_item_node.h"

#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_controller_manager.h"

namespace game {

CLASS(RewardItemNode).MustBind();

void RewardItemNode::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_Item", m_Item)("m_NameLable", m_NameLable)("CountText", CountText);
}

void RewardItemNode::Init(int itemId, int itemCount, bool isActiveSelected) {
  m_ItemInfo = std::make_shared<ItemPair>(ItemPair{itemId, itemCount});
  m_Item->Init(itemId, itemCount, isActiveSelected);
  if (isActiveSelected) m_Item->SetClickAction({this, &RewardItemNode::OnClick});
  // CountText is the cell's own label, so it is read after the cell's Init: "400" there becomes
  // "X400" here.
  m_NameLable->SetText("X" + CountText->GetText());
  m_NameLable->Node().SetActive(true);
  m_Item->ShowItemCounts(false);
  IsSelected = false;
}

void RewardItemNode::AppearAfter(float seconds) {
  auto* appear = Get<sequencing::PloverSequence>();
  if (!appear || !Running()) return;
  appear->Play(true, false, {}, seconds);
  // Keeps the cell out of sight while the delay runs. The early return above leaves the scale
  // alone, as no sequence would then bring it back.
  Node().SetLocalScale(engine::Vec3(0));
}

void RewardItemNode::OnClick(ItemNode&) {
  StateControllerManager::GetCurrentGameStateManager()->FireAction(GameAction::SelectedItem, m_ItemInfo);
}

}  // namespace game
