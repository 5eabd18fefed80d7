// How a sequence turns time into calls on its events.
#include "engine/objects/scene_object.h"
#include "sequencing/plover_event.h"
#include "sequencing/plover_log.h"
#include "sequencing/plover_overseer.h"
#include "sequencing/plover_sequence.h"
#include "sequencing/plover_track_group.h"

namespace sequencing {

namespace {

// Jumps that never let time pass would go on for ever. No timeline needs so many in one step.
constexpr int kMostJumps = 1000;

}  // namespace

void PloverSequence::UpdateWarmup(bool all) {
  const int left = triggerPoints_.FramesLeft();
  if (left > 0) triggerPoints_.Build(all ? left : PloverOverseer::GetAllocatedWarmupFrames(*this, left), *this);
}

void PloverSequence::Evaluate() {
  if (currentProcessingEvent_) PloverAssert::IsTrue(false, "Current processing event not null! {0}", ToText());
  if (!initialized_) {
    PloverLog::ErrorT("Plover", "{0} never started up, so it can't play. Is its object, or one above, inactive?",
                      ToText());
    if (!playingInstantly_) return;
    JumpToTime(0);
    SetPlaying(false);
    return;
  }
  int jumps = 0;
  do {
    if (++jumps > kMostJumps) {
      PloverLog::ErrorT("Plover", "{0} jumps about at frame {1} without an end.", ToText(), GetCurrentFrame());
      Stop();
      break;
    }
    for (IgnoredBookmark& ignored : ignoredBookmarks_) --ignored.count;
    EvaluateFrames();
    std::erase_if(ignoredBookmarks_, [](auto& ignored) { return ignored.count <= 0; });
  } while (jumpedFrame_ && playing_ && playDelayLeft_ <= 0);
  if (jumpedFrame_ && playing_) return;  // an event played it anew, with a delay
  previousTime_ = currentTime_;
  if (playing_ && currentTime_ == Duration()) ReachEnd();
}

void PloverSequence::EvaluateFrames() {
  const int start = GetPreviousFrame(), end = GetCurrentFrame();
  const double fraction = GetFrameInterpolationTime();
  // A frame that was paused in its middle goes on there.
  const bool sameFrame = start == lastProcessedFrame_ && pausedTriggerPointIndex_ == 0 && !jumpedFrame_;
  stopProcessing_ = false;
  if (std::exchange(jumpedFrame_, false)) EndContinuousEvents(start, lastProcessedFrame_, false);
  if (stopProcessing_) {  // what ended paused or moved the sequence: no frame of this step was reached
    currentTime_ = playingInstantly_ ? Duration() : previousTime_;
    return;
  }
  for (int frame = start; frame <= end && frame < triggerPoints_.FrameCount(); ++frame) {
    lastProcessedFrame_ = frame;
    const bool seenBefore = sameFrame && frame == start;
    if (!seenBefore || start == end) ProcessEvents(frame, seenBefore, frame == end, fraction);
    if (stopProcessing_) {
      if (jumpedFrame_) {  // the rest of the step goes on from where it leads
        previousTime_ = jumpFrameTime_;
        currentTime_ = playingInstantly_ ? Duration() : jumpFrameTime_ + jumpFrameTimeOverflow_;
      } else {
        currentTime_ = GetTimeForFrame(frame);
      }
      return;
    }
    ClearPause();
  }
}

// What lasts to the end of the timeline ends, then the sequence stops or goes round. If those who hear of it play it
// anew or move it, that holds: it is back at the start before.
void PloverSequence::ReachEnd() {
  ProcessEvents(triggerPoints_.FrameCount(), false, true, 0);
  if (jumpedFrame_ || !playing_) return;
  JumpToTime(0);
  if (loop_ && !playingInstantly_) {
    for (PloverGoToEvent* goTo : goToEvents_) goTo->Refill();
  } else {
    SetPlaying(false);
  }
}

// --- a frame ---

void PloverSequence::ProcessEvents(int frame, bool sameFrame, bool currentFrame, double fraction) {
  const auto points = triggerPoints_.At(frame);
  for (size_t i = pausedTriggerPointIndex_; i < points.size(); ++i) {
    if (IsIgnored(points[i])) continue;
    ProcessPoint(points[i], frame, sameFrame, currentFrame, fraction);
    if (!stopProcessing_) continue;
    if (pausedThisFrame_) pausedTriggerPointIndex_ = i + 1;
    return;
  }
}

bool PloverSequence::IsIgnored(const PloverEventTriggerPoint& point) const {
  if (ignoredBookmarks_.empty() || point.type != PointType::Bookmark) return false;
  const AuthoredBookmark* bookmark = static_cast<PloverBookmarkEvent*>(point.event)->m_Bookmark;
  return std::any_of(ignoredBookmarks_.begin(), ignoredBookmarks_.end(),
                     [&](auto& i) { return i.bookmark == bookmark; });
}

void PloverSequence::ProcessPoint(const PloverEventTriggerPoint& point, int frame, bool sameFrame, bool currentFrame,
                                  double fraction) {
  struct Mark {  // also when the event raises an error
    PloverEvent*& event;
    ~Mark() { event = nullptr; }
  } mark{currentProcessingEvent_ = point.event};
  auto* continuous = point.event->EventType() == EPloverEventType::Continuous
                         ? static_cast<PloverContinuousEvent*>(point.event)
                         : nullptr;
  auto join = [&] {
    if (!continuous->Active()) activeContinuousEvents_.push_back(continuous);
  };
  switch (point.type) {
    case PointType::Start:
    case PointType::Bookmark:
      if (sameFrame || (continuous && continuous->Active())) break;
      if (continuous) join();
      point.event->OnEnter(frame);
      break;
    case PointType::Process:
      join();
      if (currentFrame)  // once a step, on its last frame
        continuous->OnProcess(frame, fraction);
      else if (!continuous->Active())  // a jump led into its middle
        continuous->OnEnter(frame);
      break;
    case PointType::Barrier:  // the values of this frame first
      if (!sameFrame && !pausedThisFrame_) ProcessEvents(frame, true, true, 0);
      break;
    case PointType::End:
      if (sameFrame || std::erase(activeContinuousEvents_, continuous) == 0) break;
      continuous->OnEnd(frame);
      break;
    case PointType::Pause:
      break;
  }
}

// --- events that last ---

// Those that don't reach over the frame where a jump leads end as they are on the frame that jumped.
void PloverSequence::EndContinuousEvents(int currentFrame, int jumpFrame, bool forced) {
  const size_t first = scratch_.size();  // an event that ends may stop the sequence again
  std::erase_if(activeContinuousEvents_, [&](PloverContinuousEvent* event) {
    if (!forced && currentFrame >= event->m_StartFrame && currentFrame <= event->EndFrame()) return false;
    ListExtensions::AddSorted(scratch_, {event, PointType::End}, PloverEventTriggerPoint::Compare, first);
    return true;
  });
  for (size_t i = first; i < scratch_.size(); ++i)
    static_cast<PloverContinuousEvent*>(scratch_[i].event)->OnEnd(jumpFrame);
  scratch_.resize(first);
}

void PloverSequence::PauseContinuousEvents(int frame) {
  const size_t first = scratch_.size();
  for (PloverContinuousEvent* event : activeContinuousEvents_) {
    ListExtensions::AddSorted(scratch_, {event, PointType::Pause}, PloverEventTriggerPoint::Compare, first);
  }
  for (size_t i = first; i < scratch_.size(); ++i)
    static_cast<PloverContinuousEvent*>(scratch_[i].event)->OnPause(frame);
  scratch_.resize(first);
}

}  // namespace sequencing
