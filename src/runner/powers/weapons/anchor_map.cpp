/*
 * Describes an anchor's fields and finds an anchor by its type, where the first entry of that type
 * wins.
 */
#include "runner/powers/weapons/anchor_map.h"

#include "engine/objects/scene_object.h"

namespace game {

void AnchorMap::Describe(engine::Fields& f) { f("anchorType", anchorType)("anchorTransform", anchorTransform); }

engine::SceneObject* FindAnchor(const std::vector<AnchorMap>& anchors, ActorAnchorType type) {
  for (const AnchorMap& anchor : anchors)
    if (anchor.anchorType == type) return anchor.anchorTransform.Get();
  return nullptr;
}

}  // namespace game
