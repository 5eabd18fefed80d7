#include "sequencing/plover_sequence.h"

#include <bit>

#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "sequencing/plover_event.h"
#include "sequencing/plover_log.h"
#include "sequencing/plover_overseer.h"
#include "sequencing/plover_track_group.h"
#include "sequencing/sequence_builder.h"

namespace sequencing {

CLASS(PloverSequence);
CLASS(PloverAutoRegisterComponent);

void PloverSequence::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Name", customName_)("Fps", fps_)("Duration", duration_)("Loop", loop_)("PlayOnAwake", playOnAwake_);
  f("PlayOnEnable", playOnEnable_)("TimeScale", timeScale_)("Delay", delay_)("PlayFlags", playFlagsSerialized_);
  f("Parameters", parameters_)("Bookmarks", bookmarks_)("Tracks", trackGroups_);
}

void PloverAutoRegisterComponent::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Parameter", m_Parameter);
}

PloverSequence::PloverSequence() = default;
PloverSequence::~PloverSequence() = default;

// --- its life ---

void PloverSequence::StartUp() {
  PloverOverseer::RegisterSequence();
  if (!initialized_) Initialize();
  if (playOnAwake_) Play(true, false);
}

void PloverSequence::Initialize() {
  sortedEvents_ = BuildEvents(*this);
  triggerPoints_.Reset(sortedEvents_, FrameCount());
  initialized_ = true;
  activeContinuousEvents_.reserve(sortedEvents_.size());
  ignoredBookmarks_.reserve(Bookmarks().size());
  parameterProperties_.assign(parameters_.size(), {});
  for (auto& event : sortedEvents_) {
    if (auto* goTo = dynamic_cast<PloverGoToEvent*>(event.get())) goToEvents_.push_back(goTo);
    for (auto* property = event->PropertyComponent(); property; property = property->ChildPropertyComponent()) {
      if (property->m_ParameterIndex >= 0) parameterProperties_[size_t(property->m_ParameterIndex)].push_back(property);
    }
  }
  for (size_t i = 0; i < parameters_.size(); ++i) {
    if (parameters_[i].m_ParameterType == EPloverParameterType::ActorList) ActorListChanged(int(i));
  }
  Clear();
  if (playing_) UpdateWarmup(true);  // it was played before its object was ever active
}

void PloverSequence::OnEnable() {
  if (playOnEnable_) Play(true, false);
}

void PloverSequence::FrameTick() {
  CustomUpdate(double(engine::Time::Delta()));
  if (!playing_ && triggerPoints_.FramesLeft() == 0) SetResting(true);
}

void PloverSequence::OnDisable() {
  if (!Contains(playFlags_, PloverSequencePlayFlags::kPersistOnDisable)) Stop();
}

void PloverSequence::OnDestroy() {
  playing_ = false;
  stopProcessing_ = true;  // an event may have ended its own sequence
  activeContinuousEvents_.clear();
  PloverOverseer::UnregisterSequence();
}

// --- time ---

int PloverSequence::FrameCount() const {
  if (initialized_) return triggerPoints_.FrameCount();
  return duration_ ? engine::TruncateToInt(std::ceil(*duration_ * fps_)) : AuthoredFrameCount(*this);
}

double PloverSequence::Duration() const { return duration_ ? *duration_ : GetTimeForFrame(FrameCount()); }

int PloverSequence::GetFrameForTime(double seconds) const {
  // A whole number of frames may divide to a little less: the next larger number lands on the frame that was meant.
  const double frames = seconds / FrameDuration();
  return engine::TruncateToInt(std::bit_cast<double>(std::bit_cast<int64_t>(frames) + 1));
}

double PloverSequence::GetFrameInterpolationTime() const {
  return (currentTime_ - GetTimeForFrame(GetCurrentFrame())) / FrameDuration();
}

// --- playing ---

void PloverSequence::Play(bool fromStart, bool instant, Flags flags, double delaySeconds) {
  if (fromStart) JumpToTime(0);
  StartPlay(instant, flags, delaySeconds);
}

void PloverSequence::Play(std::string_view bookmarkName, bool instant, Flags flags, double delaySeconds) {
  GoToBookmark(bookmarkName);
  StartPlay(instant, flags, delaySeconds);
}

void PloverSequence::StartPlay(bool instant, Flags flags, double delaySeconds) {
  if (FrameCount() <= 0) return PloverLog::ErrorT("Plover", "{0} has no length and can't be played.", ToText());
  if (!initialized_ && Node().Active()) Initialize();  // others start up together with it, and before it
  playFlags_ = flags.value_or(playFlagsSerialized_);
  playDelayLeft_ = delaySeconds;
  if (delaySeconds > 0) jumpFrameTimeOverflow_ = 0;  // the rest of a step is no part of what comes later
  playingInstantly_ = instant;
  if (instant || Node().Active() || Contains(playFlags_, PloverSequencePlayFlags::kPlayIfDisabled)) SetPlaying(true);
  if (!instant) return;
  currentTime_ = Duration();
  const bool fromOwnEvent = currentProcessingEvent_ && jumpedFrame_;  // the step that is under way goes on with it
  if (delaySeconds <= 0 && !fromOwnEvent) Evaluate();
}

void PloverSequence::SetPlaying(bool playing) {
  if (playing_ == playing) return;
  playing_ = playing;
  if (playing) {
    PloverOverseer::RegisterSequencePlay(*this, triggerPoints_.FramesLeft() > 0);
    UpdateWarmup(true);
    SetResting(false);
    return;
  }
  stopProcessing_ = true;
  playingInstantly_ = false;
  if (!pausedThisFrame_)
    for (PloverGoToEvent* goTo : goToEvents_) goTo->Refill();
  e_OnEndDelegate(*this);
}

void PloverSequence::Pause() {
  if (!playing_) return;
  PauseContinuousEvents(lastProcessedFrame_);
  pausedThisFrame_ = true;
  SetPlaying(false);
}

void PloverSequence::Stop() {
  if (!playing_) return;
  EndContinuousEvents(0, lastProcessedFrame_, true);
  JumpToTime(0);
  jumpFrameTimeOverflow_ = 0;
  lastProcessedFrame_ = -1;
  SetPlaying(false);
}

void PloverSequence::JumpToTime(double seconds) {
  // An instant play has no rest of a step. Of several jumps at once the first one knows it.
  if (playingInstantly_)
    jumpFrameTimeOverflow_ = 0;
  else if (!jumpedFrame_)
    jumpFrameTimeOverflow_ = std::max(currentTime_ - GetTimeForFrame(lastProcessedFrame_), 0.0);
  jumpedFrame_ = stopProcessing_ = true;
  ClearPause();
  ignoredBookmarks_.clear();
  previousTime_ = jumpFrameTime_ = currentTime_ = std::max(seconds, 0.0);
}

void PloverSequence::ClearPause() {
  pausedThisFrame_ = false;
  pausedTriggerPointIndex_ = 0;
}

void PloverSequence::Clear() {
  ClearPause();
  lastProcessedFrame_ = -1;
}

void PloverSequence::CustomUpdate(double deltaSeconds) {
  if (!playing_) return UpdateWarmup(false);
  if (playDelayLeft_ > 0) {
    playDelayLeft_ -= deltaSeconds;
    if (playDelayLeft_ > 0) return;
    if (playingInstantly_) return Evaluate();
    currentTime_ -= playDelayLeft_;  // what of this step lay beyond the delay
  }
  const double scale = timeScale_;  // an event that changes it means the next step
  Evaluate();
  if (!stopProcessing_) currentTime_ = std::clamp(currentTime_ + scale * deltaSeconds, 0.0, Duration());
}

// --- bookmarks ---

namespace {

// The best of those that suit. Of several on one frame it is the first from the side where the search begins.
template <class Suits, class Better>
const AuthoredBookmark* Choose(const std::vector<AuthoredBookmark>& bookmarks, Suits&& suits, Better&& better) {
  const AuthoredBookmark* best = nullptr;
  for (const AuthoredBookmark& b : bookmarks)
    if (suits(b) && (!best || better(b.at, best->at))) best = &b;
  return best;
}

}  // namespace

const std::vector<AuthoredBookmark>& PloverSequence::Bookmarks() const {
  static const std::vector<AuthoredBookmark> none;
  return bookmarks_ ? *bookmarks_ : none;
}
const AuthoredBookmark* PloverSequence::FindBookmark(std::string_view name) const {
  return Choose(
      Bookmarks(), [&](auto& b) { return b.name == name; }, std::less<int>());
}
const AuthoredBookmark* PloverSequence::BookmarkBefore(int frame) const {
  return Choose(
      Bookmarks(), [&](auto& b) { return b.at < frame; }, std::greater_equal<int>());
}
const std::string* PloverSequence::FindFirstBookmarkBefore(int frame) const {
  const AuthoredBookmark* found = BookmarkBefore(frame);
  return found ? &found->name : nullptr;
}
const std::string* PloverSequence::FindFirstBookmarkAfter(int frame) const {
  const AuthoredBookmark* found = Choose(
      Bookmarks(), [&](auto& b) { return b.at > frame; }, std::less<int>());
  return found ? &found->name : nullptr;
}

void PloverSequence::GoToBookmark(std::string_view name) {
  const AuthoredBookmark* bookmark = FindBookmark(name);
  PloverAssert::IsTrue(bookmark != nullptr, "Bookmark {0} not found in sequence!", name);
  GoTo(*bookmark);
}

void PloverSequence::GoTo(const AuthoredBookmark& bookmark) {
  JumpToFrame(bookmark.at);
  ignoredBookmarks_.push_back({&bookmark, 1});
}

void PloverSequence::LoopBackFrom(int frame) {
  if (const AuthoredBookmark* previous = BookmarkBefore(frame))
    GoTo(*previous);
  else
    JumpToTime(0);
}

}  // namespace sequencing
