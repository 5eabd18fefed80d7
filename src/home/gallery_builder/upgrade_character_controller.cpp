/*
 * Plays a character's upgrade clips in order and shows or hides him as a clip demands.
 * SetAnimationClips has to come before RunAnimations, which starts clip 0; OnUpdate then reads the
 * visibility and, when the attraction's clip leads, the index to move on to. StopAnimations clears
 * the character, which turns both update methods into no-ops.
 */
#include "home/gallery_builder/upgrade_character_controller.h"

#include "engine/drawing/renderer.h"
#include "home/builder/builder_events.h"
#include "home/builder/builder_helper.h"
#include "runner/character/fc_character_controller.h"

namespace game {

void UpgradeCharacterController::RunAnimations(const AttractionUpgradeData& upgrade, engine::SceneObject* animClip,
                                               FCCharacterController& character, AnimClipSource source) {
  upgrade_ = upgrade;
  AnimClipTransform = animClip;
  character_ = character;
  source_ = source;
  SetCharacterVisible(true);
  PlayAnimationClip(0);
}

void UpgradeCharacterController::StopAnimations() {
  clip_.Release();
  character_ = nullptr;
}

void UpgradeCharacterController::OnUpdate() {
  if (!character_ || !clip_) return;
  const bool isLed = source_ == AnimClipSource::CrmAnimClip;
  const AnimClipDataObj told =
      AnimationsHelper::GetAnimClipData((isLed ? AnimClipTransform : character_->AnimationCameraAttribute).Get());
  SetCharacterVisible(told.IsVisible);
  if (isLed) TryChangeAnimationClip(told);
}

void UpgradeCharacterController::OnLateUpdate() {
  if (character_) character_->OnLateUpdate();
}

bool UpgradeCharacterController::PlayAnimationClip(int index) {
  // The cast turns a negative index into a huge one, so a single comparison rejects both ends.
  if (size_t(index) >= AnimationClips.size()) return false;
  CurrentClipIndex = index;
  return clip_.Play(*character_->Animation, AnimationClips[size_t(index)].PrefabPath);
}

void UpgradeCharacterController::TryChangeAnimationClip(const AnimClipDataObj& told) {
  // With clip 1 current, an index of 0 or 1 is ignored and 3 jumps straight to clip 3.
  if (told.ClipIndex <= CurrentClipIndex) return;
  character_->Animation->Stop();
  // The event needs a clip that really started at exactly this index; a jump past it raises
  // nothing.
  if (PlayAnimationClip(told.ClipIndex) && told.ClipIndex == BuilderConstants::AnimClipScaleXIndexMultiplierVfxStart)
    BuilderEvents::Get().OnAttractionUpgradeMultiplierVfxStart(upgrade_);
}

void UpgradeCharacterController::SetCharacterVisible(bool visible) {
  // The body stands for the whole character, which saves going through the renderers on frames
  // without a change.
  if (character_->BodyRenderer->Enabled() == visible) return;
  for (const auto& renderer : character_->AllRenderers()) {
    if (renderer) renderer->SetEnabled(visible);
  }
}

}  // namespace game
