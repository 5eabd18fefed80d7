/*
 * Owns up to three step controllers and forwards a run's events to the active one. Add creates
 * them, TryGetRunnerTutorialType picks the active one, and EndRun or OnTutorialEnd lets go of it.
 * Without an active controller the forwarded events do nothing.
 */
#include "progression/tutorial/runner_tutorials_controller.h"

#include "progression/tutorial/step_controllers.h"

namespace game {

// Constructor and destructor are defined here because the unique_ptr members need the complete
// controller types, which the header only declares.
RunnerTutorialsController::RunnerTutorialsController() = default;
RunnerTutorialsController::~RunnerTutorialsController() = default;

void RunnerTutorialsController::Add(RunnerTutorialType type, RunnerController& run) {
  // Cleared first, since adding a type again destroys its old controller, which the pointer may
  // still name.
  ActiveTutorialController = nullptr;
  if (type == RunnerTutorialType::Runner) basic_ = std::make_unique<BaseRunnerTutorialController>(run);
  if (type == RunnerTutorialType::Gadget) gadget_ = std::make_unique<GadgetRunnerTutorialController>(run);
  if (type == RunnerTutorialType::Rooftop) rooftop_ = std::make_unique<RooftopRunnerTutorialController>(run);
}

RunnerTutorialType RunnerTutorialsController::TryGetRunnerTutorialType() {
  const std::pair<BaseTutorialController*, RunnerTutorialType> inOrder[] = {
      {basic_.get(), RunnerTutorialType::Runner},
      {gadget_.get(), RunnerTutorialType::Gadget},
      {rooftop_.get(), RunnerTutorialType::Rooftop}};
  // The order is the priority: if Gadget and Rooftop are both due, Gadget wins. It differs from
  // the order of the enum.
  for (const auto& [controller, type] : inOrder) {
    if (!controller || !controller->ShouldLoadTutorialLevel()) continue;
    ActiveTutorialController = controller;
    return type;
  }
  return RunnerTutorialType::None;
}

bool RunnerTutorialsController::NextTutorialLevelBlock() {
  return ActiveTutorialController && ActiveTutorialController->NextTutorialLevelBlock();
}

void RunnerTutorialsController::TryToStartTutorial() {
  if (ActiveTutorialController) ActiveTutorialController->TryToStartTutorial();
}

void RunnerTutorialsController::TryToPauseTutorialStepOnCollision() {
  if (ActiveTutorialController) ActiveTutorialController->TryToPauseTutorialStepOnCollision();
}

void RunnerTutorialsController::Pause() {
  if (ActiveTutorialController) ActiveTutorialController->Pause();
}

void RunnerTutorialsController::Resume() {
  if (ActiveTutorialController) ActiveTutorialController->Resume();
}

void RunnerTutorialsController::EndRun() {
  // Detached before the call, so the controller is already inactive while its EndRun runs.
  if (auto* active = std::exchange(ActiveTutorialController, nullptr)) active->EndRun();
}

void RunnerTutorialsController::OnTutorialEnd(const BaseTutorialController& controller) {
  // A controller that isn't the active one may end without cutting off the one that is.
  if (ActiveTutorialController == &controller) ActiveTutorialController = nullptr;
}

}  // namespace game
