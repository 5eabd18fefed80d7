#include <gtest/gtest.h>

#include "data/assets/asset_manager.h"
#include "data/assets/asset_reference.h"
#include "data/assets/prefabs_pool.h"
#include "data/assets/rz_resource_manager.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "test_data.h"

namespace game {
namespace {

using engine::ClassOf;
using engine::SceneObject;

class Loads : public engine::Object {
 public:
  AssetManager::OnAssetLoaded Note() { return {this, &Loads::Done}; }
  void Done(AssetManager::Asset& asset) { text += asset.Name + ":" + engine::NameOf(asset.State) + " "; }
  std::string text;
};

TEST(Assets, AreLoadedOnceAndSharedByName) {
  TestData game;
  Loads first, second;
  auto scene = AssetManager::LoadAssetFromResources("scenes/start", ClassOf<SceneObject>(), first.Note());
  EXPECT_TRUE(scene->AssetObject);
  EXPECT_EQ(AssetManager::LoadAssetFromResources("scenes/start", ClassOf<SceneObject>(), second.Note()), scene);
  EXPECT_EQ(first.text, "scenes/start:Loaded ");
  EXPECT_EQ(second.text, first.text);
  AssetManager::LoadAssetFromResources("scenes/none", ClassOf<SceneObject>(), first.Note());
  EXPECT_EQ(first.text, "scenes/start:Loaded scenes/none:Failed ");
  const engine::Ref<engine::Object> heldByOthers = scene->AssetObject;
  EXPECT_TRUE(AssetManager::UnloadAsset(*scene));
  EXPECT_TRUE(heldByOthers);
  EXPECT_EQ(scene->State, AssetState::Invalid);
  EXPECT_FALSE(scene->AssetObject);
  EXPECT_FALSE(AssetManager::UnloadAsset("scenes/start"));
}

TEST(Assets, WaitTheirTurnInTheQueue) {
  TestData game;
  Loads loads;
  AssetManager::LoadAsyncAssetFromResources("scenes/start", ClassOf<SceneObject>(), loads.Note());
  AssetManager::LoadAsyncAssetFromResources("scenes/none", ClassOf<SceneObject>(), loads.Note());
  AssetManager::LoadAsyncAssetFromResources("scenes/start", ClassOf<SceneObject>(), {});  // now behind the other
  EXPECT_EQ(loads.text, "");
  AssetManager::LoadingTick();
  EXPECT_EQ(loads.text, "scenes/none:Failed ");
  AssetManager::LoadImage("no/such/picture.png", loads.Note());
  EXPECT_TRUE(game.WaitFor([] {
    AssetManager::LoadingTick();
    return !AssetManager::isAsyncLoading();
  }));
  EXPECT_EQ(loads.text, "scenes/none:Failed scenes/start:Loaded " +
                            AssetManager::GetStreamingAssetPath("no/such/picture.png") + ":Failed ");
}

TEST(Assets, PicturesAreFoundByFolderAndName) {
  TestData game;
  game.EnterGame();
  EXPECT_TRUE(RZItemMgr::GetItemIconById(2));
  EXPECT_TRUE(RZItemMgr::GetItemIconById(130001)) << "a profile picture, in a folder of its own";
  EXPECT_TRUE(RZItemMgr::GetItemColorById(600005, FramIconBgType::Default));
  EXPECT_EQ(game.Errors(), "");
  RZResourceManager& resources = RZResourceManager::Instance();
  EXPECT_FALSE(resources.LoadSprite("Icon/ItemIcon", "Nothing"));
  EXPECT_EQ(game.Errors(), "资源不存在：Atlases/Icon/ItemIcon/Nothing\n");
  EXPECT_FALSE(resources.LoadSpriteByAtlases("Icon/ItemIcon", "Nothing"));
  EXPECT_TRUE(resources.LoadSpriteByAtlases("Icon/ItemIcon", GameItemsDataMgr::Find(2)->icon));
  EXPECT_FALSE(resources.LoadSpriteByAtlases("Nowhere", "Nothing"));
  EXPECT_EQ(game.Errors(), "资源不存在：Atlases/Nowhere\n");
  EXPECT_TRUE(resources.Load<SceneObject>("scenes/start"));
  EXPECT_FALSE(resources.Load<engine::TextAsset>("scenes/start"));
  EXPECT_FALSE(resources.LoadEffect(""));
  EXPECT_EQ(game.Errors(), "");
}

TEST(Assets, TheOverlayListsWhatIsLoaded) {
  TestData game;
  AssetManager::LoadAssetFromResources("scenes/none", ClassOf<SceneObject>());
  AssetManager::LoadAssetFromResources("scenes/start", ClassOf<SceneObject>());
  AssetManager::SetDebugInfo(true);
  AssetManager::DrawDebugInfo();
  EXPECT_EQ(
      engine::FindComponent<engine::Text>()->GetText(),
      "ASSET DEBUG\nActiveAssets:2\nAsyncActiveItems:0\nAsyncQueueAssets:0\n<color=#FFFF00>0: scenes/start\n</color>");
  AssetManager::SetDebugInfo(false);
  EXPECT_FALSE(engine::FindComponent<engine::Text>());
}

TEST(PrefabsPool, HandsOutWhatCameBackAsTheTemplateIs) {
  TestData game;
  SceneObject &coin = engine::NewObject("coin"), &road = engine::NewObject("road"), &shelf = engine::NewObject("shelf");
  coin.SetLocalPosition({1, 2, 3});
  PrefabsPool pool(&road, &shelf);
  EXPECT_THROW(pool.GetInstanceForPrefab(coin), std::out_of_range);
  pool.AddPrefab(coin, 1);
  EXPECT_THROW(pool.AddPrefab(coin), std::logic_error);

  SceneObject& first = pool.GetInstanceForPrefab(coin);
  EXPECT_EQ(first.Parent(), &road);
  first.SetLocalPosition({9, 9, 9});
  pool.ReturnInstanceToPool(first);
  EXPECT_EQ(first.Parent(), &shelf);
  EXPECT_FALSE(first.ActiveSelf());
  EXPECT_THROW(pool.ReturnInstanceToPool(first), std::out_of_range);
  EXPECT_EQ(&pool.GetInstanceForPrefab(coin), &first);
  EXPECT_TRUE(first.ActiveSelf());
  EXPECT_EQ(first.LocalPosition(), coin.LocalPosition());

  engine::Destroy(&pool.GetInstanceForPrefab(coin));
  EXPECT_TRUE(pool.RemovePrefab(coin));
  EXPECT_FALSE(pool.RemovePrefab(coin));
  pool.ReturnAllInstances();
  EXPECT_EQ(first.Parent(), &shelf);
}

TEST(Assets, AReferenceLoadsWhenItIsWanted) {
  TestData game;
  AssetReferenceT<SceneObject> none, scene;
  scene.PrefabPath = "scenes/start";
  EXPECT_FALSE(none.IsValid());
  EXPECT_EQ(none.Load(), nullptr);
  SceneObject* loaded = scene.Load();
  ASSERT_TRUE(loaded);
  EXPECT_EQ(scene.Load(), loaded);
  engine::Resources::Release(loaded);
  EXPECT_TRUE(scene.Load()) << "again, once it was released";
}

}  // namespace
}  // namespace game
