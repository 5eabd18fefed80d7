#include "runner/core/benchmark_runner_state.h"

#include "audio/audio_event_manager.h"
#include "audio/audio_mixer_extension.h"
#include "audio/game_audio_event_manager.h"
#include "engine/objects/time.h"
#include "engine/objects/world.h"
#include "engine/sound/audio_mixer.h"
#include "foundation/common/app_plugin.h"
#include "runner/character/character_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/effects/game_time_manager.h"
#include "runner/effects/performance_manager.h"
#include "runner/hud/runner_ui_controller.h"
#include "shell/layout/ui_manager.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/touch/main_touch_controller.h"
#include "system/debug/debug_pages.h"

namespace game {

namespace {
constexpr int MIN_PROFILE_FRAME_COUNT = 90;
constexpr int SKIP_FRAMES_COUNT = 30;  // loading and first shaders aren't measured
constexpr int kProgressFrames = 15;    // from one step of the splash screen's bar to the next
constexpr float kProgressStart = 0.6f, kProgressStep = 0.05f;

// A counted mute of its own, so that the player's settings stay as they are.
void SetSilent(bool silent) {
  engine::AudioMixer& mixer = *Main::Instance().gameAudioEventManager->Mixer;
  AudioMixerExtension::Mute(mixer, "SFX", silent, silent);
  AudioMixerExtension::Mute(mixer, "Music", silent, false);
}

}  // namespace

void BenchmarkRunnerState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  Main::Instance().characterManager->LoadSavedSelectedCharacter();
  const auto* wanted = data.As<BenchmarkRunnerStateData>();
  StateData = wanted ? *wanted : BenchmarkRunnerStateData();
  runnerController = static_cast<RunnerController*>(sceneController.Get());
  runnerUiController = static_cast<RunnerUIController*>(uiController.Get());
  runnerController->Init();
  runnerController->runnerUiController = runnerUiController;
}

void BenchmarkRunnerState::OnEnter(BaseGameState* previousState, const Value& data) {
  Main& root = Main::Instance();
  root.cameraFollowPlayer->setCameraState(true);
  BaseGameState::OnEnter(previousState, data);
  root.ShowUIType(ShowUIType::runner);
  root.uiManager->mainTouchController->BlockTouches = true;
  SetSilent(true);
  DoGameReset();
  root.cameraFollowPlayer->SetCameraMode(CameraFollowMode::Normal);
  runnerController->Resume(0);
  runnerController->characterPathKinematics->GodMode = true;
  if (StateData.Mode == BenchmarkMode::PerformanceTest)
    performanceTest = engine::NewObject("PerformanceTest").Add<PerformanceTest>();
  running_ = true;
  FrameCount = 0;
  measuredTime_ = 0;
  SplashScreenProgres = kProgressStart;
}

void BenchmarkRunnerState::DoGameReset() {
  Main& root = Main::Instance();
  const UniverseData& universe = root.runnerManager->GetActiveUniverse();
  RunnerStateData& run = *root.runnerManager->runnerStateData;
  run.Reset(0, 0, false, 0);
  run.CurrentWorld = run.StartWorld = universe.MainWorld;
  run.UnlockedWorlds = run.PooledWorlds = universe.GetUnlockedWorlds(0);
  run.ShouldRunBenchmark = true;
  run.ActiveCharacter = root.characterManager->SelectedCharacter;
  runnerController->StartRun(engine::Vec3(0), run, {.benchmark = true});
  runnerUiController->Init(run, *runnerController, false);
}

void BenchmarkRunnerState::OnUpdate() {
  if (performanceTest) performanceTest->OnUpdate();
  if (FrameCount >= SKIP_FRAMES_COUNT) measuredTime_ += engine::Time::Delta();
  ++FrameCount;
  BaseGameState::OnUpdate();
  const bool choosesQuality = StateData.Mode == BenchmarkMode::QualitySelectionBenchmark;
  if (choosesQuality && FrameCount % kProgressFrames == 0)
    AppPlugin::SetSplashScreenProgress(SplashScreenProgres += kProgressStep);
  if (FrameCount < (choosesQuality ? MIN_PROFILE_FRAME_COUNT : StateData.FrameCount)) return;
  if (choosesQuality)
    SetBenchmarkTestResultsAndContinue(FrameCount - SKIP_FRAMES_COUNT, measuredTime_);
  else
    SetPerformanceTestResults();
}

void BenchmarkRunnerState::SetBenchmarkTestResultsAndContinue(int frameCount, float realTime) {
  Main::Instance().performanceManager->SetTestResults(frameCount, realTime);
  gameStateManager->EnterFirstState();
}

void BenchmarkRunnerState::SetPerformanceTestResults() {
  DebugPages::Instance().performanceDebugMenu.SetPerformanceTestResult(performanceTest->Result());
  gameStateManager->EnterFirstState();
}

// Only a continuous stretch says something.
void BenchmarkRunnerState::OnAppPause() {
  BaseGameState::OnAppPause();
  FrameCount = 0;
  measuredTime_ = 0;
}

void BenchmarkRunnerState::OnExit(BaseGameState* nextState, const Value& data) {
  EndRun();
  BaseGameState::OnExit(nextState, data);
}

void BenchmarkRunnerState::OnUnload() { EndRun(); }  // before OnExit when another screen replaces it

void BenchmarkRunnerState::EndRun() {
  if (!std::exchange(running_, false)) return;
  if (performanceTest) engine::Destroy(&performanceTest->Node());
  Main& root = Main::Instance();
  runnerController->characterPathKinematics->GodMode = false;
  runnerController->Pause();
  runnerController->EndRun();
  root.runnerManager->InRunner = false;  // nothing is credited
  root.uiManager->mainTouchController->BlockTouches = false;
  runnerUiController->OnEndRun();
  root.cameraFollowPlayer->SetCameraMode(CameraFollowMode::Disabled);
  root.cameraFollowPlayer->setCameraState(false);
  GameTimeManager::ResetAll();
  AudioEventManager::Cleanup();
  SetSilent(false);
}

}  // namespace game
