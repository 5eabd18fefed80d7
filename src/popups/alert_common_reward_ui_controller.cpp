#include "popups/alert_common_reward_ui_controller.h"

#include <algorithm>

#include "characters/items/reward_item_node.h"
#include "data/config/text_tables.h"
#include "engine/clips/state_player.h"
#include "engine/interface/image.h"
#include "engine/interface/layout_group.h"
#include "engine/interface/sprite.h"
#include "shell/actions/game_action_button.h"
#include "shell/layout/ui_motion.h"
#include "shell/lists/cells.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(AlertCommonRewardUIController).MustBind();

namespace {

using Self = AlertCommonRewardUIController;

constexpr float kFillDelay = 0.15f;     // seconds; the panel comes first
constexpr float kCellInterval = 0.08f;  // seconds from one cell's appearance to the next

bool IsReward(const ItemPair& pair) { return pair.size() >= 2; }
bool IsExperience(const ItemPair& pair) { return IsReward(pair) && pair[0] == int(ItemType::Exp); }

}  // namespace

void AlertCommonRewardUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("BoxPanel", BoxPanel)("CommonPanel", CommonPanel)("Content1", Content1)("Content2", Content2);
  f("m_Close", m_Close)("m_Close2", m_Close2)("m_Video", m_Video)("m_Video2", m_Video2);
  f("m_Mask", m_Mask)("m_Mask1", m_Mask1)("m_MaskText", m_MaskText)("m_MaskText1", m_MaskText1);
  f("m_ItemPrefabs", m_ItemPrefabs)("tempObj", tempObj)("m_BoxIcon", m_BoxIcon)("BoxIcon", BoxIcon);
  f.Optional("m_FadeOut", m_FadeOut);
}

void AlertCommonRewardUIController::OnAwake() {
  for (const auto& button : {m_Mask, m_Mask1, m_Close, m_Close2})
    button->RegisterClick(*gameStateManager, GameAction::Close);
  m_Video->RegisterClick(*gameStateManager, GameAction::VideoRewards);
  m_Video2->RegisterClick(*gameStateManager, GameAction::WatchVideo);
}

// Delayed calls, not routines: a box among the rewards opens over this screen at once, and that would end them.
void AlertCommonRewardUIController::Init(const ItemPairs& rewards, CommonRewardUIType type, bool showVideo,
                                         OpenBoxType box) {
  CancelInvokes();
  UIType = type;
  const bool isBox = type == CommonRewardUIType::BoxPanel;
  BoxPanel->SetActive(isBox);
  CommonPanel->SetActive(!isBox);
  m_Content = isBox ? Content1 : Content2;
  m_BoxIcon->SetSprite(BoxIcon.at(size_t(box) - 1));
  tempObj->Node().SetActive(false);
  tempObj->Node().SetParent(&Node(), false);  // out of the list that is about to be emptied

  const bool hasExperience = std::ranges::any_of(rewards, IsExperience);
  ShowVideoButtons(showVideo && !hasExperience);
  const int closeDelay = DefaultConfigMgr::Get().CloseDelay;
  SetTapToClose(hasExperience || closeDelay == 0);
  if (closeDelay != 0) Invoke(&Self::AllowTapToClose, float(closeDelay / 1000));  // in whole seconds

  waiting_ = rewards;
  Invoke(&Self::FillList, kFillDelay);
}

void AlertCommonRewardUIController::FillList() {
  ClearCells(*m_Content);
  AddCells(std::exchange(waiting_, {}));
  if (UIType == CommonRewardUIType::BoxPanel && ShowVideo) ShowExtraCell();
}

void AlertCommonRewardUIController::AddRewards(const ItemPairs& rewards) {
  if (IsInvoking(&Self::FillList)) {
    waiting_.insert(waiting_.end(), rewards.begin(), rewards.end());
    return;
  }
  if (UIType == CommonRewardUIType::CommonPanel) return AddCells(rewards);
  const auto first = std::ranges::find_if(rewards, IsReward);
  if (first == rewards.end()) return;
  ShowExtraCell();
  tempObj->Init((*first)[0], (*first)[1], false);
  AddCells({first + 1, rewards.end()});
  if (auto* animator = tempObj->Get<engine::StatePlayer>()) animator->Play("Effect_ui_RewardItemNodeTemp");
}

void AlertCommonRewardUIController::AddCells(const ItemPairs& rewards) {
  float delay = 0;
  for (const ItemPair& reward : rewards) {
    if (!IsReward(reward)) continue;
    auto& cell = AddCell<RewardItemNode>(*m_Content, *m_ItemPrefabs);
    cell.Init(reward[0], reward[1], false);
    cell.AppearAfter(delay);
    delay += kCellInterval;
  }
  FitCells();
}

void AlertCommonRewardUIController::ShowExtraCell() {
  engine::SceneObject& cell = tempObj->Node();
  cell.SetParent(m_Content.Get(), false);
  if (!cell.ActiveSelf()) {
    cell.SetActive(true);
    tempObj->AppearAfter(kCellInterval * float(cell.SiblingIndex()));
  }
  FitCells();
}

// A few rewards are shown large; from four on, four go into a row.
void AlertCommonRewardUIController::FitCells() {
  constexpr size_t kMostLarge = 3;
  constexpr engine::Vec2 kLarge{200, 248};
  constexpr engine::Vec2 kSmall{148, 196};
  auto* grid = m_Content->Get<engine::GridLayout>();
  if (grid) grid->SetCellSize(m_Content->ChildCount() <= kMostLarge ? kLarge : kSmall);
}

void AlertCommonRewardUIController::ShowVideoButtons(bool show) {
  ShowVideo = show;
  m_Video->Node().SetActive(show);
  m_Video2->Node().SetActive(show);
}

void AlertCommonRewardUIController::SetTapToClose(bool on) {
  for (const auto& mask : {m_Mask, m_Mask1}) mask->SetInteractable(on);
  for (const auto& hint : {m_MaskText, m_MaskText1}) hint->SetActive(on);
}

void AlertCommonRewardUIController::ShowFadeOutMask(bool show) {
  if (m_FadeOut) m_FadeOut->Node().SetActive(show);
}

}  // namespace game
