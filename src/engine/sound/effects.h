#pragma once
// What happens to a rendered sound as a whole.
#include <memory>
#include <vector>

#include "engine/sound/samples.h"

namespace engine {

struct Mixdown {
  std::vector<std::vector<float>> channels;  // one or two
  bool loops = false;                        // what rings past the end is heard at the beginning
};

void AddEcho(Mixdown& mix, float amount, float seconds);
void AddRoom(Mixdown& mix, float amount, float seconds);
float EchoTail(float amount, float seconds);  // seconds that they go on after the sound; 0 for an amount of 0
float RoomTail(float amount, float seconds);

// Brings it to the common loudness times `volume`, without clipping.
Samples::Data Master(const Mixdown& mix, float volume);

}  // namespace engine
