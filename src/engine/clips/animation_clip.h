#pragma once
// A movement of a tree of nodes, from content/clips/. Keys are [seconds, x, y, z]; what is left out at the end is 0,
// and one number scales all three axes. Nodes are named by their path, or by their name alone wherever they are below:
//
//   { "class": "AnimationClip", "Length": 0.5, "Wrap": "Loop",
//     "Nodes": { "Head": { "Rotation": [[0, 4], [0.25, -4]] }, "Body/Tail": { "Scale": [[0, 1], [0.3, 1.2]] } },
//     "Events": [ { "Time": 0.4, "Call": "ShowGift", "With": [3] } ], "Enter": ["Hush"], "Exit": ["Resume"] }
//
// Rotations are Euler angles, positions and scales the node's local ones. A looped clip goes from its last keys to its
// first ones by itself, unless a key stands at its very end: then each lap begins anew there. So a wheel that is a
// whole round further turns on, and a car at the foot of a slide is back at the top.
#include <optional>

#include "engine/clips/clip_call.h"
#include "engine/content/resources.h"
#include "engine/geometry/curve.h"

namespace engine {

// From key to key: smoothly without passing beyond them, straight, or in steps.
ENUM(ClipEase, Smooth, Linear, Step)
ENUM(ClipChannel, Position, Rotation, Scale)

struct ClipCurve {
  std::string path;
  ClipChannel channel = ClipChannel::Position;
  ClipEase ease = ClipEase::Smooth;
  std::vector<float> times;
  std::vector<Vec3> values, slopes;

  // `cursor` is the caller's memory between calls: time mostly goes on by a little.
  Vec3 At(float time, uint32_t& cursor) const;
};

class AnimationClip : public Asset {
 public:
  using Keys = std::vector<std::vector<float>>;
  struct Track {
    Keys Position, Rotation, Scale;
    std::optional<ClipEase> Ease;  // the clip's without one
    DESCRIBE(Position, Rotation, Scale, Ease)
  };
  static constexpr float kLastEvent = 0.99999f;  // of the length: one at the very end still belongs to the lap before

  void Describe(Fields&) override;
  void OnLoad() override;  // also after changing the members by code

  float length = 0;  // seconds; the time of the last key when it isn't given
  WrapMode wrap = WrapMode::Once;
  ClipEase ease = ClipEase::Smooth;
  std::vector<std::pair<std::string, Track>> nodes;
  std::vector<ClipCall> events;                   // called on each component of the player's object that has them
  std::vector<ClipCall> enterEvents, exitEvents;  // only a state machine raises these, as its state begins and ends

  const std::vector<ClipCurve>& Curves() const { return curves_; }
  void ForEachEvent(auto visit) const {
    for (const auto* list : {&enterEvents, &events, &exitEvents}) std::ranges::for_each(*list, visit);
  }

 private:
  void AddCurve(const std::string& path, ClipChannel channel, ClipEase ease, const Keys& keys);
  std::vector<ClipCurve> curves_;
  Json writtenEvents_, writtenEnter_, writtenExit_;
};

}  // namespace engine
