// How the picture follows the device, and effects the run's clock.
#include <gtest/gtest.h>

#include "audio/audio_mixer_extension.h"
#include "audio/game_audio_event_manager.h"
#include "data/test_data.h"
#include "engine/clips/clip_animation.h"
#include "engine/content/resources.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/frame_record.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/particle_system.h"
#include "engine/drawing/screen.h"
#include "engine/sound/audio_mixer.h"
#include "hero_run.h"
#include "progression/missions/runner_task_data_manager.h"
#include "runner/core/benchmark_runner_state.h"
#include "runner/core/game_time.h"
#include "runner/effects/particle_system_component.h"
#include "runner/effects/pausable_component.h"
#include "runner/effects/performance_manager.h"
#include "runner/effects/renderers_quality_manager.h"
#include "sequencing/plover_sequence.h"
#include "shell/fc_eventing_app_session.h"
#include "shell/test_game.h"

namespace game {
namespace {

using engine::NewObject;
using engine::ParticleSystem;

constexpr const char* kRecord = "PerformanceManager.QualitySetting";

PerformanceManager& AddManager() {
  auto& manager = Main::Instance().Node().Add<PerformanceManager>();
  Main::Instance().performanceManager = manager;
  return manager;
}

bool SmoothEdges() { return engine::Screen::Instance().Cost().samples > 0; }

TEST(PictureQuality, IsChosenBySpeedAndCores) {
  const struct {
    float fps;
    int cores;
    Quality quality;
  } cases[] = {{19.9f, 8, Quality::Mid}, {20, 8, Quality::High}, {25, 3, Quality::High},
               {39.9f, 4, Quality::Mid}, {40, 4, Quality::High}, {39, 2, Quality::Mid}};
  for (auto& c : cases)
    EXPECT_EQ(PerformanceManager::ChooseQuality(c.fps, c.cores), c.quality) << c.fps << " " << c.cores;
}

TEST(PictureQuality, ComesBackFromTheStore) {
  const struct {
    const char* stored;
    Quality quality;
    bool smoothEdges;
  } cases[] = {{"", Quality::Undefined, true},
               {R"({"quality":"3"})", Quality::High, true},
               {R"({"quality":"3","fps":"40"})", Quality::High, true},
               {R"({"quality":"3","fps":"39.5"})", Quality::High, false},
               {R"({"quality":"3","fps":"39.5","overrideQuality":"3"})", Quality::High, true},
               {R"({"quality":"3","overrideQuality":"1"})", Quality::Low, false},
               {R"({"quality":"2","overrideQuality":"7"})", Quality::Mid, false},
               {R"({"quality":"many"})", Quality::Undefined, true},
               {"[1]", Quality::Undefined, true}};
  TestData game;
  for (auto& c : cases) {
    UserPrefs::SetString(kRecord, c.stored);
    PerformanceManager& manager = AddManager();
    manager.Init();
    EXPECT_EQ(manager.DeviceQuality, c.quality) << c.stored;
    EXPECT_EQ(SmoothEdges(), c.smoothEdges) << c.stored;
  }
}

TEST(PictureQuality, AMeasurementReplacesThePlayersChoice) {
  TestData game;
  FCEventingAppSession session;
  Main::Instance().AppSession = session;
  PerformanceManager& manager = AddManager();
  std::string told;
  manager.OnDeviceQualityChanged.Add({&manager, [&](Quality quality) { told += engine::NameOf(quality); }});
  manager.OverrideDeviceQuality(Quality::Low);
  manager.OverrideDeviceQuality(Quality::Low);
  EXPECT_EQ(UserPrefs::GetString(kRecord), R"({"overrideQuality":"1"})");
  EXPECT_TRUE(engine::ShaderGlobals::Keyword("LOW_QUALITY"));
  EXPECT_EQ(engine::ShaderGlobals::MaximumLevel(), 100);

  manager.SetTestResults(150, 10);  // 15 frames a second
  EXPECT_EQ(told, "LowMid");
  EXPECT_FALSE(engine::ShaderGlobals::Keyword("LOW_QUALITY"));
  EXPECT_TRUE(engine::ShaderGlobals::Keyword("MID_QUALITY"));
  EXPECT_TRUE(UserPrefs::GetString(kRecord).starts_with(R"({"quality":"2","processorCount":")"));
  EXPECT_FALSE(UserPrefs::GetJson(kRecord).Has("overrideQuality"));
}

TEST(PictureQuality, ASlowDeviceGetsSmoothEdgesOnlyWhenThePlayerChoosesHigh) {
  TestData game;
  FCEventingAppSession session;
  Main::Instance().AppSession = session;
  PerformanceManager& manager = AddManager();
  manager.Init();
  EXPECT_TRUE(SmoothEdges()) << "they are measured, too";
  manager.SetTestResults(300, 10);  // 30 frames a second
  EXPECT_FALSE(SmoothEdges());
  manager.OverrideDeviceQuality(Quality::High);  // with many cores it is High already
  EXPECT_TRUE(SmoothEdges());
}

TEST(PictureQuality, DecidesWhichRenderersAreSeen) {
  TestData game;
  PerformanceManager& manager = AddManager();
  using T = RendererType;
  const struct {
    const char *parent, *name;
    T type;
    bool low, mid;  // seen
  } cases[] = {{"Shop", "shop_window", T::Reflective, true, true},
               {"Shop", "window", T::Base, true, true},
               {"Gold_Bar", "Mesh", T::Reflective, true, true},
               {"Road", "floorfx_glow", T::Base, true, true},
               {"Lamp", "Glow", T::FX, false, false},
               {"Car", "car_shw", T::Shadow, false, true},
               {"Car", "car_vxs", T::LongShadow, false, true},
               {"portalSmall_lamp", "Glow", T::Base, true, true}};
  for (auto& c : cases) {
    SCOPED_TRACE(c.name);
    engine::SceneObject& root = NewObject(c.parent);
    auto& renderer = NewObject(c.name, &root).Add<engine::MeshRenderer>();
    RenderersQualityManager renderers;
    renderers.ClassifyRenderers(root);
    ASSERT_EQ(renderers.QualityRendererPairs.size(), c.type == T::Base ? 0u : 1u);
    if (c.type != T::Base) {
      EXPECT_EQ(renderers.QualityRendererPairs[0].RendererType, c.type);
    }
    manager.SetDeviceQuality(Quality::Low);
    renderers.AdjustForQuality();
    EXPECT_EQ(renderer.Enabled(), c.low);
    manager.SetDeviceQuality(Quality::Mid);
    renderers.AdjustForQuality();
    EXPECT_EQ(renderer.Enabled(), c.mid);
  }
}

TEST(Instancing, OneThingThatEndsLeavesTheOthers) {
  TestData game;
  PerformanceManager& manager = AddManager();
  auto& camera = NewObject("Camera").Add<engine::Camera>();
  auto* lamp = engine::Resources::Load<engine::SceneObject>("track/prefabs/side/lamp");
  std::vector<engine::Ref<engine::SceneObject>> lamps;
  for (int i = 0; i < 3; ++i) {
    lamps.emplace_back(engine::Instantiate(*lamp));
    lamps.back()->SetPosition({0, 0, 10});
  }
  auto seen = [&] {
    camera.Draw();
    const int all = engine::FrameRecord::Last().seen;
    engine::FrameRecord::Last().Clear();
    return all;
  };
  const int three = seen();
  EXPECT_GT(three, 0);
  engine::Destroy(lamps[1].Get());
  EXPECT_EQ(seen(), three / 3 * 2);
  manager.SetDeviceQuality(Quality::Low);
  for (int i : {0, 2}) {
    lamps[size_t(i)]->SetActive(false);
    lamps[size_t(i)]->SetActive(true);
  }
  EXPECT_LT(seen(), three / 3 * 2) << "a simple picture does without them";
  EXPECT_EQ(game.Errors(), "");
}

TEST(EffectClock, EffectsFollowTheRunUntilTheyEnd) {
  TestData game;
  GameTimeManager::Init();
  engine::SceneObject& effect = NewObject("Effect");
  effect.SetActive(false);
  auto& sparks = NewObject("Sparks").Add<ParticleSystem>();
  auto& sequence = NewObject("Sequence").Add<sequencing::PloverSequence>();
  auto& gone = NewObject("Gone").Add<sequencing::PloverSequence>();
  auto& pausable = effect.Add<PausableComponent>();
  pausable.ParticleSystems = {sparks, sparks};
  pausable.PloverSequences = {gone, sequence};
  effect.SetActive(true);
  engine::Destroy(&gone.Node());

  GameTime::SetTimeScaling(0.25f);
  EXPECT_EQ(sparks.simulationSpeed, 0.25f);
  EXPECT_EQ(sequence.TimeScale(), 0.25);
  sparks.Emit(3);
  GameTimeManager::ResetAll();
  EXPECT_EQ(sparks.simulationSpeed, 1);
  EXPECT_EQ(sparks.ParticleCount(), 0u);
  EXPECT_EQ(sequence.TimeScale(), 1);
  GameTime::SetTimeScaling(0.5f);
  EXPECT_EQ(sparks.simulationSpeed, 0.5f);

  auto& late = NewObject("Late").Add<ParticleSystem>();
  pausable.ParticleSystems.emplace_back(late);
  pausable.StartUp();
  EXPECT_EQ(late.simulationSpeed, 0.5f) << "it begins in a slow motion";

  engine::Destroy(&effect);
  GameTime::SetTimeScaling(0.75f);
  EXPECT_EQ(sparks.simulationSpeed, 0.5f);
  EXPECT_EQ(game.Errors(), "");
}

TEST(EffectClock, APausedRunStandsStill) {
  HeroRun test;
  test.Frames(35);  // no pause in the first two seconds
  test.Place("raccoon", 30);
  test.States().FireAction(GameAction::Pause);
  test.Frames(2);
  ASSERT_TRUE(test.run->Paused);
  for (engine::SceneObject* root : {&test.run->Node(), &Main::Instance().Node()}) {
    for (auto* particles : root->GetAllBelow<ParticleSystem>(false))
      EXPECT_EQ(particles->simulationSpeed, 0) << particles->Node().Path();
    for (auto* clips : root->GetAllBelow<engine::ClipAnimation>(false)) {
      if (!clips->State(clips->defaultClip)) continue;  // a state machine moves it, when the run steps that
      const double before = clips->State(clips->defaultClip)->time;
      test.Frames(3);
      EXPECT_EQ(clips->State(clips->defaultClip)->time, before) << clips->Node().Path();
    }
  }
}

TEST(EffectClock, AGroupOfParticlesPlaysAlsoFromItsFirstActivation) {
  TestData game;
  engine::SceneObject& effect = NewObject("Effect");
  effect.SetActive(false);
  auto& sparks = NewObject("Sparks", &effect).Add<ParticleSystem>();
  sparks.playOnStart = false;
  auto& group = effect.Add<ParticleSystemComponent>();
  for (int round = 0; round < 2; ++round) {
    group.Play();
    EXPECT_TRUE(effect.Active());
    EXPECT_TRUE(sparks.Playing());
    group.Stop();
    EXPECT_FALSE(effect.Active());
    EXPECT_FALSE(sparks.Playing());
  }
  EXPECT_EQ(game.Errors(), "");
}

TEST(Benchmark, MeasuresSixtyFramesInARowAndLeadsToTheHub) {
  TestGame game;
  Player::FinishGuide();
  game.EnterHub();
  game.States().ChangeState(&game.States().StateOf<BenchmarkRunnerState>(),
                            engine::Value::Of(BenchmarkRunnerStateData{}));
  game.Frames(70);
  EXPECT_EQ(Player::State(), "BenchmarkRunnerState");
  engine::AudioMixer& mixer = *Main::Instance().gameAudioEventManager->Mixer;
  EXPECT_TRUE(AudioMixerExtension::IsMuted(mixer, "SFX") && AudioMixerExtension::IsMuted(mixer, "Music"));
  game.States().OnAppPause();
  game.Frames(80);
  EXPECT_EQ(Player::State(), "BenchmarkRunnerState");
  EXPECT_FALSE(UserPrefs::HasKey(kRecord));
  game.Frames(15);
  EXPECT_EQ(Player::State(), "Home");
  EXPECT_FALSE(AudioMixerExtension::IsMuted(mixer, "SFX") || AudioMixerExtension::IsMuted(mixer, "Music"));
  const engine::Json record = UserPrefs::GetJson(kRecord);
  EXPECT_EQ(engine::ScalarText(record["frameCount"]), "60");
  EXPECT_NEAR(std::stod(engine::ScalarText(record["realTime"])), 1, 0.01);
  constexpr GoalType kGoals[] = {GoalType::RunSeconds};
  EXPECT_EQ(Main::Instance().runnerTaskDataManager->TryToGetMainMissionGoalAmmount(kGoals, ""), 0);
  EXPECT_EQ(game.Errors(), "");
}

}  // namespace
}  // namespace game
