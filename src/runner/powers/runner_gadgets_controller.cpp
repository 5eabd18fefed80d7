#include "runner/powers/runner_gadgets_controller.h"

#include "animation/animation_state_machine.h"
#include "engine/clips/clip_animation.h"
#include "engine/objects/scene_object.h"
#include "foundation/util/static_random.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/gadgets/jetbike_animation_controller.h"
#include "runner/powers/gadgets/jetpack_boss_controller.h"
#include "runner/powers/jet_bike_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(RunnerGadgetsController);

namespace {

constexpr float kSpeedIncreasePerSecond = 10, kTopSpeed = 50;  // of the chase, on top of the stage's speed
constexpr float kIntroDistance = 27, kMinimumChaseDistance = 40;
constexpr Vec3 kBikeOnJoint{0, -0.15f, 0};
constexpr size_t kUsualMovementNodes = 64;

}  // namespace

void RunnerGadgetsController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("CharacterAnimationController", characterAnimationController)("JetBikeController", jetBikeController);
  f("JetbikeAnimationController", jetbikeAnimationController).Optional("JetpackBossController", jetpackBossController);
}

CharacterPathKinematics& RunnerGadgetsController::Hero() const { return *runnerController->characterPathKinematics; }

template <class F>
void RunnerGadgetsController::ForBothRigs(F call) {
  call(*characterAnimationController);
  call(*jetbikeAnimationController);
}

void RunnerGadgetsController::Init(RunnerController& run) {
  if (runnerController) return;
  runnerController = run;
  BossMovementNodes.reserve(kUsualMovementNodes);
  ForBothRigs([](auto& rig) { rig.OnAwake(); });
  jetBikeController->OnAwake();
}

void RunnerGadgetsController::EndRun() {
  if (!runnerController) return;
  Reset();
  CurrentDistanceRan = 0;
}

// --- onto the bike ---

void RunnerGadgetsController::PrepareJetbike(CharacterInstance& character) {
  FCCharacterController& figure = *character.characterController;
  JetBikeController& bike = *jetBikeController;
  characterInstance = character;
  Enabled = true;
  figure.ActiveAddOns.push_back(&bike);
  bike.Init(figure.jointsController);
  bike.Node().SetParent(figure.JetBikeJoint.Get(), false);
  bike.Node().SetLocalPosition(kBikeOnJoint);
  character.animationStateMachine->SetEnabled(false);
  Hero().CurrentRunnerState = MotionState::Jetbiking;
  bike.Node().SetActive(true);
  ForBothRigs([](auto& rig) { rig.Node().SetActive(true); });
  characterAnimationController->Init(*figure.Animation, character.CharacterType, figure.Node());
  jetbikeAnimationController->Init(*bike.Animation, CharacterType::None, bike.Node());
  if (figure.SkateTransform) figure.SkateTransform->SetActive(false);
  bike.Speedup(false);
  Subscribe(true);
}

void RunnerGadgetsController::Subscribe(bool on) {
  auto listen = [&](auto& event, auto* listener, auto handler) {
    event.Remove(listener, handler);
    if (on) event.Add(listener, handler);
  };
  using Stage = RunnerGadgetsController;
  RunnerEvents& events = RunnerEvents::Instance();
  listen(events.OnSpeedRampEnter, this, &Stage::OnSpeedRampEnter);
  listen(events.OnLevelBlockSpawned, this, &Stage::OnLevelBlockSpawned);
  listen(events.OnLevelBlockEntered, this, &Stage::OnLevelBlockEntered);
  listen(events.OnOffsetTo000, this, &Stage::OffsetWorld);

  auto& rider = dynamic_cast<JetbikeAnimationEvents&>(*characterAnimationController->baseAnimationEvents);
  RunnerController* run = runnerController.Get();
  // It belongs to a base that is no object: the event needs it as the run's own.
  void (RunnerController::*const enterStage)() = &RunnerController::TryTriggerTeleportToGadgetStage;
  listen(rider.OnGadgetAppearEnd, run, enterStage);
  listen(rider.OnSaveMeEnd, run, &RunnerController::OnSaveMeEnd);
  listen(rider.OnEnableInput, run, &RunnerController::OnEnableInput);
  listen(rider.OnCrashEnd, &Hero(), &CharacterPathKinematics::OnCrashEnd);
  listen(rider.OnGadgetCrash, this, &Stage::GadgetCrash);
  listen(rider.OnGadgetRestart, this, &Stage::GadgetRestart);
  listen(rider.OnDuckStart, this, &Stage::OnDuckStart);
  listen(rider.OnDuckEnd, this, &Stage::OnDuckEnd);
  listen(rider.OnEnableAnimatedCamera, this, &Stage::OnEnableAnimatedCamera);
  listen(rider.OnDisableAnimatedCamera, this, &Stage::OnDisableAnimatedCamera);
  listen(rider.SetRandomJumpIndex, this, &Stage::SetRandomJumpIndex);
}

void RunnerGadgetsController::SetGadgetStageLength(float chaseLength, float speedChaseLength) {
  ChaseDistance = chaseLength;
  SpeedChaseDistance = speedChaseLength;
}

void RunnerGadgetsController::OnWhiteScreenToGadgetStage() {
  RunnerUIController& display = *runnerController->runnerUiController;
  SetJetbikeAction(JetbikeAction::ChaseIntro);
  Camera().EnableSuperspeedTunnel(true, {.calculateFieldOfView = true});
  display.PlayShowUIAnimation(false, false);
  display.EnableGadgetUI(true);
  CurrentDistanceRan = 0;
  PreviousWorldZPosition = Hero().WorldSpacePosition.z;
  MinDistance = kIntroDistance;
  characterInstance->TryEnableGadgetColors(true, GadgetType::JetBike);
  runnerController->pickUpsController->PauseBoosts(false, true);
  jetBikeController->Speedup(true);
}

// --- the ride ---

void RunnerGadgetsController::OnUpdate(float deltaTime) {
  if (!Enabled) return;
  ForBothRigs([&](auto& rig) { rig.TryUpdate(deltaTime); });
  jetBikeController->RotatePropellers(deltaTime);
  if (IsSuperSpeed) {
    CurrentSpeedIncrease = std::min(CurrentSpeedIncrease + kSpeedIncreasePerSecond * deltaTime, kTopSpeed);
    Hero().IncreaseSpeed(CurrentSpeedIncrease, 0, false);
  }
  const float progress = ChaseDistance > 0 ? engine::Clamp01(CurrentDistanceRan / ChaseDistance) : 1;
  runnerController->runnerUiController->UpdateGadgetProgressBar(progress, false);
  const float z = Hero().WorldSpacePosition.z;
  CurrentDistanceRan += z - std::exchange(PreviousWorldZPosition, z);
}

void RunnerGadgetsController::OffsetWorld(Vec3 offset) {
  PreviousWorldZPosition += offset.z;
  for (Vec3& node : BossMovementNodes) node += offset;
}

void RunnerGadgetsController::OnLevelBlockSpawned(const LevelBlockData& block, Vec3 position) {
  for (Vec3 node : block.MovementNodes) BossMovementNodes.push_back(node + position);
}

void RunnerGadgetsController::OnLevelBlockEntered(const LevelBlockData& block) {
  if (block.Type != LevelBlockTypes::Special) return;
  if (block.SubType == LevelBlockSubTypes::Intro) {
    EnableSuperSpeed(true);
    SetJetbikeAction(JetbikeAction::FinalChaseStart);
    ForBothRigs([](auto& rig) { rig.SetAnimationInFinalChase(true); });
    InBossChase = true;
  } else if (block.SubType == LevelBlockSubTypes::Outro) {
    runnerController->runnerInputController->EnableInput(false);
    Hero().AnimateCharacterToMiddleLane();
    InBossChase = true;
  }
}

void RunnerGadgetsController::EnableSuperSpeed(bool on) {
  IsSuperSpeed = on;
  jetBikeController->Speedup(on);
  Camera().EnhanceSuperspeedTunnel(on);
  if (on) return;
  Hero().ResetIncreasedSpeed();
  CurrentSpeedIncrease = 0;
}

void RunnerGadgetsController::OnSpeedRampEnter() {
  SetJetbikeAction(JetbikeAction::SpeedRampStart);
  jetBikeController->Speedup(true);
}

// --- what the hero does, passed on to rider and bike ---

void RunnerGadgetsController::SetJetbikeAction(JetbikeAction action) {
  if (Enabled) ForBothRigs([&](auto& rig) { rig.SetJetbikeAction(action); });
}

void RunnerGadgetsController::TrySetAnimationAction(CharacterAction action) {
  if (Enabled) ForBothRigs([&](auto& rig) { rig.TrySetAnimationAction(action); });
}

void RunnerGadgetsController::TrySetFightAction(FightAction action) {
  if (Enabled) ForBothRigs([&](auto& rig) { rig.TrySetFightAction(action); });
}

void RunnerGadgetsController::TrySetHitAnimationAction(HitAction action) {
  if (Enabled) ForBothRigs([&](auto& rig) { rig.TrySetHitAnimationAction(action); });
}

void RunnerGadgetsController::TrySetAnimationInAir(bool inAir) {
  if (!Enabled) return;
  if (!inAir) runnerController->pickUpsController->OnMagnetEnd(true);  // a ramp's magnet lasts for its flight
  ForBothRigs([&](auto& rig) { rig.SetAnimationInAir(inAir); });
}

void RunnerGadgetsController::TrySetShadowValues(float shadowYOffset, float shadowFade) {
  if (Enabled) jetBikeController->SetShadowValues(shadowYOffset, shadowFade);
}

void RunnerGadgetsController::ChangeJetbikeRenderQueue(bool overTunnel) {
  if (runnerController) jetBikeController->ChangeRenderQueue(overTunnel);
}

// --- what the rider's clips tell ---

void RunnerGadgetsController::GadgetCrash() {
  jetBikeController->EnableJetbikeIdleEffects(false);
  runnerController->OnHitVfx();
  Camera().EnableSuperspeedTunnel(false, false);
}

void RunnerGadgetsController::GadgetRestart() {
  jetBikeController->EnableJetbikeIdleEffects(true);
  Camera().EnableSuperspeedTunnel(true, {.calculateFieldOfView = true});
}

void RunnerGadgetsController::OnDuckStart() {
  Hero().OnDuckStart();
  jetBikeController->SlideStart();
}

void RunnerGadgetsController::OnDuckEnd() {
  Hero().OnDuckEnd();
  jetBikeController->SlideEnd();
}

void RunnerGadgetsController::OnEnableAnimatedCamera(float blendStart, float blendEnd, bool /*followCurve*/,
                                                     bool clamp) {
  Camera().SetAnimatedCameraMode(blendStart, blendEnd, {.clamped = clamp});
  Camera().SetAnimatedCameraStartBlend(0.25f);
}

void RunnerGadgetsController::OnDisableAnimatedCamera() {
  if (Camera().IsCameraInAnimation()) Camera().SetNormalCameraAfterBlend(0.2f);
}

void RunnerGadgetsController::SetRandomJumpIndex() {
  const int index = StaticRandom::Next(2);
  ForBothRigs([&](auto& rig) { rig.SetJumpIndex(index); });
}

// --- off the bike ---

void RunnerGadgetsController::OnGadgetStageToTeleportEnd(bool isVictory) {
  if (!Enabled) return;
  SetJetbikeAction(JetbikeAction::JetbikeEnd);
  ForBothRigs([&](auto& rig) { rig.SetAnimationIsVictory(isVictory); });
}

void RunnerGadgetsController::OnWhiteScreenFromGadgetStage() {
  if (!runnerController) return;
  Reset();
  runnerController->runnerInputController->EnableInput(true);
  runnerController->pickUpsController->Reset();
  Camera().EnableSuperspeedTunnel(false, false);
  runnerController->runnerUiController->EnableGadgetUI(false);
}

void RunnerGadgetsController::DismountToCheer() {
  if (!Enabled) return;
  Reset();
  Camera().EnableSuperspeedTunnel(false, false);
}

void RunnerGadgetsController::Reset() {
  EnableSuperSpeed(false);
  if (!std::exchange(Enabled, false)) return;
  JetBikeController& bike = *jetBikeController;
  CharacterInstance& character = *std::exchange(characterInstance, nullptr);
  character.TryEnableGadgetColors(false, GadgetType::JetBike);
  ForBothRigs([](auto& rig) { rig.Reset(); });  // while its events are still heard: a slide ends with it
  Subscribe(false);
  bike.SlideEnd();
  bike.Node().SetActive(false);
  bike.Node().SetParent(&Node(), false);
  std::erase_if(character.characterController->ActiveAddOns, [&](auto& addOn) { return addOn.Get() == &bike; });
  character.animationStateMachine->SetEnabled(true);
  MainCharacterAnimationController& animation = *character.mainCharacterAnimationController;
  animation.SetCharacterIndex(MainCharacterAnimationController::GetRightCharacterIndex(character.CharacterType));
  animation.SetAnimationAction(CharacterAction::Start);
  Hero().CurrentRunnerState = MotionState::Running;
  BossMovementNodes.clear();
  InBossChase = false;
}

// --- the jetpack boss ---

float RunnerGadgetsController::DistanceToPlayer() const {
  if (!runnerController || !jetpackBossController) return 0;
  return jetpackBossController->Node().Position().z - Hero().WorldSpacePosition.z;
}

float RunnerGadgetsController::BossMovementSpeed() const {
  const float speed = Hero().RunningSpeed, distance = DistanceToPlayer();
  if (InBossChase) return SpeedChaseDistance > 0 ? speed * (SpeedChaseDistance - MinDistance) / SpeedChaseDistance : 0;
  return distance <= 0 ? 2 * speed : speed * MinDistance / distance;
}

void RunnerGadgetsController::OnBossIntroEnd() { MinDistance = kMinimumChaseDistance; }
void RunnerGadgetsController::OnBoxCollect() { runnerController->runnerUiController->PlayPremiumBoxRewardSequence(); }

}  // namespace game
