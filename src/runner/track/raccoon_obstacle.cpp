/*
 * Adds the raccoon's type to the described fields and turns a configuration text into a raccoon
 * set.
 */
#include "runner/track/raccoon_obstacle.h"

#include "engine/world.h"

namespace game {

CLASS(RaccoonObstacle);

void RaccoonObstacle::Describe(engine::Fields& f) {
  AudioTrigger::Describe(f);
  f("RaccoonType", raccoonType);
}

void RaccoonObstacle::OnRaccoonHit(ClearType) { engine::Unbuilt("raccoons"); }

RaccoonsConfigType RaccoonObstacle::ParseRaccoonConfigType(std::string_view text) {
  // The match is exact, case included: "Halloween" or an empty text gives Default.
  return text == "halloween" ? RaccoonsConfigType::Halloween : RaccoonsConfigType::Default;
}

}  // namespace game
