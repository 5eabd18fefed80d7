#pragma once
#include "engine/world.h"

namespace game {

// The game's front to all sound: music states, mute switches, the sounds of the interface.
class GameAudioEventManager : public engine::Component {
 public:
  void Init() { engine::Unbuilt("music and sounds"); }
  void PlayBtnPressSound() { engine::Unbuilt("music and sounds"); }
  float GetCoinVolume() { return 1; }  // each coin taken soon after another one is louder and higher
  float GetCoinPitch() { return 1; }
};

}  // namespace game
