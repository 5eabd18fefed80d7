// Portals: the picture turns white, the track makes way for another world's, and the run goes on there. And the way
// onto the rooftops and down again.
#include "audio/game_audio_event_manager.h"
#include "data/save/net_mgr.h"
#include "engine/geometry/random.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "foundation/logging/bl_log.h"
#include "progression/events/special_events_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/missions/main_mission_unlock_runner_mgr.h"
#include "progression/tutorial/runner_tutorials_controller.h"
#include "publisher/runner_report_record_manager.h"
#include "publisher/sdk_center_manager.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_animation_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/rt_character_mgr.h"
#include "runner/character/superpowers/superpower_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/rz_game_manager.h"
#include "runner/core/streaming/horizon_controller.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/prefab_pool_manager.h"
#include "runner/core/streaming/road_behaviour.h"
#include "runner/core/streaming/run_configuration.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/screen_fades.h"
#include "runner/effects/vfx_manager.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/fever_controller.h"
#include "runner/powers/runner_gadgets_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "runner/track/placeable_object.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

namespace {

constexpr float kWarp = 0.83f;       // seconds before the white comes
constexpr float kWhitePeak = 0.84f;  // of its second

bool IsToBoss(PortalConfigType type) { return type == PortalConfigType::Boss || type == PortalConfigType::BossCrazy; }

// The player came to run at another speed step.
void ReportSpeed(int speed) {
  constexpr int kSlowest = 14, kFastest = 24;
  // Speed steps are the even numbers from 14 to 24; others go unreported.
  if (speed < kSlowest || speed > kFastest || speed % 2 != 0) return;
  const int step = (speed - kSlowest) / 2;
  // Speed 14 gives step 0, 20 gives 3 and 24 gives 5. The events for these speeds must therefore
  // stand in this order, without gaps, in the enum.
  SdkCenterManager::Instance().ReportClick(AliCloudClickEvent(int(AliCloudClickEvent::endless_speed_14) + step));
}

}  // namespace

// --- into the white ---

void RunnerController::TriggerPortal(WorldData* nextWorld, PortalConfigType type, bool isVic) {
  // One teleport at a time. A second portal touched before the first has finished is ignored.
  if (characterPathKinematics->GameOver || IsTeleporting()) return;
  RunnerStateData& data = *runnerStateData;
  if (IsToBoss(type)) data.PreviousWorld = nullptr;  // the boss is not on the way back
  // After the line above, a boss portal must name its world, while other portals can rely on the
  // way back alone.
  if (!data.PreviousWorld && !nextWorld) return BlLog::ErrorT("RunnerController", "a portal leads nowhere");

  // PortType still holds the portal taken before this one, as it is overwritten only further down.
  // The choice of intro thus depends on where he comes from as well as on where he goes.
  if (type == PortalConfigType::BossCrazy || PortType == PortalConfigType::Boss)
    characterPathKinematics->StartPortalIntro();
  else if (PortType != PortalConfigType::SideWorld)
    runnerGadgetsController->OnGadgetStageToTeleportEnd(isVic && data.PreviousWorld);
  if (InGadgetStage) OnGadgetStageEnd();
  // The way back comes first: while a previous world is set, nextWorld is not used.
  if (data.PreviousWorld) {
    teleport_.to = Teleport::To::PreviousWorld;
    teleport_.world = data.PreviousWorld;
  } else {
    bossFightController->EndRun();
    teleport_.to = Teleport::To::NewWorld;
    teleport_.world = nextWorld;
  }
  // Replaced only after the tests on the old value. LeavePortal reads it once the screen is white.
  PortType = type;
  characterPathKinematics->InFever = false;
  character_->mainCharacterAnimationController->SetRunNormalTypeIndex(0);
  Main::Instance().cameraFollowPlayer->EnableTunnel(TunnelType::Portal);
  // The goal and the world in teleport_ have to be set by now, since this starts the countdown
  // that leads to EndTeleport.
  TriggerTeleport();
  // Cleared on every portal that is taken; TeleportToBossFight sets it again once a fight has
  // really begun.
  data.IsInBossWorld = false;
}

void RunnerController::TryTriggerTeleportToGadgetStage() {
  if (characterPathKinematics->GameOver || IsTeleporting()) return;
  teleport_.to = Teleport::To::GadgetStage;
  // CurrentGadgetWorld must be chosen beforehand, as TeleportToGadgetStage dereferences it.
  teleport_.world = CurrentGadgetWorld;
  TriggerTeleport();
}

void RunnerController::TriggerHeadStart() {
  if (characterPathKinematics->GameOver || IsTeleporting()) return;
  teleport_.to = Teleport::To::HeadStart;
  // A head start stays in the current world; the teleport only hides the rebuilding of the track.
  teleport_.world = runnerStateData->CurrentWorld;
  TriggerTeleport();
}

void RunnerController::TriggerTeleport() {
  HideAllObjects();
  pickUpsController->PauseBoosts(true, false);
  // Starts the countdown that UpdateTeleport runs down. Until EndTeleport he neither moves nor
  // takes input, so nothing can happen to him on a track that is being cleared.
  teleport_.untilWhite = kWarp;
  characterPathKinematics->PauseInput();
  characterPathKinematics->CanMove = false;
}

// The change of world empties the lists.
void RunnerController::HideAllObjects() {
  // Effects waiting for a delayed despawn are finished off first, before the blocks and objects
  // around them go.
  vfxManager->CleanupDelayedDespawns();
  DespawnLevelBlocks();
  HideObjects();
}

// True from the choice of a goal until teleport_.Reset, so it covers the warp, the fade and the
// change of world.
bool RunnerController::IsTeleporting() const { return teleport_.to != Teleport::To::Nowhere; }

void RunnerController::UpdateTeleport() {
  // Zero or less means either that no warp is running or that the fade has already begun. The
  // countdown crosses zero once per teleport, so the fade starts once: after 0.03 a frame of 0.04
  // leaves -0.01, and later frames return at the first test.
  if (teleport_.untilWhite <= 0 || (teleport_.untilWhite -= engine::Time::Delta()) > 0) return;
  CameraFollowPlayer& camera = *Main::Instance().cameraFollowPlayer;
  if (teleport_.to == Teleport::To::HeadStart)
    camera.HeadStart(*teleport_.world, characterPathKinematics->WorldSpacePosition);
  // EndTeleport is handed to the fade as its callback, so the change of world happens behind the
  // white and not in view.
  camera.DipToWhiteHeadStartEndController->Fade(1, kWhitePeak, {this, &RunnerController::EndTeleport});
}

void RunnerController::UpdateDips() {
  Main::Instance().cameraFollowPlayer->DipToWhiteHeadStartEndController->OnUpdate();
}

// --- out of the white ---

void RunnerController::EndTeleport() {
  Main& root = Main::Instance();
  CameraFollowPlayer& camera = *root.cameraFollowPlayer;
  // The run may have been slowed down or sped up before the portal; the new track begins at normal
  // time.
  engine::Time::SetScale(1);
  characterPathKinematics->ResumeInput();
  characterPathKinematics->ResetInput();
  if (auto& skates = characterController->SkateTransform) skates->SetActive(false);
  // Three lanes is the default for each arrival. It undoes the two lanes of TeleportToFeverWorld.
  RoadBehaviour::SetLaneCount(3);
  // Runs for each kind of teleport, so leaving the winter world switches the snow and the freeze
  // display off again.
  ShowWinter(teleport_.world && teleport_.world->World == Worlds::SideWorld1);

  // Each branch ends up calling teleport_.Reset, which is why the goal is looked at here and
  // nowhere after.
  if (teleport_.to == Teleport::To::HeadStart) {
    OnHeadStartEnd();
  } else if (teleport_.to == Teleport::To::GadgetStage) {
    TeleportToGadgetStage();
  } else if (teleport_.to == Teleport::To::PreviousWorld) {
    camera.UseCustomCulling = true;
    root.rtCharacterMgr->SetASMState(true);
    TeleportToPreviousWorld();
  } else if (teleport_.to == Teleport::To::NewWorld) {
    LeavePortal(*teleport_.world);
  }
  pickUpsController->PauseBoosts(false, true);
  // He may move only now that the new track lies under him.
  characterPathKinematics->CanMove = true;
  camera.EnableTunnel(TunnelType::None);
}

// In the portal's own way.
void RunnerController::LeavePortal(WorldData& world) {
  RunnerStateData& data = *runnerStateData;
  RTCharacterMgr& shownHero = *Main::Instance().rtCharacterMgr;
  switch (PortType) {
    case PortalConfigType::SideWorld:
      // Recorded before the switch, because SwitchWorld replaces the current speed with that of
      // the new world.
      data.SavePreSP(CurrentSpeed());
      TeleportToNewWorld(world, true, world.GetTargetStageSpeedByEBSpeed(data.SpeedAtPreviousWorldEnter()), false);
      data.PreviousWorld = nullptr;  // its own portals lead on
      return;
    case PortalConfigType::BossCrazy:
      // Switched off for this kind of boss. IncreaseDefault and the return to the previous world
      // switch it on again.
      shownHero.SetASMState(false);
      return TeleportToBossFight();
    case PortalConfigType::Boss:
      return TeleportToBossFight();
    case PortalConfigType::IncreaseDefault:
      shownHero.SetASMState(true);
      return TeleportToNewWorld(world, false, world.GetTargetStageSpeedByBSpeed(data.SpeedAtPreviousWorldEnter()),
                                false);
    case PortalConfigType::Default:
      // The same kind of portal also leads out of a boss fight; the flag tells the two cases
      // apart.
      if (data.IsBossFightActive) return TeleportToNextWorldAndEndBossFight();
      return TeleportToNewWorld(world, false, world.GetTargetStageSpeedByEBSpeed(data.SpeedAtPreviousWorldEnter()),
                                false);
  }
}

void RunnerController::SwitchWorld(WorldData& world, bool runStart, int speed, bool isBossFight) {
  // A stage given for this world overrides the speed the caller worked out.
  if (const StageData* given = worldStreamingController->GivenStage(world)) speed = given->PlayerSpeed;
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  audio.WorldMusic = world.Music.RunnerAudio;
  // Forgotten on purpose: StartRooftopTransition takes null to mean that the rooftop intro has not
  // been heard in this world yet.
  audio.WorldRooftopMusic = nullptr;
  // The music of the new world is assigned before the states change, so that they do not start the
  // old track.
  SetMusicState(MusicState::Portal);
  SetMusicState(MusicState::Run);
  // The old blocks must be gone before streaming changes worlds, or blocks of both worlds would
  // stand on one track.
  EmptyTheTrack();
  // Taken before the first block of the new world is loaded, so checkpoints count on from the last
  // block of the old one.
  LastCheckpointLevelBlockIndex = LastLoadedLevelBlockIndex;
  worldStreamingController->SwitchToNewWorld(world, runStart, speed, isBossFight);
  LoadInitialWorldLevelBlock(nullptr);
  SetCurrentSpeed(speed);
  // Ends IsTeleporting. The goal and the world are forgotten from here on, so they have to be read
  // before this call.
  teleport_.Reset();
  runnerGadgetsController->OnWhiteScreenFromGadgetStage();
}

void RunnerController::EmptyTheTrack() {
  // Triggers and set pieces go before the blocks, so that none is left pointing at a track that no
  // longer exists.
  characterPathKinematics->ClearDynamicTriggers();
  characterPathKinematics->EndSetPieces();
  collisionController->ClearTriggers();
  RemoveAllLevelBlocks();
  OffsetTo000();
}

void RunnerController::ShowWinter(bool on) {
  if (auto& snow = Main::Instance().cameraFollowPlayer->WinterSceneEffect) snow->SetActive(on);
  runnerUiController->SetFreezeState(on);
}

void RunnerController::TeleportToNewWorld(WorldData& world, bool runStart, int nextSpeed, bool isBossFight) {
  // Reports the speed asked for. SwitchWorld may still replace it with that of a given stage,
  // whereas TeleportToPreviousWorld reports what is in force after the switch.
  ReportSpeed(nextSpeed);
  SwitchWorld(world, runStart, nextSpeed, isBossFight);
}

void RunnerController::TeleportToPreviousWorld() {
  // Needs a previous world; TriggerPortal chooses this goal only when there is one.
  WorldData& world = *runnerStateData->PreviousWorld;
  worldStreamingController->StartRun(world, false);
  // Read before the switch, so that he goes on with the recorded speed and not with one set on the
  // way.
  const int speed = runnerStateData->SpeedAtPreviousWorldEnter();
  BlLog::Error("下一速度======================{0}", speed);
  SwitchWorld(world, false, speed, false);
  ReportSpeed(CurrentSpeed());
}

void RunnerController::TeleportToFeverWorld() {
  WorldData& world = *universeData->FeverWorld;
  MainCharacterAnimationController& animation = *character_->mainCharacterAnimationController;
  SwitchWorld(world, true, world.GetTargetStageSpeedByEBSpeed(CurrentSpeed()), false);
  // Fever is left by a portal to a new world, as there is no way back to prefer.
  runnerStateData->PreviousWorld = nullptr;
  ShowWinter(false);
  // Has to follow any reset to three lanes. EndTeleport restores them when he leaves.
  RoadBehaviour::SetLaneCount(2);
  feverController->OnReset();
  characterPathKinematics->TriggerFever();
  // TriggerPortal clears this mark and the run type index when he goes through the next portal.
  characterPathKinematics->InFever = true;
  animation.SetAnimationInFever(true);
  animation.SetRunNormalTypeIndex(2);
}

void RunnerController::TeleportToGadgetStage() {
  runnerStateData->SavePreSP(CurrentSpeed());  // while he is still in a world whose speed is kept
  // The same order as in SwitchWorld: empty the track, switch the streaming, note the checkpoint,
  // load the first block. The current speed is kept, and the music is left as it is.
  EmptyTheTrack();
  worldStreamingController->SwitchToGadgetStage(*CurrentGadgetWorld, CurrentSpeed());
  LastCheckpointLevelBlockIndex = LastLoadedLevelBlockIndex;
  LoadInitialWorldLevelBlock(nullptr);
  teleport_.Reset();
  // Set only once the stage has been loaded. TriggerPortal looks at it to decide whether
  // OnGadgetStageEnd has to run.
  InGadgetStage = true;
  runnerGadgetsController->OnWhiteScreenToGadgetStage();
  ++RunnerReportRecordManager::Instance().JetbikeCnt;
}

void RunnerController::OnGadgetStageEnd() {
  // Leaves no gadget behind, so that the next stage starts with a clean state.
  runnerStateData->GadgetInfo.Reset();
  InGadgetStage = false;
  CurrentGadget = GadgetType::None;
}

void RunnerController::OnHeadStartEnd() {
  // He goes back to his start position before the track is emptied and rebuilt around him.
  characterAnimationController->ResetToStartPosition();
  runnerTutorialsController->Resume();
  EmptyTheTrack();
  worldStreamingController->TriggerHeadStart();
  worldStreamingController->SwitchToGadgetIntro();
  LoadInitialWorldLevelBlock(nullptr);
  teleport_.Reset();
  runnerUiController->TriggerHeadStartClose();
}

// --- boss fights ---

void RunnerController::PortalToBossStage(bool boss) { runnerStateData->IsBossFightActive = boss; }

void RunnerController::TeleportToBossFight() {
  RunnerStateData& data = *runnerStateData;
  WorldData& world = *teleport_.world;
  // The run must not stop for want of a stage: he enters the world at a speed worked out from his
  // current one, and no boss is started.
  if (world.BossStages.empty()) {  // the run goes on there without one
    BlLog::ErrorT("RunnerController", "the world {0} has no stage for a boss fight", world.Name());
    // Cleared so that the next Default portal is an ordinary one and does not try to end a fight
    // that never began.
    data.IsBossFightActive = false;
    return TeleportToNewWorld(world, false, world.GetTargetStageSpeedByEBSpeed(CurrentSpeed()), false);
  }
  // Recorded before the boss stage brings its own speed; TeleportToNextWorldAndEndBossFight reads
  // the recorded speed when the fight is over.
  data.SavePreSP(CurrentSpeed());
  runConfiguration->SetChance(LevelBlockTypes::Special, 100);
  // Chosen before the switch, since its speed is passed on in the next line.
  data.BossStage = world.BossStages[0];
  TeleportToNewWorld(world, false, data.BossStage->PlayerSpeed, true);
  // The boss is set up only after the world has been switched and its first block loaded, and the
  // data comes before the start of the fight.
  bossFightController->IniActiveBossData();
  bossFightController->StartRun();
  data.IsInBossWorld = true;
}

void RunnerController::TeleportToNextWorldAndEndBossFight() {
  RunnerStateData& data = *runnerStateData;
  // Cleared before the switch, because ChooseNextWorld stays in the current world for as long as
  // the flag is set.
  data.IsBossFightActive = false;
  runConfiguration->SetChance(LevelBlockTypes::Special, 100);
  WorldData& world = universeData->GetWorldByIndex(universeData->IndexOf(data.PreviousWorld.Get()));
  TeleportToNewWorld(world, false, data.SpeedAtPreviousWorldEnter(), false);
  // Played when the next world is already in place, so it runs on the new track.
  bossFightController->PlayOutro();
}

void RunnerController::DebugOpenBossFight() { runConfiguration->DebugOpenBossFight(); }

// Two ways lead to a boss. Once bosses are unlocked for the world, the count of endless runs and
// the conditions of the run decide; before that, only a current mission that asks for one. Both
// need a stage with boss blocks and no special event.
bool RunnerController::CanSpawnBoss() {
  if (Main::Instance().RZGameMgr->IsLevelRunnerType()) return false;  // the road behind a level's boss brings no other
  bool unlocked = MainMissionUnlockRunnerMgr::CheckIsCanTrigger(worldStreamingController->CurrentWorldData->World,
                                                                UnlockRunnerType::Boss);
  // With an unlock count of 3, a player who has entered the endless run twice gets none yet.
  if (unlocked && NetMgr::Instance().m_body->enterEndlessCount < runConfiguration->GetBossUnlockTimes()) return false;
  StageData* stage = worldStreamingController->GetCurrentStage();
  if (!stage || !stage->BossLevelBlockStartItems.IsValid() ||
      Main::Instance().specialEventsManager->IsPlayerInSpecialEventRunner)
    return false;
  if (unlocked) {
    // No boss directly after another: the world he came from must not have been a boss world.
    bool fromBoss = runnerStateData->SavePreworld && runnerStateData->SavePreworld->IsBossWorld();
    return !fromBoss && runConfiguration->EvaluateBossConditions();
  }
  MainMissionManager& missions = *Main::Instance().mainMissionManager;  // the mission that asks for it opens it
  const MainMission* mission = missions.GetMainMissionConfigById(missions.CurMissionId());
  // The test for an empty target protects the index that follows. Only the first entry counts, so
  // a boss named later in the list does not open one.
  return mission && !mission->target.empty() &&
         (mission->target[0] == "DefeatBossWorld1" || mission->target[0] == "DefeatBossWorld3");
}

// --- the choice of worlds ---

bool RunnerController::IsInSideStageWorld() const {
  const auto& world = worldStreamingController->CurrentWorldData;
  const auto& sides = universeData->SideWorlds;
  // The fever world counts as a side world although it is not in the list.
  return world == universeData->FeverWorld || std::find(sides.begin(), sides.end(), world) != sides.end();
}

WorldData* RunnerController::ChooseNextWorld(const std::vector<engine::Ref<WorldData>>& worlds,
                                             WorldData* activeWorld) {
  // During a boss fight nothing is drawn: the answer is the current world, whatever the list
  // holds.
  if (runnerStateData->IsBossFightActive) {
    return &universeData->GetWorldByIndex(universeData->IndexOf(runnerStateData->CurrentWorld.Get()));
  }
  auto canGo = [&](auto& world) { return world && world.Get() != activeWorld && world->IsValid(); };
  // Draws a place among the worlds that qualify, not among all of them, so unsuitable entries do
  // not shift the odds.
  int drawn = engine::Random::Shared().Range(0, int(std::count_if(worlds.begin(), worlds.end(), canGo)));
  // The draw is counted down only on worlds that qualify. With A, the active B, and C, a draw of 1
  // drops to 0 at A, leaves B out and picks C.
  for (auto& world : worlds)
    if (canGo(world) && drawn-- == 0) return world.Get();
  // Reached when no world qualifies; he then stays where he is, which may be null if the caller
  // gave none.
  return activeWorld;
}

// --- he lands, and dances ---

void RunnerController::OnLandingStart() {
  // Input stays off for the landing; OnLandingEnd gives it back.
  runnerInputController->EnableInput(false);
  characterController->Node().SetPosition(Vec3(0));
}

void RunnerController::OnLandingEnd() {
  CameraFollowPlayer& camera = *Main::Instance().cameraFollowPlayer;
  IsIntroTransition = false;
  camera.SetCameraMode(CameraFollowMode::Normal);
  camera.EnableTunnel(TunnelType::None);
  // The guide is set up only for players who have not passed the basic tutorial; for the others it
  // is reset.
  if (NetMgr::Instance().m_body->isPassBaseRunnerTutorial)
    characterPathKinematics->ResetGuide();
  else
    characterPathKinematics->SetGuide();
  runnerInputController->EnableInput(true);
  runnerUiController->TryShowBoostsUI();
  superpowerController->EnableTrail(true, TrailTypes::Intro);
}

void RunnerController::CameraBindCharacter() {
  CameraFollowPlayer& camera = *Main::Instance().cameraFollowPlayer;
  // Holds until CameraUnBindCharacter blends back to the normal camera.
  camera.SetAnimatedCameraMode(30, 30, false, false, true);
  camera.SetAnimatedCameraStartBlend(0.2f);
}

void RunnerController::CameraUnBindCharacter() { Main::Instance().cameraFollowPlayer->SetNormalCameraAfterBlend(2); }
void RunnerController::SetMusicState(MusicState state) { Main::Instance().gameAudioEventManager->SetMusicState(state); }

// --- rooftops ---

void RunnerController::StartRooftopTransition(bool intro, Vec3 end) {
  Main& root = Main::Instance();
  CameraFollowPlayer& camera = *root.cameraFollowPlayer;
  WorldData& world = *worldStreamingController->CurrentWorldData;
  // A superpower has to end before the transition takes hold of his path and the camera.
  if (InSuperpower) EndSuperpower();
  if (intro) {
    camera.SetAnimatedCameraMode(2.432f, 2.932f, true, false, true);
    superpowerController->EnableTrail(true, TrailTypes::Rooftop);
  } else {
    camera.SetAnimatedCameraMode(1.799f, 2.299f, false, false, true);
    camera.SetAnimatedCameraStartBlend(0.5f);
  }
  characterPathKinematics->AddRooftopTransition(intro, end);
  // Boosts stand still on the way up or down; EndRooftopTransition lets them go on.
  pickUpsController->PauseBoosts(true, true);
  // Keeps the track behind him longer during the transition. EndRooftopTransition takes it back,
  // so the two calls have to come in pairs.
  SetIncreasedDespawnDistance(true);
  // The special horizon comes in only on the way up; StartFadingSpecialHorizon takes it out again.
  if (intro && horizonController->CurrentWorldHasSpecialHorizon()) {
    horizonController->ToggleSpecialHorizont(true);
    root.environmentShaderController->StartLerpingSpecialHorizonConfig(true,
                                                                       world.EnvironmentConfig.SpecialHorizonFadeTime);
  }
  GameAudioEventManager& audio = *root.gameAudioEventManager;
  audio.WorldMusic = world.Music.RunnerAudio;
  // Null after a change of world, so the first transition plays the intro piece. By the next one
  // the field is filled, and the regular rooftop music follows.
  audio.WorldRooftopMusic = audio.WorldRooftopMusic ? world.Music.RooftopRunnerAudio : world.Music.RooftopIntroAudio;
  SetMusicState(MusicState::Rooftop);
}

void RunnerController::OnRooftopTransitionGroundTouch() {
  runnerInputController->EnableInput(true);
  Main::Instance().cameraFollowPlayer->EnableFOVOverride(
      true, worldStreamingController->CurrentWorldData->SpecialBLockFOVOverride);
}

// On his way to the edge; he is there sooner the faster he runs.
void RunnerController::StartFadingSpecialHorizon() {
  if (!horizonController->CurrentWorldHasSpecialHorizon()) return;
  // The floor of 1 keeps the division below from reaching zero or blowing up when he hardly moves.
  const float speed = std::max(characterPathKinematics->RunningSpeed, 1.0f);
  // The configured time holds at speed 20. With 1.5 seconds configured, speed 10 gives 3 seconds
  // and speed 30 gives 1.
  const float seconds =
      worldStreamingController->CurrentWorldData->EnvironmentConfig.SpecialHorizonFadeTime * 20 / speed;
  horizonController->StartFadingSpecialHorizon(seconds);
  // Gets the same duration as the horizon, so that the two fade out together.
  Main::Instance().environmentShaderController->StartLerpingSpecialHorizonConfig(false, seconds);
}

// Ends both directions alike, which is why the first argument is not used. It undoes the paused
// boosts, the camera mode and the despawn distance of StartRooftopTransition.
void RunnerController::EndRooftopTransition(bool, Vec3 position) {
  CameraFollowPlayer& camera = *Main::Instance().cameraFollowPlayer;
  runnerInputController->EnableInput(true);
  pickUpsController->PauseBoosts(false, true);
  camera.SetCameraMode(CameraFollowMode::Normal);
  // The camera takes the height of the place where he ended up, which differs from that before the
  // transition.
  camera.ResetHeight(position.y);
  superpowerController->EnableTrail(true, TrailTypes::Intro);
  SetIncreasedDespawnDistance(false);
}

}  // namespace game
