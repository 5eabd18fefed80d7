/*
 * Runs a machine on its own copy of a graph's layers and parameters. Initialize makes the copy,
 * binds the layers to the target animation, gathers the receivers of events and prepares clips
 * ahead of play. Each frame, FrameTick passes a smoothed time to CustomUpdate, which runs one Step
 * after another until none is asked for. A step moves the layers in order and clears triggers
 * after the last. Helpers at the end load clips into an owner's table and can swap them for
 * others.
 */
#include "animation/animation_state_machine.h"

#include <numeric>

#include "animation/animation_graph.h"
#include "animation/animation_manager.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "foundation/logging/assert.h"
#include "foundation/util/scoped_value.h"

namespace game {

CLASS(AnimationStateMachine);

namespace {

// It counts only for a clip whose first load comes from here; one that was preloaded keeps its
// endless timeout.
constexpr float kClipTimeout = 15;  // seconds

void Preload(const AnimationState& state, const ClipInfo& clip, AnimationClipTable& table) {
  if (state.Priority == AnimationPriority::Low) return;
  const std::string& path = clip.AnimationClipReference;
  // The first entry for a path stays. The load is requested even when the table has the path
  // already, which costs little as the cache returns its record.
  table.try_emplace(path, &AnimationManager::LoadFromResources(path, AnimationManager::kForever));
}

}  // namespace

AnimationClipInfo* AnimationStateMachineCallbacks::LoadAnimationClipInfo(const std::string& path,
                                                                         AnimationPriority priority) const {
  // The delegate replaces the cache entirely: its result is returned as it is, null included. Only
  // the delegate gets to see the priority.
  if (OnLoadAnimationClipInfo) return OnLoadAnimationClipInfo(path, priority);
  return &AnimationManager::LoadFromResources(path, kClipTimeout);
}

void SmoothDeltaTime::Update(float deltaTime) {
  // Once the window is full, the oldest time drops out to free the last place. Before that the
  // mean covers just the frames so far: 0.01 and 0.03 give 0.02.
  if (count_ == times_.size())
    std::shift_left(times_.begin(), times_.end(), 1);
  else
    ++count_;
  times_[count_ - 1] = deltaTime;
  DeltaTime = std::accumulate(times_.begin(), times_.begin() + count_, 0.0f) / float(count_);
}

// --- setting up ---

void AnimationStateMachine::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Graph", Graph)("TargetAnimation", target_)("UserDefinedCallbackComponents", UserDefinedCallbackComponents);
  f("Speed", Speed)("CurrentAnimationSetIndex", CurrentAnimationSetIndex);
  f("SmoothDeltaTimeEnabled", SmoothDeltaTimeEnabled)("UpdateTime", UpdateTime)("UpdateIfPaused", UpdateIfPaused);
}

void AnimationStateMachine::Initialize() {
  // Without a graph the flag stays down, so a later call can still set the machine up once it has
  // one.
  if (initialized_ || !Graph) return;
  initialized_ = true;
  Parameters = Graph->Parameters;
  Layers = Graph->Layers;
  for (size_t i = 0; i < Layers.size(); ++i) Layers[i].Attach(*this, int(i));
  if (!Node().Live()) return;  // a template only answers questions
  if (!target_) target_ = Get<engine::ClipAnimation>();
  BindTarget();
  UpdateCallbackComponents();
}

engine::ClipAnimation* AnimationStateMachine::GetTargetAnimation() {
  Initialize();
  return target_.Get();
}

void AnimationStateMachine::SetTargetAnimation(engine::ClipAnimation* target) {
  // This comes first because it may itself choose a target, and the comparison below must see that
  // one. Setting the same target again leaves the layers running.
  Initialize();
  if (target_ == target) return;
  target_ = target;
  BindTarget();
  PrepareClipsAndEvents();
}

void AnimationStateMachine::BindTarget() {
  for (Layer& layer : Layers) layer.Bind(target_.Get());
}

void AnimationStateMachine::UpdateCallbackComponents() {
  // The list is built anew each time, own components first. A component that is also named in
  // UserDefinedCallbackComponents is in it twice and gets each event twice.
  receivers_.assign(Node().Components().begin(), Node().Components().end());
  receivers_.insert(receivers_.end(), UserDefinedCallbackComponents.begin(), UserDefinedCallbackComponents.end());
  std::erase_if(receivers_, [](auto& receiver) { return !receiver; });
  PrepareClipsAndEvents();
}

// Does now all that would take memory in a step.
void AnimationStateMachine::PrepareClipsAndEvents() {
  if (!target_) return;
  auto prepare = [&](const engine::ClipCall& event) {
    for (auto& receiver : receivers_)
      if (receiver) event.Prepare(receiver->Class());
  };
  for (Layer& layer : Layers) {
    for (State& state : layer.States) {
      state.ForEachEvent(prepare);
      // Clips of low priority aren't loaded here, though the events of their states and
      // transitions were prepared above.
      if (state.Priority == AnimationPriority::Low) continue;
      state.ForEachClip([&](const ClipInfo& info) {
        auto& clip = AnimationManager::LoadFromResources(info.AnimationClipReference, AnimationManager::kForever).Clip;
        if (!clip) return;
        target_->Prepare(*clip);
        clip->ForEachEvent(prepare);
      });
    }
  }
}

void AnimationStateMachine::OnEnable() {
  if (target_) Reset();
}

void AnimationStateMachine::OnDisable() {
  // Parameters keep their values and no reset event is raised; OnEnable does the full Reset.
  for (Layer& layer : Layers) layer.Reset();
}

void AnimationStateMachine::OnDestroy() { SetTargetAnimation(nullptr); }

void AnimationStateMachine::Reset() {
  Initialize();
  // ResetTrigger runs on every kind of parameter, so ordinary values also go to 0 and not back to
  // those of the graph.
  for (Parameter& parameter : Parameters) parameter.ResetTrigger();
  for (Layer& layer : Layers) layer.Reset();
  Callbacks.OnResetEvent();
}

// --- stepping ---

void AnimationStateMachine::FrameTick() {
  if (!UpdateTime) return;
  const float deltaTime = engine::Time::Delta();
  smoothDeltaTime_.Update(deltaTime);
  // The mean includes the current frame and can only shorten the step. After nine frames of 0.02,
  // one of 0.12 gives a mean of 0.03, and the machine moves by 0.03. Short frames pass unchanged.
  CustomUpdate(SmoothDeltaTimeEnabled ? std::min(deltaTime, smoothDeltaTime_.DeltaTime) : deltaTime);
}

void AnimationStateMachine::CustomUpdate(float deltaTime) {
  // Calls made during a step add up: 0.1 and 0.2 become one further step of 0.3. The loop tests
  // whether a step was asked for, not its length, so a time of 0 still runs one. The request is
  // taken out before Step starts, so that a new one made inside isn't lost.
  nextStep_ = nextStep_.value_or(0) + deltaTime;
  if (stepping_) return;
  const ScopedValue stepping(stepping_, true);
  while (nextStep_) Step(*std::exchange(nextStep_, std::nullopt));
}

void AnimationStateMachine::Step(float deltaTime) {
  auto canStep = [&] { return target_ && Node().Active(); };
  // Returning here leaves the triggers set, so they still count in the next step that runs. If the
  // target goes away later in the step, the remaining layers stand still, but their events are
  // raised and the triggers are consumed.
  if (!canStep()) return;
  Callbacks.OnPreUpdateEvent();
  for (size_t i = 0; i < Layers.size(); ++i) {
    // Set before the events, so that their handlers can read which layer is meant.
    CurrentLayerIndex = int(i);
    Callbacks.OnPreUpdateLayerEvent(int(i));
    if (canStep()) Layers[i].Step(Speed * deltaTime);  // an event may have switched the model off
    Callbacks.OnPostUpdateLayerEvent(int(i));
  }
  for (Layer& layer : Layers) layer.ConsumeTriggers();  // only now, so that one trigger reaches every layer
  Callbacks.OnPostUpdateEvent();
}

void AnimationStateMachine::Raise(const engine::ClipCall& event) {
  if (engine::RootIsEnding()) return;
  // Goes by index and reads the size each time, because a receiver may call
  // UpdateCallbackComponents, which refills this vector and would invalidate an iterator.
  for (size_t i = 0; i < receivers_.size(); ++i)
    if (receivers_[i]) event.Invoke(*receivers_[i]);
}

// --- questions ---

AnimationLayer& AnimationStateMachine::LayerAt(int index) {
  Initialize();
  Assert::IsTrue(size_t(index) < Layers.size(), "The machine of {0} has no layer {1}.", Name(), index);
  return Layers[size_t(index)];
}

AnimationParameter& AnimationStateMachine::ParameterAt(int index) {
  Initialize();
  // The cast turns a negative index into a huge one, so the -1 of a failed FindParameterIndex ends
  // in the error below.
  if (size_t(index) < Parameters.size()) return Parameters[size_t(index)];
  throw ArgumentRangeError(engine::Format("The machine of {0} has no parameter {1}.", Name(), index));
}

int AnimationStateMachine::FindParameterIndex(std::string_view name) {
  Initialize();
  return IndexOfName(Parameters, name);
}

int AnimationStateMachine::FindLayerIndex(std::string_view name) {
  Initialize();
  return IndexOfName(Layers, name);
}

int AnimationStateMachine::FindAnimationSetIndex(std::string_view name) {
  Initialize();
  // Set names aren't copied into the machine, so this asks the graph itself.
  return Graph ? Graph->FindAnimationSetIndex(name) : -1;
}

int AnimationStateMachine::GetLayerStateAttributeMask(int layer) {
  const State* state = LayerAt(layer).CurrentState;
  return state ? state->AttributeMask : 0;
}

void AnimationStateMachine::GetLayerAnimationTime(int layer, float& time, float& length) {
  const engine::ClipState* clip = LayerAt(layer).FirstClip();
  time = clip ? float(clip->time) : 0;
  length = clip ? clip->Length() : 0;
}

// --- preloading ---

void AnimationStateMachineHelper::PreloadAllGameStateAnimations(AnimationStateMachine& machine,
                                                                AnimationClipTable& table) {
  // Layers are empty until the graph has been copied, and the loops would then find nothing.
  machine.Initialize();
  for (AnimationLayer& layer : machine.Layers)
    for (AnimationState& state : layer.States)
      state.ForEachClip([&](const ClipInfo& clip) { Preload(state, clip, table); });
}

void AnimationStateMachineHelper::PreloadAllGameStateAnimationsBySetsName(AnimationStateMachine& machine,
                                                                          AnimationClipTable& table, int set,
                                                                          const ClipPaths* replacements) {
  machine.Initialize();
  for (AnimationLayer& layer : machine.Layers) {
    for (AnimationState& state : layer.States) {
      std::span<const std::string> paths;
      if (replacements && replacements->contains(state.Name)) paths = replacements->at(state.Name);
      for (BlendTreePoint& point : state.BlendTreePoints) {
        // A set without its own clips yields the first set's list, so replacements written here
        // show in every set that falls back to it. The graph keeps its authored clips, since this
        // is the machine's copy.
        std::vector<ClipInfo>& variants = point.Variants(set);
        for (size_t i = 0; i < variants.size(); ++i) {
          // Paths go by the variant's place, and each blend point starts again at the first. With
          // three variants and two paths, the first two are replaced and the third is preloaded as
          // authored; paths beyond the variants are ignored. A replacement is loaded even for a
          // state of low priority, which Preload would skip.
          if (i < paths.size())
            variants[i] = {
                paths[i], table[paths[i]] = &AnimationManager::LoadFromResources(paths[i], AnimationManager::kForever)};
          else
            Preload(state, variants[i], table);
        }
      }
    }
  }
  machine.UpdateCallbackComponents();  // prepares the new clips
}

}  // namespace game
