#include "runner/character/main_character_animation_controller.h"

#include "engine/clips/clip_animation.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"

namespace game {

using engine::Vec3;
using Action = CharacterAction;

CLASS(MainCharacterAnimationController);

namespace {

constexpr float kCrashTime = 1.1f, kSitsDown = 0.4f, kLandTime = 0.2f, kFlashTime = 0.3f;
constexpr float kShortestFlight = 0.15f;  // seconds; less is a bump in the road, and no landing
constexpr float kStepLength = 3.4f;       // units for both legs
constexpr float kLeanFade = 0.08f;
constexpr float kWallLean = 62;                      // degrees
constexpr float kWallSide = 0.62;                    // from the middle of the lane to the wall beside it
constexpr float kViewRate = 2.5f, kViewSide = 0.9f;  // the run's camera doesn't go farther sideways either

float Approach(float from, float to, float rate, float deltaTime) {
  return engine::Lerp(from, to, 1 - std::exp(-rate * deltaTime));
}

}  // namespace

void MainCharacterAnimationController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Figure", Figure)("Shadow", Shadow)("Look", Look)("Clips", Clips)("Camera", Camera)("CameraAngle", CameraAngle);
  f("ClimbHeight", ClimbHeight)("DropHeight", DropHeight);
  f("LaneSound", LaneSound)("JumpSound", JumpSound)("LandSound", LandSound)("DuckSound", DuckSound)("CrashSound",
                                                                                                    CrashSound);
}

void MainCharacterAnimationController::StartRun(bool withIntro) {
  engine::Unbuilt("the hero's animation machine");
  for (auto& state : Clips->States()) state->speed = 0;  // see AdvanceClips
  for (const char* name : {"lane_left", "lane_right"}) {
    if (engine::ClipState* lean = Clips->State(name)) {
      lean->layer = 1;
      lean->blend = engine::ClipBlend::Additive;  // he leans in slides and jumps, too
    }
  }
  Clips->PlayAlone(shown_ = "run");
  action_ = Action::None;
  hitAction_ = HitAction::None;
  fight_ = FightAction::None;
  x_ = height_ = lean_ = leansTo_ = airTime_ = landTime_ = hitTime_ = flashTime_ = 0;
  jump_ = JumpType::Normal;
  view_ = kViews.front();
  viewHeight_ = 0;
  Flash(0);
  wobble_ = chargeBroken_ = false;
  SetAnimationAction(withIntro ? Action::HomeToRunner : Action::Start);
}

// --- what he does ---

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
  const bool charges = fight_ == FightAction::CheckpointCharge || fight_ == FightAction::CheckpointChargeLoop;
  if (charges && (action == Action::Jump || action == Action::Duck)) {
    fight_ = FightAction::None;
    chargeBroken_ = true;
  }
  hitAction_ = HitAction::None;
  if (action == Action::Hit && action_ != Action::Duck) return;  // a hit that isn't a crash breaks off slides only
  const Action cut = std::exchange(action_, action);
  const float at = std::exchange(time_, 0.0f);
  for (const auto& moment : kMoments)
    if (moment.owed && moment.action == cut && moment.time > at) (events.*moment.event)();
  if (action_ == action) Tell(kMoments, action_, -1, 0);
}

void MainCharacterAnimationController::SetAnimationHitAction(HitAction action) {
  hitAction_ = action;
  if (!Crashes()) return;
  CrashSound.Play();
  fight_ = FightAction::None;
  if (action_ != Action::Hit) SetAnimationAction(Action::None);
  hitAction_ = action;
  time_ = 0;
}

void MainCharacterAnimationController::SetFightActionWithoutFight(FightAction action) {
  fight_ = action;
  fightTime_ = 0;
  Tell(kFightMoments, fight_, -1, 0);
}

void MainCharacterAnimationController::OnFeverSprint(FeverAttackType type) {
  using Events = CharacterAnimationEvents;
  static constexpr Told kAttacks[] = {&Events::OnTracleFeverAciton1, &Events::OnTracleFeverAciton2,
                                      &Events::OnTracleFeverAciton3, &Events::OnTracleFeverAciton4,
                                      &Events::OnTracleFeverAciton5, &Events::OnTracleFeverAciton6};
  SetAnimationAction(Action::FeverSprint);
  if (type != FeverAttackType::None) (events.*kAttacks[int(type) - 1])();
}

void MainCharacterAnimationController::StartSideRun(int side) {
  SetAnimationAction(Action::SideRun);
  leansTo_ = side == 1 ? -kWallLean : kWallLean;
}

void MainCharacterAnimationController::EndSideRun() {
  leansTo_ = 0;
  EndAction(Action::SideRun, false);
}

void MainCharacterAnimationController::SetJumpType(JumpType type) {
  if (std::exchange(jump_, type) != JumpType::Crane || type != JumpType::Normal) return;
  EndAction(Action::CraneJump, false);
  events.OnEndCraneJump();  // he landed
}

void MainCharacterAnimationController::EndAction(CharacterAction action, bool goesOn) {
  if (!goesOn && action_ == action) action_ = Action::None;
}

bool MainCharacterAnimationController::Crashes() const {
  return hitAction_ != HitAction::None && hitAction_ != HitAction::Front && hitAction_ != HitAction::Feet &&
         hitAction_ != HitAction::Left && hitAction_ != HitAction::Right;
}

// --- a frame ---

void MainCharacterAnimationController::OnUpdate(float deltaTime, float speed, bool inAir) {
  deltaTime *= asmSpeed_;
  const float before = time_, fightBefore = fightTime_;
  time_ += deltaTime;
  fightTime_ += deltaTime;
  Tell(kMoments, action_, before, time_);
  Tell(kFightMoments, fight_, fightBefore, fightTime_);
  TellCrash(before, time_);
  Show(ChooseClip(deltaTime, speed, inAir));
  if (chargeBroken_ && shown_ == "run") {
    chargeBroken_ = false;
    events.OnCheckpointChargeBroken();  // he may go on charging
  }
  AdvanceClips(deltaTime, speed);
  PlaceFigure(deltaTime);
  PlaceCamera(deltaTime);
  if (flashTime_ > 0) {
    flashTime_ = std::max(flashTime_ - deltaTime, 0.0f);
    Flash(flashTime_ / kFlashTime);
  }
}

// What listens may begin something else; then the rest of this one is off.
template <class Playing>
void MainCharacterAnimationController::Tell(const std::vector<Moment<Playing>>& moments, const Playing& playing,
                                            float from, float to) {
  const Playing told = playing;
  for (const auto& moment : moments) {
    if (moment.action == told && moment.time > from && moment.time <= to) (events.*moment.event)();
    if (playing != told) return;
  }
}

void MainCharacterAnimationController::TellCrash(float from, float to) {
  if (!Crashes()) return;
  const bool falls = hitAction_ == HitAction::FallDown || hitAction_ == HitAction::WallSlam;
  if (from < kSitsDown && to >= kSitsDown) falls ? events.OnWaterSplash() : events.OnFloorFallVfx();
  if (from < kCrashTime && to >= kCrashTime) falls ? events.OnFallEnd() : events.OnCrashEnd();
}

const char* MainCharacterAnimationController::ChooseClip(float deltaTime, float speed, bool inAir) {
  landTime_ -= deltaTime;
  if (!inAir && airTime_ > kShortestFlight) {
    landTime_ = kLandTime;
    LandSound.Play();
  }
  airTime_ = inAir ? airTime_ + deltaTime : 0;
  if (Crashes()) return "crash";
  for (const auto& pose : kFightPoses)
    if (pose.action == fight_ && fightTime_ < pose.until) return pose.clip;
  for (const auto& pose : kPoses)
    if (pose.action == action_ && time_ < pose.until) return pose.clip;
  if (inAir) return "jump";
  if (landTime_ > 0) return "land";
  return speed > 0 ? "run" : "idle";
}

void MainCharacterAnimationController::Show(const std::string& clip) {
  if (shown_ == clip) return;
  shown_ = clip;
  const bool walks = clip == "run" || clip == "idle";
  if (!walks) Clips->Rewind(clip);  // it may still be fading out
  Clips->CrossFade(clip, walks ? 0.14f : clip == "land" || clip == "crash" ? 0.05f : 0.08f);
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
  const float wall = leansTo_ == 0 ? 0 : std::copysign(kWallSide, leansTo_);
  x_ = Approach(x_, x + wall, 19, deltaTime);
  const float height = hitAction_ == HitAction::FallDown ? -10 * time_ * time_  // out of sight
                       : action_ == Action::RooftopIn    ? ClimbHeight.Evaluate(time_)
                       : action_ == Action::RooftopOut   ? DropHeight.Evaluate(time_)
                                                         : 0;
  if (height == 0) viewHeight_ -= height_;  // he is where his leap took him, and is counted from there now
  height_ = height;
  hitTime_ = std::max(hitTime_ - deltaTime, 0.0f);
  lean_ = Approach(lean_, leansTo_, 10, deltaTime);
  const float shrinks = hitTime_ > 0 ? 0.14f * std::abs(std::sin(hitTime_ * 16)) : 0;
  Figure->SetLocalScale({1 + shrinks, 1 - shrinks, 1 + shrinks});
  Figure->SetLocalPosition({x_ - x, height_, 0});
  Figure->SetLocalRotation(engine::EulerRotation({0, 0, lean_ + (wobble_ ? 12 * std::sin(time_ * 22) : 0)}));
}

void MainCharacterAnimationController::PlaceCamera(float deltaTime) {
  const View* view = &kViews.front();
  for (const View& other : kViews)
    if (other.action == action_) view = &other;
  const float x = Node().Position().x;
  view_.place = engine::Lerp(view_.place, view->place, 1 - std::exp(-kViewRate * deltaTime));
  view_.down = Approach(view_.down, view->down, kViewRate, deltaTime);
  view_.fieldOfView = Approach(view_.fieldOfView, view->fieldOfView, kViewRate, deltaTime);
  viewHeight_ = Approach(viewHeight_, height_, 5, deltaTime);
  Camera->SetLocalPosition(view_.place + Vec3(std::clamp(x_, -kViewSide, kViewSide) - x, viewHeight_, 0));
  Camera->SetLocalRotation(engine::EulerRotation({-view_.down, 180, 0}));  // such anchors look backwards
  CameraAngle->SetLocalPosition({0, view_.fieldOfView / 100, 0});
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
  const float above = hero.y + height_ - worldHeight;  // below it when he falls off the rooftops
  const float size = above < -0.5f || leansTo_ != 0 ? 0 : 1 - 0.5f * engine::Clamp01(above / 2.5f);
  Shadow->SetPosition({x_, worldHeight + 0.03f, hero.z});
  Shadow->SetLocalScale({size, 1, size});
}

}  // namespace game
