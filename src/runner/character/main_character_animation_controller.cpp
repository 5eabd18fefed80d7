#include "runner/character/main_character_animation_controller.h"

#include "engine/clips/clip_animation.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/scene_object.h"

namespace game {

using engine::Vec3;
using Action = CharacterAction;

CLASS(MainCharacterAnimationController);

// Seconds after an action's start.
const MainCharacterAnimationController::Moment MainCharacterAnimationController::kMoments[] = {
    {Action::HomeToRunner, 0.3f, &CharacterAnimationEvents::OnIntroEnd},
    {Action::Duck, 0, &CharacterAnimationEvents::OnDuckStart},
    {Action::Duck, 0.6f, &CharacterAnimationEvents::OnDuckEnd},
    {Action::SaveMe, 0.5f, &CharacterAnimationEvents::OnSaveMeEnd},
    {Action::SaveMeLarge, 0.5f, &CharacterAnimationEvents::OnSaveMeEnd},
};

namespace {

constexpr float kCrashTime = 1.1f, kDuckTime = 0.6f, kLandTime = 0.2f, kFlashTime = 0.3f;
constexpr float kShortestFlight = 0.15f;  // seconds; less is a bump in the road, and no landing
constexpr float kStepLength = 3.4f;       // units for both legs
constexpr float kLeanFade = 0.08f;

float Approach(float from, float to, float rate, float deltaTime) {
  return engine::Lerp(from, to, 1 - std::exp(-rate * deltaTime));
}

}  // namespace

void MainCharacterAnimationController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Figure", Figure)("Shadow", Shadow)("Look", Look)("Clips", Clips);
  f("LaneSound", LaneSound)("JumpSound", JumpSound)("DuckSound", DuckSound)("CrashSound", CrashSound);
}

void MainCharacterAnimationController::StartRun(bool withIntro) {
  for (auto& state : Clips->States()) state->speed = 0;  // see AdvanceClips
  for (const char* name : {"lane_left", "lane_right"}) {
    if (engine::ClipState* lean = Clips->State(name)) {
      lean->layer = 1;
      lean->blend = engine::ClipBlend::Additive;  // he leans in slides and jumps, too
    }
  }
  Clips->PlayAlone(shown_ = "run");
  x_ = airTime_ = landTime_ = hitTime_ = flashTime_ = 0;
  Flash(0);
  wobble_ = false;
  SetAnimationAction(withIntro ? Action::HomeToRunner : Action::Start);
}

void MainCharacterAnimationController::SetAnimationAction(CharacterAction action) {
  if (action == Action::Left || action == Action::Right) {  // beside whatever else he does: he may be sliding
    const std::string lean = action == Action::Left ? "lane_left" : "lane_right";
    Clips->Rewind(lean);
    Clips->CrossFade(lean, kLeanFade);
    LaneSound.Play();
    return;
  }
  if (action == Action::Jump) JumpSound.Play();
  if (action == Action::Duck) DuckSound.Play();
  if (action_ == Action::Duck && time_ < kDuckTime && action != Action::Duck) events.OnDuckEnd();  // cut short
  action_ = action;
  hitAction_ = HitAction::None;
  time_ = 0;
  TellMoments(-1, 0);
}

void MainCharacterAnimationController::SetAnimationHitAction(HitAction action) {
  hitAction_ = action;
  if (Crashes()) CrashSound.Play();
}

bool MainCharacterAnimationController::Crashes() const {
  return hitAction_ != HitAction::None && hitAction_ != HitAction::Front && hitAction_ != HitAction::Feet &&
         hitAction_ != HitAction::Left && hitAction_ != HitAction::Right;
}

void MainCharacterAnimationController::TellMoments(float from, float to) {
  const Action playing = action_;
  for (const Moment& moment : kMoments) {
    if (moment.action == playing && moment.time > from && moment.time <= to) (events.*moment.event)();
    if (action_ != playing) return;
  }
  if (Crashes() && from < kCrashTime && to >= kCrashTime) {
    if (hitAction_ == HitAction::FallDown || hitAction_ == HitAction::WallSlam)
      events.OnFallEnd();
    else
      events.OnCrashEnd();
  }
}

void MainCharacterAnimationController::OnUpdate(float deltaTime, float speed, bool inAir) {
  deltaTime *= asmSpeed_;
  const float before = time_;
  time_ += deltaTime;
  TellMoments(before, time_);
  ChooseClip(deltaTime, speed, inAir);
  AdvanceClips(deltaTime, speed);
  PlaceFigure(deltaTime);
  if (flashTime_ > 0) {
    flashTime_ = std::max(flashTime_ - deltaTime, 0.0f);
    Flash(flashTime_ / kFlashTime);
  }
}

void MainCharacterAnimationController::ChooseClip(float deltaTime, float speed, bool inAir) {
  landTime_ -= deltaTime;
  if (!inAir && airTime_ > kShortestFlight) landTime_ = kLandTime;
  airTime_ = inAir ? airTime_ + deltaTime : 0;
  if (Crashes())
    Show("crash", 0.06f);
  else if (action_ == Action::Duck && time_ < kDuckTime)
    Show("duck", 0.08f);
  else if (inAir)
    Show("jump", 0.08f);
  else if (landTime_ > 0)
    Show("land", 0.05f);
  else
    Show(speed > 0 ? "run" : "idle", 0.14f);
}

void MainCharacterAnimationController::Show(const std::string& clip, float fade) {
  if (shown_ == clip) return;
  shown_ = clip;
  if (clip != "run") Clips->Rewind(clip);  // it may still be fading out
  Clips->CrossFade(clip, fade);
}

void MainCharacterAnimationController::AdvanceClips(float deltaTime, float speed) {
  for (auto& state : Clips->States()) {
    if (!state->enabled) continue;
    const float rate = state->Name() == "run" ? speed / kStepLength * state->Length() : 1;
    state->time += double(deltaTime * rate);
    if (state->layer == 1)  // the tail still swings at the end
      state->weight = std::min(state->weight, engine::Clamp01((state->Length() - float(state->time)) / kLeanFade));
  }
}

void MainCharacterAnimationController::PlaceFigure(float deltaTime) {
  // He is in the next lane at once, his figure follows with a bound.
  const float x = Node().Position().x;
  x_ = Approach(x_, x, 19, deltaTime);
  hitTime_ = std::max(hitTime_ - deltaTime, 0.0f);
  const float shrinks = hitTime_ > 0 ? 0.14f * std::abs(std::sin(hitTime_ * 16)) : 0;
  Figure->SetLocalScale({1 + shrinks, 1 - shrinks, 1 + shrinks});
  Figure->SetLocalPosition({x_ - x, 0, 0});
  Figure->SetLocalRotation(engine::EulerRotation({0, 0, wobble_ ? 12 * std::sin(time_ * 22) : 0}));
}

void MainCharacterAnimationController::OnHitFront(float seconds) {
  hitTime_ = seconds;
  flashTime_ = kFlashTime;
}

void MainCharacterAnimationController::Flash(float strength) {
  static const engine::ShaderName color("_FlashColor"), share("_FlashMult");
  engine::ValueBlock values = Look->Values();
  values.SetColor(color, {1, 0.16f, 0.12f, 1});
  values.SetFloat(share, 0.75f * strength);
  Look->SetValues(values);
}

void MainCharacterAnimationController::SetShadowHeight(float worldHeight) {
  const Vec3 hero = Node().Position();
  const float size = 1 - 0.5f * engine::Clamp01((hero.y - worldHeight) / 2.5f);
  Shadow->SetPosition({x_, worldHeight + 0.03f, hero.z});
  Shadow->SetLocalScale({size, 1, size});
}

}  // namespace game
