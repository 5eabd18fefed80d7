#pragma once
// A state machine as content/machines writes it. All models that use it share the file.
//
//   { "class": "AnimationGraph", "ClipFolder": "clips/rufo",
//     "Parameters": { "Action": "IntTrigger HeroAction", "InAir": "Bool", "Lean": "Float", "CrashIndex": "Int" },
//     "Attributes": ["Ducking", "Jumping"], "Sets": ["Default", "Selka"],
//     "Layers": [
//       { "Name": "Base", "Fade": 0.1, "Atomic": false,
//         "Any": [ { "When": "Action == Hit || Action == Fall", "To": "Crash", "Except": ["Crash"] } ],
//         "Shared": [ { "From": ["Run", "Duck"], "When": "Action == Glide", "To": "Kite" } ],
//         "States": {
//           "Run": { "Clip": "run", "Sets": { "Selka": "swim" }, "Loop": true,
//                    "Next": [ { "When": "Action == Duck && !InAir", "To": "Duck" } ] },
//           "Duck": { "Clip": "slide", "Attributes": ["Ducking"], "Enter": ["DuckStart"], "Exit": ["DuckEnd"],
//                     "Next": [ { "When": "End", "To": "Run", "Fade": 0.2 } ] },
//           "Crash": { "Clip": ["crash", "tumble"], "Index": "CrashIndex",
//                      "Events": [ { "Time": 1, "Call": "CrashEnd" } ] },
//           "Kite": { "X": "Lean", "Blend": [ { "At": [-1], "Clip": "left" }, { "At": [1], "Clip": "right" } ] } } },
//       { "Name": "Upper", "Additive": true, "Mix": ["Chest"], "States": { … } } ] }
//
// A parameter has a kind, and perhaps an enumeration of the code whose names its conditions use. A layer begins in its
// "Default" state, or else in its first. Its "Fade" and "Atomic" are the defaults of its transitions. Those of "Any"
// are tested first, then the state's own "Next", then the "Shared" ones that name it.
//
// "When" joins terms by && and ||, without brackets. A term is `Name`, `!Name`, `Name has Bit`, `Name lacks Bit`, or a
// comparison with a number, a name of the enumeration or another parameter. `Time` is the layer's clock: laps of the
// state's clip, or seconds when it has none. `End` holds once the clip has played. A trigger that was used reads 0.
//
// A blend in two dimensions adds "Y" and "Areas", triangles of its points. Events are written as in a clip
// (engine/clips/clip_call.h); a transition has them "Before" and "After" the new clips start. animation_graph.cpp lists
// every member.
#include "animation/animation_layer.h"
#include "engine/content/resources.h"

namespace game {

class AnimationGraph : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  void OnLoad() override;
  int FindAnimationSetIndex(std::string_view name) const;  // -1 when there is none

  static bool AddEnumeration(const char* name, const engine::EnumNames& names);  // see ANIMATION_ENUM

  std::vector<AnimationParameter> Parameters;  // first one Float for each layer, its clock
  std::vector<AnimationLayer> Layers;
  std::vector<std::string> AttributeNames;  // of the bits of a state's AttributeMask
  std::vector<std::string> AnimationSets;

 private:
  friend class GraphReader;
  std::string clipFolder_;
  engine::Json writtenParameters_, writtenLayers_;
};

}  // namespace game

// Lets graphs use the names of an ENUM. In one source file.
#define ANIMATION_ENUM(name, Type)                                             \
  [[maybe_unused]] static const bool ENGINE_JOIN(animationEnum, __COUNTER__) = \
      ::game::AnimationGraph::AddEnumeration(name, NamesOf(Type{}))
