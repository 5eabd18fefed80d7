/*
 * Gives the debug panel its pages, whose buttons and switches reach into the running game, for the
 * most part through Main::Instance(). The DEBUG_CLASS statements register marks during static
 * initialisation, while the Describe methods add plain members as labelled fields; DebugMarks::Of
 * joins the two when a tab is built. DebugPages::Init hands the pages to DebugSettingsController,
 * and FillLayer later puts a panel that shows them into the debug layer.
 */
#include "system/debug/debug_pages.h"

#include "foundation/io/build_config.h"
#include "home/builder/builder_manager.h"
#include "home/builder/rz_builder_logic.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/rewards/boxes_manager.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/streaming/run_configuration.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "system/account/account_data.h"
#include "system/debug/debug_marks.h"
#include "system/debug/debug_settings_controller.h"
#include "system/settings/links.h"

namespace game {

DEBUG_CLASS(MainDebugMenu, "Main")
    .DebugMethod("FinishTutorial", &MainDebugMenu::FinishTutorial)
    .DebugMethod("FinishCurrentMission", &MainDebugMenu::FinishCurrentMission)
    .DebugMethod("ClearUserPrefs", &MainDebugMenu::ClearUserPrefs);

void MainDebugMenu::FinishTutorial() { Main::Instance().viVivorGuideMgr->FinishAllToturial(); }
void MainDebugMenu::FinishCurrentMission() { Main::Instance().mainMissionManager->DebugSaveRunnerProgress(); }
void MainDebugMenu::ClearUserPrefs() { AccountData::DeleteEverywhere(); }

DEBUG_CLASS(BoxesDebugMenu, "Boxes").DebugMethod("SpeedupTime", &BoxesDebugMenu::SpeedupTime);

void BoxesDebugMenu::SpeedupTime() { Main::Instance().boxesManager->FinishRaccoonBoxOpenNeedTime(); }

DEBUG_CLASS(BuilderDebugMenu, "Builder")
    .DebugLabel(&BuilderDebugMenu::WorldDbg, "World:")
    .DebugMethod("UnlockAllWorlds", &BuilderDebugMenu::UnlockAllWorlds);

void BuilderDebugMenu::UnlockAllWorlds() { Main::Instance().builderManager->BuilderLogic->DebugUnAllWorld(); }
int BuilderDebugMenu::WorldDbg() const { return Main::Instance().builderManager->CurrentWorldIndex(); }

DEBUG_CLASS(RunnerDebugMenu, "Runner")
    .DebugField("ForceBossFight", &RunnerDebugMenu::ForceBossFight, &RunnerDebugMenu::SetForceBossFight)
    .DebugMethod("EmptyLevel", &RunnerDebugMenu::EmptyLevel)
    .DebugMethod("OpenPortal", &RunnerDebugMenu::OpenPortal)
    .DebugMethod("OpenBossFight", &RunnerDebugMenu::OpenBossFight)
    .DebugMethod("ShowPickupTimes", &RunnerDebugMenu::ShowPickupTimes)
    .DebugMethod("ShowSpecialEvent", &RunnerDebugMenu::ShowSpecialEvent);

// The cast is unchecked and relies on the Runner state holding a RunnerController. The buttons
// below ask again on each click instead of keeping the pointer, because a run can end while the
// panel stays open.
RunnerController* RunnerDebugMenu::CurrentRun() {
  const BaseGameState& state = Main::Instance().gameStateManager->StateOf(GameStates::Runner);
  return state.IsVisible ? static_cast<RunnerController*>(state.sceneController.Get()) : nullptr;
}

void RunnerDebugMenu::Describe(engine::Fields& f) { f("UiShown", UiShown).Label("UiShown"); }

void RunnerDebugMenu::EmptyLevel() {
  if (RunnerController* run = CurrentRun()) run->EmptyLevel();
}

void RunnerDebugMenu::OpenPortal() {
  if (RunnerController* run = CurrentRun()) run->runConfiguration->DebugOpenPortal();
}

void RunnerDebugMenu::OpenBossFight() {
  if (RunnerController* run = CurrentRun()) run->DebugOpenBossFight();
}

void RunnerDebugMenu::ShowPickupTimes() {
  if (RunnerController* run = CurrentRun()) run->pickUpsController->ShowPickupsUi();
}

void RunnerDebugMenu::ShowSpecialEvent() {
  // Only raises a flag for the pickups controller to act on; nothing on this page lowers it again.
  if (RunnerController* run = CurrentRun()) run->pickUpsController->DbgSpecialEventUi = true;
}

bool RunnerDebugMenu::ForceBossFight() const { return RunnerManager::GetForceBossFight(); }
void RunnerDebugMenu::SetForceBossFight(bool force) { RunnerManager::SetForceBossFight(force); }

// Only the tab's name is registered here. Both sliders come from the labels in Describe.
DEBUG_CLASS(CombosDebugMenu, "Combos");

void CombosDebugMenu::Describe(engine::Fields& f) {
  f("DbgDisplayTime", DbgDisplayTime).Label("Display time", 0, 10);
  f("DbgHitTime", DbgHitTime).Label("Hit time", 0, 10);
}

using EventPage = MakeYourSpecialEventDebugMenuPartOne;
using enum EventPage::EventType;

// The three boxes work as one choice. Ticking Special stores Special, so at the panel's next tick
// Is<Running> gives false and that box goes out. Unticking the chosen box stores nothing, and the
// tick switches it on again.
DEBUG_CLASS(EventPage, "Event")
    .DebugField("Running", &EventPage::Is<Running>, &EventPage::Select<Running>)
    .DebugField("NonRunning", &EventPage::Is<NonRunning>, &EventPage::Select<NonRunning>)
    .DebugField("Special", &EventPage::Is<Special>, &EventPage::Select<Special>)
    .DebugLabel(&EventPage::DebugGoalTypes, "Goal:")
    .DebugLabel(&EventPage::DebugRewardTypes, "Reward:")
    .DebugLabel(&EventPage::DebugWorldTypes, "World:")
    .DebugLabel(&EventPage::DebugUrlTypes, "Banner:");

namespace {
// urlIndex is a position in this array, so reordering it changes which banner a slider value
// stands for. Each entry is the middle part of a picture's file name.
constexpr std::array kEventThemes{"bossfight",   "raccoonchase",    "obstaclecraze", "dragonland",
                                  "cruisin",     "collectingstuff", "boxmaster",     "vertigo",
                                  "timesurvive", "savetheworld",    "freezin",       "goldentomb"};
}

void EventPage::Describe(engine::Fields& f) {
  f("OneRun", OneRun).Label("OneRun");
  // The upper bound is the value of the last named item, so the slider grows with the enum. That
  // needs values from 0 upwards without gaps and the largest one last; otherwise the slider could
  // stop on a number that has no name.
  f("GoalType", goalType).Label("Goal", 0, float(NamesOf(GoalType{}).Items().back().value));
  f("GoalAmount", GoalAmount).Label("Goal amount", 0, 100);
  f("RewardType", rewardType).Label("Reward", 0, float(NamesOf(RewardType{}).Items().back().value));
  f("RewardAmount", RewardAmount).Label("Reward amount", 0, 100);
  // This bound is fixed, so a world added after World5 stays out of the slider's reach until it is
  // changed here.
  f("WorldType", worldType).Label("World", 0, float(Worlds::World5));
  // The bound is the last index, not the count: twelve themes give 0 to 11, which keeps the lookup
  // in DebugUrlTypes inside the array.
  f("UrlIndex", urlIndex).Label("Banner", 0, kEventThemes.size() - 1);
}

std::string EventPage::DebugUrlTypes() const {
  return Links::Get().EventPictures + kEventThemes.at(size_t(urlIndex)) + "_UI_TEX.png";
}

void DebugPages::Init() {
  DebugSettingsController& controller = DebugSettingsController::Instance();
  controller.ShowDebugSetting = BuildConfig::IsDevel;
  controller.LogsRecipientEmail = Links::Get().LogMailbox;
  // Each page goes to the end of the controller's list, so this order becomes the order of the
  // tabs, and an opened panel starts on the first of them.
  for (DebugMenu* page :
       std::initializer_list<DebugMenu*>{&mainDebugMenu, &boxesDebugMenu, &runnerDebugMenu, &performanceDebugMenu,
                                         &builderDebugMenu, &combosDebugMenu, &makeYourSpecialEventDebugMenuPartOne}) {
    controller.AddDebuggableObject(page);
  }
}

void DebugPages::FillLayer(engine::SceneObject& layer) {
  DebugSettingsController& controller = DebugSettingsController::Instance();
  // A child in the layer means that the panel is already there, so repeated calls don't stack
  // copies. The panel is tracked so that it also learns of objects inserted later.
  if (controller.ShowDebugSetting && layer.ChildCount() == 0) controller.CreateDebugMenu("debug/layer", layer, true);
}

}  // namespace game
