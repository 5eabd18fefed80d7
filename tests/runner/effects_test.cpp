// What a run adds to its picture: pooled bursts, fades, jitters, and the effects that heroes carry.
#include <gtest/gtest.h>

#include "engine/clips/state_player.h"
#include "engine/content/resources.h"
#include "engine/content/template_reader.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/test_world.h"
#include "heroes/test_hero.h"
#include "marker_run.h"
#include "runner/character/fc_character_controller.h"
#include "runner/effects/camera_shake_controller.h"
#include "runner/effects/character_base_fvx_config.h"
#include "runner/effects/game_time_manager.h"
#include "runner/effects/screen_fades.h"
#include "runner/effects/shake_camera.h"
#include "runner/effects/vfx_manager.h"
#include "sequencing/plover_sequence.h"

namespace game {
namespace {

using engine::SceneObject;
using engine::Vec3;

size_t Showing(SceneObject& below) { return below.GetAllBelow<VFXPoolBase>(false).size(); }

TEST(VfxManager, EffectsLastASecondOfTheRunsTime) {
  MarkerRun test;
  test.Begin();
  VfxManager& effects = *test.run->vfxManager;
  effects.Init();
  auto step = [&](float seconds) {
    for (float t = 0; t < seconds - 0.01f; t += 0.05f) {
      GameTime::Advance(0.05f);
      effects.OnUpdate();
    }
    return Showing(effects.Node());
  };
  effects.Play(ParticleType::LandingBlast, Vec3(1, 2, 3), 2, nullptr);
  ASSERT_EQ(Showing(effects.Node()), 1u);
  auto* shown = effects.Node().GetBelow<VFXPoolBase>(false);
  EXPECT_EQ(shown->Node().Position(), Vec3(1, 2, 3));
  EXPECT_TRUE(shown->ParticleSystems.at(0)->Playing());
  GameTimeManager::SetTimeScale(0.5f);
  EXPECT_EQ(shown->ParticleSystems.at(0)->simulationSpeed, 0.5f) << "it slows down with the run";
  GameTimeManager::SetTimeScale(1);
  step(0.5f);
  effects.Play(ParticleType::Destruction, Vec3(0), 1, nullptr);
  GameTime::Pause();
  EXPECT_EQ(step(10), 2u);
  GameTime::Resume(1);
  EXPECT_EQ(step(0.6f), 1u);
  EXPECT_EQ(step(0.5f), 0u);
  for (int type = 0; type <= 8; ++type) effects.Play(ParticleType(type), Vec3(0), 1, nullptr);
  EXPECT_EQ(Showing(effects.Node()), 7u)
      << "content has an effect for every type but the coins' stars: he carries those";
  effects.CleanupDelayedDespawns();
  EXPECT_EQ(Showing(effects.Node()), 0u);
}

class CameraEffects : public testing::Test {
 protected:
  template <class T>
  T& Make(const char* fields) {
    auto document = engine::Json::Parse(fields);
    template_ = engine::ReadTemplate(document, "test", owned_);
    return *engine::Instantiate(*template_).GetBelow<T>();
  }
  template <class F>
  void Run(float seconds, F&& step) {
    for (int frames = int(seconds * 60 + 0.5f); frames > 0; --frames) {
      world_.Run(1 / 60.0);
      step();
    }
  }
  engine::TestWorld world_;
  engine::OwnedAssets owned_;
  std::unique_ptr<SceneObject> template_;
  int calls_ = 0;
  engine::Delegate<void()> Count(SceneObject& owner) {
    return {&owner, [this] { ++calls_; }};
  }
};

TEST_F(CameraEffects, WhiteWaitsStaysAndGoes) {
  auto& fade = Make<FadeInFadeOutController>(R"({ "name": "White", "MeshRenderer": {}, "FadeInFadeOutController": {
    "MeshRenderer": "#", "FadingCurve": { "keys": [{ "time": 0 }, { "time": 0.5, "value": 1 }, { "time": 1 }] } } })");
  auto step = [&] { fade.OnUpdate(); };
  fade.OnAwake();
  EXPECT_FALSE(fade.Showing());
  fade.FadeIn(1, 0.5f, Count(fade.Node()));
  Run(0.45f, step);
  EXPECT_EQ(fade.Transparency(), 0);
  Run(0.35f, step);
  EXPECT_GT(fade.Transparency(), 0);
  EXPECT_EQ(calls_, 0);
  Run(2, step);
  EXPECT_EQ(fade.Transparency(), 1);
  EXPECT_EQ(calls_, 1);
  fade.FadeIn(1, 0, Count(fade.Node()));
  fade.FadeOut(1, 0);
  EXPECT_EQ(calls_, 1);
  Run(0.6f, step);
  EXPECT_FALSE(fade.Showing());
  EXPECT_EQ(calls_, 2) << "what waited for the white comes at the end of the way out";
  fade.FadeInInstant();
  Run(0.2f, step);
  EXPECT_EQ(fade.Transparency(), 1);
}

TEST_F(CameraEffects, ADipCallsAtItsPeakAndEnds) {
  auto& dip = Make<DipToWhiteController>(R"({ "name": "Dip", "MeshRenderer": {}, "DipToWhiteController": {
    "MeshRenderer": "#", "DipToBlackAC": { "keys": [{ "time": 0 }, { "time": 0.5, "value": 1 }, { "time": 1 }] } } })");
  auto step = [&] { dip.OnUpdate(); };
  dip.Fade(1, 0.84f, Count(dip.Node()));
  Run(0.8f, step);
  EXPECT_EQ(calls_, 0);
  Run(0.1f, step);
  EXPECT_EQ(calls_, 1);
  EXPECT_TRUE(dip.Showing());
  Run(0.2f, step);
  EXPECT_FALSE(dip.Showing());
  dip.Fade(1, 1.5f, Count(dip.Node()));
  Run(2, step);
  EXPECT_EQ(calls_, 1) << "it was over before its peak";
}

TEST_F(CameraEffects, ASequenceDipHidesWhatItCalls) {
  auto& dip = Make<DipToPloverSequenceController>(R"({ "name": "Dip", "MeshRenderer": {},
    "DipToPloverSequenceController": { "Sequence": "#", "Renderer": "#" },
    "PloverSequence": { "Fps": 50, "Bookmarks": [ { "Name": "FadeIn" }, { "At": 10, "Type": "Stop" },
      { "Name": "FadeOut", "At": 11 }, { "At": 21, "Type": "Stop" } ] } })");
  auto& cover = *dip.Get<engine::MeshRenderer>();
  dip.OnAwake();
  dip.FadeInOut(Count(dip.Node()));
  world_.Run(0.1);
  EXPECT_EQ(calls_, 0);
  world_.Run(0.2);
  EXPECT_EQ(calls_, 1);
  EXPECT_TRUE(cover.Enabled());
  world_.Run(0.3);
  EXPECT_FALSE(cover.Enabled());
  dip.FadeInOut(Count(dip.Node()));
  world_.Run(0.1);
  dip.Reset();
  world_.Run(1);
  EXPECT_EQ(calls_, 1) << "a dip that is cut off changes no scene";
  EXPECT_FALSE(cover.Enabled());
}

TEST_F(CameraEffects, AJitterPutsThePictureBack) {
  auto& camera = engine::NewObject("Camera").Add<engine::Camera>();
  auto& shake = camera.Node().Add<ShakeCamera>();
  world_.Run(0.05);
  shake.Shake(ShakeType::HitElite);
  world_.Run(0.1);
  const engine::Rect& view = camera.viewport;
  EXPECT_NE(view.x, 0);
  EXPECT_LE(std::max(view.x, view.y), 0) << "it covers the screen all the time";
  EXPECT_GE(std::min(view.x + view.width, view.y + view.height), 1);
  world_.Run(0.6);
  EXPECT_EQ(camera.viewport.x, 0);
  shake.Shake(1);
  world_.Run(0.1);
  camera.Node().SetActive(false);
  EXPECT_EQ(camera.viewport.x, 0);
}

TEST_F(CameraEffects, ShakesGoWithTheRun) {
  auto& shake = Make<CameraShakeController>(R"({ "name": "Camera", "CameraShakeController": {
    "ShakeX_AC": { "keys": [{ "value": 1 }] }, "ShakeY_AC": { "keys": [{ "value": 1 }] },
    "ShakeZ_AC": { "keys": [{ "value": 1 }, { "time": 1, "value": 0 }] } } })");
  GameTime::Reset();
  GameTime::Advance(0.1f);
  shake.Shake(2, 0.5f, 0.15f, {0, 0, 1});
  for (int delayed = 0; delayed < 2; ++delayed) EXPECT_EQ(shake.UpdateShakeController(), Vec3(0));
  EXPECT_EQ(shake.UpdateShakeController(), Vec3(0, 0, 2));
  GameTime::Pause();
  GameTime::Advance(0.1f);
  const Vec3 held = shake.UpdateShakeController();
  EXPECT_GT(held.z, 0);
  EXPECT_EQ(shake.UpdateShakeController(), held);
  GameTime::Resume(1);
  GameTime::Advance(0.1f);
  for (int i = 0; i < 5; ++i) shake.UpdateShakeController();
  EXPECT_EQ(shake.UpdateShakeController(), Vec3(0));
}

TEST(HeroEffects, RufoHasThoseOfHisPowers) {
  TestData game;
  FCCharacterController& figure = *LoadHero().characterController;
  ASSERT_TRUE(figure.FireBallVfx && figure.PreAttackVfx && figure.Vortexball_Handball);
  EXPECT_FALSE(figure.Vortexball_Handball->Active());
  figure.ShowVortexball();
  figure.SetEffectActive(" FireBall_Effect", true);
  EXPECT_TRUE(figure.Vortexball_Handball->Active());
  EXPECT_TRUE(figure.FireBallVfx->Node().Active());
  figure.ClearRunnerEffectsFromVFXRoot();
  EXPECT_FALSE(figure.FireBallVfx->Node().Active());
  ASSERT_EQ(figure.FeverAttackFxs.size(), 6u) << "one for each way to strike";
  for (auto& strike : figure.FeverAttackFxs) EXPECT_TRUE(strike.at(0)->Node().Active());
  EXPECT_EQ(game.Errors(), "");
}

TEST(HeroEffects, HangOnHisOwnJoints) {
  engine::TestWorld world({{"glow.json", R"({ "name": "Glow" })"}, {"set.json", R"({ "class": "CharacterBaseFVXConfig",
    "FVX_List": [ { "EffectName_DevADD": " glow ", "rootName": "Hand", "FVX_Prefab": "@glow", "LocalPos": [0, 1, 0] },
      { "EffectName_DevADD": "none" }, { "EffectName_DevADD": "lost", "rootName": "Tail", "FVX_Prefab": "@glow" } ],
    "Boss_FVX_List": [ { "EffectName_DevADD": "a", "FVX_Prefab": "@glow" }, { "EffectName_DevADD": "b", "FVX_Prefab": "@glow" } ] })"}});
  engine::NewObject("Hand", &engine::NewObject("Another hero"));
  SceneObject& hero = engine::NewObject("Hero");
  SceneObject& hand = engine::NewObject("Hand", &hero);
  auto copy = engine::Resources::Load<CharacterBaseFVXConfig>("set")->Copy();
  CharacterBaseFVXConfig& effects = *copy;
  effects.SetRootInfo(hero);
  effects.InitBaseEffectDic();
  engine::Ref<SceneObject> glow, lost, none = hero;
  effects.ReturnBaseFVX("glow", glow);
  effects.ReturnBaseFVX("lost", lost);
  effects.ReturnBaseFVX("none", none);
  ASSERT_TRUE(glow && lost);
  EXPECT_EQ(glow->Parent(), &hand);
  EXPECT_EQ(glow->LocalPosition(), Vec3(0, 1, 0));
  EXPECT_EQ(lost->Parent(), &hero);
  EXPECT_FALSE(none);
  effects.SetEffectActiveSelf("none", true);
  effects.SetEffectActiveSelf("glow", true);
  EXPECT_TRUE(glow->Active());
  effects.DisableAllBaseEffect();
  EXPECT_FALSE(glow->Active());

  effects.RevertFVX_List(FVXList_Type::BossFight);
  const size_t all = hero.ChildCount();
  engine::Ref<SceneObject> kept = hero.Child(all - 2);
  engine::Destroy(&hero.Child(all - 1));
  effects.RevertFVX_List(FVXList_Type::BossFight);
  EXPECT_EQ(hero.ChildCount(), all) << "only the missing one is made again";
  EXPECT_TRUE(kept);
}

}  // namespace
}  // namespace game
