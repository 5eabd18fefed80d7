#include <gtest/gtest.h>

#include "data/assets/asset_manager.h"
#include "data/assets/asset_reference.h"
#include "engine/scene_object.h"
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
  AssetManager::Asset& scene =
      AssetManager::LoadAssetFromResources("scenes/start", ClassOf<SceneObject>(), first.Note());
  EXPECT_TRUE(scene.AssetObject);
  EXPECT_EQ(&AssetManager::LoadAssetFromResources("scenes/start", ClassOf<SceneObject>(), second.Note()), &scene);
  EXPECT_EQ(first.text, "scenes/start:Loaded ");
  EXPECT_EQ(second.text, first.text);
  AssetManager::LoadAssetFromResources("scenes/none", ClassOf<SceneObject>(), first.Note());
  EXPECT_EQ(first.text, "scenes/start:Loaded scenes/none:Failed ");
  EXPECT_TRUE(AssetManager::UnloadAsset("scenes/start"));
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
  EXPECT_TRUE(game.WaitFor([] { return AssetManager::LoadingTick(), !AssetManager::isAsyncLoading(); }));
  EXPECT_EQ(loads.text, "scenes/none:Failed scenes/start:Loaded content/no/such/picture.png:Failed ");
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
