/*
 * Runs the timed skill offer. FirstFrame resets the skill manager and opens the offer or closes
 * the panel; OpenView fills the cards with the drawn skills, and StartTime shows them and starts
 * the timer. EndTime counts ticks, drains the bar and finally takes the card whose toggle is on.
 * An empty draw, a crash and the end of the time all go through Close, which removes the timer.
 */
#include "runner/powers/skills/runner_skill_view.h"

#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/objects/scene_object.h"
#include "foundation/threading/timer_manager.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/rz_game_manager.h"
#include "runner/powers/buff_ui_controller.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/powers/runner_skill_manager.h"
#include "runner/powers/skills/runner_skill_item.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/images/palette.h"
#include "shell/main.h"

namespace game {

CLASS(RunnerSkillView).MustBind();

namespace {

constexpr float kTick = 0.1f;    // seconds
// With 50 ticks in all, the colour changes at tick 40, which is four seconds in.
constexpr int kHurryTicks = 10;  // the last ones, in which the bar is red

}  // namespace

void RunnerSkillView::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_Obj", m_Obj)("m_bar", m_bar)("m_SkillItem", m_SkillItem)("m_SkillTog", m_SkillTog);
}

void RunnerSkillView::FirstFrame() {
  Main& root = Main::Instance();
  root.runnerSkillManager->Reset();
  if (root.RZGameMgr->IsEndlessRunnerType())
    OpenView(RunnerSkillManager::kRunStartGroup);
  else
    Close();
}

void RunnerSkillView::OnDestroy() { Main::Instance().RZGameMgr->m_RunnerSkill = false; }

void RunnerSkillView::OpenView(int diff) {
  RunnerSkillManager& skills = *Main::Instance().runnerSkillManager;
  const bool first = diff == RunnerSkillManager::kRunStartGroup;
  if (first) skills.Sprint = false;
  // A toggle left on from an earlier offer would otherwise be taken when the time is up.
  for (auto& toggle : m_SkillTog) toggle->SetIsOn(false);
  skills.InitSkillState();
  const RunnerSkillManager::Skills drawn = skills.GetSkillDatas(diff, first);
  if (drawn.empty()) return Close();
  // With two skills drawn for three cards, the third card is hidden and keeps its old data.
  for (size_t i = 0; i < m_SkillItem.size(); ++i) {
    m_SkillItem[i]->Node().SetActive(i < drawn.size());
    if (i < drawn.size()) m_SkillItem[i]->Init(*drawn[i]);
  }
  StartTime();
}

void RunnerSkillView::StartTime() {
  Main& root = Main::Instance();
  m_Obj->SetActive(true);
  root.nSpeedRatio = 1;
  mTime = 0;
  m_bar->SetFillAmount(1);
  m_bar->SetColor(kGold);
  TimerManager::Instance().DoTimer(kTick, {this, &RunnerSkillView::EndTime}, 0);
}

void RunnerSkillView::EndTime(float) {
  const auto& run = Main::Instance().cameraFollowPlayer->runnerController;
  // Tested before the pause, so that a crash closes the offer even while the run is paused.
  if (!run || run->CrashInProgress) return Close();
  // Paused ticks are not counted, and the offer keeps the time it had left.
  if (run->Paused) return;
  ++mTime;
  // The cast comes before the division: at tick 20 this gives 30 / 50 = 0.6, where whole numbers
  // would give 0.
  m_bar->SetFillAmount(float(TIME - mTime) / TIME);
  if (TIME - mTime <= kHurryTicks) m_bar->SetColor(kBerry);
  if (mTime < TIME) return;
  const auto chosen = std::find_if(m_SkillTog.begin(), m_SkillTog.end(), [](auto& toggle) { return toggle->IsOn(); });
  // Closing comes first because it resets nSpeedRatio and m_RunnerSkill; after the selection it
  // would overwrite what the skill had set there. The toggle's index is also the card's.
  Close();
  if (chosen != m_SkillTog.end()) m_SkillItem[size_t(chosen - m_SkillTog.begin())]->OnClickSelect();
}

void RunnerSkillView::Close() {
  Main& root = Main::Instance();
  TimerManager::Instance().Remove({this, &RunnerSkillView::EndTime});
  m_Obj->SetActive(false);
  m_bar->SetFillAmount(0);
  root.nSpeedRatio = 1;
  root.RZGameMgr->m_RunnerSkill = false;
}

void RunnerSkillView::JudgeSkill() { Main::Instance().runnerSkillManager->SelectAllChosen(); }

void RunnerSkillView::Test() {
  Main& root = Main::Instance();
  RunnerController& run = *root.cameraFollowPlayer->runnerController;
  run.pickUpsController->StartShield(15);
  root.runnerAttributeMgr->AddTempATK(5);
  run.pickUpsController->AddHpMax(10);
  run.pickUpsController->PersistRecoverHp(10, 2);
  run.ClearWithPower(15);
  if (auto* panel = BuffUIController::Instance()) panel->ShowBuffIcon(BUFFTYPE::HEAL, 10);
}

}  // namespace game
