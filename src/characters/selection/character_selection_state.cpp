#include "characters/selection/character_selection_state.h"

#include "characters/selection/character_selection_controller.h"
#include "characters/selection/character_selection_ui_controller.h"
#include "characters/skins/character_skin_group.h"
#include "engine/objects/time.h"
#include "home/hub/home_state_data.h"
#include "progression/tutorial/screen_tutorials.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "shops/mall/shop_state.h"

namespace game {

CharacterSelectionController& CharacterSelectionState::Room() const {
  return static_cast<CharacterSelectionController&>(*sceneController);
}

CharacterSelectionUIController& CharacterSelectionState::Screen() const {
  return static_cast<CharacterSelectionUIController&>(*uiController);
}

void CharacterSelectionState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  IsTransitioning = true;
  isLeft_ = false;
  Room().Init(Screen());
}

void CharacterSelectionState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  if (isLeft_) return NavigateToHomeScreen();
  if (previousState && previousState->GameState == GameStates::Shop)
    Room().PreviewSkin(Room().PreviewSelectedSkinIndex, true);
  Screen().OnEnter(*Room().PreviewedCharacter().skinData);
}

void CharacterSelectionState::OnUpdate() {
  BaseGameState::OnUpdate();
  Main::Instance().characterManager->OnUpdate(engine::Time::Delta());
}

void CharacterSelectionState::OnPreExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnPreExit(nextState, data);
  if (uiController) Screen().TutorialController().TryStopTutorial();
}

void CharacterSelectionState::OnUnload() {
  if (sceneController) Room().DestroyCharacters(true);
  Main::Instance().ShowUIType(ShowUIType::main);
}

void CharacterSelectionState::OnAction(GameAction action, const Value& data) {
  if (IsTransitioning) return;
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      return Leave();
    case GameAction::Shop:
      ChangeState(GameStates::Shop, data ? Value::Of(ShopStateData{true, true}) : Value());
      return;
    case GameAction::Character:
      if (const CharacterInstance* coming = Room().SwitchWithPortal(data.Or(0))) {
        Screen().SelectCharacter(*coming->skinData);
        Screen().TutorialController().OnCharacterButtonClicked(coming->CharacterType);
      }
      return;
    case GameAction::Skin:
      Screen().TutorialController().OnSkinButtonClicked(data.Or(0));
      Screen().SelectSkin(data.Or(0));
      return Room().PreviewSkin(data.Or(0), false);
    case GameAction::Buy:
    case GameAction::Equip:
    case GameAction::Locked:
    case GameAction::SpecialOffer:
      return;
    default:
      BaseGameState::OnAction(action, data);
  }
}

void CharacterSelectionState::Leave() {
  if (Room().SwitchingCharacterAnimationPlaying) return;
  IsTransitioning = true;
  Screen().TutorialController().TryStopTutorial();
  Room().PlayToHub();
  Screen().HideCharScreenSeq({.changeStateToHome = true});
}

void CharacterSelectionState::NavigateToHomeScreen() {
  isLeft_ = gameStateManager->CurrentState != this;
  if (isLeft_) return;
  ChangeState(GameStates::Home, Value::Of(HomeStateData(HomeStateScenario::FromCharacterScreen, false)));
}

}  // namespace game
