#pragma once
#include "engine/objects/component.h"

namespace game {

// Corrects a model's pose after the frame's clips were applied. It does so in its own late tick, unless an
// AnimationModifierOrder runs it. Unused in this edition.
class AnimationModifier : public engine::Component {
 public:
  void LateTick() override;
  virtual void UpdateModifier() {}

  bool UpdateInLateUpdate = true;
};

// Runs modifiers in a fixed order, for when one's result feeds another. It runs the disabled ones too, so that they
// can blend out. Unused in this edition.
class AnimationModifierOrder : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void FirstFrame() override;
  void LateTick() override;

  void AddAnimationModifier(AnimationModifier& modifier);
  void RemoveAnimationModifier(AnimationModifier& modifier);  // it runs by itself again

 private:
  std::vector<engine::Ref<AnimationModifier>> modifiers_;
};

// A fixed offset on its node. On a node that no clip moves it adds up from frame to frame. Unused in this edition.
class TransformOffset : public AnimationModifier {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override { OffsetRotation = engine::EulerRotation(OffsetEulerRotation); }
  void UpdateModifier() override;

  engine::Vec3 OffsetPosition{0}, OffsetEulerRotation{0}, OffsetScale{1};
  engine::Quat OffsetRotation = engine::kNoRotation;
};

}  // namespace game
