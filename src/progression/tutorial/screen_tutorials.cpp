/*
 * Runs the tutorials that point a hand at buttons on the menu screens, and a few small
 * introductions beside them. ScreenTutorial keeps one routine at a time: Begin replaces it,
 * PointAt shows the hand after a delay, and TryStopTutorial ends it and clears hand and dimming.
 * The character tutorial builds on this with a routine that waits for flags set by clicks.
 */
#include "progression/tutorial/screen_tutorials.h"

#include "engine/interface/layout.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "home/builder/builder_manager.h"
#include "progression/tutorial/tutorial_helper.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/game_states.h"
#include "shell/text/localizer.h"

namespace game {

CLASS(ScreenTutorial);
CLASS(GameOverTutorialController);
CLASS(BuilderTutorialController);
CLASS(CharacterTutorialController);
// "Intro" is the bookmark that PlayIntroUISequence plays, so the two names must change together.
CLASS(HomeTutorialController).MustBind().Needs(engine::Bookmark, "Intro");
CLASS(BoostsIntroductionController).MustBind();
CLASS(CallBackForStateEnd);
// The string is the name by which the method is called, so it must stay as it is even if the
// method is renamed.
BIND_MEMBERS(CallBackForStateEnd).Call<&CallBackForStateEnd::CloseLastState>("CloseLastState");

void ScreenTutorial::Begin(engine::Routine routine) {
  // Stops a routine still under way; otherwise two would steer the same hand and dim layer.
  StopRoutine(routine_);
  TutorialInProgress = true;
  TutorialHelper::Hide();
  routine_ = StartRoutine(std::move(routine));
}

void ScreenTutorial::TryStopTutorial() {
  StopRoutine(routine_);
  TutorialInProgress = false;
  Hide();
}

void ScreenTutorial::Hide() {
  TutorialHelper::Hide();
  TutorialHelper::DimBackground(false, true);
}

void ScreenTutorial::PointAt(engine::UiRect& target, GameStates screen) {
  constexpr float kHesitation = 2;  // seconds
  TutorialHelper::SetData(TutorialMode::Point);
  TutorialHelper::SetTargetAndRotation(target, 45);
  // TutorialHandShown turns true only when the helper calls back, not when the wait begins.
  TutorialHelper::ShowWithDelay(kHesitation, screen, {this, [this] { TutorialHandShown = true; }});
}

// --- characters ---

void CharacterTutorialController::Describe(engine::Fields& f) {
  ScreenTutorial::Describe(f);
  f("TutorialCharacterType", TutorialCharacterType).Optional("CharacterButtons", CharacterButtons);
  f.Optional("SkinButton", SkinButton).Optional("DummySkinButton", DummySkinButton);
}

void CharacterTutorialController::StartTutorial() { Begin(Lead()); }

engine::Routine CharacterTutorialController::Lead() {
  co_await engine::Seconds{kBreath};
  // A button without a character in its action data counts as None. The click test matters because
  // the player may choose during the opening pause, and then no hand is needed.
  for (const auto& button : CharacterButtons)
    if (!DidClickCharacter && button->UserActionData.Or(CharacterType::None) == TutorialCharacterType)
      PointAt(*button->Get<engine::UiRect>(), GameStates::CharacterSelection);
  while (!DidClickCharacter) co_await engine::NextFrame{};
  TutorialHelper::Hide();
  co_await engine::Seconds{kBreath};
  // The real button moves to the dim layer, so the dummy joins the layout below to hold its place
  // until the skin is clicked.
  TutorialHelper::AddToBackground(SkinButton->Node(), false, true);
  TutorialHelper::DimBackground(true, false);
  PointAt(*SkinButton, GameStates::CharacterSelection);
  DummySkinButton->SetIgnoreLayout(false);
  while (!DidClickSkin) co_await engine::NextFrame{};
  DummySkinButton->SetIgnoreLayout(true);
  // This stops the very routine that is running, so it has to stay the last step.
  TryStopTutorial();  // the dim layer puts the button back in its place
}

void CharacterTutorialController::TryStopTutorial() {
  ScreenTutorial::TryStopTutorial();
  // Both flags are reset so that the next StartTutorial waits for new clicks instead of running
  // straight through.
  DidClickCharacter = DidClickSkin = false;
}

void CharacterTutorialController::OnSkinButtonClicked(int) {
  // A click outside the tutorial must not set the flag, or the next run would skip its wait for
  // the skin.
  if (!TutorialInProgress) return;
  DidClickSkin = true;
  TutorialHandShown = false;
}

// --- the hub ---

void HomeTutorialController::Describe(engine::Fields& f) {
  ScreenTutorial::Describe(f);
  f("TutorialSequence", TutorialSequence);
}

void HomeTutorialController::PlayIntroUISequence() { TutorialSequence->Play("Intro", false); }
bool HomeTutorialController::CanUnlockNextWorld() { return Main::Instance().builderManager->MustUnlockWorld(); }

// --- rewards and events ---

void BoostsIntroductionController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("BoosterIntroductionTitle", BoosterIntroductionTitle)("BoosterIntroductionSubtitle", BoosterIntroductionSubtitle);
  f("BoosterIntroductionPanel", BoosterIntroductionPanel);
}

void BoostsIntroductionController::TryIntroduceBoost(RewardType type) {
  const bool isSpeed = type == RewardType::HeadStartBoost, isBoost = isSpeed || type == RewardType::MultiplierBoost;
  // Set for other rewards too, which hides a panel left open by an earlier boost.
  BoosterIntroductionPanel->SetActive(isBoost);
  if (!isBoost) return;
  BoosterIntroductionTitle->Localize(isSpeed ? "loot.booster_speed" : "loot.booster_score");
  BoosterIntroductionSubtitle->Localize(isSpeed ? "loot.booster_speed_description" : "loot.booster_score_description");
}

void CallBackForStateEnd::CloseLastState() {
  // Empties CloseState before calling, so the callback runs once, and one that it sets itself for
  // the next time isn't wiped.
  if (const auto callback = std::exchange(CloseState, {})) callback();
}

}  // namespace game
