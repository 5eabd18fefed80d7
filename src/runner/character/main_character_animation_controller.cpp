#include "runner/character/main_character_animation_controller.h"

#include "engine/drawing/mesh_renderer.h"
#include "engine/scene_object.h"

namespace game {

using engine::Vec3;
using Action = CharacterAction;

CLASS(MainCharacterAnimationController);

// Seconds after an action's start.
const MainCharacterAnimationController::Moment MainCharacterAnimationController::kMoments[] = {
    {Action::Intro, 0.3f, &CharacterAnimationEvents::OnIntroEnd},
    {Action::Duck, 0, &CharacterAnimationEvents::OnDuckStart},
    {Action::Duck, 0.6f, &CharacterAnimationEvents::OnDuckEnd},
    {Action::Crash, 1.1f, &CharacterAnimationEvents::OnCrashEnd},
    {Action::Fall, 1.1f, &CharacterAnimationEvents::OnFallEnd},
    {Action::SaveMe, 0.5f, &CharacterAnimationEvents::OnSaveMeEnd},
    {Action::SaveMeLarge, 0.5f, &CharacterAnimationEvents::OnSaveMeEnd},
};

namespace {

constexpr float kDuckTime = 0.6f, kTurnTime = 0.22f;
constexpr float kStepLength = 3.4f;  // units for both legs

float Approach(float from, float to, float rate, float deltaTime) {
  return engine::Lerp(from, to, 1 - std::exp(-rate * deltaTime));
}

}  // namespace

void MainCharacterAnimationController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Figure", Figure)("Shadow", Shadow);
  f("LaneSound", LaneSound)("JumpSound", JumpSound)("DuckSound", DuckSound)("CrashSound", CrashSound);
}

void MainCharacterAnimationController::StartRun(bool withIntro) {
  auto bone = [&](const char* name) {
    for (auto& found : Figure->GetBelow<engine::SkinnedMeshRenderer>()->bones)
      if (found && found->Name() == name) return found;
    return engine::Ref<engine::SceneObject>();
  };
  Body = bone("Body"), Head = bone("Head"), Tail = bone("Tail"), Scarf = bone("Scarf");
  ArmL = bone("ArmL"), ArmR = bone("ArmR"), LegL = bone("LegL"), LegR = bone("LegR");
  lean_ = squash_ = tuck_ = tumble_ = x_ = 0;
  wobble_ = false;
  SetAnimationAction(withIntro ? Action::Intro : Action::None);
}

void MainCharacterAnimationController::SetAnimationAction(CharacterAction action) {
  if (action == Action::Left || action == Action::Right) {  // beside whatever else he does: he may be sliding
    side_ = action == Action::Left ? -1 : 1;
    sideTime_ = kTurnTime;
    LaneSound.Play();
    return;
  }
  if (action == Action::Jump) JumpSound.Play();
  if (action == Action::Duck) DuckSound.Play();
  if (action == Action::Crash || action == Action::Fall) CrashSound.Play();
  if (action_ == Action::Duck && time_ < kDuckTime && action != Action::Duck) events.OnDuckEnd();  // cut short
  action_ = action;
  time_ = 0;
  TellMoments(-1, 0);
}

void MainCharacterAnimationController::TellMoments(float from, float to) {
  const Action playing = action_;
  for (const Moment& moment : kMoments) {
    if (moment.action == playing && moment.time > from && moment.time <= to) (events.*moment.event)();
    if (action_ != playing) return;
  }
}

void MainCharacterAnimationController::OnUpdate(float deltaTime, float speed, bool inAir) {
  const float before = time_;
  time_ += deltaTime;
  TellMoments(before, time_);
  Pose(deltaTime, speed, inAir);
}

void MainCharacterAnimationController::Turn(engine::Ref<engine::SceneObject>& bone, Vec3 degrees, float share) {
  if (bone) bone->SetLocalRotation(engine::Slerp(bone->LocalRotation(), engine::EulerRotation(degrees), share));
}

void MainCharacterAnimationController::Pose(float deltaTime, float speed, bool inAir) {
  const bool down = action_ == Action::Crash || action_ == Action::Fall;
  const bool ducks = action_ == Action::Duck && time_ < kDuckTime;
  sideTime_ -= deltaTime;
  stride_ += speed * deltaTime / kStepLength;
  lean_ = Approach(lean_, sideTime_ > 0 ? side_ : 0, 18, deltaTime);
  squash_ = Approach(squash_, ducks ? 1 : 0, 22, deltaTime);
  tuck_ = Approach(tuck_, inAir ? 1 : 0, 16, deltaTime);
  tumble_ = Approach(tumble_, down ? 1 : 0, 9, deltaTime);

  const float swing = std::sin(stride_ * 2 * 3.14159265f), bob = std::abs(std::cos(stride_ * 2 * 3.14159265f));
  // He is in the next lane at once, his figure follows with a bound.
  const float x = Node().Position().x;
  x_ = Approach(x_, x, 19, deltaTime);
  const float runs = (1 - squash_) * (1 - tuck_) * (1 - tumble_);
  hitTime_ = std::max(hitTime_ - deltaTime, 0.0f);
  const float shrinks = hitTime_ > 0 ? 0.14f * std::abs(std::sin(hitTime_ * 16)) : 0;
  Figure->SetLocalScale({1 + shrinks, 1 - shrinks, 1 + shrinks});
  const float sway = wobble_ ? 12 * std::sin(time_ * 22) : 0;
  Figure->SetLocalPosition(
      {x_ - x, 0.09f * bob * runs + 0.12f * squash_ - 0.2f * tumble_, 0.55f * squash_ - 0.35f * tumble_});
  Figure->SetLocalRotation(
      engine::EulerRotation({7 * runs - 62 * squash_ - 14 * tumble_, 16 * lean_, -20 * lean_ + sway}));

  const float share = 1 - std::exp(-30 * deltaTime);
  const float legs = 52 * swing * runs, arms = 58 * swing * runs;
  Turn(LegL, {legs - 62 * tuck_ - 20 * squash_ - 78 * tumble_, 0, 0}, share);
  Turn(LegR, {-legs + 34 * tuck_ - 8 * squash_ - 70 * tumble_, 0, 0}, share);
  Turn(ArmL, {-arms - 70 * tuck_, 0, -50 * (squash_ + tumble_)}, share);
  Turn(ArmR, {arms - 70 * tuck_, 0, 50 * (squash_ + tumble_)}, share);
  Turn(Body, {0, 9 * swing * runs, 0}, share);
  Turn(Head,
       {-6 * runs + 40 * squash_ + 14 * tumble_, -9 * swing * runs,
        4 * swing * runs + 13 * tumble_ * std::sin(time_ * 7)},
       share);
  Turn(Tail, {14 * bob * runs + 25 * tuck_, 38 + 16 * swing - 25 * lean_, 0}, share);
  Turn(Scarf, {16 * bob * runs - 20 * tuck_, -14 * swing, 0}, share);
}

void MainCharacterAnimationController::SetShadowHeight(float worldHeight) {
  const Vec3 hero = Node().Position();
  const float size = 1 - 0.5f * engine::Clamp01((hero.y - worldHeight) / 2.5f);
  Shadow->SetPosition({x_, worldHeight + 0.03f, hero.z});
  Shadow->SetLocalScale({size, 1, size});
}

}  // namespace game
