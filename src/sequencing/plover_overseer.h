#pragma once
// Shares out among all sequences how much of their timelines they may warm up in a frame of the game: those that are
// played often get more. What happens on a timeline lies in flat lists of each sequence, so there is nothing to pool.
// It also sees to it that the first picture of what begins shows its beginning.
#include <cstdint>

namespace sequencing {

class PloverSequence;

struct PloverOverseer {
  static void RegisterSequence();  // one more is alive
  static void UnregisterSequence();
  // It begins to play. One that wasn't warmed up by then counts ten times as much.
  static void RegisterSequencePlay(PloverSequence& sequence, bool forcefulWarmup);
  static int GetAllocatedWarmupFrames(const PloverSequence& sequence, int maxFrames);
  static void SetMaximumSequenceWarmupFramesPerFrame(int frames);  // of all timelines together; 1000 at first
};

}  // namespace sequencing
