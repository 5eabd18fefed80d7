#pragma once
#include "home/gallery_builder/animations_helper.h"
#include "home/gallery_builder/attraction_upgrade_data.h"
#include "home/gallery_builder/builder_data.h"

namespace game {

class FCCharacterController;

// Who says whether a character is seen: the attraction's clip, which also tells him his clips, or his own clip.
enum class AnimClipSource { CrmAnimClip, CharacterCameraAttribute };

// Plays the clips of one character during an upgrade. AnimationDirector owns it. Unused in this edition.
class UpgradeCharacterController {
 public:
  void SetAnimationClips(ClipReferences clips) { AnimationClips = std::move(clips); }
  void RunAnimations(const AttractionUpgradeData& upgrade, engine::SceneObject* animClip,
                     FCCharacterController& character, AnimClipSource source);  // from the first
  void StopAnimations();
  void OnUpdate();
  void OnLateUpdate();

 private:
  bool PlayAnimationClip(int index);
  void TryChangeAnimationClip(const AnimClipDataObj& told);  // only forwards
  void SetCharacterVisible(bool visible);

  ClipReferences AnimationClips;
  AttractionUpgradeData upgrade_;
  AnimClipSource source_ = AnimClipSource::CrmAnimClip;
  engine::Ref<FCCharacterController> character_;
  engine::Ref<engine::SceneObject> AnimClipTransform;
  LoadedClip clip_;
  int CurrentClipIndex = -1;
};

}  // namespace game
