#include "runner/track/teamwork/teamwork_controller.h"

#include "animation/animation_state_machine.h"
#include "characters/skins/character_customizations.h"
#include "characters/skins/character_skin_group.h"
#include "engine/clips/clip_animation.h"
#include "engine/objects/scene_object.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/superpowers/superpower_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_state_data.h"
#include "runner/effects/camera_shake_controller.h"
#include "runner/track/teamwork/teamwork_animation_controller.h"
#include "runner/track/teamwork/teamwork_checkpoint.h"
#include "sequencing/plover_sequence.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;
using sequencing::PloverSequence;

CLASS(TeamworkController).MustBind();

namespace {

void Shake(float intensity, float duration, float delay) {
  if (auto& shake = Main::Instance().cameraFollowPlayer->cameraShakeController)
    shake->Shake(intensity, duration, delay);
}

MainCharacterAnimationController& HeroAnimation(const RunnerController& run) {
  return *run.runnerStateData->ActiveCharacter->mainCharacterAnimationController;
}

}  // namespace

void TeamworkController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("TrappedAnimationController", TrappedAnimationController)("RaccoonAnimationController", RaccoonAnimationController);
  f("RaccoonScratchMarksSequenceReference", RaccoonScratchMarksSequenceReference);
  f("TeamworkDashSequenceReference", TeamworkDashSequenceReference);
}

void TeamworkController::Init(CharacterManager& characters, RunnerController& run) {
  if (runnerController) return;
  characterManager = characters;
  runnerController = run;
  TrappedAnimationController->OnAwake();
  RaccoonAnimationController->OnAwake();
  TeamworkDashSequence = engine::Instantiate(*TeamworkDashSequenceReference, &Node()).Get<PloverSequence>();
  RaccoonScratchMarksSequence =
      engine::Instantiate(*RaccoonScratchMarksSequenceReference, &Node()).Get<PloverSequence>();
  ListenToClips();
}

// The clips only tell of anything after the hit.
void TeamworkController::ListenToClips() {
  using Rescue = TeamworkController;
  TeamworkAnimationEvents& freed = TrappedAnimationController->Events();
  freed.OnFrienDashStart.Add(this, &Rescue::OnFriendDashStart);
  freed.OnFriendDashEnd.Add(this, &Rescue::OnFriendDashEnd);
  freed.OnRaccoonKO.Add(this, &Rescue::OnRaccoonKO);
  freed.OnSlowMotionStart.Add(this, &Rescue::OnSlowMotionStart);
  freed.OnSequenceEnd.Add(this, &Rescue::OnSequenceEnd);
  TeamworkAnimationEvents& guard = RaccoonAnimationController->Events();
  guard.OnRaccoonStartPushback.Add(this, &Rescue::OnRaccoonPushbackStart);
  guard.OnRaccoonEndPushback.Add(this, &Rescue::OnRaccoonPushbackEnd);
  guard.OnRaccoonDisappear.Add(this, &Rescue::OnRaccoonDisappear);
  guard.OnRaccoonScratch.Add(this, &Rescue::OnRaccoonScratch);
  guard.OnRaccoonDespawn.Add(this, &Rescue::OnRaccoonDespawn);
}

void TeamworkController::ListenToCheckpoint(bool on) {
  auto listen = [&](engine::Event<>& event, void (TeamworkController::*handler)()) {
    event.Remove(this, handler);
    if (on) event.Add(this, handler);
  };
  RunnerEvents& events = RunnerEvents::Instance();
  listen(events.OnTeamworkAlert, &TeamworkController::OnTeamworkAlert);
  listen(events.OnTeamworkCheckpointHit, &TeamworkController::OnTeamworkCheckpointHit);
  listen(events.OnTeamworkCheckpointExit, &TeamworkController::OnTeamworkExit);
}

engine::SceneObject& TeamworkController::FriendModel() const { return TrappedCharacter->characterController->Node(); }

// --- before the hero comes ---

void TeamworkController::SpawnTrappedCharacter() {
  const CharacterType runner = runnerController->runnerStateData->ActiveCharacter->CharacterType;
  const auto others = characterManager->characterCustomizations->GetCharactersExceptType(runner, std::nullopt);
  const int picked = engine::Random::Shared().Range(0, int(others.size()));
  TrappedCharacter = characterManager->LoadCharacter(others[size_t(picked)]->Id, true);
}

void TeamworkController::PrepareTeamwork(BigTeamworkRaccoonObstacle& guard) {
  if (!TrappedCharacter) return;
  RaccoonObstacleToDespawn = guard;
  guard.InRescue = true;
  PrepareTrappedCharacter(guard.Node());
  PrepareRaccoon();
  SetTeamworkAnimationAction(TeamworkAnimationAction::TeamworkIdle);
  ListenToCheckpoint(true);
}

void TeamworkController::PrepareTrappedCharacter(engine::SceneObject& guard) {
  CharacterInstance& trapped = *TrappedCharacter;
  FCCharacterController& figure = *trapped.characterController;
  PreviousTrappedParent = figure.Node().Parent();
  figure.Node().SetParent(&guard, false);
  figure.ChangeToNormalMaterials();
  figure.EnableGlow(false);
  trapped.animationStateMachine->SetEnabled(false);
  trapped.mainCharacterAnimationController->Enabled = false;
  TrappedAnimationController->Node().SetActive(true);
  TrappedAnimationController->Init(*figure.Animation, trapped.CharacterType, figure.Node());

  figure.InstantiateCheckpointHit(*characterManager->characterCustomizations->CheckpointHitReference,
                                  trapped.CharacterType);
  figure.CheckpointHit->Node().SetLocalScale(figure.CheckpointHit->Node().LocalScale() * 0.8f);
  figure.InstantiateSuperpower(*trapped.skinData->SuperpowerReference);
  figure.superpowerController->EnableTrail(false, TrailTypes::TeamworkDash);
  TeamworkDashSequence->Node().SetActive(true);
  TeamworkDashSequence->Node().SetParent(figure.VFXJoint.Get(), false);
  TeamworkDashSequence->Play(engine::NameOf(trapped.CharacterType), true);
  TeamworkDashSequence->Play("Alert", false);
}

void TeamworkController::PrepareRaccoon() {
  RaccoonCharacterController& model = *RaccoonObstacleToDespawn->raccoon;
  model.raccoonAnimationController->Reset();  // or the clip that it plays would go on below the rescue's
  model.raccoonAnimationController->SetEnabled(false);
  RaccoonAnimationController->Node().SetActive(true);
  RaccoonAnimationController->Init(*model.raccoonAnimationController->Animation, CharacterType::None, model.Node());
  RaccoonScratchMarksSequence->Node().SetParent(model.RootJoint.Get());
}

void TeamworkController::SetTeamworkAnimationAction(TeamworkAnimationAction action) {
  TrappedAnimationController->SetAnimationAction(action);
  RaccoonAnimationController->SetAnimationAction(action);
}

// --- he comes, and rams the guard or misses him ---

void TeamworkController::OnTeamworkAlert() {
  RunnerEvents::Instance().OnTeamworkAlert.Remove(this, &TeamworkController::OnTeamworkAlert);
  SetTeamworkAnimationAction(TeamworkAnimationAction::TeamworkAlert);
}

void TeamworkController::OnTeamworkCheckpointHit() {
  const float heroZ = runnerController->characterPathKinematics->WorldSpacePosition.z;
  ShouldMoveWithPlayer = true;
  DistanceToCharacterOnImpact = std::max(FriendModel().Position().z - heroZ, 0.0f);
  FriendModel().SetParent(PreviousTrappedParent.Get(), false);
  SetTeamworkAnimationAction(TeamworkAnimationAction::TeamworkAction);
  Shake(0.4f, 0.5f, 0);
  ListenToCheckpoint(false);
  TeamworkDashSequence->Play("Stop", true);
}

void TeamworkController::OnTeamworkExit() {
  TeamworkDashSequence->Play("Stop", true);
  ListenToCheckpoint(false);
  const bool onLeftLane = runnerController->characterPathKinematics->CurrentLane == 0;
  HeroAnimation(*runnerController).SetTeamworkLookBackAnimation(onLeftLane ? LookBackSide::Right : LookBackSide::Left);
  Reset();
}

// --- the friend's dash ---

void TeamworkController::OnFriendDashStart() {
  TeamworkDashSequence->Play("Start", false);
  TrappedCharacter->characterController->superpowerController->EnableTrail(true, TrailTypes::TeamworkDash);
  ShouldClearWithDash = true;
}

void TeamworkController::OnFriendDashEnd() {
  FCCharacterController& figure = *TrappedCharacter->characterController;
  ShouldClearWithDash = false;
  runnerController->ClearObstaclesWithTeamworkFriend(figure.VFXJoint->Position(), true);
  figure.superpowerController->EnableTrail(false, TrailTypes::TeamworkDash);
}

void TeamworkController::OnRaccoonKO() {
  TrappedCharacter->characterController->CheckpointHit->Play("Hit", false);
  Shake(0.25f, 0.25f, 0.1f);
}

void TeamworkController::OnSlowMotionStart() { GameTime::StartSlowMotion(0.75f, 0.1f, 0); }

// Both ends come from within a machine's step, so the late step carries them out.
void TeamworkController::OnSequenceEnd() {
  ShouldMoveWithPlayer = false;
  shouldDespawnFriend_ = true;
}

// --- the guard's end ---

void TeamworkController::OnRaccoonDisappear() { RaccoonObstacleToDespawn->OnRaccoonDisappear(); }

void TeamworkController::OnRaccoonScratch(bool on) {
  PloverSequence& marks = *RaccoonScratchMarksSequence;
  if (!on) {
    marks.Play("Stop", false);
    return marks.Node().SetParent(&Node());
  }
  const RaccoonCharacterController& model = *RaccoonObstacleToDespawn->raccoon;
  marks.SetVectorParameter("LeftHandPosition", engine::Vec4(model.LeftHandJoint->Position(), 0));
  marks.SetVectorParameter("RightHandPosition", engine::Vec4(model.RightHandJoint->Position(), 0));
  marks.Play("Start", false);
}

void TeamworkController::OnRaccoonDespawn() {
  ShouldDespawnRaccoon = true;
  HeroAnimation(*runnerController).SetAnimationAction(CharacterAction::RunCheer);
}

// --- each frame ---

void TeamworkController::OnUpdate(float deltaTime) {
  TrappedAnimationController->TryUpdate(deltaTime);
  RaccoonAnimationController->TryUpdate(deltaTime);
}

void TeamworkController::OnLateUpdate() {
  if (ShouldDespawnRaccoon) TryDespawnRaccoon();
  if (shouldDespawnFriend_) TryDespawnTrappedCharacter();
  if (ShouldMoveWithPlayer) MoveWithPlayer();
  if (ShouldClearWithDash)
    runnerController->ClearObstaclesWithTeamworkFriend(TrappedCharacter->characterController->VFXJoint->Position(),
                                                       false);
  if (ShouldClearWithRaccoon)
    runnerController->ClearObstaclesWithRaccoon(RaccoonObstacleToDespawn->raccoon->AnimatedJoint->Position(), false);
}

void TeamworkController::MoveWithPlayer() {
  const Vec3 place(0, 0, runnerController->characterPathKinematics->WorldSpacePosition.z + DistanceToCharacterOnImpact);
  if (TrappedCharacter) FriendModel().SetPosition(place);
  if (RaccoonObstacleToDespawn) RaccoonObstacleToDespawn->Node().SetPosition(place);
}

// --- the end ---

void TeamworkController::TryDespawnRaccoon() {
  ShouldDespawnRaccoon = ShouldClearWithRaccoon = false;
  if (!RaccoonObstacleToDespawn) return;
  RaccoonAnimationController->Reset();
  RaccoonObstacleToDespawn->raccoon->raccoonAnimationController->SetEnabled(true);
  RaccoonScratchMarksSequence->Node().SetParent(&Node());
  BigTeamworkRaccoonObstacle& guard = *std::exchange(RaccoonObstacleToDespawn, nullptr);
  if (std::exchange(guard.InRescue, false))
    runnerController->RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(guard);
}

void TeamworkController::TryDespawnTrappedCharacter() {
  ShouldClearWithDash = shouldDespawnFriend_ = false;
  if (!TrappedCharacter) return;
  TrappedAnimationController->Reset();
  TeamworkDashSequence->Node().SetActive(false);           // with his cage, when nobody has freed him
  TeamworkDashSequence->Node().SetParent(&Node(), false);  // or it would end with him
  characterManager->DestroyCharacter(std::exchange(TrappedCharacter, nullptr).Get());
}

void TeamworkController::Reset() {
  TryDespawnRaccoon();
  TryDespawnTrappedCharacter();
  ShouldMoveWithPlayer = false;
}

void TeamworkController::EndRun() {
  if (!runnerController) return;
  Reset();
  ListenToCheckpoint(false);
}

}  // namespace game
