#pragma once
// Components that fit authored things to the shape of the screen. A shape is its width by its height: 0.5 for 9:18.
#include <vector>

#include "engine/content/describe.h"
#include "engine/objects/component.h"

namespace engine {
class Image;
class Material;
class SceneObject;
}  // namespace engine

namespace game {

// Scales and moves its node, blending between what is authored for five common shapes.
class UiAspectRatioFitter : public engine::Component {
 public:
  static constexpr float aspectX = 0.4618f, aspect916 = 0.5625f, aspect23 = 2.0f / 3, aspect34 = 0.75f, aspect45 = 0.8f;

  void Describe(engine::Fields&) override;
  void Init();  // for content to call
  void SetCorrectSize();

  bool ScalingEnabled = true, PositionOffset = true;
  engine::Vec3 ScaleX{1}, Scale916{1}, Scale23{1}, Scale34{1}, Scale45{1};
  engine::Vec3 OffsetX{0}, Offset916{0}, Offset23{0}, Offset34{0}, Offset45{0};

 private:
  engine::Vec3 StartPosition{0};
  bool StartPositionSet = false;
};

// Puts an object where it is authored to stand in the world on the most similar screen. Its owner calls it.
class AspectRatioMove : public engine::Component {
 public:
  struct AspectRatioToPosition {
    float AspectRatio = 0;
    engine::Vec3 Position{0};
    DESCRIBE(AspectRatio, Position)
  };
  void Describe(engine::Fields&) override;
  void OnAwake();

  engine::Ref<engine::SceneObject> ObjectToMove;
  std::vector<AspectRatioToPosition> AspectRationToPositions;
};

// Moves the dots of half-tone pictures. Beyond the last authored shape they stay at 0. Unused in this edition.
class AspectRatioHalfToneShaderFix : public engine::Component {
 public:
  struct AspectRatioToOffset {
    float AspectRatio = 0, Offset = 0;
    DESCRIBE(AspectRatio, Offset)
  };
  void Describe(engine::Fields&) override;
  void OnAwake() { FixAspectRatioBug(); }
  void FixAspectRatioBug();

  std::vector<engine::Ref<engine::Image>> HalfToneImages;
  std::vector<AspectRatioToOffset> AspectRationToPositions;  // from narrow to wide

 private:
  float OffsetFor(float aspect) const;
};

// The same for the materials of a scene, in three steps. Unused in this edition.
class HalfToneShaderAspectRatioFix : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() { SetHalfToneShadersOffset(); }
  void OnUpdate() { SetHalfToneShadersOffset(); }
  void SetHalfToneShadersOffset();

  float TresholdOfApsectRatioNarrow = 0.56f, TresholdOfApsectRatioWide = 0.57f;
  std::vector<engine::Ref<engine::Material>> MaterialsToChange;
  float OffsetXNarrow = 0, OffsetXWide = 0, OffsetX169 = 0;
};

}  // namespace game
