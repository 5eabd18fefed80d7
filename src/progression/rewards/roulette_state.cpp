/*
 * Presents a wheel spin whose result is already fixed in the RouletteData it is entered with.
 * OnEnter checks that data and passes it to the screen; a Left or Right action then starts the
 * spin. When the wheel reports its end, a countdown begins that OnUpdate runs down before it opens
 * the reward popup. Meanwhile RouletteController keeps the selected character under its own
 * parent, and OnUnload has it put him back.
 */
#include "progression/rewards/roulette_state.h"

#include <utility>

#include "data/backend/reward_video_config.h"
#include "engine/drawing/camera.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/platform/log.h"
#include "popups/reward_popup_state.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/effects/environment_shader_controller.h"
#include "shell/actions/game_action.h"
#include "shell/layout/ui_manager.h"
#include "shell/main.h"
#include "shell/states/state_data_type.h"

namespace game {

CLASS(RouletteController).MustBind();
STATE_DATA(Reward, RouletteData);

void RouletteState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  const GameStates from = previousState ? previousState->GameState : GameStates::Home;
  // Coming back from the popup means that the reward has been presented, so the state leaves
  // before it sets anything up and no second spin begins.
  if (from == GameStates::RewardPopup || from == GameStates::ProbabilityInfo) return GoBack();
  const auto* wheel = data.As<RouletteData>();
  const int index = wheel ? wheel->SelectedReward.Index : -1;
  // Missing data gives index -1, which fails the first test, so the size is never read through a
  // null `wheel`. Valid indexes run from 0 to 15.
  if (index < 0 || index >= RewardsDisplayed || wheel->RandomRewards.size() != RewardsDisplayed) {
    engine::LogError("The reward wheel needs its 16 pieces and the one to stop on");
    return GoBack();
  }
  SelectedReward = wheel->SelectedReward;
  // Clears what an earlier visit left behind; a stale SpinEnded would start the countdown at once.
  SpinStarted = SpinEnded = false;
  Screen().Init({.playIntro = true});
  Screen().OnWheelSpinEnd = {this, &RouletteState::OnWheelSpinEnd};
  Screen().SetData(index, wheel->RandomRewards, SelectedReward.IsJackpot);
  Main::Instance().environmentShaderController->SetCustomShadowColor(engine::Vec4(1));
  Main::Instance().environmentShaderController->SetWorldCurvatureEnabled(false, true);
  Scene().Init();
}

void RouletteState::OnExit(BaseGameState*, const Value&) {
  Main::Instance().environmentShaderController->ApplyShaderSettings();
}

void RouletteState::OnUnload() { Scene().OnExit(); }  // or the hero would end with the scene

void RouletteState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::Left:
    case GameAction::Right:
      StartSpin(action == GameAction::Right);
      return Scene().PlaySpinAnimation();
    case GameAction::BackButton:  // it leaves by itself, after the popup
    case GameAction::Close:
    case GameAction::WatchVideo:
    case GameAction::Info:
      return;
    default:
      BaseGameState::OnAction(action, data);
  }
}

void RouletteState::StartSpin(bool rotateRight) {
  // The exchange sets the flag and yields its old value, so just the first swipe of a visit
  // reaches the wheel.
  if (!std::exchange(SpinStarted, true)) Screen().SpinWheel(rotateRight);
}

void RouletteState::OnWheelSpinEnd() {
  SpinEnded = true;
  // Seconds, doubled for a jackpot. With a delay of 1 and frames of 0.25, the fourth update
  // reaches 0 and opens the popup.
  TimeDelay = SelectedReward.IsJackpot ? 2 : 1;
  Scene().PlayCelebrationAnimation();
  if (SelectedReward.IsJackpot) Screen().PlayJackpot();
}

void RouletteState::OnUpdate() {
  BaseGameState::OnUpdate();
  // Stands before the SpinEnded test so that the character keeps moving while the wheel waits or
  // turns.
  Main::Instance().characterManager->OnUpdate(engine::Time::Delta());
  if (!SpinEnded) return;
  TimeDelay -= engine::Time::Delta();
  if (TimeDelay <= 0) ChangeState(GameStates::RewardPopup, Value::Of(RewardPopupData{SelectedReward}));
}

// --- the scene ---

void RouletteController::Describe(engine::Fields& f) {
  SceneController::Describe(f);
  f("CharacterParent", CharacterParent)("NotchCameraPosition", NotchCameraPosition);
}

void RouletteController::Init() {
  Main& root = Main::Instance();
  if (root.uiManager->HasObstructions) StateCamera->Node().SetLocalPosition(NotchCameraPosition);
  // A character already borrowed must not be saved again: his parent is now CharacterParent, and
  // the place to return him to would be lost.
  if (Character || !root.characterManager->SelectedCharacter) return;
  Character = root.characterManager->SelectedCharacter;
  engine::SceneObject& figure = Character->characterController->Node();
  // Read before SetParent, because the local position and rotation only have meaning under the old
  // parent.
  PreviousCharacterParent = figure.Parent();
  PreviousCharacterPosition = figure.LocalPosition();
  PreviousCharacterRotation = figure.LocalRotation();
  root.characterManager->SetCharacterActive(*Character, true);
  figure.SetParent(CharacterParent.Get(), false);
  figure.SetLocalPose(engine::Vec3(0), engine::kNoRotation, figure.LocalScale());
  PlayIntroAnim();
}

void RouletteController::PlayIntroAnim() { Play(CharacterAction::Roulette); }
void RouletteController::PlaySpinAnimation() { Play(CharacterAction::RouletteSpin); }
void RouletteController::PlayCelebrationAnimation() { Play(CharacterAction::RouletteCelebrate); }

void RouletteController::Play(CharacterAction action) {
  if (!Character) return;
  Character->mainCharacterAnimationController->SetAnimationAction(action);
  // Runs the manager's update once with no time passing, so the new action needn't wait for the
  // next frame's update.
  Main::Instance().characterManager->OnUpdate(0);
}

void RouletteController::OnExit() {
  if (!Character) return;
  // Emptying Character first makes a second OnExit do nothing and lets a later Init borrow again.
  engine::SceneObject& figure = std::exchange(Character, nullptr)->characterController->Node();
  figure.SetParent(PreviousCharacterParent.Get(), false);
  figure.SetLocalPose(PreviousCharacterPosition, PreviousCharacterRotation, figure.LocalScale());
}

}  // namespace game
