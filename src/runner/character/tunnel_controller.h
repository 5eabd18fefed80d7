#pragma once
#include "engine/objects/component.h"
#include "engine/objects/world.h"

namespace game {

class CharacterSkinGroup;

ENUM(TunnelType, None, Superpower, Portal, Gadget)

// What rushes past the hero on his way through portals and at great speed.
class TunnelController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(int /*characterIndex*/, const CharacterSkinGroup*) {}
  void Enable(TunnelType type);
  void EnableSuperspeedTunnel(bool /*enable*/, bool /*overrideFieldOfView*/, float /*fieldOfView*/, bool /*enhanced*/) {
  }
  void EnhanceSuperspeedTunnel(bool) {}
  void EnableWindEffect(bool) {}

 private:
  engine::Ref<engine::SceneObject> TunnelParent;  // all that is seen of it
};

}  // namespace game
