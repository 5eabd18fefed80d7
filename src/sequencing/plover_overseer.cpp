#include "sequencing/plover_overseer.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <unordered_map>

#include "engine/objects/per_root.h"
#include "engine/objects/time.h"
#include "engine/objects/world.h"
#include "engine/platform/log.h"
#include "sequencing/plover_sequence.h"

namespace sequencing {

namespace {

void ShowBeginnings();

struct Overseer {
  Overseer() { engine::World::Instance().BeforeCanvases.Add(&ShowBeginnings); }
  int maximumFrames = 1000;
  int activeSequences = 0;
  std::unordered_map<std::string, uint64_t> playCounts;  // by the sequence's name
  uint64_t maximumPlayCount = 0;
  int allocatedFrames = 0;
  int64_t currentFrame = -1;                       // the frame in which those were allocated
  std::vector<engine::Ref<PloverSequence>> begun;  // since the last picture, each once
};
engine::PerRoot<Overseer> overseer;

// What begins after the sequences' step in a frame would be drawn once as it is authored: a popup at its full size. So
// it shows its beginning before that, when whoever plays it has set it up. No time passes for it. Its events may begin
// others, which follow at once; as each has one turn a frame, a ring of them ends.
void ShowBeginnings() {
  auto& begun = overseer->begun;
  for (size_t i = 0; i < begun.size(); ++i) {
    const engine::Ref<PloverSequence> sequence = begun[i];
    if (!sequence || !sequence->Running() || !sequence->AtBeginning()) continue;
    try {
      sequence->CustomUpdate(0);
    } catch (const std::exception& error) {  // the others go on
      engine::LogException(error, sequence ? sequence->ToText() : "");
    }
  }
  begun.clear();
}

}  // namespace

void PloverOverseer::RegisterSequence() { ++overseer->activeSequences; }
void PloverOverseer::UnregisterSequence() { --overseer->activeSequences; }

void PloverOverseer::RegisterSequencePlay(PloverSequence& sequence, bool forcefulWarmup) {
  auto& begun = overseer->begun;
  if (std::ranges::find(begun, &sequence) == begun.end()) begun.push_back(&sequence);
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
