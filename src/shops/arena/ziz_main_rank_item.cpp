#include "shops/arena/ziz_main_rank_item.h"

#include <optional>

#include "data/config/table.h"
#include "data/config/text_tables.h"
#include "data/save/net_login_mgr.h"
#include "data/save/net_mgr.h"
#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "foundation/text/localization_manager.h"
#include "shell/fc_event_bus.h"
#include "shell/lists/cells.h"
#include "shell/lists/ui_infinite_table.h"
#include "shell/main.h"
#include "shops/arena/ui_list.h"
#include "shops/arena/ziz_main_manager.h"
#include "shops/arena/ziz_widgets.h"
#include "system/account/head_panel.h"

namespace game {

CLASS(ZIZMainRankItem).MustBind();
CLASS(ZIZMainRankView).MustBind();
CLASS(ZIZMainRewardsItem).MustBind();
CLASS(ZIZMainRewardsView).MustBind();

namespace {

constexpr float kSlideTick = 0.02f;  // seconds

// Puts a list so far up and lets it come down to its place, `step` units a tick.
engine::Routine SlideDown(engine::Component&, engine::Ref<engine::UiRect> list, float from, float step) {
  for (float up = from; up > 0; up -= step) {
    list->SetAnchoredPosition({0, up});
    co_await engine::Seconds{kSlideTick};
  }
  list->SetAnchoredPosition({0, 0});
}

}  // namespace

void ZIZMainRankItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("selfBgImg", selfBgImg)("rankText", rankText)("notRankText", notRankText)("nameText", nameText);
  f("scoreText", scoreText)("m_head", m_head)("rankImgs", rankImgs);
}

void ZIZMainRankItem::Refresh(int index) {
  for (engine::SceneObject* above = Node().Parent(); above; above = above->Parent())
    if (auto* view = above->Get<ZIZMainRankView>(); view && index < int(view->Players.size()))
      return Show(view->Players[size_t(index)], index + 1);
}

void ZIZMainRankItem::Show(const ArenaPlayerInfo& player, int rank) {
  nameText->SetText(player.name);
  scoreText->SetText(std::to_string(player.score));
  m_head->Init(std::optional(player.head));
  for (size_t i = 0; i < rankImgs.size(); ++i) rankImgs[i]->SetActive(rank == int(i) + 1);
  const float scale = rank < 100 ? 1 : rank < 1000 ? 0.75f : 0.5f;
  rankText->SetText(std::to_string(rank));
  rankText->Node().SetLocalScale({scale, scale, 1});
  rankText->Node().SetActive(rank > int(rankImgs.size()));
  notRankText->Node().SetActive(rank == 0);
  if (rank == 0) notRankText->SetText(engine::Format("{0}+", ZIZMainManager::GetMinRankConfig().Id));
  selfBgImg->SetActive(player.rzOpenId == NetMgr::Instance().GetUniquenessUUID() &&
                       rank == Main::Instance().zizMainManager->GetSelfRankIndex());
}

void ZIZMainRankView::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_ListRoot", m_ListRoot)("m_NilText", m_NilText)("m_Table", m_Table)("m_List", m_List);
}

void ZIZMainRankView::StartUp() {
  Main::Instance().eventBus->AddListener(
      Protocol::ArenaRankInfo,
      {this, [this](const engine::Value&) { Init(Main::Instance().zizMainManager->GetRankList()); }});
}

void ZIZMainRankView::Init(const std::vector<ArenaPlayerInfo>& players) {
  Players = players;
  m_NilText->SetActive(players.empty());
  if (!Node().Live()) return;  // it asks again when it is shown
  m_List->mDataCount = int(players.size());
  m_List->Refresh();
  StopRoutines();
  StartRoutine(SlideDown(*this, m_ListRoot, float(m_Table->GetSuggestPos()), 35));
}

void ZIZMainRankView::OnLeave() {
  StopRoutines();
  m_ListRoot->SetAnchoredPosition({0, 0});
}

void ZIZMainRewardsView::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_ListRoot", m_ListRoot)("m_ItemPrefab", m_ItemPrefab);
}

void ZIZMainRewardsView::Init() {
  FillCells<ZIZMainRewardsItem>(m_ListRoot->Node(), *m_ItemPrefab, GameRankMgr::List(),
                                [](ZIZMainRewardsItem& row, const GameRank& band) { row.Init(band); });
  StartRoutine(SlideDown(*this, m_ListRoot, 600, 40));
}

void ZIZMainRewardsItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_Bg2", m_Bg2)("m_First", m_First)("m_TextRank", m_TextRank)("m_ItemRoot", m_ItemRoot);
  f("m_ItemPrefab", m_ItemPrefab);
}

void ZIZMainRewardsItem::Init(const GameRank& band) {
  constexpr float kLargeCells = 3;  // have room beside the ranks; more become smaller
  const ItemPairs rewards = ZIZMainManager::GetRankRewards(band);
  FillRewardCells(*m_ItemRoot, *m_ItemPrefab, rewards);
  m_ItemRoot->SetLocalScale(engine::Vec3(std::min(kLargeCells / float(rewards.size()), 1.0f)));

  const bool isSingle = band.MinRank == band.MaxRank;
  const bool isOpen = band.MaxRank == 0;
  const ClientString& texts = ClientStringMgr::Get();
  m_First->Node().SetActive(isSingle);
  m_First->SetText(L10n::GetText("arena.place", band.MinRank));
  m_TextRank->Node().SetActive(!isSingle);
  m_TextRank->SetText(L10n::Fill(isOpen ? texts.rank_section_max : texts.rank_section, band.MinRank, band.MaxRank));
  const int rank = Main::Instance().zizMainManager->GetSelfRankIndex();
  m_Bg2->SetActive(isOpen ? rank > band.MinRank : rank >= band.MinRank && rank <= band.MaxRank);
}

}  // namespace game
