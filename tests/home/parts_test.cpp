// Parts of the town that no content uses yet.
#include <gmock/gmock.h>

#include "engine/clips/clip_animation.h"
#include "engine/content/template_reader.h"
#include "engine/drawing/material.h"
#include "engine/drawing/particle_system.h"
#include "engine/drawing/renderer.h"
#include "home/builder/rz_attraction_controller.h"
#include "home/builder/rz_builder_data.h"
#include "home/builder/rz_world_controller.h"
#include "home/gallery_builder/builder_data.h"
#include "home/gallery_builder/builder_effect_controller.h"
#include "home/gallery_builder/builder_performance_settings.h"
#include "home/gallery_builder/hub_builder_boss_logic.h"
#include "home/hub/home_controller.h"
#include "home/hub/special_event_globe_controller.h"
#include "home/town_game.h"
#include "runner/boss/boss_character_manager.h"
#include "runner/boss/boss_ship_controller.h"
#include "runner/track/raccoons/raccoon_prop_controller.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;

class Parts : public testing::Test {
 protected:
  SceneObject& Make(const char* tree) {
    templates_.push_back(ReadTemplate(Json::Parse(tree), "test", owned_));
    return Instantiate(*templates_.back());
  }

  TownGame game;

 private:
  OwnedAssets owned_;
  std::vector<std::unique_ptr<SceneObject>> templates_;
};

TEST_F(Parts, AGlobeShinesAndTurnsWhileItIsOn) {
  SceneObject& tree = Make(R"({ "SpecialEventGlobeController": {
      "GlobeActive": "@town/materials/felt", "GlobeInactive": "@town/materials/torn", "ContinentsActive": "@town/materials/glow",
      "ContinentsInactive": "@town/materials/faded", "RotateVector": [0, 30, 0], "RotateVectorStart": [0, 10, 0] }, "children": [
    { "name": "GlobeRenderer", "MeshRenderer": {} }, { "name": "ContinentsRenderer", "MeshRenderer": {} },
    { "name": "GlobeToRotate" }, { "name": "GlobeSparkle", "active": false } ] })");
  auto& globe = *tree.Get<SpecialEventGlobeController>();
  const auto looks = [&] {
    globe.OnUpdate();
    globe.OnUpdate();
    return std::tuple(tree.Find("GlobeRenderer")->Get<Renderer>()->SharedMaterial()->Name(),
                      tree.Find("ContinentsRenderer")->Get<Renderer>()->SharedMaterial()->Name(),
                      tree.Find("GlobeSparkle")->ActiveSelf(), RoundToInt(tree.Find("GlobeToRotate")->LocalEuler().y));
  };
  globe.ToggleGlobe(true);
  EXPECT_EQ(looks(), std::tuple("felt", "glow", true, 60));
  globe.ToggleGlobe(false);
  EXPECT_EQ(looks(), std::tuple("torn", "faded", false, 10));
}

TEST_F(Parts, AClipSaysWhenThePiecesOfABuildingChange) {
  SceneObject& tree = Make(R"({ "RZBuilderAnimationController": {}, "ClipAnimation": { "PlayOnStart": false, "Clips": [
    { "name": "change", "Length": 0.3, "Events": [ { "Time": 0.1, "Call": "ResetVisiblePrefabsBuffer" },
                                                   { "Time": 0.2, "Call": "ClearVisiblePrefabs" } ] } ] } })");
  auto& controller = *tree.Get<RZBuilderAnimationController>();
  std::vector<std::string> heard;
  controller.RegisterUpgradeAction({&controller, [&] { heard.push_back("new"); }},
                                   {&controller, [&] { heard.push_back("old"); }});
  AnimationClip* clip = tree.Get<ClipAnimation>()->States().front()->Clip();
  controller.SetAndPlayAnimClip(clip);
  game.Seconds(0.5);
  EXPECT_THAT(heard, ElementsAre("new", "old"));
  controller.UnRegisterUpgradeAction();
  controller.SetAndPlayAnimClip(clip);
  game.Seconds(0.5);
  EXPECT_EQ(heard.size(), 2u);
  EXPECT_EQ(game.Errors(), "");
}

TEST_F(Parts, AnUpgradeEffectCarriesThePiecesAndGivesThemBack) {
  game.Builder().Data->UpgradeEffect =
      Make(R"({ "name": "Effect", "children": [ { "name": "cuizi", "children": [ { "name": "a" } ] } ] })");
  game.OpenBuilder();
  SceneObject& site = *Player::Find("Builder/sweetshop");
  auto& attraction = *site.Get<RZAttractionController>();
  attraction.Levels[0].UpgradedBuildersTransforms = site;
  SceneObject& wreck = *site.Find("Wreck");
  const Vec3 place = wreck.Position();
  attraction.SetAttractionUpgradeEffectByLevel(0);
  EXPECT_EQ(wreck.Parent()->Name(), "a");
  EXPECT_LT(glm::distance(wreck.Position(), place), 0.001f);
  attraction.ResetAttractionUpgradePosition(0);
  attraction.ClearAttractionUpgradeEffect();
  EXPECT_EQ(wreck.Parent(), &site);
  EXPECT_EQ(wreck.LocalPosition(), Vec3(0));
  EXPECT_EQ(site.FindBelow("cuizi"), nullptr);
  attraction.SetAttractionUpgradeEffectByLevel(9);
  EXPECT_THAT(game.Errors(), testing::HasSubstr("不存在level:9"));
}

TEST_F(Parts, AFrozenStreamKeepsItsDirectionWhileItsRaccoonTurns) {
  SceneObject& raccoon = NewObject("Raccoon");
  SceneObject& prop = Make(R"({ "RaccoonPropController": { "MeshRenderer": "#", "PropEffect": "#" }, "MeshRenderer": {},
    "BuilderStreamPropEffectController": { "PropEffectParticleSystemPrefab": "@attractions/effects/splashes", "PropEffectSequence": "#" },
    "PloverSequence": { "Bookmarks": [ { "Name": "Pour" } ], "Tracks": [] },
    "children": [ { "name": "PropEffectRoot", "rotation": [0, 20, 0] }, { "name": "StreamMesh", "active": false } ] })");
  prop.SetParent(&raccoon, false);
  auto& controller = *prop.Get<RaccoonPropController>();
  BuilderPerformanceSettings settings;
  controller.InitPropEffect(raccoon, settings);
  EXPECT_EQ(controller.EnabledEffect(), nullptr);
  EXPECT_FALSE(prop.Find("StreamMesh")->ActiveSelf());

  settings.ShowIdleEffects = true;
  controller.InitPropEffect(raccoon, settings);
  BuilderPropEffectController& effect = *controller.EnabledEffect();
  effect.PlayPropEffectSequence("Pour");
  effect.PlayPropEffect();
  EXPECT_TRUE(raccoon.GetBelow<ParticleSystem>()->Playing());
  EXPECT_TRUE(prop.Find("StreamMesh")->ActiveSelf());
  const auto direction = [&] { return RoundToInt(prop.Find("PropEffectRoot")->Euler().y); };
  effect.FreezeRotation();
  raccoon.SetLocalEuler({0, 50, 0});
  game.Frames();
  EXPECT_EQ(direction(), 20);
  effect.UnFreezeRotation();
  game.Frames();
  EXPECT_EQ(direction(), 70);
  effect.StopPropEffect();
  EXPECT_FALSE(prop.Find("StreamMesh")->ActiveSelf());
  EXPECT_EQ(game.Errors(), "");
}

TEST_F(Parts, AnEffectOfAMenderStartsItsParticles) {
  SceneObject& tree = Make(R"({ "BuilderParticlesEffectController": { "ParticleSystems": ["#Sparks"] }, "children": [
    { "name": "Sparks", "ParticleSystem": { "PlayOnStart": false } } ] })");
  EXPECT_FALSE(tree.GetBelow<ParticleSystem>()->Playing());
  tree.Get<BuilderEffectController>()->OnSpawn();
  EXPECT_TRUE(tree.GetBelow<ParticleSystem>()->Playing());
}

TEST_F(Parts, TheBossCanVisitTheHub) {
  using State = HubBuilderBossLogic::State;
  auto& boss = *Make(R"({ "HubBuilderBossLogic": { "LoopMode": "Hub" } })").Get<HubBuilderBossLogic>();
  HomeController& hub = *Player::Find("Hub")->Get<HomeController>();
  BossCharacterManager& ship = *Main::Instance().bossCharacterManager;
  boss.Init(ship);
  boss.SetCRMSource(&hub);
  boss.TrySpawnBoss(Resources::Load<BuilderData>("attractions/data")->TryGetBossDataForWorld(0), 0);
  EXPECT_EQ(ship.bossShipController->Node().Parent(), hub.GetRoot());
  boss.PlayWelcomeAnimation(true);
  EXPECT_EQ(boss.CurrentState(), State::Welcome);
  boss.PlayRandomCloseLoopAnimation();
  EXPECT_TRUE(boss.IsInClosePosition());
  for (int i = 0; i < 600; ++i) {
    game.Frames();
    boss.OnUpdate();
  }
  EXPECT_EQ(boss.CurrentState(), State::CloseLoop);
  boss.TryDespawnBoss();
  EXPECT_FALSE(ship.bossShipController);
  EXPECT_EQ(game.Errors(), "");
}

}  // namespace
}  // namespace game
