#pragma once
// Plays clips on the nodes below it. Clips are sampled once a frame, between the frame ticks and the late ticks: a
// FrameTick sees the pose of the last frame.
//
// Per bone and channel the layers share out the weight: from the highest down, each clip gives min(its weight, what is
// left of 1), then the sum is normalised. What gets nothing keeps its pose. Additive clips come after, as the
// difference to their first frame.
#include <memory>

#include "engine/clips/animation_clip.h"
#include "engine/objects/component.h"

namespace engine {

class ClipAnimation;
class Renderer;

ENUM(ClipBlend, Blend, Additive)

// How one clip plays on one player. Ends when the clip is removed there. Whoever drives it by hand sets its speed to 0
// and writes weight and time.
class ClipState : public Object {
 public:
  const std::string& Name() const override { return name_; }
  AnimationClip* Clip() const { return clip_.Get(); }
  float Length() const { return clip_ ? clip_->length : 0; }

  ClipBlend blend = ClipBlend::Blend;
  WrapMode wrap = WrapMode::Once;
  int layer = 0;
  float speed = 1, weight = 1;
  double time = 0;  // seconds since its start; goes on past the length unless the clip ends
  bool enabled = false;

  float NormalizedTime() const { return Length() > 0 ? float(time / double(Length())) : 0; }
  void SetNormalizedTime(float t) { time = double(t) * double(Length()); }
  void SetClip(AnimationClip& clip);
  // Moves only these nodes, once there are any.
  void AddMixing(SceneObject& node, bool withBelow = true);

 private:
  friend class ClipAnimation;
  struct Target {
    int place = -1;  // in the player's pose
    uint32_t cursor = 0;
  };
  float ClipTime() const;
  bool Mixes(const SceneObject& node) const;

  std::string name_;
  Ref<AnimationClip> clip_;
  std::vector<Target> targets_;  // one for each curve
  std::vector<std::pair<Ref<SceneObject>, bool>> mixing_;
  bool bound_ = false, fresh_ = false, ending_ = false;
  float fadeTo_ = 0, fadeSpeed_ = 0;
};

class ClipAnimation : public Component {
 public:
  void Describe(Fields&) override;
  void StartUp() override;
  void OnEnable() override;
  void OnDisable() override;

  std::string defaultClip;  // the first of the authored ones without a name
  bool playOnStart = true;  // at each activation, from the start
  bool onlySeen = false;    // no new pose while no camera sees the model; times and events go on

  // The same clip can be added under several names, to play more than once at a time.
  ClipState& AddClip(AnimationClip& clip, std::string_view name = {});  // its own name; replaces the one before
  void RemoveClip(std::string_view name);
  // For those who drive clips by hand: a state without name, clip and speed, which plays one clip after another. That
  // takes no memory for the clips that were prepared.
  ClipState& AddState();
  void RemoveState(const ClipState& state);
  void Prepare(const AnimationClip& clip);
  ClipState* State(std::string_view name) const;  // null when there is none
  const std::vector<std::unique_ptr<ClipState>>& States() const { return states_; }

  // From the start, with full weight; ends what plays on the same layer. False, with a line in the log, without the
  // clip.
  bool Play(const std::string& name = {});
  bool PlayAlone(const std::string& name = {});  // ends what plays on any layer
  bool CrossFade(const std::string& name, float seconds = 0.3f);
  bool Queue(const std::string& name);  // once nothing plays on its layer any more
  void Stop();                          // leaves the pose as it is
  void Stop(std::string_view name);
  bool IsPlaying() const;
  bool IsPlaying(std::string_view name) const;
  void Sample();  // the pose of this moment, now

 private:
  friend class ClipSystem;
  struct Channel {  // what one frame's clips give to a node's position, rotation or scale
    Vec4 sum{0}, change{0};
    float given = 0;
    bool changed = false, wasChanged = false;  // by additive clips
    Vec4 rest{0};                              // the last frame's value without additive clips
    Vec4 written{0};                           // and with them
    bool Moves() const { return given > 0 || changed || wasChanged; }
  };
  ClipState* Find(std::string_view name);  // the default one without a name
  void Start(ClipState& state);
  void Halt(ClipState& state);
  void Bind(ClipState& state);
  int PlaceOf(const std::string& path);
  void Advance(float seconds);
  void Finish();
  void Gather(ClipState& state);
  void Apply(size_t node);
  Vec4 Settle(Channel& channel, Vec4 present, bool rotation);
  bool Seen();

  std::vector<Ref<AnimationClip>> clips_;  // authored
  std::vector<std::unique_ptr<ClipState>> states_;
  std::vector<Ref<ClipState>> queue_;
  std::vector<std::pair<std::string, Ref<SceneObject>>> nodes_;
  std::vector<Channel> pose_;  // three for each node
  std::vector<Ref<Renderer>> renderers_;
  std::string toldMissing_;
  std::vector<const AnimationClip*> toldIncomplete_;  // clips that move nodes which the model lacks
  size_t mostCurves_ = 0;                             // of the prepared clips
  bool posed_ = false;
};

}  // namespace engine
