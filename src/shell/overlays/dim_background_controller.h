#pragma once
#include <vector>

#include "engine/objects/component.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

// A control that was lifted, and where it came from.
struct ChildParentPair {
  engine::Ref<engine::SceneObject> Child, Parent;
  bool IsLayoutGroup = false;
  int place = 0;  // among the parent's children
};

// The tutorial's dim layer: it darkens the screen and takes all touches. Lifted controls lie above it, so that only
// they stay bright and can be touched.
class DimBackgroundController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  // isLayoutGroup: its parent places its children, and rests until it is put back. reparent: puts the others back
  // first.
  void AddToBackground(engine::SceneObject& object, bool isLayoutGroup, bool reparent);
  void ReparentToOriginalParent();
  void Dim();
  void Undim(bool instant);
  void UndimAndBlock(bool instant);  // bright again, but only lifted controls can be touched
  void BlockTouches();

  std::vector<ChildParentPair> SceneObjectsToReparent;
  engine::Ref<sequencing::PloverSequence> DimSequence;
};

}  // namespace game
