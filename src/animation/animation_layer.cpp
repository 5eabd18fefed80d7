// A layer's changes of state. Its clips are in animation_layer_clips.cpp.
#include "animation/animation_layer.h"

#include "animation/animation_manager.h"
#include "animation/animation_state_machine.h"
#include "foundation/logging/assert.h"
#include "foundation/util/scoped_value.h"

namespace game {

namespace {
constexpr int kMostTransitions = 10;  // in one step; the last of them is an error
}

void AnimationLayer::Attach(AnimationStateMachine& machine, int index) {
  machine_ = &machine;
  index_ = index;
  taken_.reserve(kMostTransitions);
}

// A layer's index is also the index of its clock, as the graph puts one Float for each layer
// before all other parameters.
float& AnimationLayer::Clock() { return machine_->Parameters[size_t(index_)].ValueFloat; }

void AnimationLayer::Step(float deltaTime) {
  if (!Enabled) return Reset();
  if (DefaultStateIndex < 0) throw InvalidOperationError("Default state is null!");
  float remaining = deltaTime;  // a state that is entered in this step starts at its beginning
  // A pause holds transitions back, but weights are still written. A layer without a state enters
  // one even then.
  const bool paused = CurrentState && !machine_->UpdateIfPaused && deltaTime <= 0;
  // False means that a receiver has reset the layer, so CurrentState is null and mustn't be used
  // below.
  if (!paused && !TakeTransitions(remaining)) return;
  if (CurrentState->Switch) {
    Clock() += remaining;
  } else {
    // These write the clips' weights afresh, and UpdateWeights multiplies them; without the fresh
    // start the factors would pile up from step to step.
    if (PreviousState) UpdateBlendTree(*PreviousState, previousClips_, previousNormalizedSpeed_);
    UpdateBlendTree(*CurrentState, currentClips_, currentNormalizedSpeed_);
    UpdateWeights(remaining, deltaTime);
  }
  for (const Clips* clips : {&previousClips_, &currentClips_})
    for (const ActiveAnimation& clip : *clips) clip.info->SetUsed();
}

bool AnimationLayer::TakeTransitions(float& remaining) {
  for (int pass = 0;; ++pass) {
    // While an atomic transition blends, no other is tested, not even those from any state. A
    // Switch may be left at once.
    if (CurrentState && !CurrentState->Switch && CurrentTransition && CurrentTransition->Atomic) return true;
    // Only in the first pass, because a trigger isn't used up within the step and would lead to
    // the same state again.
    const AnimationTransition* transition = pass == 0 ? FindTransition(States.front()) : nullptr;
    if (!transition && CurrentState) transition = FindTransition(*CurrentState);
    if (!transition && CurrentState) return true;
    if (!transition) {
      // This transition is a member because taken_ keeps its address until ConsumeTriggers runs.
      initialTransition_.DestinationStateIndex = DefaultStateIndex;
      transition = &initialTransition_;
    }
    const unsigned resets = resets_;
    machine_->Callbacks.OnPreStateChangeEvent(index_, CurrentStateIndex, transition->DestinationStateIndex);
    Clock() = 0;
    if (resets != resets_ || !Perform(*transition)) return false;
    machine_->Callbacks.OnPostStateChangeEvent(index_, PreviousStateIndex, CurrentStateIndex);
    if (resets != resets_) return false;
    if (pass + 1 >= kMostTransitions) throw InvalidOperationError("Infinite loop!");
    remaining = 0;
  }
}

const AnimationTransition* AnimationLayer::FindTransition(const AnimationState& from) const {
  for (const AnimationTransition& transition : from.Transitions) {
    if (!transition.Holds(machine_->Parameters)) continue;
    if (std::ranges::count(transition.ExceptStates, CurrentStateIndex) == 0) return &transition;
  }
  return nullptr;
}

// Exit events are raised while the old state is still the current one; the enter events and those
// before the clips already find the new one. Each stage may end in a reset, after which nothing
// more may be touched.
bool AnimationLayer::Perform(const AnimationTransition& transition) {
  if (!RaiseExitEvents()) return false;
  const float weightBefore = CurrentStateWeight;
  BeginBlend(transition);
  LoopCount = 0;
  CurrentStateIndex = transition.DestinationStateIndex;
  CurrentState = &States[size_t(CurrentStateIndex)];
  CurrentNormalizedTime = CurrentState->PlayRange.x;
  if (!Raise(CurrentState->EnterEvents) || !Raise(transition.PrePlayEvents)) return false;
  if (!CurrentState->Switch) {
    // A blend that is interrupted goes on from its weight: when a state is left at 0.3, the next
    // one begins at 0.7, and after a full 1 it begins at 0.
    CurrentStateWeight = transitionSpeed_ > 0 ? 1 - weightBefore : 1;
    if (transitionSpeed_ <= 0) Stop(previousClips_);
    if (!Play(true)) return false;
    if (!currentClips_.empty()) animationIndex_ ^= 1;
  }
  taken_.push_back(&transition);
  return Raise(transition.PostPlayEvents);
}

void AnimationLayer::BeginBlend(const AnimationTransition& transition) {
  if (!CurrentState) {
    transitionSpeed_ = 0;
    return;
  }
  if (CurrentState->Switch) {  // the state before the junction goes on blending out; the longer fade counts
    if (CurrentTransition && transition.Duration <= CurrentTransition->Duration) return;
  } else {
    PreviousState = CurrentState;
    PreviousStateIndex = CurrentStateIndex;
    previousNormalizedSpeed_ = std::exchange(currentNormalizedSpeed_, 0.0f);
    PreviousNormalizedTime = std::exchange(CurrentNormalizedTime, 0.0f);
    maxPreviousStateWeight_ = std::exchange(maxCurrentStateWeight_, 0.0f);
    // The older clips must go first, so that the swap leaves currentClips_ empty for PlayClip to
    // fill.
    Stop(previousClips_);
    std::swap(previousClips_, currentClips_);
  }
  CurrentTransition = &transition;
  // A fade of 0.2 seconds gives a speed of 5 a second.
  transitionSpeed_ = transition.Duration > 0 ? 1 / transition.Duration : 0;
}

bool AnimationLayer::RaiseExitEvents() {
  for (const ActiveAnimation& clip : currentClips_)
    if (clip.info->Clip && !Raise(clip.info->Clip->exitEvents)) return false;
  return !CurrentState || Raise(CurrentState->ExitEvents);
}

bool AnimationLayer::Raise(const std::vector<engine::ClipCall>& events) {
  const unsigned resets = resets_;
  for (size_t i = 0; i < events.size() && resets == resets_; ++i) machine_->Raise(events[i]);
  return resets == resets_;
}

// Triggers are reset here and not in Perform, so that later passes of the same step can still read
// them.
void AnimationLayer::ConsumeTriggers() {
  for (const AnimationTransition* transition : taken_) {
    for (const AnimationCondition& condition : transition->Conditions) {
      AnimationParameter& parameter = machine_->Parameters[size_t(condition.ParameterIndex)];
      if (parameter.IsTrigger()) parameter.ResetTrigger();
    }
  }
  taken_.clear();
}

void AnimationLayer::Reset() {
  if (inReset_) return;
  {
    // Exit events may ask for a reset themselves. The guard ignores that, so the clips aren't
    // cleared while RaiseExitEvents walks them.
    const ScopedValue resetting(inReset_, true);
    RaiseExitEvents();
  }
  // Callers further up the stack compare this count with their copy and stop when it has changed.
  ++resets_;
  animationIndex_ = 0;
  NormalizedTime = 0;
  PreviousState = CurrentState = nullptr;
  PreviousStateIndex = CurrentStateIndex = -1;
  Stop(previousClips_);
  Stop(currentClips_);
  taken_.clear();
}

}  // namespace game
