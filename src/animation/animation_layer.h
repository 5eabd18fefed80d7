#pragma once
#include "animation/animation_state.h"
#include "engine/clips/clip_animation.h"

namespace game {

class AnimationStateMachine;

struct MixTransform {
  std::string TransformName;
  bool Recursive = true;  // with all below it
  engine::Ref<engine::SceneObject> Transform = {};
};

// One layer of a state machine: it is in one state at a time, while the state before may still blend out. Its clips
// never move by themselves; each step writes their times and weights. A later layer lies over an earlier one.
//
// Events are raised in the middle of a step, and their receivers may reset the machine or switch it off. The step then
// ends there.
class AnimationLayer {
 public:
  static constexpr int MaxAnimationsPerLayer = 10;  // points of a blend tree

  int FindStateIndex(std::string_view name) const { return IndexOfName(States, name); }
  bool StopLoop() const { return CurrentState && CurrentState->CanStopLoop; }  // clips hold their last frame anyway
  const engine::ClipState* FirstClip() const;                                  // of the current state; null without

  // Authored.
  std::string Name;
  engine::ClipBlend AnimationBlendMode = engine::ClipBlend::Blend;
  float Weight = 1;
  std::vector<AnimationState> States;  // the first is never entered: its transitions lead from any state
  int DefaultStateIndex = -1;
  std::vector<MixTransform> MixTransforms;  // when there are any, its clips move only these bones
  bool Enabled = true;

  float Speed = 1;
  float NormalizedTime = 0;  // for states whose time is set from outside
  AnimationState *PreviousState = nullptr, *CurrentState = nullptr;
  int PreviousStateIndex = -1, CurrentStateIndex = -1;
  float PreviousNormalizedTime = 0, CurrentNormalizedTime = 0;  // in their clips, 0 to 1
  float CurrentStateWeight = 1;                                 // how far the current state has blended in
  int LoopCount = 0;
  const AnimationTransition* CurrentTransition = nullptr;  // while it blends

 private:
  friend class AnimationStateMachine;
  struct ActiveAnimation {
    engine::Ref<engine::ClipState> playback;
    AnimationClipInfo* info;
    float Length() const { return playback->Length(); }
  };
  using Clips = std::vector<ActiveAnimation>;

  // For the machine.
  void Attach(AnimationStateMachine& machine, int index);
  void Bind(engine::ClipAnimation* target);
  void Step(float deltaTime);
  void ConsumeTriggers();
  void Reset();

  // Changes of state. Those that return a truth value return false when a receiver has reset the layer.
  bool TakeTransitions(float& remaining);
  const AnimationTransition* FindTransition(const AnimationState& from) const;
  bool Perform(const AnimationTransition& transition);
  void BeginBlend(const AnimationTransition& transition);
  bool RaiseExitEvents();
  bool Raise(const std::vector<engine::ClipCall>& events);
  float& Clock();

  // Clips.
  bool Play(bool withEnterEvents);
  void PlayClip(ClipInfo& clip, int point);
  void ResolveMixTransforms();
  void Stop(Clips& clips);
  void UpdateBlendTree(const AnimationState& state, Clips& clips, float& normalizedSpeed) const;
  void UpdateWeights(float stateStep, float blendStep);
  bool AdvanceCurrent(float seconds);
  void AdvancePrevious(float seconds, float weight);
  bool MoveTime(const AnimationState& state, const Clips& clips, float& time, float step) const;
  bool RestartClips();
  float ClipTime(const AnimationState& state, const ActiveAnimation& clip, float time) const;
  bool RaiseBetween(const std::vector<engine::ClipCall>& events, float start, float end, float latest);
  bool IsAdditive() const { return AnimationBlendMode == engine::ClipBlend::Additive; }

  AnimationStateMachine* machine_ = nullptr;  // which owns the layer
  int index_ = 0;
  engine::Ref<engine::ClipAnimation> target_;
  Clips previousClips_, currentClips_;
  std::vector<engine::Ref<engine::ClipState>> freePlaybacks_;  // enough for two states, so that a step takes no memory
  std::vector<const AnimationTransition*> taken_;              // in this step
  AnimationTransition initialTransition_;
  float previousNormalizedSpeed_ = 1, currentNormalizedSpeed_ = 1;  // laps a second
  float transitionSpeed_ = 1;                                       // of the blend, a second; 0 for a cut
  float maxPreviousStateWeight_ = 0;                                // what the previous state had when it was left
  float maxCurrentStateWeight_ = 0;
  int animationIndex_ = 0;  // 0 and 1 in turn: two states in a row play on different layers of the clip player
  unsigned resets_ = 0;
  bool inReset_ = false;
};

}  // namespace game
