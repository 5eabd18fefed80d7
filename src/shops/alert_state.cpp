/*
 * Answers a request to open a gift box with engine::Unbuilt.
 */
#include "shops/alert_state.h"

#include "engine/world.h"

namespace game {

void AlertState::ShowOpenGiftBox(int) { engine::Unbuilt("opening gift boxes"); }

}  // namespace game
