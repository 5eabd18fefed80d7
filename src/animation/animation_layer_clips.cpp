// A layer's clips: starting and stopping them, their weights, their times and their events.
#include "animation/animation_layer.h"
#include "animation/animation_manager.h"
#include "animation/animation_state_machine.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/assert.h"
#include "foundation/util/static_random.h"

namespace game {

namespace {

constexpr float kAdditiveCutTime = 1 / 30.0f;  // an additive clip's first frame is its rest pose, and isn't played
constexpr float kNoWeight = 0.000001f;
constexpr float kNoTime = 0.0000001f;
constexpr int kVariantDraws = 100;

// A curve without keys leaves the value as it is.
float Mapped(const engine::Curve& curve, float value) { return curve.keys.empty() ? value : curve.Evaluate(value); }

}  // namespace

const engine::ClipState* AnimationLayer::FirstClip() const {
  return currentClips_.empty() ? nullptr : currentClips_.front().playback.Get();
}

// --- starting and stopping ---

void AnimationLayer::Bind(engine::ClipAnimation* target) {
  // The reset comes first, while the old target is still bound: it raises the exit events and
  // returns the playing clips to freePlaybacks_, so that the loop below removes those too.
  if (CurrentState) Reset();
  for (auto& playback : freePlaybacks_)
    if (target_ && playback) target_->RemoveState(*playback);
  freePlaybacks_.clear();
  for (MixTransform& mix : MixTransforms) mix.Transform = nullptr;
  target_ = target;
  if (!target) return;
  size_t mostPoints = 0;
  for (const AnimationState& state : States) mostPoints = std::max(mostPoints, state.BlendTreePoints.size());
  previousClips_.reserve(mostPoints);
  currentClips_.reserve(mostPoints);
  // The previous and the current state can play at once, each with one clip a point: when the
  // largest blend has 3 points, 6 playbacks are made.
  while (freePlaybacks_.size() < 2 * mostPoints) {
    engine::ClipState& playback = target->AddState();
    playback.blend = AnimationBlendMode;
    freePlaybacks_.emplace_back(playback);
  }
  ResolveMixTransforms();
}

// Tried again at each start of a state, for a renderer makes its bones only when it wakes.
void AnimationLayer::ResolveMixTransforms() {
  engine::SceneObject& root = target_->Node();
  for (MixTransform& mix : MixTransforms) {
    // A bone that was found is skipped, so that it is added to each playback only once. The
    // current clips need no loop of their own, since currentClips_ is empty whenever this runs.
    if (mix.Transform) continue;
    mix.Transform = root.Name() == mix.TransformName ? &root : root.FindBelow(mix.TransformName);
    if (!mix.Transform) continue;
    for (auto& playback : freePlaybacks_) playback->AddMixing(*mix.Transform, mix.Recursive);
    for (ActiveAnimation& clip : previousClips_) clip.playback->AddMixing(*mix.Transform, mix.Recursive);
  }
}

// Starts one clip for each point of the current state, in the order of the points, which
// UpdateBlendTree relies on. Callbacks and enter events are raised between the clips, so a reset
// may come when only some have started; the result is false then.
bool AnimationLayer::Play(bool withEnterEvents) {
  AnimationState& state = *CurrentState;
  if (state.BlendTreePoints.empty()) return true;
  ResolveMixTransforms();
  const int set = machine_->CurrentAnimationSetIndex;
  int variant = state.ParameterIndexIndex < 0 ? -1 : machine_->GetIntParameter(state.ParameterIndexIndex);
  // One draw serves all points, so that the points of a blend ask for the same variant. A negative
  // parameter also asks for a draw.
  if (variant < 0) variant = StaticRandom::Next(kVariantDraws);
  const unsigned resets = resets_;
  for (size_t point = 0; point < state.BlendTreePoints.size(); ++point) {
    ClipInfo* clip = state.BlendTreePoints[point].GetClipInfo(set, variant);
    if (!clip) continue;
    PlayClip(*clip, int(point));
    machine_->Callbacks.OnPlayEvent(clip);
    if (resets != resets_) return false;
    if (withEnterEvents && !Raise(clip->animationClipInfo->Clip->enterEvents)) return false;
  }
  return true;
}

void AnimationLayer::PlayClip(ClipInfo& clip, int point) {
  const std::string& path = clip.AnimationClipReference;
  AnimationClipInfo* info = clip.animationClipInfo =
      machine_->Callbacks.LoadAnimationClipInfo(path, CurrentState->Priority);
  Assert::State(info != nullptr, "PlayClip AnimationClipInfo {0} for state {1}", path, CurrentState->Name);
  Assert::State(bool(info->Clip), "PlayClip AnimationClipInfo.AnimationClip {0} for state {1}", path,
                CurrentState->Name);
  // Bind made enough playbacks for two states, so one is free here as long as the previous clips
  // of an older state were stopped before.
  engine::ClipState& playback = *freePlaybacks_.back();
  freePlaybacks_.pop_back();
  playback.SetClip(*info->Clip);
  // Each layer owns two blocks of ten, and animationIndex_ picks one: layer 1 with index 1 and
  // point 3 gives (2 * 1 + 1) * 10 + 3 = 33. Higher layers of the machine therefore get higher
  // numbers.
  playback.layer = (2 * index_ + animationIndex_) * MaxAnimationsPerLayer + point;
  playback.time = 0;
  playback.weight = 0;
  playback.enabled = true;
  currentClips_.push_back({playback, info});
}

void AnimationLayer::Stop(Clips& clips) {
  for (const ActiveAnimation& clip : clips) {
    if (!clip.playback) continue;  // gone with the model
    // The playback is only switched off and goes back to the pool, ready for the next PlayClip.
    clip.playback->enabled = false;
    freePlaybacks_.push_back(clip.playback);
  }
  clips.clear();
}

// --- weights ---

void AnimationLayer::UpdateBlendTree(const AnimationState& state, Clips& clips, float& normalizedSpeed) const {
  if (clips.empty()) return;
  struct Share {
    int point;
    float weight;
  };
  auto blend = [&](std::initializer_list<Share> shares) {
    for (ActiveAnimation& clip : clips) clip.playback->weight = 0;
    float length = 0;
    bool allHaveLength = true;
    for (const Share& share : shares) {
      const ActiveAnimation& clip = clips.at(size_t(share.point));
      // Adds rather than assigns, because two shares can name the same point, as they do to the
      // right of the last one.
      clip.playback->weight += share.weight * Weight;
      length += share.weight * clip.Length();
      allHaveLength &= clip.Length() > 0;
    }
    // All clips of a blend share one normalized time, so they run at the speed of the mixed
    // length: halves of 1 and 2 seconds give 1.5 seconds, or about 0.67 laps a second. A clip
    // without length would spoil the division, and 1 is used.
    normalizedSpeed = allHaveLength ? 1 / length : 1;
  };
  const std::vector<BlendTreePoint>& points = state.BlendTreePoints;
  if (points.size() == 1) return blend({{0, 1}});

  const float x = machine_->GetFloatParameter(state.ParameterXIndex);
  if (state.BlendTreeAreas.empty()) {
    // Finds the neighbours of X: with points at -1, 0 and 1 and X at 0.5, left is 1, right is 2
    // and each gets half.
    size_t left = 0;
    while (left + 1 < points.size() && points[left + 1].Position.x < x) ++left;
    const size_t right = std::min(left + 1, points.size() - 1);
    const float along = engine::InverseLerp(points[left].Position.x, points[right].Position.x, x);
    return blend({{int(left), 1 - along}, {int(right), along}});
  }
  engine::Vec2 shares;
  const int area = state.FindBestBlendTreeArea({x, machine_->GetFloatParameter(state.ParameterYIndex)}, shares);
  if (area < 0) return;
  const auto [a, b, c] = state.BlendTreeAreas[size_t(area)];
  // The first corner gets what the others leave: shares of 0.2 and 0.3 give it 0.5.
  blend({{a, 1 - shares.x - shares.y}, {b, shares.x}, {c, shares.y}});
}

void AnimationLayer::UpdateWeights(float stateStep, float blendStep) {
  const float blendSpeed = Speed * transitionSpeed_;
  // The blend takes the whole step, even when the state was entered in it and its own time stands
  // still. A fade of 0.2 seconds and a step of 0.02 add 0.1. A cut has speed 0 and gives full
  // weight at once.
  CurrentStateWeight = blendSpeed > 0 ? std::min(CurrentStateWeight + blendSpeed * blendStep, 1.0f) : 1;
  const float weight =
      CurrentTransition ? Mapped(CurrentTransition->AnimationCurve, CurrentStateWeight) : CurrentStateWeight;
  maxCurrentStateWeight_ = weight;
  // The end of the blend also lifts the block that an atomic transition puts on TakeTransitions.
  if (weight >= 1 || CurrentStateWeight >= 1) CurrentTransition = nullptr;
  // Without UpdateTime the new state waits at its beginning until the blend is over, while the
  // previous one moves on.
  const bool waits = CurrentTransition && !CurrentTransition->UpdateTime;
  for (ActiveAnimation& clip : currentClips_) clip.playback->weight *= weight * CurrentState->Weight;
  if (!AdvanceCurrent(waits ? 0 : stateStep)) return;
  if (PreviousState) AdvancePrevious(stateStep, (1 - weight) * maxPreviousStateWeight_);
}

// --- times and events ---

bool AnimationLayer::AdvanceCurrent(float seconds) {
  const AnimationState& state = *CurrentState;
  // Without clips the clock counts seconds, and the times of the state's events are seconds since
  // it was entered.
  if (currentClips_.empty()) {
    const float before = std::exchange(Clock(), Clock() + seconds);
    return RaiseBetween(state.Events, before, Clock(), AnimationManager::kForever);
  }
  // Before and after are the same here, since MoveTime leaves such a state alone; RaiseBetween
  // then finds an empty range and no events are raised.
  if (state.UseNormalizedTime) CurrentNormalizedTime = NormalizedTime;
  const float before = CurrentNormalizedTime;
  const float step = currentNormalizedSpeed_ * state.Speed * Speed * seconds;
  const bool looped = MoveTime(state, currentClips_, CurrentNormalizedTime, step);
  if (looped) ++LoopCount;
  if (looped && state.RestartOnLoopEnd && !RestartClips()) return false;

  const float now = CurrentNormalizedTime;
  for (const ActiveAnimation& clip : currentClips_) {
    const float from = ClipTime(state, clip, before), to = ClipTime(state, clip, now), length = clip.Length();
    clip.playback->time = to;
    auto raise = [&](const std::vector<engine::ClipCall>& events) {
      const float latest = length * engine::AnimationClip::kLastEvent;
      if (!looped) return RaiseBetween(events, from, to, latest);
      // A lap that ends within the step makes two ranges: in a clip of 2 seconds, going from 1.9
      // to 0.1 covers 1.9 to 2 and then 0 to 0.1.
      return RaiseBetween(events, from, length, latest) && RaiseBetween(events, 0, to, latest);
    };
    if (clip.info->Clip && !raise(clip.info->Clip->events)) return false;
    // The state's own events follow the first clip only, or a blend would raise them once for each
    // point.
    if (&clip == &currentClips_.front() && !raise(state.Events)) return false;
  }
  // Two full laps and a quarter give 2.25. Written last, so receivers of this step's events still
  // read the old clock.
  Clock() = state.TimeInSeconds ? Clock() + seconds : float(LoopCount) + CurrentNormalizedTime;
  return true;
}

// A state that blends out raises no events and doesn't restart its clips.
void AnimationLayer::AdvancePrevious(float seconds, float weight) {
  const AnimationState& state = *PreviousState;
  MoveTime(state, previousClips_, PreviousNormalizedTime, previousNormalizedSpeed_ * state.Speed * Speed * seconds);
  for (ActiveAnimation& clip : previousClips_) {
    clip.playback->time = ClipTime(state, clip, PreviousNormalizedTime);
    clip.playback->weight *= weight * state.Weight;
  }
  // Once the weight is gone, the clips go back to the pool and the state is forgotten, which ends
  // its part in later steps.
  if (weight > kNoWeight) return;
  Stop(previousClips_);
  previousNormalizedSpeed_ = PreviousNormalizedTime = maxPreviousStateWeight_ = 0;
  PreviousState = nullptr;
}

// True when a loop has begun its next lap.
bool AnimationLayer::MoveTime(const AnimationState& state, const Clips& clips, float& time, float step) const {
  if (state.UseNormalizedTime) return false;
  // The normalized time of an additive clip covers only what follows the cut, so it must run
  // faster to keep its pace: for 1 second the factor is 1 / (1 - 1/30), about 1.034.
  if (IsAdditive() && clips.size() == 1 && clips[0].Length() > kAdditiveCutTime)
    step *= clips[0].Length() / (clips[0].Length() - kAdditiveCutTime);
  time += step;
  if (!state.Loop) time = std::min(time, state.PlayRange.y);
  if (!state.Loop || time < state.LoopRange.y) return false;
  const float lap = state.LoopRange.y - state.LoopRange.x;
  // What goes beyond the end is carried over: with a LoopRange from 0.2 to 1, a time of 1.05
  // becomes 0.25. An empty range holds the time at its start.
  time = lap > 0 ? time - lap : state.LoopRange.x;
  return true;
}

// Playing again may pick another variant, so length and weight are taken before Stop empties the
// list. The time is rescaled to keep the seconds: 0.05 of a 2 second clip becomes 0.1 of a 1
// second clip. Enter events aren't raised again.
bool AnimationLayer::RestartClips() {
  const float length = currentClips_.front().Length(), weight = currentClips_.front().playback->weight;
  Stop(currentClips_);
  if (!Play(false)) return false;
  for (ActiveAnimation& clip : currentClips_) clip.playback->weight = weight;
  if (FirstClip() && FirstClip()->Length() > 0) CurrentNormalizedTime *= length / FirstClip()->Length();
  return true;
}

// Seconds into the clip.
float AnimationLayer::ClipTime(const AnimationState& state, const ActiveAnimation& clip, float time) const {
  const float start = IsAdditive() ? std::min(kAdditiveCutTime, clip.Length()) : 0;
  // Unclamped, so a curve may lead beyond either end of the clip.
  return engine::LerpUnclamped(start, clip.Length(), Mapped(state.TimeAnimationCurve, time));
}

// The start is included, the end isn't. Events beyond `latest` count as being there.
bool AnimationLayer::RaiseBetween(const std::vector<engine::ClipCall>& events, float start, float end, float latest) {
  if (end - start <= kNoTime) return true;
  // An additive clip starts at the cut, so events written before it are moved just behind it;
  // otherwise an event at 0 would be missed in the first lap.
  const float earliest = IsAdditive() && FirstClip() ? kAdditiveCutTime + 0.000001f : 0;
  const unsigned resets = resets_;
  for (size_t i = 0; i < events.size() && resets == resets_; ++i) {
    const float time = std::min(std::max(events[i].Time, earliest), latest);
    if (start <= time && time < end) machine_->Raise(events[i]);
  }
  return resets == resets_;
}

}  // namespace game
