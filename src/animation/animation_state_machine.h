#pragma once
#include <array>
#include <map>

#include "animation/animation_layer.h"

namespace game {

class AnimationGraph;

// Kinds of names that a component can ask of the machine beside it, for `check-content`:
// CLASS(Relay).Needs(MachineParameter, "Action").Needs(MachineState, "Run").Needs(ClipEvent, "CrashEnd");
inline constexpr const char* MachineParameter = "machine parameter";
inline constexpr const char* MachineState = "machine state";
inline constexpr const char* ClipEvent = "clip event";

struct AnimationStateMachineCallbacks {
  // Asks OnLoadAnimationClipInfo when that is set, else the clip cache.
  AnimationClipInfo* LoadAnimationClipInfo(const std::string& path, AnimationPriority priority) const;

  engine::Delegate<AnimationClipInfo*(const std::string&, AnimationPriority)> OnLoadAnimationClipInfo;
  engine::Event<> OnResetEvent, OnPreUpdateEvent, OnPostUpdateEvent;
  engine::Event<int, int, int> OnPreStateChangeEvent, OnPostStateChangeEvent;  // layer, previous state, new state
  engine::Event<int> OnPreUpdateLayerEvent, OnPostUpdateLayerEvent;
  engine::Event<const ClipInfo*> OnPlayEvent;  // a state starts a clip
};

// The mean of the last ten frame times.
class SmoothDeltaTime {
 public:
  void Update(float deltaTime);
  void Reset() { count_ = 0; }
  float DeltaTime = 0;

 private:
  std::array<float, 10> times_{};
  size_t count_ = 0;
};

// Moves one model by an authored graph (animation_graph.h shows how one is written). Its owner looks parameters up by
// name once, sets them by index, and steps it, or lets it step itself:
//
//   "ClipAnimation": {}, "AnimationStateMachine": { "Graph": "@machines/raccoon" }, "RaccoonAnimationEvents": {}
//
// Events of clips, states and transitions are called, within the step, on every component of its object. The clips are
// loaded when it gets its target, so that stepping takes no memory. An index that is out of range raises an error.
class AnimationStateMachine : public engine::Component {
 public:
  using Parameter = AnimationParameter;
  using Condition = AnimationCondition;
  using Transition = AnimationTransition;
  using State = AnimationState;
  using Layer = AnimationLayer;
  using ClipInfo = game::ClipInfo;

  void Describe(engine::Fields&) override;
  void StartUp() override { Initialize(); }
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void FrameTick() override;

  void Initialize();  // builds layers and parameters from the graph, once; every operation does it when needed
  void CustomUpdate(float deltaTime);  // when an event calls it, that step follows the one that is under way
  void Reset();                        // all parameters to 0; the next step enters the default states

  // -1 when there is none.
  int FindParameterIndex(std::string_view name);
  int FindLayerIndex(std::string_view name);
  int FindLayerStateIndex(int layer, std::string_view name) { return LayerAt(layer).FindStateIndex(name); }
  int FindAnimationSetIndex(std::string_view name);

  // Values count from the next step on. The parameter's kind isn't checked.
  void SetIntParameter(int index, int value) { ParameterAt(index).ValueInt = value; }
  void SetFloatParameter(int index, float value) { ParameterAt(index).ValueFloat = value; }
  void SetBoolParameter(int index, bool value) { SetIntParameter(index, value); }
  void SetIntTriggerParameter(int index, int value) { SetIntParameter(index, value); }
  void SetBoolTriggerParameter(int index) { SetIntParameter(index, 1); }
  void ResetTriggerParameter(int index) { ParameterAt(index).ResetTrigger(); }
  int GetIntParameter(int index) { return ParameterAt(index).ValueInt; }
  float GetFloatParameter(int index) { return ParameterAt(index).ValueFloat; }
  bool GetBoolParameter(int index) { return GetIntParameter(index) != 0; }

  int GetLayerCurrentStateIndex(int layer) { return LayerAt(layer).CurrentStateIndex; }
  float GetLayerCurrentStateWeight(int layer) { return LayerAt(layer).CurrentStateWeight; }
  const std::string& GetLayerStateName(int layer, int state) { return LayerAt(layer).States.at(size_t(state)).Name; }
  int GetLayerStateAttributeMask(int layer);  // of the current state; 0 without one
  void SetLayerNormalizedTime(int layer, float time) { LayerAt(layer).NormalizedTime = time; }
  void SetLayerCurrentNormalizedTime(int layer, float time) { LayerAt(layer).CurrentNormalizedTime = time; }
  float GetLayerCurrentNormalizedTime(int layer) { return LayerAt(layer).CurrentNormalizedTime; }
  void GetLayerAnimationTime(int layer, float& time, float& length);  // seconds of its first clip; 0 without one
  bool IsLayerPlaying(int layer) { return LayerAt(layer).FirstClip() != nullptr; }
  void SetLayerWeight(int layer, float weight) { LayerAt(layer).Weight = weight; }
  float GetLayerWeight(int layer) { return LayerAt(layer).Weight; }
  void EnableLayer(int layer, bool enabled) { LayerAt(layer).Enabled = enabled; }
  void SetASMPlaySpeed(float speed) { Speed = speed; }

  void SetTargetAnimation(engine::ClipAnimation* target);  // another one than before starts the layers anew
  engine::ClipAnimation* GetTargetAnimation();
  void UpdateCallbackComponents();  // after components were added

  engine::Ref<AnimationGraph> Graph;
  std::vector<engine::Ref<engine::Component>> UserDefinedCallbackComponents;  // more receivers of events
  AnimationStateMachineCallbacks Callbacks;
  std::vector<Layer> Layers;
  std::vector<Parameter> Parameters;  // first one Float for each layer, its clock
  float Speed = 1;
  int CurrentAnimationSetIndex = 0;
  int CurrentLayerIndex = 0;           // the one that is being stepped
  bool UpdateTime = true;              // it steps itself every frame
  bool SmoothDeltaTimeEnabled = true;  // and then by no more than the mean of the last frames
  bool UpdateIfPaused = true;          // a step without time takes transitions too

 private:
  friend class AnimationLayer;
  Layer& LayerAt(int index);
  Parameter& ParameterAt(int index);
  void BindTarget();
  void PrepareClipsAndEvents();
  void Step(float deltaTime);
  void Raise(const engine::ClipCall& event);

  engine::Ref<engine::ClipAnimation> target_;  // when content names none, the one on its own object
  std::vector<engine::Ref<engine::Component>> receivers_;
  SmoothDeltaTime smoothDeltaTime_;
  std::optional<float> nextStep_;  // asked for during a step
  bool initialized_ = false, stepping_ = false;
};

using AnimationClipTable = std::map<std::string, AnimationClipInfo*>;  // by path

// Fills an owner's table with the clips of a machine's states, but for those of low priority. They are never unloaded.
struct AnimationStateMachineHelper {
  using ClipPaths = std::map<std::string, std::vector<std::string>>;  // by state, one for each variant

  static void PreloadAllGameStateAnimations(AnimationStateMachine& machine, AnimationClipTable& table);
  // Those of one set. `replacements` take the place of the authored clips, so that characters can share a graph.
  static void PreloadAllGameStateAnimationsBySetsName(AnimationStateMachine& machine, AnimationClipTable& table,
                                                      int set, const ClipPaths* replacements = nullptr);
};

}  // namespace game
