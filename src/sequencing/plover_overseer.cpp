#include "sequencing/plover_overseer.h"

#include <cmath>
#include <string>
#include <unordered_map>

#include "engine/objects/per_root.h"
#include "engine/objects/time.h"
#include "sequencing/plover_sequence.h"

namespace sequencing {

namespace {

struct Overseer {
  int maximumFrames = 1000;
  int activeSequences = 0;
  std::unordered_map<std::string, uint64_t> playCounts;  // by the sequence's name
  uint64_t maximumPlayCount = 0;
  int allocatedFrames = 0;
  int64_t currentFrame = -1;  // the frame in which those were allocated
};
engine::PerRoot<Overseer> overseer;

}  // namespace

void PloverOverseer::RegisterSequence() { ++overseer->activeSequences; }
void PloverOverseer::UnregisterSequence() { --overseer->activeSequences; }

void PloverOverseer::RegisterSequencePlay(const PloverSequence& sequence, bool forcefulWarmup) {
  uint64_t& count = overseer->playCounts[sequence.CustomName()];
  count += forcefulWarmup ? 10 : 1;
  overseer->maximumPlayCount = std::max(overseer->maximumPlayCount, count);
}

int PloverOverseer::GetAllocatedWarmupFrames(const PloverSequence& sequence, int maxFrames) {
  Overseer& all = *overseer;
  if (all.currentFrame != engine::Time::Frame()) {
    all.currentFrame = engine::Time::Frame();
    all.allocatedFrames = 0;
  }
  if (all.allocatedFrames >= all.maximumFrames) return 0;
  auto known = all.playCounts.find(sequence.CustomName());
  const double count = known == all.playCounts.end() ? 0 : double(known->second);
  const double ratio = all.maximumPlayCount == 0 ? 1 : count / double(all.maximumPlayCount);
  const int share = std::max(all.maximumFrames / std::max(all.activeSequences, 1), 1);
  const int frames = std::min(int(std::ceil(share / (1.5 - ratio))), maxFrames);
  all.allocatedFrames += frames;
  return frames;
}

void PloverOverseer::SetMaximumSequenceWarmupFramesPerFrame(int frames) {
  if (frames > 0) overseer->maximumFrames = frames;
}

}  // namespace sequencing
