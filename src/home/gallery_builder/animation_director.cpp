#include "home/gallery_builder/animation_director.h"

#include "characters/skins/character_customizations.h"
#include "foundation/util/static_random.h"
#include "home/gallery_builder/attraction_controller.h"
#include "home/gallery_builder/builder_state_logic.h"
#include "runner/character/character_figure.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"

namespace game {

using engine::Vec3;

CLASS(AnimationDirector);

void AnimationDirector::Init(BuilderData& data, CharacterManager& characterManager,
                             const attractions::BuilderState& builderState) {
  Data = data;
  characterManager_ = characterManager;
  state_ = &builderState;
}

// --- the cascade ---

void AnimationDirector::RunUpgradeAnimationsCascade(const AttractionUpgradeData& upgrade,
                                                    engine::ClipAnimation& animationComponent,
                                                    std::string animationPath, Nodes characterCrms,
                                                    Nodes characterAnimClips, Nodes effectsCrms) {
  Assert::State(!running_, "An upgrade is still being played.");
  upgrade_ = upgrade;
  AttractionAnimationComponent = animationComponent;
  AttractionAnimationPath = std::move(animationPath);
  CharacterCrms = std::move(characterCrms);
  CharacterAnimClips = std::move(characterAnimClips);
  EffectCrms = std::move(effectsCrms);
  running_ = true;
  cascade_ = StartRoutine(Cascade());
}

engine::Routine AnimationDirector::Cascade() {
  constexpr float kSecondsForTheScreen = 0.25f;
  const BuilderEvents& events = BuilderEvents::Get();
  if (!Announce(events.OnAttractionUpgradeStart) || !Announce(events.OnAttractionUpgradeUiAnimationsStart)) co_return;
  co_await engine::Seconds{kSecondsForTheScreen};

  if (!Announce(events.OnAttractionUpgradeIntroStart)) co_return;
  SpawnCharacters();
  co_await engine::Seconds{RunCharactersAnimations(CharacterAnimationType::Intro)};

  StopCharactersAnimations();
  if (!Announce(events.OnAttractionUpgradeCharactersStart)) co_return;
  SpawnUpgradeEffects();
  RunCharactersUpgradeAnimations();
  RunAttractionUpgradeAnimation();
  while (attractionClip_) co_await engine::NextFrame{};

  StopCharactersAnimations();
  if (!Announce(events.OnAttractionUpgradeOutroStart)) co_return;
  DestroyUpgradeEffects();
  co_await engine::Seconds{RunCharactersAnimations(CharacterAnimationType::Outro)};
  Finish();
}

bool AnimationDirector::Announce(const BuilderEvents::UpgradeEvent& event) {
  event(upgrade_);
  return running_;
}

void AnimationDirector::Finish() {
  running_ = false;
  StopCharactersAnimations();
  for (const Character& character : characters_) engine::Destroy(&character.model->Node());
  characters_.clear();
  BuilderEvents::Get().OnAttractionUpgradeFinish(AttractionUpgradeData(upgrade_));  // a listener may start another
}

void AnimationDirector::CancelAnimations() {
  if (!running_) return;
  StopRoutine(cascade_);
  DestroyUpgradeEffects();
  if (attractionClip_) AnimationsHelper::SampleLastFrame(AttractionAnimationComponent.Get());
  attractionClip_.Release();
  Finish();
}

void AnimationDirector::OnUpdate() {
  if (attractionClip_ && !AttractionAnimationComponent->IsPlaying()) attractionClip_.Release();
  if (attractionClip_ && CameraZoomOutFireEventTime > 0 &&
      attractionClip_.State().time >= double(CameraZoomOutFireEventTime)) {
    CameraZoomOutFireEventTime = 0;
    Announce(BuilderEvents::Get().OnAttractionUpgradeCameraZoomOutStart);
  }
  // By number, for a listener of what a character raises may cancel the show.
  for (size_t i = 0; i < characters_.size(); ++i) characters_[i].animation.OnUpdate();
}

void AnimationDirector::OnLateUpdate() {
  for (Character& character : characters_) character.animation.OnLateUpdate();
}

// --- characters ---

// The player's hero, and friends of his that have been met by this world.
void AnimationDirector::SpawnCharacters() {
  const CharacterCustomizations& all = *characterManager_->characterCustomizations;
  const CharacterType hero = all.GetCharacterTypeBySkinId(characterManager_->State.CurrentSelectCharacterId);
  auto friends = all.GetCharactersExceptType(hero, state_->CurrentWorldIndex);
  for (const auto& anchor : CharacterCrms) {
    engine::Ref<CharacterSkinGroup> group = all.GetSkinGroupByType(hero);
    if (!characters_.empty()) {
      group = StaticRandom::NextElement(friends);
      std::erase(friends, group);
    }
    FCCharacterController& model = FCCharacterController::Load(*group->GetCharacter());
    model.OnAwake();
    model.Node().SetParent(anchor.Get(), false);
    model.ChangeToNormalMaterials();
    model.figure->SetRoundShadow(0, 0);  // it would stay behind when a clip moves him
    characters_.push_back({model, model.Node().LocalScale(), {}});
  }
}

// These clips begin at the scene's origin, wherever the attraction is.
float AnimationDirector::RunCharactersAnimations(CharacterAnimationType type) {
  float seconds = 0;
  const ClipReferences& clips = Data->GetCharacterAnimationClips(int(characters_.size()), type, seconds);
  for (size_t i = 0; i < characters_.size(); ++i) {
    auto& [model, scale, animation] = characters_[i];
    model->Node().SetPosition(Vec3(0));
    model->Node().SetRotation(engine::kNoRotation);
    model->Node().SetLocalScale(scale);
    animation.SetAnimationClips({clips.at(i)});
    animation.RunAnimations(upgrade_, CharacterAnimClips.at(i).Get(), *model, AnimClipSource::CharacterCameraAttribute);
  }
  return seconds;
}

void AnimationDirector::RunCharactersUpgradeAnimations() {
  for (size_t i = 0; i < characters_.size(); ++i) {
    auto& [model, scale, animation] = characters_[i];
    model->Node().SetLocalPose(Vec3(0), engine::kNoRotation, Vec3(1));
    animation.SetAnimationClips(Data->CharacterUpgradeAnimationClips);
    animation.RunAnimations(upgrade_, CharacterAnimClips.at(i).Get(), *model, AnimClipSource::CrmAnimClip);
  }
}

void AnimationDirector::StopCharactersAnimations() {
  for (Character& character : characters_) character.animation.StopAnimations();
}

// --- the attraction ---

void AnimationDirector::SpawnUpgradeEffects() {
  for (const auto& anchor : EffectCrms) {
    const auto& effect = Data->UpgradeEffects.at(size_t(anchor->Name().back() - '1'));
    UpgradeEffectInstances.push_back(engine::Instantiate(*effect, anchor.Get()));
  }
}

void AnimationDirector::DestroyUpgradeEffects() {
  for (const auto& effect : std::exchange(UpgradeEffectInstances, {})) engine::Destroy(effect.Get());
}

void AnimationDirector::RunAttractionUpgradeAnimation() {
  attractionClip_.Play(*AttractionAnimationComponent, AttractionAnimationPath);
  CameraZoomOutFireEventTime = upgrade_.Attraction->Levels.at(size_t(upgrade_.LevelIndex)).MultiplierVfxStartTime -
                               Data->CameraZoomOutEventTriggerTimeBeforeVfxMultiplier;
  Assert::IsTrue(CameraZoomOutFireEventTime > 0,
                 "The time when to trigger Camera Zoom Out event is negative. Check BuilderData properties.");
}

}  // namespace game
