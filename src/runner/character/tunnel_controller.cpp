#include "runner/character/tunnel_controller.h"

#include "engine/objects/scene_object.h"

namespace game {

CLASS(TunnelController);

void TunnelController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("TunnelParent", TunnelParent);
}

void TunnelController::Enable(TunnelType type) {
  if (type == TunnelType::Superpower || type == TunnelType::Gadget)
    return engine::Unbuilt("tunnels of superpowers and gadgets");
  TunnelParent->SetActive(type == TunnelType::Portal);
}

}  // namespace game
