#pragma once
#include "runner/track/audio_trigger.h"

namespace game {

// Base of every raccoon on the track.
class RaccoonObstacle : public AudioTrigger {
 public:
  void Describe(engine::Fields&) override;
  void OnRaccoonHit(ClearType type);
  static RaccoonsConfigType ParseRaccoonConfigType(std::string_view text);  // of the remote configuration

  RaccoonType raccoonType = RaccoonType::Basic;
};

}  // namespace game
