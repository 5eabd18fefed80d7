#pragma once
// What happens on each frame of a timeline, in its order. It is found out ahead of time, frame by frame, while the
// sequence rests; frames on which nothing begins or ends share one list.
#include <memory>
#include <span>
#include <vector>

#include "sequencing/enums.h"

namespace sequencing {

class PloverContinuousEvent;
class PloverEvent;
class PloverSequence;

using PointType = EPloverEventTriggerPointType;

struct PloverEventTriggerPoint {
  PloverEvent* event;
  PointType type;
  // Ends come first, then a barrier, then the rest by their tracks.
  static int Compare(const PloverEventTriggerPoint& x, const PloverEventTriggerPoint& y);
};

class TriggerPoints {
 public:
  // The events are sorted by their first frame and outlive this.
  void Reset(const std::vector<std::unique_ptr<PloverEvent>>& events, int frameCount);
  int FrameCount() const { return frameCount_; }
  int FramesLeft() const { return frameCount_ - builtFrames_; }
  void Build(int frames, PloverSequence& sequence);  // events are initialised when their first frame is built
  // The frame after the last holds the ends of what lasts that long.
  std::span<const PloverEventTriggerPoint> At(int frame) const;

 private:
  struct List {
    size_t first, count;
  };
  void BuildFrame(int frame, PloverSequence& sequence);
  void Keep();
  size_t Add(PloverEvent& event, PointType type);

  const std::vector<std::unique_ptr<PloverEvent>>* events_ = nullptr;
  int frameCount_ = 0, builtFrames_ = 0;
  int sameUntil_ = 0;  // up to there the last list serves
  size_t nextEvent_ = 0;
  std::vector<PloverContinuousEvent*> started_;  // and not over, in the order of their start
  std::vector<PloverEventTriggerPoint> frame_;   // being put together
  std::vector<PloverEventTriggerPoint> points_;
  std::vector<List> lists_;  // by frame
};

}  // namespace sequencing
