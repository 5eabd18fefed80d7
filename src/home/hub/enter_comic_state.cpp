#include "home/hub/enter_comic_state.h"

#include "data/config/mission_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/login_body.h"
#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/objects/scene_object.h"
#include "home/hub/home_state_data.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(EnterComicUIController).MustBind();
CLASS(EnterComicContinueTips);

void EnterComicState::OnEnter(BaseGameState* previousState, const Value& data) {
  Main::Instance().ShowUIType(ShowUIType::enterComic);
  Record().doingGuideStep = GuideStep::Comic;
  BaseGameState::OnEnter(previousState, data);
}

void EnterComicState::OnAction(GameAction action, const Value& data) {
  auto& screen = static_cast<EnterComicUIController&>(*uiController);
  if (action == GameAction::NextComic) return screen.NextComic();
  if (action != GameAction::Close) return BaseGameState::OnAction(action, data);
  screen.CloseComic();
  ChangeState(GameStates::Home, Value::Of(HomeStateData()));
}

// --- the screen ---

void EnterComicUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("ComicBtn", ComicBtn)("ComicImg", ComicImg);
}

void EnterComicUIController::OnAwake() {
  Main::Instance().viVivorGuideMgr->mGuideIng = true;
  for (const BranchGuideData& branch : BranchGuideDataMgr::List())
    for (const std::string& name : branch.ComicIcons)
      if (!name.empty()) comicList.push_back(name);
  ShowPicture();
}

void EnterComicUIController::NextComic() {
  ++index;
  ShowPicture();
}

void EnterComicUIController::ShowPicture() {
  if (index < comicList.size()) {
    ComicImg->SetSprite(RZItemMgr::GetItemIconImageName(comicList[index]));
    ComicImg->Node().SetActive(false);  // each picture makes its entrance
    ComicImg->Node().SetActive(true);
  }
  ComicBtn->RegisterClick(*gameStateManager, index + 1 < comicList.size() ? GameAction::NextComic : GameAction::Close);
}

void EnterComicUIController::CloseComic() {
  Main& root = Main::Instance();
  root.ShowUItype = ShowUIType::main;
  root.viVivorGuideMgr->UpdateNextStep(MainGuideDataMgr::List()[0].Branch.at(0), "");
}

void EnterComicContinueTips::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("alpha", alpha)("alphaSpeed", alphaSpeed);
}

void EnterComicContinueTips::FrameTick() {
  constexpr float kNear = 0.01f;
  engine::CanvasGroup& group = Node().GetOrAdd<engine::CanvasGroup>();
  const float target = isShow ? alpha : 1;
  group.SetAlpha(engine::Lerp(group.Alpha(), target, engine::Clamp01(alphaSpeed * engine::Time::Delta())));
  if (std::abs(group.Alpha() - target) > kNear) return;
  group.SetAlpha(target);
  isShow = !isShow;
}

}  // namespace game
