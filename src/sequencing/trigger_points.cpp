/*
 * Works out which points fire on each frame and stores them as ranges of one shared array. Reset
 * comes first, then Build may be called repeatedly with a few frames at a time, and At reads what
 * is built. BuildFrame gathers a frame's points in frame_, sorted by Add, and Keep moves them to
 * points_ and notes their range in lists_. Continuous events stay in started_ from their first
 * frame until their end has been added.
 */
#include "sequencing/trigger_points.h"

#include <climits>

#include "sequencing/plover_event.h"
#include "sequencing/plover_utility.h"

namespace sequencing {

int PloverEventTriggerPoint::Compare(const PloverEventTriggerPoint& x, const PloverEventTriggerPoint& y) {
  using enum PointType;
  auto isPlain = [](PointType type) { return type == Start || type == Process || type == Pause; };
  if ((x.type == End) != (y.type == End)) return x.type == End ? -1 : 1;
  if (x.type == Barrier && isPlain(y.type)) return -1;
  if (y.type == Barrier && isPlain(x.type)) return 1;
  auto order = [](int a, int b) { return a < b ? -1 : a > b ? 1 : 0; };
  const int byTrack = order(x.event->m_TrackIndex, y.event->m_TrackIndex);
  return byTrack != 0 ? byTrack : order(x.event->m_SubTrackIndex, y.event->m_SubTrackIndex);
}

void TriggerPoints::Reset(const std::vector<std::unique_ptr<PloverEvent>>& events, int frameCount) {
  *this = {};
  events_ = &events;
  frameCount_ = frameCount;
  lists_.reserve(size_t(frameCount) + 1);
}

// The span points into points_, which a later Build can reallocate, so don't hold it across one.
std::span<const PloverEventTriggerPoint> TriggerPoints::At(int frame) const {
  const List& list = lists_.at(size_t(frame));
  return {points_.data() + list.first, list.count};
}

size_t TriggerPoints::Add(PloverEvent& event, PointType type) {
  return ListExtensions::AddSorted(frame_, {&event, type}, PloverEventTriggerPoint::Compare);
}

void TriggerPoints::Keep() {
  // The range must be noted before the insert: with 7 points stored and 3 in frame_, it is {7, 3}.
  lists_.push_back({points_.size(), frame_.size()});
  points_.insert(points_.end(), frame_.begin(), frame_.end());
  frame_.clear();
}

void TriggerPoints::Build(int frames, PloverSequence& sequence) {
  // Once all frames are built, a further call must stop here, or it would append another closing
  // list.
  if (FramesLeft() <= 0) return;
  for (; frames > 0 && FramesLeft() > 0; --frames) BuildFrame(builtFrames_++, sequence);
  if (FramesLeft() > 0) return;
  for (PloverContinuousEvent* event : started_) Add(*event, PointType::End);
  started_.clear();
  Keep();
}

void TriggerPoints::BuildFrame(int frame, PloverSequence& sequence) {
  // This copies just the range, so quiet frames add no points. sameUntil_ starts at 0, so frame 0
  // is built in full and back() has a list to return.
  if (frame < sameUntil_) return lists_.push_back(lists_.back());
  bool hasBarrier = false, changes = false;
  auto addBarrier = [&](PloverEvent& event) {
    if (hasBarrier || !event.IsBarrier()) return;
    Add(event, PointType::Barrier);
    hasBarrier = true;
  };

  for (; nextEvent_ < events_->size() && (*events_)[nextEvent_]->m_StartFrame <= frame; ++nextEvent_) {
    PloverEvent& event = *(*events_)[nextEvent_];
    // Skipped events don't count as a change, so they don't keep a list from being shared.
    if (!event.IsValid()) continue;
    changes = true;
    if (event.EventType() == EPloverEventType::Continuous) {
      started_.push_back(static_cast<PloverContinuousEvent*>(&event));
    } else {
      Add(event, event.EventType() == EPloverEventType::Bookmark ? PointType::Bookmark : PointType::Start);
      event.Initialize(sequence);
    }
    addBarrier(event);
  }

  // Events that go on are moved forward in place, which keeps their order; those that ended drop
  // out at the resize.
  size_t kept = 0;
  int firstEnd = INT_MAX;
  for (PloverContinuousEvent* event : started_) {
    if (event->LastFrame() < frame) {
      changes = true;
      Add(*event, PointType::End);
    } else {
      started_[kept++] = event;
      firstEnd = std::min(firstEnd, event->EndFrame());
      if (event->m_StartFrame == frame) {
        event->Initialize(sequence);
        const size_t start = Add(*event, PointType::Start);
        // Both points compare as equal, so Process is put in by position to follow its Start
        // directly.
        frame_.insert(frame_.begin() + long(start) + 1, {event, PointType::Process});
      } else {
        Add(*event, PointType::Process);
      }
    }
    // A lasting barrier event needs its point on later frames too; hasBarrier limits it to one per
    // frame.
    addBarrier(*event);
  }
  started_.resize(kept);

  if (!changes) {  // until the next change every frame has this list
    // If the nearest end is 20 and the next event starts at 12, a quiet frame 6 sets this to 12,
    // and frames 7 to 11 reuse its list.
    sameUntil_ = nextEvent_ < events_->size() ? std::min(firstEnd, (*events_)[nextEvent_]->m_StartFrame) : firstEnd;
  }
  Keep();
}

}  // namespace sequencing
