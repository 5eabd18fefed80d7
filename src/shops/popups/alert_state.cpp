#include "shops/popups/alert_state.h"

#include "engine/objects/world.h"

namespace game {

void AlertState::ShowOpenGiftBox(int) { engine::Unbuilt("opening gift boxes"); }

}  // namespace game
