#pragma once
// A movement of a tree of nodes, from content/clips/. Keys are [seconds, x, y, z]; what is left out at the end is 0,
// and one number scales all three axes. Nodes are named by their path, or by their name alone wherever they are below:
//
//   { "class": "AnimationClip", "Length": 0.5, "Wrap": "Loop",
//     "Nodes": { "Head": { "Rotation": [[0, 4], [0.25, -4]] }, "Body/Tail": { "Scale": [[0, 1], [0.3, 1.2]] } },
//     "Events": [ { "Time": 0.4, "Call": "ShowGift", "With": [3] } ] }
//
// Rotations are Euler angles, positions and scales the node's local ones. A looped clip goes from its last keys to its
// first ones by itself.
#include <optional>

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
  // Calls an operation that the classes of the player's object list, on each component that has it.
  struct Event {
    float Time = 0;
    std::string Call;
    std::vector<Value> With;
    DESCRIBE(Time, Call, With)

    const Operation* For(const ClassInfo& type) const;  // null when the class has none

   private:
    mutable std::vector<std::pair<const ClassInfo*, const Operation*>> found_;
  };

  void Describe(Fields&) override;
  void OnLoad() override;  // also after changing the members by code

  float length = 0;  // seconds; the time of the last key when it isn't given
  WrapMode wrap = WrapMode::Once;
  ClipEase ease = ClipEase::Smooth;
  std::vector<std::pair<std::string, Track>> nodes;
  std::vector<Event> events;

  const std::vector<ClipCurve>& Curves() const { return curves_; }

 private:
  void AddCurve(const std::string& path, ClipChannel channel, ClipEase ease, const Keys& keys);
  std::vector<ClipCurve> curves_;
};

}  // namespace engine
