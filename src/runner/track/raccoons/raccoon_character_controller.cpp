#include "runner/track/raccoons/raccoon_character_controller.h"

#include "engine/clips/clip_animation.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"
#include "foundation/util/static_random.h"
#include "runner/effects/environment_config.h"

namespace game {

using engine::Vec3;
using State = RaccoonCharacterController::AnimationState;

CLASS(RaccoonCharacterController);

namespace {

constexpr float kAlert = 0.6f, kFlight = 0.7f;  // seconds
constexpr float kFootHits = 0.09f, kCatchesUp = 0.12f;
constexpr float kAside = 40;       // degrees, into another lane
constexpr float kTurnSpeed = 900;  // degrees a second
constexpr float kAsLongAsItLasts = 1e6f;

const struct {
  State state;
  float until;  // seconds after its start
  const char* clip;
} kPoses[] = {
    {State::Idle, kAsLongAsItLasts, "wait"},      {State::Alert, kAlert, "alert"},
    {State::Alert, kAsLongAsItLasts, "threaten"}, {State::SpawnFromSky, kAlert, "alert"},
    {State::Recover, kAlert, "recover"},          {State::Recover, kAsLongAsItLasts, "threaten"},
    {State::Running, kAsLongAsItLasts, "run"},    {State::ChangingLane, kAsLongAsItLasts, "run"},
    {State::Defeat, kAsLongAsItLasts, "hit"},
};

const struct {
  State state;
  float time;
  engine::Event<> RaccoonAnimationEvents::*event;
} kMoments[] = {
    {State::Alert, kAlert, &RaccoonAnimationEvents::OnAlertEnd},
    {State::Defeat, kFlight, &RaccoonAnimationEvents::OnDefeatEnd},
    {State::Defeat, kFlight, &RaccoonAnimationEvents::OnRaccoonDisappear},
    {State::Defeat, kFlight, &RaccoonAnimationEvents::OnDespawn},
};

const char* ClipOf(State state, float time) {
  for (auto& pose : kPoses)
    if (pose.state == state && time < pose.until) return pose.clip;
  return "wait";
}

}  // namespace

void RaccoonCharacterController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("RootJoint", RootJoint)("AnimatedJoint", AnimatedJoint).Optional("ColliderJoint", ColliderJoint);
  f("Clips", Clips)("BodyRenderers", BodyRenderers)("withCollision", withCollision);
  f("HitEffectColor", HitEffectColor)("HitEffectCurve", HitEffectCurve)("HitEffectDuration", HitEffectDuration);
}

void RaccoonCharacterController::Preload() {
  rest_ = RootJoint->LocalPosition();
  for (auto& pose : kPoses) {
    Clips->PlayAlone(pose.clip);
    Clips->Sample();
  }
  Init(RaccoonType, 0);
  SetEnvironmentColors({});
}

void RaccoonCharacterController::Init(game::RaccoonType type, float shadowHeight) {
  engine::Unbuilt("the raccoons' animation machine");
  static const engine::ShaderName shadow("_ShadowOffset");
  RaccoonType = type;
  strikesIn_ = -1;
  speed_ = turn_ = 0;
  AnimatedJoint->SetLocalPosition(Vec3(0));
  HitEffectTimer = 1;
  RootJoint->SetLocalPose(rest_, engine::kNoRotation, Vec3(1));
  SetAnimationState(State::Idle);
  Clips->PlayAlone("wait");
  Clips->State("wait")->time = StaticRandom::NextDouble();  // no two of them in step
  look_.SetFloat(shadow, shadowHeight);
  SetFlashing(0, engine::kWhite);
}

// --- what it does ---

void RaccoonCharacterController::SetAnimationState(AnimationState state) {
  state_ = state;
  time_ = 0;
  turnsTo_ = state == State::Running || state == State::ChangingLane ? 180 : 0;
  const std::string clip = ClipOf(state, 0);
  if (!Clips->IsPlaying(clip)) Clips->CrossFade(clip, 0.08f);
}

void RaccoonCharacterController::PlayRecover() {
  SetAnimationState(State::Recover);
  PlayHitEffect();
  struckAt_ = RootJoint->Position();
}

void RaccoonCharacterController::PlayChangeLane(bool right) {
  SetAnimationState(State::ChangingLane);
  turnsTo_ += right ? kAside : -kAside;
}

// Each blow shortens the moment for good: those that come again and again fly at once.
void RaccoonCharacterController::PlayDefeat(bool /*knocksIntoScreen*/, int speed) {
  HitEffectDelayTimer /= float(std::max(speed, 1)) / 12;
  strikesIn_ = HitEffectDelayTimer;
  speed_ = float(speed);
}

void RaccoonCharacterController::DelayPlay() {
  static constexpr Throw kThrows[] = {{0, 3.2f, 6},     {-1.5f, 2.6f, 6}, {1.5f, 2.6f, 6}, {0, 2, 9},
                                      {-2.2f, 1.4f, 7}, {2.2f, 1.4f, 7},  {0.4f, 4, 4}};
  PlayHitEffect();
  throw_ = kThrows[StaticRandom::Next(withCollision ? 7 : 3)];
  SetAnimationState(State::Defeat);
}

void RaccoonCharacterController::PlayDefeatNoRandom() {
  speed_ = 0;
  throw_ = {0, 1.6f, 0};
  PlayHitEffect();
  struckAt_ = RootJoint->Position();
  SetAnimationState(State::Defeat);
}

void RaccoonCharacterController::SpawnSuperpowerHitEffect(CharacterType) {
  engine::Unbuilt("what superpowers do to raccoons");
}

// --- each frame ---

void RaccoonCharacterController::OnUpdate(float deltaTime) {
  if (strikesIn_ >= 0 && (strikesIn_ -= deltaTime) < 0) DelayPlay();
  const float before = time_;
  time_ += deltaTime;
  const char* clip = ClipOf(state_, time_);
  if (clip != ClipOf(state_, before)) Clips->CrossFade(clip, 0.1f);
  if (turn_ != turnsTo_) {
    turn_ = engine::MoveTowards(turn_, turnsTo_, kTurnSpeed * deltaTime);
    RootJoint->SetLocalRotation(engine::EulerRotation({0, turn_, 0}));
  }
  if (state_ == State::Defeat) Fly();
  if (state_ == State::Recover || state_ == State::Defeat) StandAMoment();
  if (HitEffectTimer < 1) {
    HitEffectTimer = std::min(HitEffectTimer + deltaTime / HitEffectDuration, 1.0f);
    SetFlashing(HitEffectCurve.Evaluate(HitEffectTimer), HitEffectColor.Evaluate(HitEffectTimer));
  }
  Tell(before, time_);
}

// What listens may begin something else; then the rest of this state is off.
void RaccoonCharacterController::Tell(float from, float to) {
  const AnimationState told = state_;
  for (auto& moment : kMoments) {
    if (moment.state == told && moment.time > from && moment.time <= to) (AnimationEvents.*moment.event)();
    if (state_ != told) return;
  }
}

// Up and away from the hero, who runs on; or in an arc, when its owner moves it away.
void RaccoonCharacterController::Fly() {
  const float t = std::min(time_ / kFlight, 1.0f), slowing = t * (2 - t);
  const float height = speed_ > 0 ? slowing : 4 * t * (1 - t);
  const float ahead = speed_ * std::min(time_, kFlight) + throw_.ahead * slowing;
  RootJoint->SetPosition(Node().PointToWorld(rest_) + Vec3(throw_.aside * t, throw_.height * height, ahead));
}

// Its owner takes it away as the hero strikes out; it is seen to go when his foot hits.
void RaccoonCharacterController::StandAMoment() {
  const float gone = (time_ - kFootHits) / kCatchesUp;
  if (speed_ > 0 || gone >= 1) return AnimatedJoint->SetLocalPosition(Vec3(0));
  AnimatedJoint->SetPosition(engine::Lerp(struckAt_, RootJoint->Position(), gone));
}

// --- looks ---

void RaccoonCharacterController::SetFlashing(float strength, engine::Color color) {
  static const engine::ShaderName share("_FlashMult"), flash("_FlashColor");
  look_.SetFloat(share, strength);
  look_.SetColor(flash, color);
  for (auto& renderer : BodyRenderers) renderer->SetValues(look_);
}

void RaccoonCharacterController::SetEnvironmentColors(const LightElement& light) {
  static const engine::ShaderName sunny("_LightColor"), shaded("_WrapColor"), front("_FrontMult"), back("_BackMult");
  look_.SetColor(sunny, light.Light);
  look_.SetColor(shaded, light.Dark);
  look_.SetFloat(front, light.FrontLightMult);
  look_.SetFloat(back, light.BackLightMult);
  for (auto& renderer : BodyRenderers) renderer->SetValues(look_);
}

}  // namespace game
