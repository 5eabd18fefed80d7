#include "runner/core/run_portals.h"

#include "audio/game_audio_event_manager.h"
#include "data/save/login_body.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "foundation/logging/bl_log.h"
#include "foundation/util/time_utils.h"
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
#include "runner/core/runner_events.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/rz_game_manager.h"
#include "runner/core/streaming/horizon_controller.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/road_behaviour.h"
#include "runner/core/streaming/run_configuration.h"
#include "runner/core/streaming/universe_data.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/screen_fades.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/buff_ui_controller.h"
#include "runner/powers/fever_controller.h"
#include "runner/powers/runner_gadgets_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

using engine::Vec3;
using Way = RunWorlds::Way;

namespace {

constexpr const char* Tag = "RunnerController";
constexpr float kWhitePeak = 0.84f;  // seconds into the fade; the picture is all white then

// The player came to run at another speed step.
void ReportSpeed(int speed) {
  constexpr int kSlowest = 14, kFastest = 24;
  if (speed < kSlowest || speed > kFastest || speed % 2 != 0) return;
  const int step = (speed - kSlowest) / 2;
  SdkCenterManager::Instance().ReportClick(AliCloudClickEvent(int(AliCloudClickEvent::endless_speed_14) + step));
}

}  // namespace

// --- into the white ---

void RunPortals::TriggerPortal(WorldData* nextWorld, PortalConfigType type, bool isVic) {
  if (run_.characterPathKinematics->GameOver || IsTeleporting()) return;
  RunnerStateData& data = *run_.runnerStateData;
  const PortalConfigType last = PortType();
  if (!worlds_.EnterPortal(data, nextWorld, type)) return BlLog::ErrorT(Tag, "a portal leads nowhere");
  Main::Instance().gameAudioEventManager->PrepareMusic(worlds_.Target()->Music.RunnerAudio);
  if (type == PortalConfigType::BossCrazy || last == PortalConfigType::Boss)
    run_.characterPathKinematics->StartPortalIntro();
  else if (last != PortalConfigType::SideWorld)
    run_.runnerGadgetsController->OnGadgetStageToTeleportEnd(isVic);
  if (InGadgetStage) OnGadgetStageEnd();
  if (worlds_.CurrentWay() == Way::Portal) run_.bossFightController->EndRun();
  run_.characterPathKinematics->InFever = false;
  run_.character->mainCharacterAnimationController->SetRunNormalTypeIndex(0);
  Camera().EnableTunnel(TunnelType::Portal);
  MakeWay();
  data.IsInBossWorld = false;
}

void RunPortals::TryTriggerTeleportToGadgetStage() { Teleport(Way::GadgetStage, CurrentGadgetWorld.Get()); }
void RunPortals::TriggerHeadStart() { Teleport(Way::HeadStart, run_.runnerStateData->CurrentWorld.Get()); }

void RunPortals::Teleport(Way way, WorldData* world) {
  if (run_.characterPathKinematics->GameOver || IsTeleporting()) return;
  worlds_.Begin(way, world);
  MakeWay();
}

void RunPortals::MakeWay() {
  run_.HideAllObjects();
  if (auto* panel = BuffUIController::Instance()) panel->PauseSingleSkill(BUFFTYPE::STORM);  // it blows on over there
  HoldHero();
}

void RunPortals::HoldHero() {
  run_.pickUpsController->PauseWhile(boostsWait_);
  run_.characterPathKinematics->PauseInput();
  stands_.Take(run_.characterPathKinematics->CanMove);
}

void RunPortals::UpdateTeleport() {
  if (!worlds_.Step(engine::Time::Delta())) return;
  if (worlds_.CurrentWay() == Way::HeadStart)
    Camera().HeadStart(*worlds_.Target(), run_.characterPathKinematics->WorldSpacePosition);
  Camera().DipToWhiteHeadStartEndController->Fade(1, kWhitePeak, {&run_, [this] { EndTeleport(); }});
}

void RunPortals::UpdateDips() { Camera().DipToWhiteHeadStartEndController->OnUpdate(); }

// --- out of the white ---

void RunPortals::EndTeleport() {
  CharacterPathKinematics& hero = *run_.characterPathKinematics;
  engine::Time::SetScale(1);
  hero.ResumeInput();
  hero.ResetInput();
  if (auto& skates = run_.characterController->SkateTransform) skates->SetActive(false);
  RoadBehaviour::SetLaneCount(3);
  ShowWinter(worlds_.Target() && worlds_.Target()->World == Worlds::SideWorld1);
  switch (worlds_.CurrentWay()) {
    case Way::HeadStart:
      OnHeadStartEnd();
      break;
    case Way::GadgetStage:
      TeleportToGadgetStage();
      break;
    case Way::Back:
      TeleportToPreviousWorld();
      break;
    case Way::Portal:
      LeavePortal();
      break;
    case Way::None:
      break;
  }
  boostsWait_.Release();
  if (auto* panel = BuffUIController::Instance()) panel->RestartSingleSkill(BUFFTYPE::STORM);
  stands_.Release();
  Camera().EnableTunnel(TunnelType::None);
}

void RunPortals::LeavePortal() {
  RunnerStateData& data = *run_.runnerStateData;
  BossFightController& boss = *run_.bossFightController;
  if (PortType() == PortalConfigType::BossCrazy) Main::Instance().rtCharacterMgr->SetASMState(false);
  if (PortType() == PortalConfigType::IncreaseDefault) Main::Instance().rtCharacterMgr->SetASMState(true);
  const RunWorlds::Arrival to = worlds_.Arrive(*run_.universeData, data, run_.CurrentSpeed());
  if (to.isBossFight || to.endsBossFight) run_.runConfiguration->SetChance(LevelBlockTypes::Special, 100);
  ReportSpeed(to.speed);
  SwitchWorld(to);
  if (PortType() == PortalConfigType::SideWorld) data.PreviousWorld = nullptr;  // its own portals lead on
  if (to.isBossFight) {
    boss.IniActiveBossData();
    boss.StartRun();
    data.IsInBossWorld = true;
  }
  if (to.endsBossFight) boss.PlayOutro();
}

void RunPortals::SwitchWorld(const RunWorlds::Arrival& to) {
  const StageData* given = run_.worldStreamingController->GivenStage(to.world);
  const int speed = given ? given->PlayerSpeed : to.speed;
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  audio.WorldMusic = to.world.Music.RunnerAudio;
  audio.WorldRooftopMusic = nullptr;
  audio.SetMusicState(MusicState::Portal);
  audio.SetMusicState(MusicState::Run);
  EmptyTheTrack();
  run_.PutOffCheckpoint();
  run_.worldStreamingController->SwitchToNewWorld(to.world, to.runStart, speed, to.isBossFight);
  run_.LoadInitialWorldLevelBlock(nullptr);
  run_.SetCurrentSpeed(speed);
  worlds_.End();
  run_.runnerGadgetsController->OnWhiteScreenFromGadgetStage();
}

void RunPortals::EmptyTheTrack() {
  run_.characterPathKinematics->ClearDynamicTriggers();
  run_.characterPathKinematics->EndSetPieces();
  run_.collisionController->ClearTriggers();
  run_.RemoveAllLevelBlocks();
  run_.OffsetTo000();
}

void RunPortals::ShowWinter(bool on) {
  if (auto& snow = Main::Instance().cameraFollowPlayer->WinterSceneEffect) snow->SetActive(on);
  run_.runnerUiController->SetFreezeState(on);
}

void RunPortals::TeleportToPreviousWorld() {
  Camera().UseCustomCulling = true;
  Main::Instance().rtCharacterMgr->SetASMState(true);
  const RunWorlds::Arrival to = worlds_.Arrive(*run_.universeData, *run_.runnerStateData, run_.CurrentSpeed());
  run_.worldStreamingController->StartRun(to.world, false);
  BlLog::Error("下一速度======================{0}", to.speed);
  SwitchWorld(to);
  ReportSpeed(run_.CurrentSpeed());
}

void RunPortals::TeleportToFeverWorld() {
  if (IsTeleporting()) return;  // a portal has taken him on his way there
  WorldData& world = *run_.universeData->FeverWorld;
  MainCharacterAnimationController& animation = *run_.character->mainCharacterAnimationController;
  SwitchWorld({.world = world, .speed = world.GetTargetStageSpeedByEBSpeed(run_.CurrentSpeed()), .runStart = true});
  run_.runnerStateData->PreviousWorld = nullptr;
  ShowWinter(false);
  RoadBehaviour::SetLaneCount(2);
  run_.feverController->OnReset();
  run_.characterPathKinematics->TriggerFever();
  run_.characterPathKinematics->InFever = true;
  animation.SetAnimationInFever(true);
  animation.SetRunNormalTypeIndex(2);
}

void RunPortals::TeleportToGadgetStage() {
  run_.runnerStateData->SavePreSP(run_.CurrentSpeed());  // while he is still in a world whose speed is kept
  EmptyTheTrack();
  run_.worldStreamingController->SwitchToGadgetStage(*CurrentGadgetWorld, run_.CurrentSpeed());
  run_.PutOffCheckpoint();
  run_.LoadInitialWorldLevelBlock(nullptr);
  worlds_.End();
  InGadgetStage = true;
  run_.runnerGadgetsController->OnWhiteScreenToGadgetStage();
  ++RunnerReportRecordManager::Instance().JetbikeCnt;
}

void RunPortals::OnHeadStartEnd() {
  run_.characterAnimationController->ResetToStartPosition();
  run_.runnerTutorialsController->Resume();
  EmptyTheTrack();
  run_.worldStreamingController->TriggerHeadStart();
  run_.worldStreamingController->SwitchToGadgetIntro();
  run_.LoadInitialWorldLevelBlock(nullptr);
  worlds_.End();
  run_.runnerUiController->TriggerHeadStartClose();
}

// --- gadgets ---

void RunPortals::TryStartGadget(GadgetType gadget) {
  if (gadget == GadgetType::None) return BlLog::ErrorT(Tag, "GadgetType is none, cannot use gadget");
  WorldData* world = run_.universeData->GetWorldForGadgetType(gadget);
  if (!world) return BlLog::ErrorT(Tag, "GadgetWorld is null, cannot use gadget of type:{0}", engine::NameOf(gadget));
  CurrentGadget = gadget;
  CurrentGadgetWorld = world;
  GadgetInfo& info = run_.runnerStateData->GadgetInfo;
  info.GadgetStartTime = TimeUtils::CurrentTimeMillis();
  info.GadgetType = gadget;
  info.WorldId = run_.ActiveLevelBlockBehaviour->worldData->Name();
  info.SpeedAtPickup = run_.ActiveLevelBlockBehaviour->stageData->PlayerSpeed;
  if (Main::Instance().runnerManager->HasGadgetAmount(gadget))
    StartGadgetTransition(gadget);
  else
    run_.gameStateManager->FireAction(GameAction::GetMoreGadgets, gadget);
}

void RunPortals::StartGadgetTransition(GadgetType gadget) {
  if (run_.InSuperpower) run_.EndSuperpower();
  run_.LoadFeverEnd();  // one that he has begun in this frame doesn't come
  run_.OnSaveMeEnd();   // nor does the clip that would say that he is up
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  for (LevelBlockBehaviour* block = run_.ActiveLevelBlockBehaviour.Get(); block; block = block->Next())
    block->HideAllRoads();
  run_.ClearAllNearAndFarObstacles({.includeNonCollidables = true});
  run_.runnerGadgetsController->PrepareJetbike(*run_.character);
  RunnerEvents::Instance().OnGadgetStarted(gadget);
  run_.character->mainCharacterAnimationController->SetAnimationAction(CharacterAction::GadgetStart);
  run_.character->mainCharacterAnimationController->OnUpdate(0);
  Camera().EnableTunnel(TunnelType::Gadget);
  Camera().SetAnimatedCameraMode(4.5f, 5, {.lerpToNormalOnEnd = true});
  Camera().SetAnimatedCameraStartBlend(0.25f);
  run_.runnerUiController->TryHideBoostsUI();
  run_.runnerUiController->PlayHideUIAnimation();
  HoldHero();
  audio.GadgetMusic = CurrentGadgetWorld->Music.RunnerAudio;
  audio.SetMusicState(MusicState::Gadget);
}

void RunPortals::OnGadgetObtained() {
  run_.Resume(1);
  TryStartGadget(CurrentGadget);
}

void RunPortals::OnGadgetStageEnd() {
  run_.runnerStateData->GadgetInfo.Reset();
  InGadgetStage = false;
  CurrentGadget = GadgetType::None;
}

// --- what may come up ---

void RunPortals::PortalToBossStage(bool boss) { run_.runnerStateData->IsBossFightActive = boss; }
void RunPortals::DebugOpenBossFight() { run_.runConfiguration->DebugOpenBossFight(); }

bool RunPortals::CanSpawnBoss() {
  if (Main::Instance().RZGameMgr->IsLevelRunnerType()) return false;  // the road behind a level's boss brings no other
  bool unlocked = MainMissionUnlockRunnerMgr::CheckIsCanTrigger(run_.worldStreamingController->CurrentWorldData->World,
                                                                UnlockRunnerType::Boss);
  if (unlocked && Record().enterEndlessCount < run_.runConfiguration->GetBossUnlockTimes()) return false;
  StageData* stage = run_.worldStreamingController->GetCurrentStage();
  if (!stage || !stage->BossLevelBlockStartItems.IsValid() ||
      Main::Instance().specialEventsManager->IsPlayerInSpecialEventRunner)
    return false;
  if (unlocked) {
    bool fromBoss = run_.runnerStateData->SavePreworld && run_.runnerStateData->SavePreworld->IsBossWorld();
    return !fromBoss && run_.runConfiguration->EvaluateBossConditions();
  }
  MainMissionManager& missions = *Main::Instance().mainMissionManager;  // the mission that asks for it opens it
  const MainMission* mission = missions.GetMainMissionConfigById(missions.CurMissionId());
  return mission && !mission->target.empty() &&
         (mission->target[0] == "DefeatBossWorld1" || mission->target[0] == "DefeatBossWorld3");
}

bool RunPortals::IsInSideStageWorld() const {
  const auto& world = run_.worldStreamingController->CurrentWorldData;
  const auto& sides = run_.universeData->SideWorlds;
  return world == run_.universeData->FeverWorld || std::find(sides.begin(), sides.end(), world) != sides.end();
}

WorldData* RunPortals::ChooseNextWorld(const std::vector<engine::Ref<WorldData>>& worlds, WorldData* activeWorld) {
  const RunnerStateData& data = *run_.runnerStateData;
  if (!data.IsBossFightActive) return DrawNextWorld(worlds, activeWorld);
  return &run_.universeData->GetWorldByIndex(run_.universeData->IndexOf(data.CurrentWorld.Get()));
}

// --- rooftops ---

void RunPortals::StartRooftopTransition(bool intro, Vec3 end) {
  Main& root = Main::Instance();
  CameraFollowPlayer& camera = *root.cameraFollowPlayer;
  WorldData& world = *run_.worldStreamingController->CurrentWorldData;
  if (run_.InSuperpower) run_.EndSuperpower();
  if (intro) {
    camera.SetAnimatedCameraMode(2.432f, 2.932f);
    run_.superpowerController->EnableTrail(true, TrailTypes::Rooftop);
  } else {
    camera.SetAnimatedCameraMode(1.799f, 2.299f);
    camera.SetAnimatedCameraStartBlend(0.5f);
  }
  run_.characterPathKinematics->AddRooftopTransition(intro, end);
  run_.SetIncreasedDespawnDistance(true);
  if (intro && run_.horizonController->CurrentWorldHasSpecialHorizon()) {
    run_.horizonController->ToggleSpecialHorizont(true);
    root.environmentShaderController->StartLerpingSpecialHorizonConfig(true,
                                                                       world.EnvironmentConfig.SpecialHorizonFadeTime);
  }
  GameAudioEventManager& audio = *root.gameAudioEventManager;
  audio.WorldMusic = world.Music.RunnerAudio;
  audio.WorldRooftopMusic = audio.WorldRooftopMusic ? world.Music.RooftopRunnerAudio : world.Music.RooftopIntroAudio;
  audio.SetMusicState(MusicState::Rooftop);
}

void RunPortals::OnRooftopTransitionGroundTouch() {
  run_.runnerInputController->EnableInput(true);
  Main::Instance().cameraFollowPlayer->EnableFOVOverride(
      true, run_.worldStreamingController->CurrentWorldData->SpecialBLockFOVOverride);
}

// On his way to the edge; he is there sooner the faster he runs.
void RunPortals::StartFadingSpecialHorizon() {
  if (!run_.horizonController->CurrentWorldHasSpecialHorizon()) return;
  const float speed = std::max(run_.characterPathKinematics->RunningSpeed, 1.0f);
  const float seconds =
      run_.worldStreamingController->CurrentWorldData->EnvironmentConfig.SpecialHorizonFadeTime * 20 / speed;
  run_.horizonController->StartFadingSpecialHorizon(seconds);
  Main::Instance().environmentShaderController->StartLerpingSpecialHorizonConfig(false, seconds);
}

void RunPortals::EndRooftopTransition(bool, Vec3 position) {
  CameraFollowPlayer& camera = *Main::Instance().cameraFollowPlayer;
  run_.runnerInputController->EnableInput(true);
  camera.SetCameraMode(CameraFollowMode::Normal);
  camera.ResetHeight(position.y);
  run_.superpowerController->EnableTrail(true, TrailTypes::Intro);
  run_.SetIncreasedDespawnDistance(false);
}

}  // namespace game
