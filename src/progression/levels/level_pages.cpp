#include "progression/levels/level_pages.h"

#include <algorithm>

#include "data/assets/rz_resouces_path.h"
#include "data/assets/rz_resource_manager.h"
#include "data/save/login_body.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/slider.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/routine.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "progression/levels/game_level_manager.h"
#include "progression/levels/level_widgets.h"
#include "shell/actions/game_action_button.h"
#include "shell/lists/cells.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(GameLevelItemController).MustBind();
CLASS(ParentMenu).MustBind();
CLASS(FoldableMenu).MustBind();

namespace {
std::string OutOf(int part, int whole) { return engine::Format("{0}/{1}", part, whole); }
}  // namespace

void GameLevelItemController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("lb_chapterName", lb_chapterName)("lb_levelName", lb_levelName)("txt_islocked", txt_islocked)("btn_Go", btn_Go);
  f("img_bg", img_bg)("img_islocked", img_islocked)("IconBoss", IconBoss)("NameTag", NameTag)("stars", stars);
  f("SpriteNormal", SpriteNormal)("SpriteBoss", SpriteBoss)("TagNormal", TagNormal)("TagBoss", TagBoss);
}

void GameLevelItemController::InitItem(int levelId) {
  const GameLevelData& row = *GameLevelDataMgr::Find(levelId);
  const GameLevelInfo* level = Levels().GetLevelInfo(levelId);
  const bool locked = !level || (level->IsLocked && !Main::Instance().levelOpen);
  img_bg->SetSprite(row.levelBoss ? SpriteBoss : SpriteNormal);
  IconBoss->Node().SetActive(row.levelBoss);
  img_islocked->Node().SetActive(locked);
  img_islocked->Node().Find("Image")->SetActive(!row.levelBoss);
  lb_levelName->SetText(row.levelNameInGame);
  lb_levelName->Node().SetActive(!locked && !row.levelBoss);
  lb_chapterName->SetText(row.levelName);
  lb_chapterName->SetColor(row.levelBoss ? engine::Color{1, 0, 0, 1} : engine::kWhite);
  NameTag->SetSprite(row.levelBoss ? TagBoss : TagNormal);
  NameTag->Node().SetActive(!locked);
  txt_islocked->Node().Parent()->SetActive(locked);  // its parent is the tag behind the text
  stars->InitStars(GameLevelManager::GetGameLevelStars(level));
  stars->Node().SetActive(!locked);
  if (!locked) btn_Go->RegisterClick(*Main::Instance().gameStateManager, GameAction::Go, engine::Value::Of(*level));
}

// --- a world's page ---

void WorldGiftWidgets::Describe(engine::Fields& f) {
  f("GiftBox", GiftBox)("GiftBoxText", GiftBoxText)("GiftBoxFx", GiftBoxFx)("BoxList", BoxList)("BoxInfo", BoxInfo);
}

void ParentMenu::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("LeftButton", LeftButton)("RightButton", RightButton)("tx_chapter", tx_chapter)("tx_progress", tx_progress);
  f("lb_sliderProgress", lb_sliderProgress)("img_title", img_title)("sld_openProgress", sld_openProgress);
  f.Optional("Maps", Maps).Optional("Cloth", Cloth).Optional("Road", Road);
  f.Optional("img_selected", img_selected);
  f.Optional("img_openStars", img_openStars);
  f.Optional("img_unopenStars", img_unopenStars);
  f.Optional("lb_unopenStars", lb_unopenStars);
  f("childMenu", childMenu)("itemRect", itemRect);
}

void ParentMenu::Init(const GameWorldData& world, int pageIndex, const WorldGiftWidgets& gifts) {
  world_ = &world;
  gifts_ = gifts;
  tx_chapter->SetText(world.worldTitle);
  if (auto* picture = RZResourceManager::Instance().LoadSprite(RZResoucesPath::MODULE_GAMELEVEL_PATH, world.worldTile))
    img_title->SetSprite(picture);
  if (size_t(pageIndex) < Maps.size()) {
    Cloth->SetColor(Maps[size_t(pageIndex)].Ground);
    Road->SetSprite(Maps[size_t(pageIndex)].Road);
  }
  for (int i = 0; i < LevelCount(); ++i) {
    engine::SceneObject* place = i < int(childMenu->ChildCount()) ? childMenu->Children()[size_t(i)] : childMenu.Get();
    auto& entry = AddCell<GameLevelItemController>(*place, *itemRect);
    entry.InitItem(world.worldLevel[size_t(i)]);
    entry.Node().SetName(engine::Format("{0}_{1}_{2}", itemRect->Name(), pageIndex, i));
  }
  const int stars = Levels().GetWorldStars(world.Id);
  sld_openProgress->SetRange(0, world.worldGift.empty() ? 1 : float(world.worldGift.back()[0]));
  sld_openProgress->SetValue(float(stars));
  for (const auto& label : {lb_sliderProgress, lb_unopenStars})
    if (label) label->SetText(OutOf(stars, LevelCount() * GameLevelManager::kStarsOfLevel));
  tx_progress->SetText(OutOf(Levels().GetCompleteCnt(world.Id), LevelCount()));
}

int ParentMenu::LevelCount() const { return int(world_->worldLevel.size()); }

void ParentMenu::ShowPage(bool shown, bool left, bool right) {
  Node().SetActive(shown);
  LeftButton->Node().SetActive(shown && left);
  RightButton->Node().SetActive(shown && right);
  if (shown) OnRefreshGiftBox();
}

void ParentMenu::OnRefreshGiftBox() {
  if (world_->worldGift.empty()) return;
  OnRefreshGiftBoxs();
  const int box = Levels().GetWorldReciveIndex(world_->Id);
  const int need = (box < 0 ? world_->worldGift.back() : world_->worldGift[size_t(box)])[0];
  const bool claimable = Levels().GetWorldReceiveBox(world_->Id);
  gifts_.GiftBoxText->SetText(OutOf(box < 0 || claimable ? need : Levels().GetWorldStars(world_->Id), need));
  gifts_.GiftBoxFx->SetActive(claimable);
  gifts_.GiftBox->SetInteractable(box >= 0);
  gifts_.GiftBox->UnregisterAll();
  if (box < 0) return;
  gifts_.GiftBox->RegisterClick(*Main::Instance().gameStateManager,
                                claimable ? GameAction::OnReciveWorldReward : GameAction::OnLimitWorldReward,
                                world_->Id);
}

// The boxes' parent is as wide as the star bar.
void ParentMenu::OnRefreshGiftBoxs() {
  for (size_t i = 0; i < std::min(gifts_.BoxList.size(), world_->worldGift.size()); ++i) {
    engine::Button& button = *gifts_.BoxList[i];
    engine::SceneObject& node = button.Node();
    const int box = int(i);
    const int need = world_->worldGift[i][0];
    const engine::Vec2 place{float(need) / sld_openProgress->Max(), 0.5f};
    node.Get<engine::UiRect>()->SetAnchors(place, place);
    node.Find("Text")->Get<engine::Text>()->SetText(std::to_string(need));
    const bool claimed = Levels().IsBoxClaimed(world_->Id, box);
    node.Find("open")->SetActive(claimed);
    node.Find("box")->SetActive(!claimed);
    node.Find("box/Effect_ui_gkbaoxiang_loop")->SetActive(!claimed && Levels().IsBoxReached(world_->Id, box));
    button.OnClick.Clear();
    button.OnClick.Add(this, [this, box] { OnBoxClick(box); });
  }
}

void ParentMenu::OnBoxClick(int box) {
  const bool claimed = Levels().IsBoxClaimed(world_->Id, box);
  if (!claimed && Levels().IsBoxReached(world_->Id, box)) return Levels().OpenBox(world_->Id, box, true);
  gifts_.BoxInfo->InitUI(world_->worldGift[size_t(box)][1], claimed);
}

void ParentMenu::OnButtonClick() {
  if (isCanClick) StartRoutine(Fold(!isOpening));
}

engine::Routine ParentMenu::Fold(bool open) {
  isCanClick = false;
  sld_openProgress->Node().SetActive(open);
  if (img_selected) img_selected->SetActive(open);
  if (open) childMenu->SetActive(true);
  for (int i = 0; i < LevelCount(); ++i) co_await engine::NextFrame{};
  childMenu->SetActive(open);
  isOpening = open;
  isCanClick = true;
  if (open) OnRefreshGiftBox();
  if (img_openStars) img_openStars->SetActive(open);
  if (img_unopenStars) img_unopenStars->SetActive(!open);
}

// --- the rows that fold ---

void FoldableMenu::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("content", content)("parentRect", parentRect)("childRect", childRect);
}

void FoldableMenu::InitUI(const WorldGiftWidgets& gifts) {
  const float height = parentRect->Size().y;
  for (const GameWorldData& world : GameWorldDataMgr::List()) {
    const int row = int(parentArr.size());
    auto& page = AddCell<ParentMenu>(content->Node(), parentRect->Node());
    page.Init(world, row, gifts);
    page.Node().SetLocalPosition(page.Node().LocalPosition() - engine::kUp * (height * float(row)));
    if (auto* header = page.Get<engine::Button>()) header->OnClick.Add(this, [this, row] { OnButtonClick(row); });
    parentArr.emplace_back(page);
  }
  content->SetSize(engine::Axis::Vertical, height * float(parentArr.size()));
  if (!parentArr.empty()) OnButtonClick(Levels().GetFoldWorld());
}

void FoldableMenu::OnButtonClick(int row) {
  ParentMenu& page = *parentArr.at(size_t(row));
  if (!page.isCanClick) return;
  StartRoutine(MakeRoom(size_t(row), page.isOpening ? -childRect->Size().y : childRect->Size().y));
  page.OnButtonClick();
}

// One level's height in each frame.
engine::Routine FoldableMenu::MakeRoom(size_t row, float step) {
  for (int i = 0; i < parentArr[row]->LevelCount(); ++i) {
    content->SetSize(engine::Axis::Vertical, content->Size().y + step);
    for (size_t below = row + 1; below < parentArr.size(); ++below) {
      engine::SceneObject& node = parentArr[below]->Node();
      node.SetLocalPosition(node.LocalPosition() - engine::kUp * step);
    }
    co_await engine::NextFrame{};
  }
}

void FoldableMenu::OnRefreshBoxGift() {
  for (const auto& page : parentArr) page->OnRefreshGiftBox();
}

}  // namespace game
