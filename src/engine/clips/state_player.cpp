/*
 * Runs a small state machine on top of a ClipAnimation. StartUp hands the clips of the states to
 * the player, OnEnable enters the first state, and FrameTick looks for a change out of the current
 * one. Each way into a state goes through Enter, which starts the clip and keeps its ClipState for
 * speed and time.
 */
#include "engine/clips/state_player.h"

#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"

namespace engine {

CLASS(StatePlayer)
    .Call("Play", &StatePlayer::Play)
    .Call("SetBool", &StatePlayer::SetBool)
    .Call("SetTrigger", &StatePlayer::SetTrigger);

void StatePlayer::Describe(Fields& f) {
  Component::Describe(f);
  f("States", states_);
}

void StatePlayer::StartUp() {
  player_ = Node().GetOrAdd<ClipAnimation>();
  // Otherwise the player would start its default clip by itself, beside the state entered here.
  player_->playOnStart = false;
  for (State& state : states_)
    if (state.Clip) player_->AddClip(*state.Clip, state.Name);
}

void StatePlayer::OnEnable() {
  if (!states_.empty()) Enter(states_[0].Name, 0, 0);
}

void StatePlayer::OnDisable() {
  if (player_) player_->Stop();
}

const StatePlayer::State* StatePlayer::Find(std::string_view name) const {
  for (const State& state : states_)
    if (state.Name == name) return &state;
  return nullptr;
}

void StatePlayer::FrameTick() {
  const State* state = Find(current_);
  if (!state) return;
  for (const Change& change : state->Next) {
    // The first change that happens wins, so their order is their priority, and a frame makes one
    // change at most.
    if (Happens(change)) return Enter(change.To, change.Fade, 0);
  }
}

bool StatePlayer::Happens(const Change& change) {
  if (change.When.empty()) return NormalizedTime() >= 1;
  for (Parameter& parameter : parameters_) {
    if (parameter.name != change.When) continue;
    // Reading a trigger clears it, so one SetTrigger serves a single change; Is plays no part.
    if (parameter.trigger) return std::exchange(parameter.value, false);
    return parameter.value == change.Is;
  }
  return !change.Is;  // never set: false
}

void StatePlayer::Play(const std::string& state, float normalizedTime) { Enter(state, 0, normalizedTime); }

void StatePlayer::Enter(const std::string& name, float fade, float normalizedTime) {
  current_ = name;
  entered_ = Time::Seconds();
  // Forgotten first, so that a state without a clip doesn't go by the time of the last one.
  clip_ = nullptr;
  if (!player_) return;  // not active yet
  const State* listed = Find(name);
  if (listed && !player_->State(name))
    player_->Stop();  // one that only waits
  else if (fade > 0 ? player_->CrossFade(name, fade) : player_->Play(name)) {
    clip_ = player_->State(name);
    // A clip played once would end, and its time with it; clamped, the time runs on and
    // NormalizedTime can reach 1.
    if (clip_->wrap == WrapMode::Once) clip_->wrap = WrapMode::ClampForever;
    clip_->SetNormalizedTime(normalizedTime);
    SetSpeed(speed_);
  }
  OnEnterState(name);
}

void StatePlayer::SetSpeed(float speed) {
  speed_ = speed;
  const State* state = Find(current_);
  if (clip_) clip_->speed = speed * (state ? state->Speed : 1);
}

float StatePlayer::NormalizedTime() const {
  // A clip of 2 seconds at time 3 gives 1.5. Without a clip, a change with an empty When comes one
  // second after entry.
  return clip_ && clip_->Length() > 0 ? clip_->NormalizedTime() : float(Time::Seconds() - entered_);
}

void StatePlayer::Set(std::string_view name, bool value, bool trigger) {
  for (Parameter& parameter : parameters_) {
    if (parameter.name == name) {
      parameter.value = value;
      return;
    }
  }
  parameters_.push_back({std::string(name), value, trigger});
}

bool StatePlayer::GetBool(std::string_view name) const {
  for (const Parameter& parameter : parameters_)
    if (parameter.name == name) return parameter.value;
  return false;
}

}  // namespace engine
