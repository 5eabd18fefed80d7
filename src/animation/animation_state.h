#pragma once
// What a state machine is made of: parameters, and states with their clips and transitions. AnimationGraph builds
// these from content, and every machine works on its own copy.
#include <span>
#include <string>
#include <vector>

#include "animation/enums.h"
#include "engine/clips/clip_call.h"
#include "engine/geometry/curve.h"

namespace game {

class AnimationClipInfo;

struct AnimationParameter {
  std::string Name;
  AnimationParameterType ParameterType = AnimationParameterType::Int;
  float ValueFloat = 0;
  int ValueInt = 0;  // of every kind but Float; truth values are 1 or 0

  void ResetTrigger() {
    ValueFloat = 0;
    ValueInt = 0;
  }
  bool IsFloat() const { return ParameterType == AnimationParameterType::Float; }
  bool IsTrigger() const;
  bool IsIndexer() const;  // can pick one of a state's clips
};

struct AnimationCondition {
  int ParameterIndex = -1;
  game::ConditionMode ConditionMode = game::ConditionMode::NotEqual;
  float ValueFloat = 0;
  int ValueInt = 0;
  int ValueIndex = -1;  // a parameter that is compared in place of the constant

  bool Holds(std::span<const AnimationParameter> parameters) const;
};

struct AnimationTransition {
  int DestinationStateIndex = -1;
  bool Enabled = true;
  bool Atomic = true;            // while it blends, the layer tests no other transition
  bool UpdateTime = true;        // the new state's time runs during the blend
  float Duration = 0;            // seconds; 0 cuts
  engine::Curve AnimationCurve;  // the new state's weight over the blend; straight without keys
  std::vector<AnimationCondition> Conditions;
  std::vector<int> ExceptStates;  // of a transition from any state: where it doesn't apply
  std::vector<engine::ClipCall> PrePlayEvents, PostPlayEvents;

  bool Holds(std::span<const AnimationParameter> parameters) const;
};

struct ClipInfo {
  std::string AnimationClipReference;              // the clip's path
  AnimationClipInfo* animationClipInfo = nullptr;  // once it was played or preloaded
};

struct BlendTreePoint {
  engine::Vec2 Position{0};
  std::vector<std::vector<ClipInfo>> AnimationSetClipInfos;  // the variants of each animation set

  std::vector<ClipInfo>& Variants(int set);     // a set without clips of its own takes those of the first
  ClipInfo* GetClipInfo(int set, int variant);  // the variant's number wraps around; null without any
};

using BlendTreeArea = std::array<int, 3>;  // a triangle of points

struct AnimationState {
  std::string Name;
  std::vector<AnimationTransition> Transitions;  // the first that holds is taken
  std::vector<BlendTreePoint> BlendTreePoints;   // one plays a clip, several blend
  std::vector<BlendTreeArea> BlendTreeAreas;     // without any, the blend is along x
  engine::Curve TimeAnimationCurve;              // the clips' time by the state's, both 0 to 1; the same without keys
  int ParameterXIndex = -1, ParameterYIndex = -1;
  int ParameterIndexIndex = -1;    // picks the variant; without it, or below 0, chance does
  bool UseNormalizedTime = false;  // its time is set from outside, as the layer's NormalizedTime
  bool Loop = false;
  bool RestartOnLoopEnd = false;  // each lap picks a variant anew
  bool CanStopLoop = false;
  engine::Vec2 PlayRange{0, 1}, LoopRange{0, 1};
  bool Switch = false;         // a junction: it plays nothing and only leads on
  bool TimeInSeconds = false;  // the layer's clock counts seconds instead of laps
  int AttributeMask = 0;
  std::vector<engine::ClipCall> EnterEvents, ExitEvents;
  std::vector<engine::ClipCall> Events;  // timed like those of its first clip
  float Speed = 1, Weight = 1;
  AnimationPriority Priority = AnimationPriority::Normal;

  // The area nearest to a position, or -1; `shares` are the weights of its second and third point.
  int FindBestBlendTreeArea(engine::Vec2 position, engine::Vec2& shares) const;

  void ForEachClip(auto visit) const {
    for (const BlendTreePoint& point : BlendTreePoints)
      for (const auto& variants : point.AnimationSetClipInfos) std::ranges::for_each(variants, visit);
  }
  void ForEachEvent(auto visit) const {  // its own and its transitions', not its clips'
    for (const auto* events : {&EnterEvents, &ExitEvents, &Events}) std::ranges::for_each(*events, visit);
    for (const AnimationTransition& transition : Transitions)
      for (const auto* events : {&transition.PrePlayEvents, &transition.PostPlayEvents})
        std::ranges::for_each(*events, visit);
  }
};

// The place of the first item of that name, or -1.
template <class List>
int IndexOfName(const List& list, std::string_view name) {
  for (size_t i = 0; i < list.size(); ++i)
    if (list[i].Name == name) return int(i);
  return -1;
}

}  // namespace game
