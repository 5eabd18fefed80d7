#pragma once
#include "home/builder/builder_events.h"
#include "home/gallery_builder/upgrade_character_controller.h"

namespace game {

class CharacterManager;
namespace attractions {
struct BuilderState;
}

// Plays the show of an upgrade in the attraction builder: characters come, work while the attraction's own clip plays,
// and go. BuilderEvents tell of each step. Its owner calls OnUpdate and OnLateUpdate. Unused in this edition.
class AnimationDirector : public engine::Component {
 public:
  using Nodes = std::vector<engine::Ref<engine::SceneObject>>;

  void Init(BuilderData& data, CharacterManager& characterManager, const attractions::BuilderState& builderState);
  // For each character an anchor, and a node by which the attraction's clip tells him his clips.
  void RunUpgradeAnimationsCascade(const AttractionUpgradeData& upgrade, engine::ClipAnimation& animationComponent,
                                   std::string animationPath, Nodes characterCrms, Nodes characterAnimClips,
                                   Nodes effectsCrms);
  void OnUpdate();
  void OnLateUpdate();
  void CancelAnimations();  // at once to its end; nothing when none runs
  bool AnimationCascadeRunning() const { return running_; }

 private:
  struct Character {
    engine::Ref<FCCharacterController> model;
    engine::Vec3 scale{1};  // as he came
    UpgradeCharacterController animation;
  };

  engine::Routine Cascade();
  bool Announce(const BuilderEvents::UpgradeEvent& event);  // false when a listener has cancelled
  void Finish();
  void SpawnCharacters();
  float RunCharactersAnimations(CharacterAnimationType type);  // its seconds
  void RunCharactersUpgradeAnimations();
  void StopCharactersAnimations();
  void SpawnUpgradeEffects();
  void DestroyUpgradeEffects();
  void RunAttractionUpgradeAnimation();

  engine::Ref<BuilderData> Data;
  engine::Ref<CharacterManager> characterManager_;
  const attractions::BuilderState* state_ = nullptr;

  AttractionUpgradeData upgrade_;
  engine::Ref<engine::ClipAnimation> AttractionAnimationComponent;
  std::string AttractionAnimationPath;
  Nodes CharacterCrms, CharacterAnimClips, EffectCrms;

  bool running_ = false;
  engine::RoutineHandle cascade_;
  std::vector<Character> characters_;
  Nodes UpgradeEffectInstances;
  LoadedClip attractionClip_;
  float CameraZoomOutFireEventTime = 0;  // seconds into that clip; 0 once the event was raised
};

}  // namespace game
