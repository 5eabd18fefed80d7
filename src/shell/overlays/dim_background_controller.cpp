#include "shell/overlays/dim_background_controller.h"

#include <algorithm>

#include "engine/interface/layout_group.h"
#include "engine/objects/scene_object.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(DimBackgroundController).Needs(engine::Bookmark, "Dim", "UnDim", "UnDimAndBlock", "Block");

namespace {

void EnableLayoutGroup(engine::SceneObject& node, bool enable) {
  if (auto* group = node.Get<engine::LayoutGroup>()) group->SetEnabled(enable);
}

}  // namespace

void DimBackgroundController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("DimSequence", DimSequence);
}

void DimBackgroundController::AddToBackground(engine::SceneObject& object, bool isLayoutGroup, bool reparent) {
  if (reparent) ReparentToOriginalParent();
  for (auto& pair : SceneObjectsToReparent) {
    if (pair.Child == &object) return;
  }
  engine::SceneObject* parent = object.Parent();
  if (isLayoutGroup) EnableLayoutGroup(*parent, false);
  SceneObjectsToReparent.push_back({object, parent, isLayoutGroup, object.SiblingIndex()});
  object.SetParent(&Node());
  Node().SetLastSibling();
}

void DimBackgroundController::ReparentToOriginalParent() {
  // The last one first: each place was counted without those that had left before.
  for (auto lifted = std::exchange(SceneObjectsToReparent, {}); !lifted.empty(); lifted.pop_back()) {
    const ChildParentPair& pair = lifted.back();
    if (!pair.Child || !pair.Parent) continue;
    pair.Child->SetParent(pair.Parent.Get());
    pair.Child->SetSiblingIndex(pair.place);
    if (pair.IsLayoutGroup) EnableLayoutGroup(*pair.Parent, true);
  }
}

void DimBackgroundController::Dim() { DimSequence->Play("Dim", false); }
void DimBackgroundController::Undim(bool instant) {
  ReparentToOriginalParent();
  DimSequence->Play("UnDim", instant);
}
void DimBackgroundController::UndimAndBlock(bool instant) { DimSequence->Play("UnDimAndBlock", instant); }
void DimBackgroundController::BlockTouches() { DimSequence->Play("Block", false); }

}  // namespace game
