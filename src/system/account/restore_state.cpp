/*
 * Lets the player choose between two games, each with its own hero, and carries the choice out
 * once it is confirmed. A button sets IsRestoreOld and opens the confirmation with the shared
 * RestoreData; on return OnEnter finds the answer there, and GoOnWith removes one hero and moves
 * on to Home. The two character references are set from outside. RestoreController puts the heroes
 * in their places, and the UI controller holds the buttons and the two summaries.
 */
#include "system/account/restore_state.h"

#include "engine/drawing/material.h"
#include "home/hub/home_state_data.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/effects/performance_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"
#include "shell/text/image_text_controller.h"

namespace game {

CLASS(RestoreController);
CLASS(RestoreSummary).MustBind();
CLASS(RestoreUIController).MustBind();
STATE_DATA(Restore, RestoreData);

// A fresh record at each load keeps an answer from an earlier visit from being carried out.
void RestoreState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  restoreData = std::make_shared<RestoreData>();
}

void RestoreState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  // Data given on entry is adopted, and nothing is carried out yet. Without it the stored answer
  // counts; Back, the initial value, and No leave the choice open.
  if (auto given = data.Share<RestoreData>())
    restoreData = given;
  else if (restoreData->RestoreConfirmResolution == RestoreConfirmResolutions::Restore)
    GoOnWith(BECharacterInstance.Get(), CurrentCharacterInstance.Get());
  else if (restoreData->RestoreConfirmResolution == RestoreConfirmResolutions::Discard)
    GoOnWith(CurrentCharacterInstance.Get(), BECharacterInstance.Get());
}

// Either pointer may be null and is then passed over; the change to Home happens all the same.
void RestoreState::GoOnWith(CharacterInstance* kept, CharacterInstance* dropped) {
  Main& root = Main::Instance();
  if (dropped) root.characterManager->DestroyCharacter(dropped);
  if (kept) kept->characterController->EnableShadow(root.performanceManager->DeviceQuality);
  // One hero is destroyed by now and the other goes on without this screen, so neither reference
  // may stay.
  BECharacterInstance = CurrentCharacterInstance = nullptr;
  ChangeState(GameStates::Home, Value::Of(HomeStateData()));
}

void RestoreState::OnUpdate() {
  BaseGameState::OnUpdate();
  Main::Instance().characterManager->OnUpdate(engine::Time::Delta());
}

void RestoreState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::BackButton || action == GameAction::Close) {
    // OnEnter does nothing on Back, so leaving cannot be taken for a confirmed choice later.
    restoreData->RestoreConfirmResolution = RestoreConfirmResolutions::Back;
    ChangeState(GameStates::Exit);
  } else if (action == GameAction::RestoreOldGame || action == GameAction::KeepCurrentGame) {
    restoreData->IsRestoreOld = action == GameAction::RestoreOldGame;
    // The pointer is passed on, so the confirmation writes into this very record. Keeping the
    // current game, for example, sends IsRestoreOld as false, comes back as Discard and drops
    // BECharacterInstance.
    ChangeState(GameStates::RestoreConfirm, restoreData);
  } else {
    BaseGameState::OnAction(action, data);
  }
}

void RestoreController::Describe(engine::Fields& f) {
  SceneController::Describe(f);
  f("ShadowMaterial", ShadowMaterial)("TargetPosition1", TargetPosition1)("TargetPosition2", TargetPosition2);
}

void RestoreController::SetCharacters(CharacterInstance& character1, CharacterInstance& character2, Quality quality) {
  // Both heroes share one copy of the material, so that changes made to it do not touch the
  // original.
  ShadowMaterial = ShadowMaterial->Copy();
  const auto place = [&](FCCharacterController& hero, const engine::SceneObject& target) {
    // The local position is taken over unchanged, so a hero lands on its target only if the
    // parents of both have the same frame.
    hero.Node().SetLocalPosition(target.LocalPosition());
    hero.Node().SetLocalEuler({0, 180, 0});
    hero.EnableCustomShadow(quality, ShadowMaterial.Get(), true);
  };
  place(*character1.characterController, *TargetPosition1);
  place(*character2.characterController, *TargetPosition2);
}

void RestoreSummary::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("HighScore", HighScore)("Multiplier", Multiplier)("Coins", Coins)("Gems", Gems)("Tokens", Tokens);
}

void RestoreUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("OldGame", OldGame)("CurrentGame", CurrentGame);
  f("RestoreGameButton", RestoreGameButton)("KeepCurrentGameButton", KeepCurrentGameButton);
}

// The Yes button of the confirmation fires these same two actions. Here they only open the
// confirmation, there they settle it.
void RestoreUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  RestoreGameButton->RegisterClick(*gameStateManager, GameAction::RestoreOldGame);
  KeepCurrentGameButton->RegisterClick(*gameStateManager, GameAction::KeepCurrentGame);
}

}  // namespace game
