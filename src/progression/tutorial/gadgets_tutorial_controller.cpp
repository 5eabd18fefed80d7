/*
 * Leads the player to the free gadget button. TryStartTutorial runs Lead, which waits a moment,
 * dims the rest of the screen and points at the button; the click grants the gadget and ends the
 * tutorial. Init must come before that click, which uses the manager it stores.
 */
#include "progression/tutorial/gadgets_tutorial_controller.h"

#include "engine/interface/ui_rect.h"
#include "progression/rewards/gadgets_manager.h"
#include "progression/tutorial/tutorial_helper.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(GadgetsTutorialController).MustBind();

void GadgetsTutorialController::Describe(engine::Fields& f) {
  ScreenTutorial::Describe(f);
  f("FreeButton", FreeButton);
}

void GadgetsTutorialController::Init(GadgetsManager& gadgets) { gadgetsManager = gadgets; }

void GadgetsTutorialController::TryStartTutorial() { Begin(Lead()); }

engine::Routine GadgetsTutorialController::Lead() {
  // Undone by TryStopTutorial, which passes true; an override that skipped it would leave the dim
  // layer's parent changed.
  TutorialHelper::ChangeDimParent(false);
  co_await engine::Seconds{kBreath};
  TutorialHelper::AddToBackground(FreeButton->Node(), false, false);
  TutorialHelper::DimBackground(true, false);
  PointAt(*FreeButton, GameStates::Gadget);
}

void GadgetsTutorialController::OnFreeButtonClicked() {
  gadgetsManager->GiveGadgets(GadgetType::JetBike, 1, "tutorial", "GadgetsState");
  TryStopTutorial();
}

void GadgetsTutorialController::TryStopTutorial() {
  ScreenTutorial::TryStopTutorial();
  TutorialHelper::ChangeDimParent(true);
}

}  // namespace game
