#pragma once
#include <vector>

#include "engine/content/describe.h"

namespace engine {
class SceneObject;
}

namespace game {

ENUM(ActorAnchorType, Body, LeftHand)

// A point on a hero or on a boss's ship that weapons start from or aim at.
struct AnchorMap {
  ActorAnchorType anchorType = ActorAnchorType::Body;
  engine::Ref<engine::SceneObject> anchorTransform;
  void Describe(engine::Fields&);
};

engine::SceneObject* FindAnchor(const std::vector<AnchorMap>& anchors, ActorAnchorType type);  // null without one

}  // namespace game
