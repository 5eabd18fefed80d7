#include "system/debug/state_debug_settings.h"

#include "engine/interface/image.h"
#include "engine/interface/text.h"
#include "engine/platform/input.h"
#include "engine/text/format.h"
#include "progression/events/special_events_manager.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/powers/runner_gadgets_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_controller_manager.h"
#include "system/debug/debug_pages.h"
#include "system/debug/debug_settings_controller.h"

namespace game {

CLASS(FCDebugSettings);
CLASS(HomeDebugSettings)
    .Call("ShowUserTestDebugMenu", &HomeDebugSettings::ShowUserTestDebugMenu)
    .Call("OpenGmPanel", &HomeDebugSettings::OpenGmPanel)
    .Call("OpenTokenPanel", &HomeDebugSettings::OpenTokenPanel)
    .Call("SendLogs", &HomeDebugSettings::SendLogs);
CLASS(RunnerDebugSettings);
CLASS(SettingsDebugSettings)
    .Call("Close", &SettingsDebugSettings::Close)
    .Call("FullMenu", &SettingsDebugSettings::FullMenu)
    .Call("SendLogs", &SettingsDebugSettings::SendLogs);
CLASS(DebugWindow).Call("Show", &DebugWindow::Show);

void FCDebugSettings::Describe(engine::Fields& f) {
  DebugSettings::Describe(f);
  f("DBGButton", DBGButton)("DBGPanel", DBGPanel)("DBGButtonPanel", DBGButtonPanel)("DBGButtonText", DBGButtonText);
}

bool FCDebugSettings::IsFullDebug() { return Main::Instance().SceneControllerManager->IsFullDebug(); }

void FCDebugSettings::Init(FCGameStateManager& states) {
  DebugSettingsController::Instance().Track(*this);
  DBGButton->RegisterClick(states, GameAction::Debug);
  DBGButtonPanel->SetColor({1, 1, 1, IsFullDebug() ? 100 / 255.0f : 0});
  DBGButtonText->SetActive(IsFullDebug());
}

void FCDebugSettings::ShowDebugMenu() {
  OpenGUIDebug();
  DBGButton->Node().SetActive(false);
  DBGPanel->SetActive(true);
}

void FCDebugSettings::CloseGUIDebug() {
  DebugSettings::CloseGUIDebug();
  DBGButton->Node().SetActive(true);
  DBGPanel->SetActive(false);
}

void HomeDebugSettings::Describe(engine::Fields& f) {
  FCDebugSettings::Describe(f);
  f("GM_Panel", GM_Panel)("TokenDebug_Panel", TokenDebug_Panel)("DBGUserTestPanel", DBGUserTestPanel);
  f("GoToNormalDebug", GoToNormalDebug);
}

void HomeDebugSettings::Init(FCGameStateManager& states) {
  FCDebugSettings::Init(states);
  GoToNormalDebug->RegisterClick(states, GameAction::Debug);
}

void HomeDebugSettings::ShowDebugMenu() {
  FCDebugSettings::ShowDebugMenu();
  DBGUserTestPanel->SetActive(false);
}

void HomeDebugSettings::CloseGUIDebug() {
  FCDebugSettings::CloseGUIDebug();
  DBGUserTestPanel->SetActive(false);
}

void HomeDebugSettings::ShowUserTestDebugMenu() {
  DBGButton->Node().SetActive(false);
  DBGPanel->SetActive(false);
  DBGUserTestPanel->SetActive(true);
}

void HomeDebugSettings::OpenTool(engine::SceneObject& tool) {
  tool.SetActive(true);
  CloseGUIDebug();
}

void HomeDebugSettings::SendLogs() { DebugSettingsController::Instance().SendLogs(false); }

void RunnerDebugSettings::Describe(engine::Fields& f) {
  FCDebugSettings::Describe(f);
  f("DoubleCoinsLeftTime", DoubleCoinsLeftTime)("ShieldLeftTime", ShieldLeftTime)("MagnetLeftTime", MagnetLeftTime);
  f("PnlStageInfo", PnlStageInfo)("PnlSpecialEvent", PnlSpecialEvent)("PnlPickup", PnlPickup)("DebugPauseButton",
                                                                                              DebugPauseButton);
  f("GodmodeButton", GodmodeButton);
}

void RunnerDebugSettings::Init(FCGameStateManager& states) {
  FCDebugSettings::Init(states);
  DebugPauseButton->OnClick.Add(this, &RunnerDebugSettings::ToggleDebugPause);
  GodmodeButton->OnClick.Add(this, &RunnerDebugSettings::ToggleGodMode);
  DebugPauseButton->Node().SetActive(IsFullDebug());
  GodmodeButton->Node().SetActive(IsFullDebug());
}

void RunnerDebugSettings::ToggleDebugPause() {
  RunnerController* run = RunnerDebugMenu::CurrentRun();
  if (!run) return;
  if (run->Paused)
    run->Resume(0);
  else
    run->Pause();
}

void RunnerDebugSettings::ToggleGodMode() {
  RunnerController* run = RunnerDebugMenu::CurrentRun();
  if (!run) return;
  Lockable& godMode = run->characterPathKinematics->GodMode;
  godMode = !godMode;
  GodmodeButton->Get<engine::Image>()->SetColor(godMode ? engine::Color{1, 0, 0, 1} : engine::Color{0, 0, 0, 0.3f});
}

void RunnerDebugSettings::LateTick() {
  RunnerController* run = RunnerDebugMenu::CurrentRun();
  if (!run) return;
  const bool showStage = DebugPages::Instance().runnerDebugMenu.UiShown && run->ActiveLevelBlockBehaviour;
  PnlStageInfo->SetText(showStage ? run->GetStateName() : "");
  ShowSpecialEvent(*run);
  ShowBoosts(*run);
  HandleKeys(*run);
}

void RunnerDebugSettings::ShowSpecialEvent(const RunnerController& run) {
  const auto& task = Main::Instance().specialEventsManager->CurrencyGoalState;
  PnlSpecialEvent->SetText(run.pickUpsController->DbgSpecialEventUi && task ? task->ToString() : "");
}

void RunnerDebugSettings::ShowBoosts(const RunnerController& run) {
  const PickUpsController& pickups = *run.pickUpsController;
  PnlPickup->SetActive(pickups.DbgPickUpUi);
  if (!pickups.DbgPickUpUi) return;
  DoubleCoinsLeftTime->SetText(engine::Format("DoubleCoins:\n{0:0.#}", pickups.DoubleCoinsCurrentDurationLeft));
  ShieldLeftTime->SetText(engine::Format("Shield:\n{0:0.#}", pickups.ShieldDurationLeft));
  MagnetLeftTime->SetText(engine::Format("Magnet:\n{0:0.#}", pickups.MagnetCurrentDurationLeft));
}

void RunnerDebugSettings::HandleKeys(RunnerController& run) {
  using engine::Input;
  using engine::Key;
  if (Input::KeyPressed(Key::Digit4))
    run.runnerGadgetsController->PrepareJetbike(*Main::Instance().characterManager->SelectedCharacter);
  else if (Input::KeyPressed(Key::Digit5))
    run.ClearObstaclesWithShield();
  else if (Input::KeyPressed(Key::Digit6))
    run.StartSuperpower();
  else if (Input::KeyPressed(Key::Digit7))
    run.pickUpsController->ShieldDebugToggle();
  else if (Input::KeyPressed(Key::Digit8))
    run.pickUpsController->VacuumDebugToggle();
  else if (Input::KeyPressed(Key::Digit9))
    run.pickUpsController->DoubleCoinsDebugToggle();
}

void SettingsDebugSettings::Close() { Node().SetActive(false); }
void SettingsDebugSettings::FullMenu() { Main::Instance().SceneControllerManager->SetDebugMode(true); }
void SettingsDebugSettings::SendLogs() { DebugSettingsController::Instance().SendLogs(false); }

void DebugWindow::Show(bool show) { Node().SetActive(show); }

}  // namespace game
