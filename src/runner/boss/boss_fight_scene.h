#pragma once
// What exists for as long as a boss fight lasts, besides the ship.
#include "engine/objects/component.h"
#include "runner/character/enums.h"

namespace engine {
class ParticleSystem;
class Renderer;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

class CameraFollowPlayer;
class FCCharacterController;
class PlaceableData;

// Can take the run's camera from its follower and put it where a figure's clips say.
class BossFightCameraController : public engine::Component {
 public:
  void Init(CameraFollowPlayer& camera);
  void SwitchCamera(bool takeIt);
  void OnUpdate();
  void AttachToCharacter(FCCharacterController& character);
  void DetachFromCharacter() { AttachedCharacter = nullptr; }
  void ClearCullingMatrix();
  void FadeInOut(engine::Delegate<void()> whenWhite);

 private:
  void UpdatePosition();

  engine::Ref<CameraFollowPlayer> camera_;
  engine::Ref<FCCharacterController> AttachedCharacter;
  bool CameraControlledByMe = false;
};

// A gradient in the boss's colours.
class BossFightBackground : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(engine::Color top, engine::Color bottom);

 private:
  engine::Ref<engine::Renderer> Background;
};

// Says what the boss shoots, and holds the effects around an opened cage. Those are optional: no fight plays them, but
// scenes/gallery/cage does.
class BossFightScene : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnLateUpdate();

  void EnableRoadTransitionBackgroundVFX(bool enable);  // it stands on its first frame, and plays when it is disabled
  void PlayCageOpenVFX(CharacterType freed);
  void PlayTransformationVFX(engine::Color background);
  void LinkCharactersToVFX(FCCharacterController& hero, FCCharacterController& caged);
  void PlayJumpDirt(engine::SceneObject& anchor);  // once the clips have moved the anchor in this frame

  engine::Ref<BossFightCameraController> CameraController;
  engine::Ref<PlaceableData> placeableData;  // his shot
  float PlaceableDataSpeed = 0;              // units a second
  engine::Ref<engine::SceneObject> PowerItem;

 private:
  void UpdateCrystalPosition();
  void PlayCageSequence(const char* bookmark);

  engine::Ref<sequencing::PloverSequence> CageOpenTransformationSequence, RoadTransBackgroundSequence;
  engine::Ref<engine::Renderer> TransformationBackgroundVFX;
  engine::Ref<engine::SceneObject> CrystalGlow, RoadTransitionBackgroundVFX, JumpDirtVFXPrefab;
  engine::Ref<engine::ParticleSystem> JumpDirtVFX;
  engine::Ref<engine::SceneObject> AnchorForJumpDirtVFX;
  bool RoadTransitionBackgroundVFXEnabled = false;
};

}  // namespace game
