#include "engine/clips/clip_animation.h"

#include "engine/clips/clip_system.h"
#include "engine/drawing/renderer.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/platform/log.h"

namespace engine {

CLASS(ClipAnimation)
    .Call("Play", &ClipAnimation::Play)
    .Call("CrossFade", &ClipAnimation::CrossFade)
    .Call("Stop", With<>(&ClipAnimation::Stop));

namespace {

PerRoot<ClipSystem> clipSystem;

Vec4 Numbers(Quat q) { return {q.x, q.y, q.z, q.w}; }
Quat Rotation(Vec4 v) { return {v.w, v.x, v.y, v.z}; }

}  // namespace

// --- one clip on one player ---

void ClipState::SetClip(AnimationClip& clip) {
  if (clip_ != &clip) bound_ = false;
  clip_ = &clip;
}

void ClipState::AddMixing(SceneObject& node, bool withBelow) {
  mixing_.emplace_back(node, withBelow);
  bound_ = false;
}

bool ClipState::Mixes(const SceneObject& node) const {
  for (auto& [mixed, withBelow] : mixing_) {
    if (mixed && (withBelow ? node.IsBelow(*mixed) : mixed == &node)) return true;
  }
  return mixing_.empty();
}

float ClipState::ClipTime() const {
  double length = Length();
  if (length <= 0) return 0;
  if (wrap == WrapMode::Loop) return float(time - std::floor(time / length) * length);
  if (wrap == WrapMode::PingPong)
    return float(length - std::fabs(time - std::floor(time / length / 2) * length * 2 - length));
  return float(std::clamp(time, 0.0, length));
}

// --- the player ---

void ClipAnimation::Describe(Fields& f) {
  Component::Describe(f);
  f("Clips", clips_)("Clip", defaultClip)("PlayOnStart", playOnStart)("OnlySeen", onlySeen);
}

void ClipAnimation::StartUp() {
  for (auto& clip : clips_) {
    if (!clip) continue;
    if (defaultClip.empty()) defaultClip = clip->Name();
    if (!State(clip->Name())) AddClip(*clip);
  }
}

void ClipAnimation::OnEnable() {
  clipSystem->Add(*this);
  if (playOnStart && !defaultClip.empty()) Play();
}

void ClipAnimation::OnDisable() { clipSystem->Remove(*this); }

ClipState& ClipAnimation::AddClip(AnimationClip& clip, std::string_view name) {
  if (name.empty()) name = clip.Name();
  ClipState* state = State(name);
  if (!state) {
    state = states_.emplace_back(std::make_unique<ClipState>()).get();
    state->name_ = name;
  }
  state->clip_ = &clip;
  state->wrap = clip.wrap == WrapMode::Default ? WrapMode::Once : clip.wrap;
  state->bound_ = false;
  return *state;
}

void ClipAnimation::RemoveClip(std::string_view name) {
  std::erase_if(states_, [&](auto& state) { return state->name_ == name; });
}

ClipState& ClipAnimation::AddState() {
  ClipState& state = *states_.emplace_back(std::make_unique<ClipState>());
  state.wrap = WrapMode::ClampForever;
  state.speed = 0;
  state.targets_.reserve(mostCurves_);
  return state;
}

void ClipAnimation::RemoveState(const ClipState& state) {
  std::erase_if(states_, [&](auto& own) { return own.get() == &state; });
}

void ClipAnimation::Prepare(const AnimationClip& clip) {
  for (const ClipCurve& curve : clip.Curves()) PlaceOf(curve.path);
  mostCurves_ = std::max(mostCurves_, clip.Curves().size());
  for (auto& state : states_) state->targets_.reserve(mostCurves_);
  Seen();  // lists the renderers
}

ClipState* ClipAnimation::State(std::string_view name) const {
  for (auto& state : states_)
    if (state->name_ == name) return state.get();
  return nullptr;
}

ClipState* ClipAnimation::Find(std::string_view name) {
  if (name.empty()) name = defaultClip;
  ClipState* state = State(name);
  if (state && state->clip_) return state;
  if (toldMissing_ != name) LogWarning(Node().Path() + " has no clip " + (toldMissing_ = name) + ".");
  return nullptr;
}

void ClipAnimation::Start(ClipState& state) {
  state.time = 0;
  state.weight = 1;
  state.fadeSpeed_ = 0;
  state.enabled = state.fresh_ = true;
}

void ClipAnimation::Halt(ClipState& state) {
  state.time = 0;
  if (state.fadeSpeed_ > 0) state.weight = 1;
  state.fadeSpeed_ = 0;
  state.enabled = state.ending_ = false;
}

bool ClipAnimation::Play(const std::string& name) {
  ClipState* state = Find(name);
  if (!state) return false;
  for (auto& other : states_)
    if (other->enabled && other->layer == state->layer) Halt(*other);
  Start(*state);
  return true;
}

bool ClipAnimation::PlayAlone(const std::string& name) {
  ClipState* state = Find(name);
  if (!state) return false;
  Stop();
  Start(*state);
  return true;
}

bool ClipAnimation::CrossFade(const std::string& name, float seconds) {
  ClipState* state = Find(name);
  if (!state) return false;
  if (seconds <= 0 || !IsPlaying()) return Play(name);
  for (auto& other : states_) {
    if (other.get() == state || !other->enabled || other->layer != state->layer) continue;
    other->fadeTo_ = 0;
    other->fadeSpeed_ = other->weight / seconds;
    if (other->weight <= 0) Halt(*other);
  }
  if (!state->enabled) {
    Start(*state);
    state->weight = 0;
  }
  state->fadeTo_ = 1;
  state->fadeSpeed_ = (1 - state->weight) / seconds;
  return true;
}

bool ClipAnimation::Queue(const std::string& name) {
  ClipState* state = Find(name);
  if (state) queue_.emplace_back(state);
  return state != nullptr;
}

void ClipAnimation::Stop() {
  queue_.clear();
  for (auto& state : states_) Halt(*state);
}

void ClipAnimation::Stop(std::string_view name) {
  if (ClipState* state = State(name)) Halt(*state);
}

bool ClipAnimation::IsPlaying() const {
  return std::any_of(states_.begin(), states_.end(), [](auto& state) { return state->enabled; });
}

bool ClipAnimation::IsPlaying(std::string_view name) const {
  ClipState* state = State(name);
  return state && state->enabled;
}

// --- time ---

void ClipAnimation::Advance(float seconds) {
  for (auto& state : states_) {
    if (!state->enabled || !state->clip_) continue;
    double from = state->time, length = state->Length();
    if (!std::exchange(state->fresh_, false)) state->time += double(seconds * state->speed);  // the start is shown, too
    if (state->fadeSpeed_ > 0) {
      state->weight = MoveTowards(state->weight, state->fadeTo_, state->fadeSpeed_ * seconds);
      if (state->weight == state->fadeTo_) {
        state->fadeSpeed_ = 0;
        if (state->weight <= 0) {
          Halt(*state);
          state->weight = 1;
          continue;
        }
      }
    }
    if (!state->clip_->events.empty() && state->time > from && length > 0) {
      double lap = state->wrap == WrapMode::Loop ? std::floor(from / length) * length : 0;
      clipSystem->FindEvents(*this, *state->clip_, float(from - lap), float(state->time - lap));
      // However long the frame was: each event once at most.
      if (state->wrap == WrapMode::Loop && state->time - lap >= length) {
        clipSystem->FindEvents(*this, *state->clip_, 0, float(std::min(state->time - length, from) - lap));
      }
    }
    state->ending_ = state->wrap == WrapMode::Once && (state->time >= length || state->time < 0);
  }
  if (!onlySeen || !posed_ || Seen()) Sample();
  Finish();
}

void ClipAnimation::Finish() {
  for (auto& state : states_)
    if (state->ending_) Halt(*state);
  for (size_t i = 0; i < queue_.size();) {
    ClipState* next = queue_[i].Get();
    bool waits = next && std::any_of(states_.begin(), states_.end(),
                                     [&](auto& state) { return state->enabled && state->layer == next->layer; });
    if (waits) {
      ++i;
      continue;
    }
    queue_.erase(queue_.begin() + long(i));
    if (!next) continue;
    Start(*next);
    next->fresh_ = false;  // the frame that ended the last one was its start
  }
}

bool ClipAnimation::Seen() {
  if (renderers_.empty()) {
    for (Renderer* renderer : Node().GetAllBelow<Renderer>()) renderers_.emplace_back(renderer);
  }
  return std::any_of(renderers_.begin(), renderers_.end(),
                     [](auto& renderer) { return renderer && renderer->SeenFrame() >= Time::Frame() - 1; });
}

// --- poses ---

int ClipAnimation::PlaceOf(const std::string& path) {
  size_t i = 0;
  while (i < nodes_.size() && nodes_[i].first != path) ++i;
  if (i == nodes_.size()) {
    nodes_.emplace_back(path, nullptr);
    pose_.resize(nodes_.size() * 3);
  }
  Ref<SceneObject>& node = nodes_[i].second;
  if (node) return int(i) * 3;
  bool anywhere = path.find('/') == std::string::npos;
  node = path.empty() ? &Node() : anywhere ? Node().FindBelow(path) : Node().Find(path);
  return node ? int(i) * 3 : -1;
}

void ClipAnimation::Bind(ClipState& state) {
  state.bound_ = true;
  const bool told = std::ranges::count(toldIncomplete_, state.clip_.Get()) > 0;
  std::string missing;
  const auto& curves = state.clip_->Curves();
  state.targets_.assign(curves.size(), {});
  for (size_t i = 0; i < curves.size(); ++i) {
    int place = PlaceOf(curves[i].path);
    if (place < 0 && !told && missing.find(curves[i].path) == std::string::npos) missing += " " + curves[i].path;
    if (place < 0 || !state.Mixes(*nodes_[size_t(place) / 3].second)) continue;
    state.targets_[i].place = place + int(curves[i].channel);
  }
  if (missing.empty()) return;
  toldIncomplete_.push_back(state.clip_.Get());
  LogWarning(Node().Path() + " lacks what the clip " + state.clip_->Name() + " moves:" + missing + ".");
}

void ClipAnimation::Sample() {
  posed_ = true;
  for (size_t i = 1; i < states_.size(); ++i) {  // the highest layer first; they are nearly always in order
    for (size_t j = i; j > 0 && states_[j - 1]->layer < states_[j]->layer; --j) std::swap(states_[j - 1], states_[j]);
  }
  for (auto& state : states_)
    if (state->enabled && state->clip_ && state->weight > 0) Gather(*state);
  for (size_t i = 0; i < nodes_.size(); ++i) Apply(i);
}

void ClipAnimation::Gather(ClipState& state) {
  const auto& curves = state.clip_->Curves();
  if (!state.bound_ || state.targets_.size() != curves.size()) Bind(state);
  float time = state.ClipTime();
  for (size_t i = 0; i < state.targets_.size(); ++i) {
    ClipState::Target& target = state.targets_[i];
    if (target.place < 0) continue;
    Channel& channel = pose_[size_t(target.place)];
    bool turns = curves[i].channel == ClipChannel::Rotation;
    if (state.blend == ClipBlend::Additive) {
      uint32_t start = 0;
      Vec3 first = curves[i].At(0, start), now = curves[i].At(time, target.cursor);
      if (!std::exchange(channel.changed, true)) channel.change = turns ? Numbers(kNoRotation) : Vec4(0);
      if (turns) {
        Quat turn = glm::inverse(EulerRotation(first)) * EulerRotation(now);
        channel.change = Numbers(Rotation(channel.change) * SlerpUnclamped(kNoRotation, turn, state.weight));
      } else {
        channel.change += Vec4((now - first) * state.weight, 0);
      }
      continue;
    }
    float weight = std::min(state.weight, 1 - channel.given);
    if (weight <= 1e-6f) continue;
    Vec3 value = curves[i].At(time, target.cursor);
    Vec4 numbers = turns ? Numbers(EulerRotation(value)) : Vec4(value, 0);
    if (turns && glm::dot(channel.sum, numbers) < 0) numbers = -numbers;  // the short way
    channel.sum += numbers * weight;
    channel.given += weight;
  }
}

void ClipAnimation::Apply(size_t i) {
  Channel* channels = &pose_[i * 3];
  const bool moves = channels[0].Moves(), turns = channels[1].Moves(), grows = channels[2].Moves();
  SceneObject* node = nodes_[i].second.Get();
  if (!node || !(moves || turns || grows)) return;
  Vec3 position = node->LocalPosition(), scale = node->LocalScale();
  Quat rotation = node->LocalRotation();
  if (moves) position = Vec3(Settle(channels[0], Vec4(position, 0), false));
  if (turns) rotation = Rotation(Settle(channels[1], Numbers(rotation), true));
  if (grows) scale = Vec3(Settle(channels[2], Vec4(scale, 0), false));
  node->SetLocalPose(position, rotation, scale);
}

Vec4 ClipAnimation::Settle(Channel& channel, Vec4 present, bool rotation) {
  Vec4 rest = present;
  if (channel.given > 0)
    rest = rotation ? glm::normalize(channel.sum) : channel.sum / channel.given;
  else if (channel.wasChanged && present == channel.written)
    rest = channel.rest;  // additive clips don't pile up
  Vec4 result = rest;
  if (channel.changed) result = rotation ? Numbers(Rotation(rest) * Rotation(channel.change)) : rest + channel.change;
  channel.rest = rest;
  channel.written = result;
  channel.wasChanged = std::exchange(channel.changed, false);
  channel.sum = Vec4(0);
  channel.given = 0;
  return result;
}

}  // namespace engine
