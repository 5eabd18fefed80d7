#include "home/builder/raccoon_prop_controller.h"

#include "engine/objects/world.h"

namespace game {

CLASS(RaccoonPropController);

void RaccoonPropController::SetColorValues(engine::Color, engine::Color) { engine::Unbuilt("the raccoons' props"); }

}  // namespace game
