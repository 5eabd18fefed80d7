#include "progression/levels/level_widgets.h"

#include <algorithm>

#include "characters/items/item_node.h"
#include "data/config/run_tables.h"
#include "data/config/shop_tables.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/login_body.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "foundation/text/localization_manager.h"
#include "progression/levels/game_level_manager.h"
#include "shell/lists/cells.h"
#include "shell/main.h"

namespace game {

CLASS(GameLevelMissionItem).MustBind();
CLASS(CommonGameLevelStar).MustBind();
CLASS(GameLeveRewards).MustBind();
CLASS(CommonRewardsUI).MustBind();
CLASS(CommonGameLevelBtn).MustBind();
CLASS(GameLeveBoxInfo).MustBind();

void GameLevelMissionItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("img_star", img_star)("img_bg", img_bg)("img_check", img_check)("lb_desc", lb_desc);
}

void GameLevelMissionItem::InitAll(const std::vector<engine::Ref<GameLevelMissionItem>>& rows,
                                   MissionEnterType screen) {
  const GameLevelManager& levels = *Main::Instance().gameLevelManager;
  const GameLevelInfo* level = levels.CurrLevelInfo();
  if (!level) return;
  for (size_t i = 0; i < std::min(rows.size(), levels.currData->GoalType.size()); ++i)
    rows[i]->InitItem(levels.currData->GoalType[i], screen, GameLevelManager::HasStar(*level, int(i)));
}

void GameLevelMissionItem::InitItem(int goalId, MissionEnterType screen, bool earned) {
  const GameLevelManager& levels = *Main::Instance().gameLevelManager;
  const GameLevelMissionData& goal = *GameLevelMissionDataMgr::Find(goalId);
  const int progress = levels.CheckMissionProgress(goalId);
  const bool isBriefing = screen == MissionEnterType::Enter;
  const bool isArriving = goal.taskType == LevelMissonType::Default;
  const bool isLimit =
      goal.taskType == LevelMissonType::LimitBeBurt || goal.taskType == LevelMissonType::LimitTimeKillBoss;
  // Before the run its figures are still those of the last one.
  const bool met = isBriefing   ? earned
                   : isArriving ? screen == MissionEnterType::End
                                : levels.IsGoalMet(goal, progress);
  // What is more than enough isn't shown. Of a limit he sees how much of it is used up.
  const int shown = isLimit ? progress : std::min(progress, goal.taskTarget);
  const std::string figure =
      isBriefing ? std::to_string(goal.taskTarget) : engine::Format("{0}/{1}", shown, goal.taskTarget);
  lb_desc->SetText(isArriving ? goal.taskDesc : L10n::Fill(goal.taskDesc, figure));
  const DefaultConfig& colors = DefaultConfigMgr::Get();
  if (const auto color = engine::ParseHtmlColor(met && !isBriefing ? colors.green : colors.white))
    lb_desc->SetColor(*color);
  img_star->Node().SetActive(met);
  img_check->Node().SetActive(met);
  img_bg->Node().SetActive(met || isBriefing);
}

void CommonGameLevelStar::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("stars", stars)("starsFx", starsFx);
}

void CommonGameLevelStar::InitStars(int count) {
  for (size_t i = 0; i < stars.size(); ++i) stars[i]->Node().SetActive(int(i) < count);
}

void CommonGameLevelStar::InitStarsFx(int count) {
  InitStars(count);
  for (size_t i = 0; i < starsFx.size(); ++i) starsFx[i]->SetActive(int(i) < count);
}

void GameLeveRewards::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("content", content)("Item", Item);
}

void GameLeveRewards::InitRewards(const ItemPairs& rewards) {
  FillCells<ItemNode>(*content, *Item, rewards,
                      [](ItemNode& cell, const ItemPair& reward) { cell.InitItemInfo(reward, true); });
}

void CommonRewardsUI::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("content", content)("CommonItemUI", CommonItemUI);
}

void CommonRewardsUI::InitRewards(const ItemPairs& rewards, bool isFirst) {
  FillCells<ItemNode>(*content, *CommonItemUI, rewards,
                      [=](ItemNode& cell, const ItemPair& reward) { cell.InitItemInfo(reward, isFirst); });
}

void CommonRewardsUI::UpdateDoubleRewards() {
  for (const auto& child : content->Children())
    if (auto* cell = child->Get<ItemNode>()) cell->SetItemCount(2 * cell->ItemCount());
}

bool CommonRewardsUI::Includes(ItemType type) const {
  return std::ranges::any_of(content->Children(), [type](const auto& child) {
    const auto* cell = child->template Get<ItemNode>();
    return cell && RZItemMgr::GetItemData(cell->ItemId()).type == type;
  });
}

void CommonGameLevelBtn::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("lb_cost", lb_cost);
}

void CommonGameLevelBtn::InitInfo(int cost) { lb_cost->SetText(engine::Format("X{0}", cost)); }

void GameLeveBoxInfo::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_CloseBtn", m_CloseBtn)("m_BoxNameText", m_BoxNameText)("m_ChoiceText", m_ChoiceText);
  f("m_Parent", m_Parent)("m_Item", m_Item);
}

void GameLeveBoxInfo::StartUp() {
  m_CloseBtn->OnClick.Add(this, [this] { Node().SetActive(false); });
}

void GameLeveBoxInfo::InitUI(int giftId, bool opened) {
  const GameGift& gift = *GameGiftMgr::Find(giftId);
  Node().SetActive(true);
  m_BoxNameText->SetText(gift.name);
  const bool isChoice = gift.rewardType == GameGift::kChosen;
  m_ChoiceText->Node().SetActive(isChoice);
  m_ChoiceText->SetText(L10n::GetText("level.gift_choice", gift.rewardCnt));
  const bool isTicked = opened && !isChoice;  // nothing tells which of them he has chosen
  FillCells<ItemNode>(*m_Parent, *m_Item, gift.rewards,
                      [=](ItemNode& cell, const ItemPair& reward) { cell.InitItemInfo(reward, !isTicked); });
}

}  // namespace game
