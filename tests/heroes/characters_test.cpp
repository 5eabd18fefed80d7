// Loading, choosing and remembering characters, and what a model can do outside of runs.
#include <gtest/gtest.h>

#include <set>

#include "animation/animation_state_machine.h"
#include "characters/skins/character_skin_group.h"
#include "data/config/item_tables.h"
#include "data/test_data.h"
#include "engine/content/fields_json.h"
#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "heroes/test_hero.h"
#include "runner/character/add_ons/add_on_controller.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"

namespace game {
namespace {

using engine::SceneObject;
using engine::ShaderName;

class Characters : public testing::Test {
 protected:
  Characters() { LoadHero(); }
  CharacterManager& Manager() { return *Main::Instance().characterManager; }
  CharacterInstance& Hero() { return *Manager().SelectedCharacter; }
  FCCharacterController& Model() { return *Hero().characterController; }
  engine::Material& Clothes() { return *Model().GearBodyRenderer->SharedMaterial(); }
  void Seconds(float seconds) {
    for (int i = 0; i < int(seconds * 50); ++i) {
      Manager().OnUpdate(0.02f);
      game_.Frames(1, 0.02);
    }
  }
  TestData game_;
};

TEST_F(Characters, EverySkinsItemNamesOneThatCanBeWorn) {
  std::set<std::string> skins;
  std::set<CharacterType> heroes;
  for (const skin_config& skin : skin_configMgr::List()) {
    const std::string& id = GameItemsDataMgr::Find(skin.itemId)->model;
    Manager().SelectCharacter(id, false);
    Seconds(0.1f);
    skins.insert(Hero().skinData->Id);
    heroes.insert(Hero().CharacterType);
    EXPECT_EQ(Hero().skinData->Id, id);
    EXPECT_EQ(Manager().LoadedCharacters.size(), 1u) << "the one before has ended";
  }
  EXPECT_EQ(skins.size(), skin_configMgr::List().size());
  EXPECT_EQ(heroes.size(), 5u);
  EXPECT_EQ(game_.Errors(), "");
}

TEST_F(Characters, OnlyASavedChoiceLasts) {
  Manager().SelectCharacter("Bodo", true);
  Manager().SelectCharacter("Pimmi", false);
  Manager().SelectCharacter("Nobody", true);
  EXPECT_EQ(Hero().skinData->Id, "Pimmi");
  game_.Close();
  game_.Start();
  EXPECT_EQ(LoadHero().skinData->Id, "Bodo");
}

TEST_F(Characters, AnUnusableRecordIsReplaced) {
  for (const char* text : {"{", "[1]", "null", R"({"CurrentSelectCharacterId": "Nobody"})"}) {
    SCOPED_TRACE(text);
    UserPrefs::SetString(CharacterManager::PrefsCharacterManager, text);
    Manager().LoadFromPrefs();
    EXPECT_EQ(Manager().State.CurrentSelectCharacterId, "RZ_Vorod_Male_001");
    EXPECT_EQ(UserPrefs::GetString(CharacterManager::PrefsCharacterManager), engine::RecordText(Manager().State));
  }
}

TEST_F(Characters, AnotherOneIsLoadedBesideTheSelectedOne) {
  CharacterInstance& oskar = Manager().LoadCharacter("Oskar", false);
  EXPECT_EQ(&Manager().LoadCharacter("Oskar", false), &oskar);
  EXPECT_NE(&Hero(), &oskar);
  const engine::Ref<FCCharacterController> model = oskar.characterController;
  Manager().DeactivateCharacter(oskar);
  EXPECT_FALSE(CharacterManager::IsCharacterActive(oskar));
  Manager().DestroyCharacter(&oskar);
  Seconds(0.1f);
  EXPECT_FALSE(model);
  EXPECT_FALSE(Manager().IsCharacterLoaded("Oskar"));
}

TEST_F(Characters, LockedPartsPulseAndOwnedOnesStay) {
  Model().LockParts(int(SkinPartType::BackAddon));
  float least = 1, most = 0;
  for (int i = 0; i < 20; ++i) {
    game_.Frames();
    Model().AnimateLockedSkinParts();
    least = std::min(least, Clothes().Float(ShaderName("_ItemG")));
    most = std::max(most, Clothes().Float(ShaderName("_ItemG")));
    EXPECT_EQ(Clothes().Float(ShaderName("_Item2")), 0);
  }
  EXPECT_EQ(least, 0);
  EXPECT_GT(most, 0.9f);
  const FCCharacterController& other = *Manager().LoadCharacter("Bodo", false).characterController;
  EXPECT_NE(other.GearBodyRenderer->SharedMaterial(), &Clothes());
}

TEST_F(Characters, AnAddOnsMeshMovesToTheJointNamedLikeItsParent) {
  SceneObject& props = engine::NewObject("Props");
  SceneObject& hat = engine::NewObject("Hat", &engine::NewObject("Head", &props));
  hat.SetLocalPosition({0, 0.5f, 0});
  auto& addOn = props.Add<AddOnController>();
  addOn.MeshRenderers = {&hat.Add<engine::MeshRenderer>()};
  addOn.ShouldAttach = true;
  addOn.Init(Model().GetJointsController());
  EXPECT_EQ(hat.Parent(), Model().HeadJoint.Get());
  EXPECT_EQ(hat.LocalPosition(), engine::Vec3(0, 0.5f, 0));
  hat.SetParent(&engine::NewObject("Antler", &props));
  EXPECT_ANY_THROW(addOn.Init(Model().GetJointsController()));
}

// Other parts of the game wait for these, and would wait for ever.
TEST_F(Characters, EveryHerosClipsTellWhatIsWaitedFor) {
  for (const char* id : {"RZ_Vorod_Male_001", "RZ_Vorod_Female_010", "Bodo", "Pimmi", "Oskar"}) {
    SCOPED_TRACE(id);
    Manager().SelectCharacter(id, false);
    MainCharacterAnimationController& animation = *Hero().mainCharacterAnimationController;
    CharacterAnimationEvents& events = *Hero().characterAnimationEvents;
    std::string told;
    auto note = [&](char letter) { return engine::Delegate<void()>(&Hero(), [&told, letter] { told += letter; }); };
    events.qte.StartQte = note('s');
    events.qte.QteEnd = note('e');
    events.qte.QteFail = note('f');
    events.OnHomeToRunnerLoad.Add(note('h'));
    auto play = [&](auto action, auto argument) {
      (animation.*action)(argument);
      Seconds(4);
    };
    using Animation = MainCharacterAnimationController;
    Seconds(0.1f);
    play(&Animation::SetAnimationAction, CharacterAction::HomeToRunner);
    play(&Animation::SetCustomTrigger, "RunBegins");
    play(&Animation::QteStart, QTEStart::Start1);
    play(&Animation::QteEnd, QTEEnd::End1);
    play(&Animation::QteStart, QTEStart::Start2);
    play(&Animation::QteFail, QTEFail::Fail1);
    EXPECT_EQ(told, "hsesf");
  }
  EXPECT_EQ(game_.Errors(), "");
}

}  // namespace
}  // namespace game
