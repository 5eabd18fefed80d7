#pragma once
#include <vector>

#include "audio/enums.h"

namespace game {

struct AudioEventDataClip;
class AudioEventData;

// Which clip of its record an event plays next. The order goes on from play to play until it is reset.
struct AudioEventPlayMode {
  int PlayModeIndex = 0;               // of the current clip; after a Sequential choice, of the next one
  std::vector<int> PlayModeIndexPool;  // shuffled, still to play
  int CustomPlayModeIndex = 0;         // the step of the Custom program
  int CustomPlayModeValue = 0;         // plays done in that step

  void Reset();
  const AudioEventDataClip* Choose(const AudioEventData& data, int requested);  // null: none

 private:
  const AudioEventDataClip* ChooseBy(EPlayMode mode, const AudioEventData& data, int requested);
  void Refill(int count);
};

}  // namespace game
