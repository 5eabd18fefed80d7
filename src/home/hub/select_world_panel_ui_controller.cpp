#include "home/hub/select_world_panel_ui_controller.h"

#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "foundation/logging/bl_log.h"
#include "sequencing/bound_members.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(SelectWorldPanelUIController).MustBind();
BIND_MEMBERS(SelectWorldPanelUIController).Call<&SelectWorldPanelUIController::TrySetUiVisible>("TrySetUiVisible");

void SelectWorldPanelUIController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("EnterWorldSprites", EnterWorldSprites)("EnterWorldButton", EnterWorldButton);
  f("EnterWorldAboveBuilderButton", EnterWorldAboveBuilderButton)("PreviousWorldButton", PreviousWorldButton);
  f("NextWorldButton", NextWorldButton)("ContentTransform", ContentTransform)("EnterWorldImage", EnterWorldImage);
  f("PreviousWorldImage", PreviousWorldImage)("NextWorldImage", NextWorldImage);
}

void SelectWorldPanelUIController::Init(FCGameStateManager& states) {
  for (auto& button : {EnterWorldButton, EnterWorldAboveBuilderButton})
    button->RegisterClick(states, GameAction::Builder, ToBuilderScenario::StartTransitionToSelectedWorld);
  PreviousWorldButton->RegisterClick(states, GameAction::PreviousWorld);
  NextWorldButton->RegisterClick(states, GameAction::NextWorld);
}

void SelectWorldPanelUIController::SetupUi(int currentWorld, int selectedWorld, bool mustUnlockWorld,
                                           bool isBossFight) {
  CurrentWorldIndex = currentWorld;
  AllowWholeUiVisible = !mustUnlockWorld && !isBossFight;
  AllowPreviousNextButtonsVisible = currentWorld > 0;
  TrySetUiVisible(false);
  SetSelectedWorld(selectedWorld);
}

void SelectWorldPanelUIController::TrySetUiVisible(bool visible) {
  EnterWorldAboveBuilderButton->SetEnabled(visible);
  if (visible && !AllowWholeUiVisible) return;
  ContentTransform->SetActive(visible);
  if (!visible) return;
  for (auto& arrow : {PreviousWorldButton, NextWorldButton}) arrow->Node().SetActive(AllowPreviousNextButtonsVisible);
}

void SelectWorldPanelUIController::SetSelectedWorld(int world) {
  const bool hasPrevious = world != 0;
  const bool hasNext = world == 0 || world != CurrentWorldIndex;
  PreviousWorldButton->SetInteractable(hasPrevious);
  PreviousWorldImage->SetEnabled(hasPrevious);
  NextWorldButton->SetInteractable(hasNext);
  NextWorldImage->SetEnabled(hasNext);
  SetupEnterWorldSprite(world);
}

void SelectWorldPanelUIController::SetupEnterWorldSprite(int world) {
  if (world < 0 || world >= int(EnterWorldSprites.size())) {
    BlLog::ErrorT("SelectWorldPanelUIController",
                  "Sprite for UI button to enter World is not linked for currentWorldIndex={0} (that means World #{1})",
                  world, world + 1);
    world = 0;
  }
  EnterWorldImage->SetSprite(EnterWorldSprites.at(size_t(world)));
}

}  // namespace game
