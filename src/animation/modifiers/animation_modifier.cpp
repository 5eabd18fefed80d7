/*
 * Corrects poses late in the frame, either one modifier at a time or through an ordered list. The
 * flag UpdateInLateUpdate decides who calls UpdateModifier, the modifier's own late tick or the
 * list, so that a correction isn't applied twice.
 */
#include "animation/modifiers/animation_modifier.h"

#include "engine/objects/scene_object.h"

namespace game {

CLASS(AnimationModifier);
CLASS(AnimationModifierOrder);
CLASS(TransformOffset);

void AnimationModifier::LateTick() {
  if (UpdateInLateUpdate) UpdateModifier();
}

void AnimationModifierOrder::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("AnimationModifiers", modifiers_);
}

void AnimationModifierOrder::FirstFrame() {
  // Entries set in content never pass through AddAnimationModifier, so their own ticks are
  // switched off here.
  for (auto& modifier : modifiers_)
    if (modifier) modifier->UpdateInLateUpdate = false;
}

void AnimationModifierOrder::LateTick() {
  for (size_t i = 0; i < modifiers_.size(); ++i)  // a modifier's listener may change the list
    if (modifiers_[i]) modifiers_[i]->UpdateModifier();
}

void AnimationModifierOrder::AddAnimationModifier(AnimationModifier& modifier) {
  modifier.UpdateInLateUpdate = false;
  modifiers_.emplace_back(modifier);
}

void AnimationModifierOrder::RemoveAnimationModifier(AnimationModifier& modifier) {
  modifier.UpdateInLateUpdate = true;
  std::erase(modifiers_, &modifier);
}

void TransformOffset::Describe(engine::Fields& f) {
  AnimationModifier::Describe(f);
  f("OffsetPosition", OffsetPosition)("OffsetEulerRotation", OffsetEulerRotation)("OffsetScale", OffsetScale);
}

void TransformOffset::UpdateModifier() {
  engine::SceneObject& node = Node();
  // The position offset is along the parent's axes, while the rotation, multiplied from the right,
  // turns about the node's own.
  node.SetLocalPose(node.LocalPosition() + OffsetPosition, node.LocalRotation() * OffsetRotation,
                    node.LocalScale() * OffsetScale);
}

}  // namespace game
