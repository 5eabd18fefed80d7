#include "home/hub/intro_story_controller.h"

#include "characters/skins/character_skin_group.h"
#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "foundation/prefs/user_prefs.h"
#include "home/hub/home_controller.h"
#include "home/hub/home_state.h"
#include "progression/tutorial/screen_tutorials.h"
#include "runner/character/character_animation_events.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/effects/screen_fades.h"
#include "sequencing/plover_sequence.h"
#include "shell/main.h"

namespace game {

CLASS(IntroStoryController);

namespace {

constexpr const char* kShownKey = "IntroStory.IntroStoryShown";
constexpr float kFadeSpeed = 0.8f;

FadeInFadeOutController& White() { return *Main::Instance().cameraFollowPlayer->FadeInFadeOutOfWhiteController; }
void Act(CharacterInstance& hero, CharacterAction action) {
  hero.mainCharacterAnimationController->SetAnimationAction(action);
}

}  // namespace

void IntroStoryController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("IntroStoryCrystal", IntroStoryCrystal)("TransformationSequence", TransformationSequence);
  f.Optional("SuperpowerBackground", SuperpowerBackground)("TransformedSkin", TransformedSkin);
}

void IntroStoryController::Init(HomeState& hub, HomeTutorialController& tutorial,
                                engine::Delegate<void(bool)> homeEvents) {
  hub_ = hub;
  tutorial_ = tutorial;
  HomeEvents = std::move(homeEvents);
}

bool IntroStoryController::WasIntroSeen() { return UserPrefs::GetBool(kShownKey); }

void IntroStoryController::IntroWasSeen() {
  UserPrefs::SetBool(kShownKey, true);
  UserPrefs::SaveDelayed();
}

bool IntroStoryController::TryPlayIntroStoryAnimation() {
  if (ActiveIntroState == IntroStoryState::HomeToRunner) {
    Act(*Characters().SelectedCharacter, CharacterAction::IntroStoryIdle);
    return false;
  }
  if (WasIntroSeen()) return false;
  ActiveIntroState = IntroStoryState::BuilderFlyBy;
  tutorial_->PlayIntroUISequence();
  PlayIntroStoryAnimation();
  return true;
}

void IntroStoryController::PlayIntroStoryAnimation() {
  hub_->homeController->PauseHubHover(true);
  hub_->SetActiveCamera(false, false);
  Act(*Characters().SelectedCharacter, CharacterAction::HUBWelcomeIntro);
  Characters().OnUpdate(engine::Time::Delta());
}

void IntroStoryController::PrepareSuperpowerBackground() {
  if (!SuperpowerBackground) return;
  SuperpowerBackground->OwnMaterial()->SetColor("_MultColor0",
                                                Characters().GetSelectedCharacterSkinGroup()->ColorBackground);
  ToggleBackground(false);
}

void IntroStoryController::ToggleBackground(bool show) {
  if (SuperpowerBackground) SuperpowerBackground->Node().SetActive(show);
}

void IntroStoryController::PlayIntroTransformationAnimation(CharacterInstance& normal) {
  constexpr double kUntilHeTouchesIt = 1.95;  // seconds
  CharacterInstance& transformed = Characters().LoadCharacter(TransformedSkin, false);
  hub_->homeController->ParentCharacterAndSetPosition(*transformed.characterController);
  Characters().SetCharacterActive(transformed, true);
  Act(normal, CharacterAction::IntroStoryToRunner);
  Act(transformed, CharacterAction::IntroStoryToRunner);
  TransformationSequence->Play(true, false, sequencing::PloverSequencePlayFlags::kNone, kUntilHeTouchesIt);
}

void IntroStoryController::TransformCharacter() {
  CharacterManager& characters = Characters();
  if (IntroStoryCrystal) engine::Destroy(IntroStoryCrystal.Get());
  HomeEvents(false);
  characters.SelectedCharacter->Reset();
  characters.DestroyCharacter(characters.SelectedCharacter.Get());
  characters.SetCharacterSelected(TransformedSkin);
  HomeEvents(true);
  characters.SetCharacterActive(*characters.SelectedCharacter, true);
  characters.OnUpdate(0.01f);  // so that he has a pose in the next picture
  hub_->homeController->SetCharacterController(*characters.SelectedCharacter);
}

void IntroStoryController::SubscribeToAnimationEvents(bool subscribe) {
  if (subscribedTo_) {
    subscribedTo_->OnIntroStoryTransformation.Remove(this, &IntroStoryController::TransformCharacter);
    subscribedTo_->OnIntroCrystalTransitionStart.Remove(this, &IntroStoryController::OnIntroCrystalTransitionStart);
  }
  subscribedTo_ = subscribe ? Characters().SelectedCharacter->characterAnimationEvents.Get() : nullptr;
  if (!subscribedTo_) return;
  subscribedTo_->OnIntroStoryTransformation.Add(this, &IntroStoryController::TransformCharacter);
  subscribedTo_->OnIntroCrystalTransitionStart.Add(this, &IntroStoryController::OnIntroCrystalTransitionStart);
}

void IntroStoryController::LinkCharactersToVFX(const CharacterInstance& normal, const CharacterInstance& transformed) {
  auto actors = std::make_shared<sequencing::PloverActorList>();
  for (const CharacterInstance* hero : {&normal, &transformed}) {
    const FCCharacterController& figure = *hero->characterController;
    std::vector renderers{figure.BodyRenderer, figure.EyeRendererL, figure.EyeRendererR, figure.HeadRenderer};
    if (hero->skinData->DefaultSkin().HasAddons()) {
      renderers.push_back(figure.GearBodyRenderer);
      renderers.insert(renderers.end(), figure.GearHeadRenderers.begin(), figure.GearHeadRenderers.end());
    }
    for (const auto& renderer : renderers)
      if (renderer) actors->push_back(renderer->Node());
  }
  TransformationSequence->SetActorListParameter("CharacterRenderers", std::move(actors));
}

void IntroStoryController::OnIntroCrystalTransitionStart() {
  White().FadeIn(kFadeSpeed, 0, {this, &IntroStoryController::OnIntroCrystalTransitionEnd});
}

void IntroStoryController::OnIntroCrystalTransitionEnd() {
  ToggleBackground(true);
  White().FadeOut(kFadeSpeed, 0.5f);
}

}  // namespace game
