/*
 * Draws the ladder of grades: a badge for a grade and level, a rung for a single level, and a row
 * for a task. Describe binds the parts of each widget by name, and a setter then fills them from
 * the values it is handed. Rungs and rows register a GameAction with a value on their buttons, so
 * a tap goes to the state manager and the widget itself decides nothing. LeaveGradeScreen belongs
 * to no widget: it changes the shown UI type and then fires the two red dot events.
 */
#include "characters/grades/vorod_grade_items.h"

#include "data/items/rz_item_mgr.h"
#include "engine/drawing/material.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/text/format.h"
#include "foundation/events/common_events.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "system/account/rz_player_info_mgr.h"

namespace game {

CLASS(VorodGradeItem).MustBind();
CLASS(VorodGradeLevelItem).MustBind();
CLASS(VorodGradeTaskItem).MustBind();

void VorodGradeItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_StarPanel", m_StarPanel)("m_VorodGradeIcon", m_VorodGradeIcon)("m_VorodLabel", m_VorodLabel);
  f("m_IconSprites", m_IconSprites);
}

// Both numbers count from 1 while the tables count from 0. Grade 2 with level 3 reads "中忍巅峰". A
// number outside 1 to 3 makes at() throw before any star changes.
void VorodGradeItem::SetVorodGradeAndLevel(int grade, int level) {
  static constexpr std::array kGradeNames = {"下忍", "中忍", "上忍"};
  static constexpr std::array kLevelNames = {"初级", "中级", "巅峰"};
  const auto& icon = m_IconSprites.at(size_t(grade - 1));
  // A grade whose sprite was left empty in the template borrows the middle grade's, at index 1.
  m_VorodGradeIcon->SetSprite(icon ? icon : m_IconSprites[1]);
  m_VorodLabel->SetText(std::string(kGradeNames.at(size_t(grade - 1))) + kLevelNames.at(size_t(level - 1)));
  // The nodes are found by path, so start1 to start3 must keep their names in the template. At
  // level 2 the first two show img_icon and the third its bg.
  for (int star = 1; star <= kLevelsInGrade; ++star) {
    const std::string path = "start" + std::to_string(star);
    engine::Ref(m_StarPanel->Find(path + "/bg"))->SetActive(star > level);
    engine::Ref(m_StarPanel->Find(path + "/img_icon"))->SetActive(star <= level);
  }
}

void VorodGradeLevelItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Line", Line)("BlueLine", BlueLine)("Star1", Star1)("Star2", Star2)("Star3", Star3)("Mask_", Mask_);
  f("Text_", Text_)("ColorBac", ColorBac)("ColorBacMat", ColorBacMat)("btnSelect", btnSelect);
}

void VorodGradeLevelItem::SetData(int index, const VorodLevel& level, bool showLine) {
  Main& root = Main::Instance();
  // Ids run on from 1 through all grades, three to a grade: id 5 gives (5 - 1) % 3 + 1 = 2 stars,
  // id 6 gives 3.
  const int stars = (level.Id - 1) % kLevelsInGrade + 1;
  Star1->SetActive(true);
  Star2->SetActive(stars >= 2);
  Star3->SetActive(stars >= 3);
  Text_->SetText(level.vorodSlevel + level.vorodLevel);
  // With stage 4 reached, level 5 wears ColorBacMat, level 4 goes without it, and the blue line
  // shows on levels 1 to 3, because that test is strict.
  const int reached = root.rzPlayerInfoMgr->GetVorodStage();
  ColorBac->SetMaterial(reached < level.Id ? ColorBacMat : nullptr);
  Line->SetActive(showLine);
  BlueLine->SetActive(level.Id < reached);
  // The action carries the rung's index, not the id of its level.
  btnSelect->RegisterClick(*root.gameStateManager, GameAction::SelectedItem, index);
}

// Sets both looks, so the rung that loses the choice needs a call with false.
void VorodGradeLevelItem::OnSelect(bool selected) {
  const float size = selected ? 1.3f : 1;
  Node().SetLocalScale({size, size, 1});
  Mask_->SetActive(selected);
}

void VorodGradeTaskItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Text_", Text_)("ProgressText", ProgressText)("Icon1", Icon1)("BtnGo", BtnGo)("BtnGet", BtnGet);
}

void VorodGradeTaskItem::SetData(const VorodGradeTutorialData& task, bool isDone) {
  FCGameStateManager& states = *Main::Instance().gameStateManager;
  Text_->SetText(task.Desc);
  // Progress is known only as done or not: a target of 5 reads "0/5" or "5/5", with nothing
  // between.
  ProgressText->SetText(engine::Format("{0}/{1}", isDone ? task.Target : 0, task.Target));
  // Only the first reward is pictured, and its first number is the item's id. Without rewards the
  // icon keeps its present sprite.
  if (!task.Rewards.empty()) Icon1->SetSprite(RZItemMgr::GetItemIconById(task.Rewards[0].at(0)));
  BtnGo->RegisterClick(states, GameAction::Go, MissionRecordType(task.Type));
  BtnGet->RegisterClick(states, GameAction::Reward, task.Id);
  BtnGo->Node().SetActive(!isDone);
  BtnGet->Node().SetActive(isDone);
}

void LeaveGradeScreen() {
  Main& root = Main::Instance();
  root.ShowUIType(ShowUIType::main);
  root.eventBus->FireEvent(RedPointEvents::REDPOINT_VorodGradeTutorial);
  root.eventBus->FireEvent(RedPointEvents::REDPOINT_VorodGrade);
}

}  // namespace game
