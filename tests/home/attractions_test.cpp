#include <gmock/gmock.h>

#include "engine/drawing/camera.h"
#include "engine/drawing/frame_record.h"
#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/particle_system.h"
#include "engine/drawing/texture.h"
#include "engine/objects/time.h"
#include "engine/storage/files.h"
#include "home/builder/upgrade_prices_parser.h"
#include "home/gallery_builder/animation_director.h"
#include "home/gallery_builder/attraction_upgrade_button_ui_controller.h"
#include "home/gallery_builder/builder_logic.h"
#include "home/gallery_builder/builder_scroll_controller.h"
#include "home/gallery_builder/builder_ui_controller.h"
#include "home/gallery_builder/drawing/render_texture_generator.h"
#include "home/gallery_builder/hub_builder_boss_logic.h"
#include "home/gallery_builder/world_controller.h"
#include "home/town_game.h"
#include "runner/character/fc_character_controller.h"
#include "runner/effects/performance_manager.h"
#include "runner/track/raccoons/raccoon_prop_controller.h"
#include "shell/actions/game_action_button.h"
#include "shell/default_grid_configuration.h"
#include "shell/images/ui_graphics.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

class AttractionsGame : public TownGame {
 public:
  // With these members in its stored progress.
  explicit AttractionsGame(const std::string& members, Quality quality = Quality::High) {
    UserPrefs::SetString(BuilderStateLogic::PrefsBuilderState, R"({"CurrentWorldState":1,)" + members + "}");
    Main::Instance().performanceManager->SetDeviceQuality(quality);
    SetGold(100'000);
    Open();
  }
  void Open() {
    Instantiate(*Resources::Load<SceneObject>("scenes/gallery/attractions"));
    Frames(20);
  }
  template <class T>
  static T& The() {
    return *FindComponent<T>();
  }
  static AttractionController& Attraction(size_t index) {
    return *The<BuilderLogic>().CurrentWorld().Attractions[index];
  }
  bool Within(double seconds, const std::function<bool()>& holds) {
    for (int frame = 0; frame < seconds * 60 && !holds(); ++frame) Frames();
    return holds();
  }
};

const std::string kSecond =
    R"("CurrentWorldIndex":1,"SelectedWorldIndex":1,"IsBossIntroduced":true,"CurrentAttractionLevels":[0,3,1,2,4])";

std::vector<Ref<Mesh>> CombinedMeshes(const Component& owner) {
  std::vector<Ref<Mesh>> meshes;
  for (MeshFilter* filter : owner.Node().Find("CombineMeshes")->GetAllBelow<MeshFilter>()) {
    if (filter->mesh) meshes.push_back(filter->mesh);
  }
  return meshes;
}

Material& MaterialOf(const AttractionController& attraction, const char* part) {
  return *attraction.Node().FindBelow(part)->Get<MeshRenderer>()->SharedMaterial();
}

TEST(Attractions, AnUpgradeRaisesItsEventsInOrderAndCleansOnlyItsOwnParts) {
  AttractionsGame game(kSecond);
  EXPECT_FLOAT_EQ(Player::Find("UpgradeButton[2]/ProgressFillMask")->Get<SkewedRectangle>()->FillAmount, 0.75f);
  AttractionController& cafe = game.Attraction(0);
  EXPECT_EQ(cafe.Node().GetAllBelow<RaccoonPropController>().size(), 2u);
  const Ref<Mesh> own = CombinedMeshes(cafe).at(0), neighbours = CombinedMeshes(game.Attraction(1)).at(0);
  const std::string town = UserPrefs::GetString(RZBuilderLogic::PrefsBuilderState);

  std::vector<std::string> heard;
  const auto note = [&](BuilderEvents::UpgradeEvent& event, const char* name) {
    event.Add(&cafe, [&heard, name](const AttractionUpgradeData&) { heard.push_back(name); });
  };
  BuilderEvents& events = BuilderEvents::Get();
  note(events.OnAttractionUpgradeStart, "start");
  note(events.OnAttractionUpgradeUiAnimationsStart, "screen");
  note(events.OnAttractionUpgradeIntroStart, "intro");
  note(events.OnAttractionUpgradeCharactersStart, "work");
  note(events.OnAttractionUpgradeCameraZoomOutStart, "zoom");
  note(events.OnAttractionUpgradeMultiplierVfxStart, "star");
  note(events.OnAttractionUpgradeOutroStart, "outro");
  note(events.OnAttractionUpgradeFinish, "finish");
  game.player.Tap("UpgradeButton/Pay");

  ASSERT_TRUE(game.Within(6, [] { return Player::Find("Attractions/Star") != nullptr; }));
  game.Seconds(0.4);
  EXPECT_EQ(cafe.Node().GetAllBelow<FCCharacterController>().size(), 2u);
  EXPECT_EQ(cafe.Node().FindBelow("Smoke")->Get<ParticleSystem>()->SharedMaterial()->GetColor("_Color").a, 0);
  const Material &cleaned = MaterialOf(cafe, "Frame"), &other = MaterialOf(cafe, "Ribs");
  EXPECT_LT(cleaned.GetColor("_DirtColor").a, 0.7f);
  EXPECT_GT(cleaned.GetColor("_ShineColor").a, 0.2f);
  EXPECT_GT(other.GetColor("_DirtColor").a, 0.9f);
  EXPECT_EQ(other.GetColor("_ShineColor").a, 0);

  game.Seconds(3);
  EXPECT_THAT(heard, ElementsAre("start", "screen", "intro", "work", "zoom", "star", "star", "outro", "finish"));
  EXPECT_EQ(MaterialOf(cafe, "Frame").Name(), "felt_final");
  EXPECT_EQ(cafe.GetRaccoon(0, 0), nullptr);
  EXPECT_FALSE(own);
  EXPECT_TRUE(neighbours);
  EXPECT_EQ(UserPrefs::GetString(RZBuilderLogic::PrefsBuilderState), town);

  heard.clear();
  game.player.Tap("UpgradeButton/Pay");
  ASSERT_TRUE(game.Within(5, [&] { return heard.size() == 5; }));
  game.The<AnimationDirector>().CancelAnimations();
  game.The<AnimationDirector>().CancelAnimations();
  game.Seconds(3);
  EXPECT_THAT(heard, ElementsAre("start", "screen", "intro", "work", "zoom", "finish"));
  EXPECT_EQ(cafe.Node().FindBelow("Building")->LocalScale(), Vec3(1));
  EXPECT_EQ(cafe.Node().GetBelow<FCCharacterController>(), nullptr);
  EXPECT_EQ(game.Errors(), "");
}

TEST(Attractions, TheLastUpgradePartsTheNextCloudsAndScrollsAtHalfSpeed) {
  AttractionsGame game(R"("IsBossIntroduced":true,"CurrentAttractionLevels":[3,2,3,3])", Quality::Low);
  auto& scroll = game.The<BuilderScrollController>();
  const auto secondsOfScroll = [&] {
    game.Within(10, [&] { return scroll.IsScrolling; });
    const double start = Time::Seconds();
    game.Within(3, [&] { return !scroll.IsScrolling; });
    return Time::Seconds() - start;
  };
  EXPECT_FALSE(scroll.TryScrollToNextWorld(true, {.toCurrentWorldOnly = true, .switchBuilderAudio = true}));
  scroll.TryScrollToNextWorld(true, {.switchBuilderAudio = true});
  const double usual = secondsOfScroll();
  scroll.TryScrollToCurrentWorld(false, true);
  game.Seconds(1);
  game.player.Tap("Attractions/Pay");
  EXPECT_NEAR(secondsOfScroll(), 2 * usual, 0.1);

  BuilderLogic& logic = game.The<BuilderLogic>();
  EXPECT_LT(logic.World(1).Node().FindBelow("Left")->LocalPosition().x, -10);
  EXPECT_EQ(logic.StateLogic.State.CurrentWorldIndex, 1);
  EXPECT_FALSE(logic.StateLogic.MustUnlockWorld());
  // At this quality raccoons hold their props, but nothing smokes or splashes.
  EXPECT_NE(logic.World(1).Node().GetBelow<RaccoonPropController>(), nullptr);
  EXPECT_EQ(logic.World(1).Node().GetBelow<ParticleSystem>(), nullptr);
  EXPECT_EQ(game.Errors(), "");
}

TEST(Attractions, AVideoIsOfferedOnOneButtonAndEachChangeToldOnce) {
  AttractionsGame game(kSecond);
  auto& screen = game.The<BuilderUIController>();
  std::vector<std::string> told;
  screen.OnAddVideoObjectShowEvent = {&screen, [&](bool offered, int attraction, int price, const std::string& reason) {
                                        told.push_back(Format("{0} {1} {2} {3}", attraction, offered, price, reason));
                                      }};
  screen.UpdateVideoAvailability(false, false);
  const auto& buttons = screen.GetUpgradeButtons();
  buttons[0]->SetFreeButtonEnable(true, true);
  buttons[1]->SetFreeButtonEnable(true, false);
  for (int i = 0; i < 2; ++i) screen.UpdateVideoAvailability(true, true);
  EXPECT_THAT(told, ElementsAre("0 True 200 ", "1 False 900 not highest priority",
                                "2 False 600 not upgradable with video", "3 False 900 not upgradable with video"));
  EXPECT_TRUE(buttons[0]->FreeVideoButton->Node().ActiveSelf());
  EXPECT_FALSE(buttons[1]->FreeVideoButton->Node().ActiveSelf());
  told.clear();
  game.Seconds(4);  // this edition has no videos for it
  EXPECT_THAT(told, ElementsAre("0 False 200 "));
  EXPECT_FALSE(buttons[0]->FreeVideoButton->Node().ActiveSelf());
}

TEST(Attractions, TheBossWelcomesFliesByAndGuardsALockedWorld) {
  using State = HubBuilderBossLogic::State;
  AttractionsGame game(R"("CurrentAttractionLevels":[0,0,0,0])");
  auto& boss = game.The<HubBuilderBossLogic>();
  const auto reaches = [&](State state) { return game.Within(5, [&] { return boss.CurrentState() == state; }); };
  EXPECT_EQ(boss.CurrentState(), State::Welcome);
  EXPECT_TRUE(game.Within(4, [&] { return !game.The<BuilderLogic>().StateLogic.MustIntroduceBoss(); }));
  boss.PlayFarAnimation();
  EXPECT_TRUE(reaches(State::ShouldCheckFarAnimation));

  game.player.Swipe("down");
  EXPECT_TRUE(reaches(State::CloseIntro));
  EXPECT_TRUE(reaches(State::CloseLoop));
  game.Seconds(6.6);  // after two loops at least he still moves
  const SceneObject& ship = *FindObject("Hull");
  const Vec3 before = ship.Position();
  game.Seconds(0.3);
  EXPECT_NE(ship.Position(), before);
  game.player.Swipe("up");
  EXPECT_TRUE(reaches(State::CloseOutro));
  EXPECT_TRUE(game.Within(2, [&] { return !boss.IsPlayingOutroAnimation(); }));
  EXPECT_EQ(game.Errors(), "");
}

TEST(Attractions, AWorldComesFromTheCacheOnlyWhenAllItsFilesAreSound) {
  AttractionsGame game(kSecond);
  BuilderLogic& logic = game.The<BuilderLogic>();
  const auto setUpAnew = [&] {
    logic.Despawn();
    logic.SpawnEnvironmentAndWorlds();
    logic.TryLoadAssetsAndSetupWorld(0, logic.StateLogic.State, false);
    std::vector<int> triangles;
    for (const auto& mesh : CombinedMeshes(logic.World(0))) triangles.push_back(mesh->TriangleCount(0));
    return triangles;
  };
  const auto wasCombined = [&] { return !logic.World(0).Node().FindBelow("Frame")->ActiveSelf(); };
  game.The<HubBuilderBossLogic>().TryDespawnBoss();
  const std::vector<int> whole = setUpAnew();
  EXPECT_EQ(whole.size(), 2u);  // felt and trim
  EXPECT_TRUE(wasCombined());
  EXPECT_EQ(setUpAnew(), whole);
  EXPECT_FALSE(wasCombined());

  const std::string path = WorldController::GetCachedMeshPath(0, true, "felt_final"), sound = *ReadFile(path);
  std::string wildIndex = sound;
  uint32_t corners;
  std::memcpy(&corners, &sound[4], sizeof corners);
  wildIndex.replace(12 + 12 * size_t(corners), 4, "\xff\xff\xff\x7f");
  const struct {
    std::string bytes;  // none: the file is missing
    const char* error;
  } cases[] = {{sound.substr(0, 100), ""},
               {"", ""},
               {std::string(sound.size(), '\1'), "ends too early"},
               {wildIndex, "A triangle doesn't fit"}};
  for (const auto& [bytes, error] : cases) {
    bytes.empty() ? DeleteFile(path) : WriteFileSafely(path, bytes, Old::Drop);
    EXPECT_EQ(setUpAnew(), whole);
    EXPECT_TRUE(wasCombined());
    EXPECT_THAT(game.Errors(), HasSubstr(error));
    EXPECT_TRUE(ReadFile(path) == sound);
  }
}

TEST(Attractions, ProgressAndPricesFromOutsideAreChecked) {
  TownGame game;
  const BuilderData& data = *Resources::Load<BuilderData>("attractions/data");
  BuilderStateLogic logic;
  for (const char* damaged : {"{", R"({"CurrentWorldIndex":2})", R"({"CurrentAttractionLevels":[1,1]})",
                              R"({"CurrentAttractionLevels":[1,1,1,4]})"}) {
    UserPrefs::SetString(BuilderStateLogic::PrefsBuilderState, damaged);
    logic.InitWithMetaData(data);
    EXPECT_THAT(logic.State.CurrentAttractionLevels, ElementsAre(0, 0, 0, 0)) << damaged;
  }
  logic.State.FromBEJson(Json::Parse(R"({"cWI":1,"cWS":"1","bI":"true","cALs":[2,0,"3",0,4]})"));
  EXPECT_EQ(logic.State.ToBEJson().Write(), R"({"cWI":1,"sWI":1,"cWS":1,"bI":true,"bD":false,"cALs":[2,0,3,0,4]})");
  EXPECT_EQ(logic.GetTotalRemainingUpgradesCount(), 11);
  EXPECT_FALSE(logic.FinishWorld());

  ConfigDispatcher dispatcher;
  BuilderUpgradesConfigurationParser prices;
  prices.Init(data, *Main::Instance().defaultGridConfiguration, dispatcher);
  for (const char* document : {R"([{"wN":2,"aN":5,"uN":1,"uP":7,"cId":"gems"}])",
                               R"([{"wN":2,"aN":5,"uN":1,"uP":9,"cId":"coins"},{"wN":3,"aN":1,"uN":1,"uP":9}])"}) {
    ItemConfig config;
    config.Data = Json::Parse(document);
    prices.UpdateItemConfig(config);
    EXPECT_EQ(prices.builderUpgradeConfig.GetUpgradeData(1, 4, 0)->UpgradePrice, 7);
  }
  EXPECT_THAT(game.Errors(), HasSubstr("worldIndex=2 worldsCount=2"));
}

TEST(Attractions, AnObjectIsDrawnAloneIntoATextureAndPutBack) {
  TownGame game;
  SceneObject& parent = NewObject("Parent");
  SceneObject& cloud = Instantiate(*Resources::Load<SceneObject>("town/weather/cloud"), &parent);
  cloud.SetLocalPosition({1, 2, 3});
  Camera& camera = NewObject("Lens").Add<Camera>();
  FrameRecord::Last().Clear();
  const RenderTexture& texture =
      RenderTextureGenerator::GenerateTextureForObject(cloud, cloud.GetAllBelow<Renderer>(), camera, 64, 32, 5);
  EXPECT_EQ(texture.Width(), 64);
  ASSERT_EQ(FrameRecord::Last().draws.size(), 1u);
  EXPECT_EQ(FrameRecord::Last().draws[0].material->Name(), "cloud");
  EXPECT_EQ(cloud.Parent(), &parent);
  EXPECT_EQ(cloud.Position(), Vec3(1, 2, 3));
  EXPECT_EQ(cloud.layer, 0);
}

}  // namespace
}  // namespace game
