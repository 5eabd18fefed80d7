#pragma once
// A few named states over the clip player beside it, each with a clip, that change on command, by parameters, or when a
// clip is over:
//
//   "StatePlayer": { "States": [
//     { "Name": "closed", "Clip": "@clips/chest/closed", "Next": [ { "To": "open", "When": "Unlocked" } ] },
//     { "Name": "open", "Clip": "@clips/chest/open", "Next": [ { "To": "empty", "Fade": 0.2 } ] },
//     { "Name": "empty", "Clip": "@clips/chest/empty" } ] }
//
// Each activation begins with the first state.
#include "engine/clips/clip_animation.h"

namespace engine {

class StatePlayer : public Component {
 public:
  struct Change {
    std::string To;
    std::string When;  // a trigger or a bool's value; empty: at the end of the clip
    bool Is = true;
    float Fade = 0;  // seconds
    DESCRIBE(To, When, Is, Fade)
  };
  struct State {
    std::string Name;
    Ref<AnimationClip> Clip;  // without one, that of the player with the state's name
    float Speed = 1;
    std::vector<Change> Next;
    DESCRIBE(Name, Clip, Speed, Next)
  };

  void Describe(Fields&) override;
  void StartUp() override;
  void OnEnable() override;
  void OnDisable() override;
  void FrameTick() override;

  // From its start or a part of it, 0 to 1; also a clip of the player that no state lists.
  void Play(const std::string& state, float normalizedTime = 0);
  void SetBool(const std::string& name, bool value) { Set(name, value, false); }
  bool GetBool(std::string_view name) const;
  void SetTrigger(const std::string& name) { Set(name, true, true); }  // stays set until a change takes it
  void ResetTrigger(const std::string& name) { Set(name, false, true); }
  void SetSpeed(float speed);

  const std::string& CurrentState() const { return current_; }
  bool IsIn(std::string_view state) const { return current_ == state; }
  // Laps since its start, past 1 also for a clip that holds its last frame. Seconds where there is no clip.
  float NormalizedTime() const;
  bool IsOver(std::string_view state) const { return IsIn(state) && NormalizedTime() > 1; }
  Event<std::string> OnEnterState;

 private:
  struct Parameter {
    std::string name;
    bool value, trigger;
  };
  void Set(std::string_view name, bool value, bool trigger);
  bool Happens(const Change& change);
  void Enter(const std::string& name, float fade, float normalizedTime);
  const State* Find(std::string_view name) const;

  std::vector<State> states_;
  std::vector<Parameter> parameters_;
  Ref<ClipAnimation> player_;
  Ref<ClipState> clip_;
  std::string current_;
  double entered_ = 0;
  float speed_ = 1;
};

}  // namespace engine
