#pragma once
#include "engine/objects/component.h"

namespace engine {
class MeshRenderer;
class ParticleSystem;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

class CharacterSkinGroup;

ENUM(TunnelType, None, Superpower, Portal, Gadget)

// What rushes past the hero: the tunnels of portals, gadgets and his superpower, speed lines and wind. The run's camera
// carries one for the selected hero.
class TunnelController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(int characterIndex, CharacterSkinGroup* skin);
  void Enable(TunnelType type, engine::Delegate<void()> onPortalEnd = {});  // called once
  // With `overrideFieldOfView` the lines are moved to the edge of a view of that angle, in degrees.
  void EnableSuperspeedTunnel(bool enable, bool overrideFieldOfView, float fieldOfView, bool enhanced);
  void EnhanceSuperspeedTunnel(bool enhanced);
  void EnableWindEffect(bool on);
  void SetSuperpowerTunnelBackground();  // in the hero's colours

 private:
  void OnTunnelPortalEnd(sequencing::PloverSequence&);

  engine::Ref<engine::SceneObject> TunnelParent;  // of the three tunnels
  engine::Ref<engine::MeshRenderer> SuperpowerTunnelRenderer, SuperpowerFlareRenderer, PortalFlareRenderer;
  engine::Ref<sequencing::PloverSequence> TunnelSuperpowerSequence, SuperspeedSequence, TunnelPortalSequence,
      TunnelGadgetSequence;
  engine::Ref<engine::SceneObject> SpeedVignette, FX_GadgetBackground;
  engine::Ref<engine::ParticleSystem> WindEffect;
  std::string PortalStartBookmark = "World1";
  engine::Ref<CharacterSkinGroup> characterSkinGroup;
  engine::Delegate<void()> TunnelBlankScreenAction;
  bool inPortal_ = false;  // its first stretch plays
};

}  // namespace game
