// The skin screen, and what else dresses or lights a hero.
#include "characters/grades/vi_vivor_mgr.h"
#include "characters/skins/character_avatar_manager.h"
#include "characters/skins/character_rim_light_animation_controller.h"
#include "characters/skins/character_skin_group.h"
#include "data/config/tables.h"
#include "engine/drawing/material.h"
#include "engine/drawing/mesh.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/texture.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "shell/states/game_states.h"
#include "shops/popup_game.h"

namespace game {

namespace {

using engine::Material;
using engine::SkinnedMeshRenderer;

class Skins : public PopupGame {
 protected:
  Skins() { NetMgr::Instance().m_body->isFirstBuySkin = 0; }
  static std::string Hero() { return Main::Instance().characterManager->SelectedCharacter->skinData->Id; }
  void Tap(std::initializer_list<const char*> paths) {
    for (const char* path : paths) {
      player.Tap(path);
      Wait(0.3);
    }
  }
  void BuySelka() { Tap({"Home/BtnSkin", "SuitItem1007", "BuyBtn", "SkinState/CloseBtn"}); }

  const std::string kSelka = "RZ_Vorod_Female_010";
};

TEST_F(Skins, BeforeTheFirstPurchaseOnlyOneSuitTakesTapsAndARicherPlayerGetsNothing) {
  Give(1, 140);
  Tap({"Home/BtnSkin", "SuitItem4"});
  EXPECT_EQ(Count(1), 150);
  EXPECT_EQ(Hero(), kSelka);
  Tap({"SuitItem1007", "SkinState/CloseBtn"});
  EXPECT_EQ(Hero(), "RZ_Vorod_Male_001");
}

TEST_F(Skins, EveryWayOutOfAPreviewPutsTheWornSkinBackOn) {
  BuySelka();
  const std::initializer_list<const char*> ways[] = {
      {"SuitItem4", "SkinState/CloseBtn"},
      {"SuitItem4", "SkinState/ShopBtn"},
      {"SuitItem4", "BuyBtn", "GotoShopBtn"},
      {"SuitItem4", "BuyBtn", "NotMoneyTipUIState/CloseBtn", "SkinState/CloseBtn"},
      {"SuitItem5", "LockBtn"}};
  for (const auto& way : ways) {
    SCOPED_TRACE(*std::rbegin(way));
    Tap({"Home/BtnSkin"});
    Tap(way);
    EXPECT_NE(Player::State(), "SkinState");
    EXPECT_EQ(Hero(), kSelka);
    States().ChangeState(GameStates::Home);
    Wait(0.5);
  }
  LeaveHub();
  EXPECT_EQ(Hero(), kSelka);
}

TEST_F(Skins, TheWardrobeShowsWhomItNamesWhenNewerTablesHaveWithdrawnTheWornSkin) {
  NetMgr::Instance().m_body->isFirstBuySkin = 1;
  Give(800031, 1);
  engine::Json document = ShippedTables();
  for (const auto& [table, suit] : {std::pair("skinSuit_config", "Id"), std::pair("skin_config", "suitId")})
    std::erase_if(document.Find("DefaultGridConfiguration")->Find(table)->Find(table)->GetItems(),
                  [suit](const engine::Json& row) { return row[suit].AsInteger() == 4; });
  ASSERT_TRUE(InstallTables(document, "test", false, FindTableFaults));
  Tap({"Home/BtnSkin"});
  EXPECT_EQ(Player::TextOf("SkinNameText"), "黄帽塞尔卡");
  EXPECT_EQ(Hero(), kSelka);
  Tap({"SkinState/CloseBtn"});
  EXPECT_EQ(Hero(), "Pimmi");
}

TEST_F(Skins, AnotherHeroRunsAndStrikesOnFoot) {
  Main::Instance().characterManager->SelectCharacter(kSelka, true);  // in the hub, as a present does
  LeaveHub();
  EXPECT_FALSE(Main::Instance().characterManager->SelectedCharacter->characterController->SkateTransform->Active());
}

TEST_F(Skins, APreviewDoesNotOutliveTheApp) {
  BuySelka();
  Tap({"Home/BtnSkin", "SuitItem4"});
  EXPECT_EQ(Hero(), "Pimmi");
  Restart();
  EnterHub();
  EXPECT_EQ(Hero(), kSelka);
}

TEST_F(Skins, TheRimLightGivesASharedMaterialItsValuesBack) {
  const FCCharacterController& hero = *Main::Instance().characterManager->SelectedCharacter->characterController;
  Material& material = *hero.BodyRenderer->SharedMaterial();
  const float offset = material.Float("_RimOffset");
  const engine::Color color = material.GetColor("_RimColor");
  auto& rim = hero.Node().Add<CharacterRimLightAnimationController>();
  rim.MeshRenderers = {hero.BodyRenderer, hero.BodyRenderer};
  rim.Play();
  EXPECT_NE(material.Float("_RimOffset"), offset);
  int frames = 0;
  for (; rim.Playing(); ++frames) {
    Frames();
    rim.OnUpdate();
  }
  EXPECT_NEAR(frames, 120, 1);
  EXPECT_EQ(material.Float("_RimOffset"), offset);
  EXPECT_EQ(material.GetColor("_RimColor"), color);
  EXPECT_NEAR(material.Float("_RimSmooth"), 1, 0.05f);
}

TEST_F(Skins, FourPartsBecomeOneMeshWithOneMaterial) {
  engine::SceneObject& model = engine::NewObject("Avatar");
  engine::SceneObject& head = engine::NewObject("Head", &model);
  auto& renderer = model.Add<SkinnedMeshRenderer>();
  auto& avatar = model.Add<CharacterAvatarManager>();
  Material merged, fever;
  avatar.m_IsCombine = true;
  avatar.m_CombineMaterial = merged;
  avatar.m_FeverMaterial = fever;
  avatar.m_CombineTextureSize = 8;
  engine::Texture red;
  red.SetImage({1, 1, {255, 0, 0, 255}});
  engine::Resources::Load<Material>("materials/hero")->SetTexture("_MainTex", red);

  avatar.ChangePart(AvatarPart::Clothes, "Raincoat");
  EXPECT_FALSE(renderer.mesh) << "no clothes are loaded yet";
  avatar.InitAvatar("Cap", "Raincoat", "Dungarees", "Scarf");
  const engine::Ref<engine::Mesh> mesh = renderer.mesh;
  size_t corners = 0;
  for (std::string part : {"selka_cap", "rufo_raincoat", "bodo_dungarees", "rufo_scarf"})
    corners += engine::Resources::Load<engine::Mesh>("meshes/heroes/" + part)->vertices.size();
  EXPECT_EQ(mesh->vertices.size(), corners);
  EXPECT_EQ(mesh->SubMeshCount(), 1u);
  EXPECT_EQ(renderer.bones.size(), mesh->bindPoses.size());
  EXPECT_EQ(std::ranges::count(renderer.bones, engine::Ref(head)), 4);
  EXPECT_EQ(renderer.SharedMaterials(), std::vector{engine::Ref(merged)});
  EXPECT_GE(mesh->uv.back().x, 0.5f) << "the last part has the upper right field";
  EXPECT_GE(mesh->uv.back().y, 0.5f);
  EXPECT_EQ(merged.GetTexture("_MainTex")->Pixels().At(7, 7)[1], 0);

  avatar.InitAvatar("Cap", "Raincoat", "Dungarees", "Scarf");
  EXPECT_TRUE(mesh) << "the same parts aren't combined again";
  avatar.SetFeverMat();
  EXPECT_EQ(renderer.SharedMaterial()->GetTexture("_MainTex"), merged.GetTexture("_MainTex"));
  EXPECT_EQ(renderer.SharedMaterial(), &fever);
  engine::Destroy(&model);
}

}  // namespace

}  // namespace game
