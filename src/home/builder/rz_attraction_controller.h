#pragma once
#include <string>
#include <vector>

#include "home/builder/rz_builder_pieces.h"

namespace game {

// What an attraction shows at one level, and how the repair that ends this level is staged. Its points are those of the
// builder's scene while the world is shown.
struct RZAttractionLevel {
  std::string Name;  // for whoever edits the file
  // The pieces and their places. A piece is a template's path, or one of its children: "town/…/levels#Wreck".
  std::vector<engine::Ref<engine::SceneObject>> BuildersTransforms;
  std::vector<std::string> RenderersPrefabs;
  std::vector<std::string> BasicBuildingRenderer;  // pieces of the next level with these names get the world's colours
  engine::Ref<engine::SceneObject> EnemyTransform;
  std::vector<RaccoonInfo> EnemyInfo;
  std::string EnemyDefeatFX;           // its own cloud, in place of the attraction's
  engine::Vec3 UpgradeFVXPosition{0};  // of the mender and the cloud
  engine::Vec3 UpgradeBuildingLightFVXPosition{0};
  engine::Vec3 CharacterScale{1}, CharacterRotate{0};
  std::string UpgradingAnimationOutroPath, UpgradingAnimationIntroPath;  // clips with which its pieces go and come
  engine::Ref<engine::SceneObject> UpgradedBuildersTransforms;
  void Describe(engine::Fields&);
};

// One attraction of a builder's world. It spawns the pieces and raccoons of its level, and plays the show of a repair.
class RZAttractionController : public engine::Component {
 public:
  // Who else has a part in the show; the shown world provides them.
  struct Cast {
    engine::Delegate<void(const RZAttractionLevel&)> PlayCharacterIntroAnim;
    engine::Delegate<void(const RZAttractionLevel&)> PlayCharacterBuildAnim;
    engine::Delegate<void()> SetCharacterReturnCameraPos;
  };

  void Describe(engine::Fields&) override;
  void SetStateMaterial(engine::Material* unlocked);
  void SetAttractionByLevel(int level);
  void Clear();
  // The show takes 8.55 seconds.
  void UpgradeAttraction(int worldIndex, int attractionIndex, int level, engine::Delegate<void()> completion);

  // Lets the builder data's UpgradeEffect carry the pieces, and gives them back.
  void SetAttractionUpgradeEffectByLevel(int level);
  void ResetAttractionUpgradePosition(int level);
  void ClearAttractionUpgradeEffect();

  Cast cast;
  std::vector<RZAttractionLevel> Levels;

 private:
  using Objects = std::vector<engine::Ref<engine::SceneObject>>;
  using Enemies = std::vector<engine::Ref<RZBuilderEnemyController>>;

  bool HasLevel(int level) const;  // an error line when it hasn't
  const RZAttractionLevel& LevelBefore(int level) const { return Levels[size_t(std::max(level - 1, 0))]; }
  engine::SceneObject* CreateBuildersPrefabsByPaths(const std::string& path, engine::SceneObject* parent);
  void SpawnPieces(int level);
  void SpawnEnemies(const RZAttractionLevel& level);

  engine::Routine PlayShow(int worldIndex, int attractionIndex, int level, engine::Delegate<void()> completion);
  void UpgradingSmokeVFX(const RZAttractionLevel& before);
  void UpgradingAttraction(int level);
  void ShowVisibleRoot();
  void UpgradeBuildingLightVFX(const RZAttractionLevel& before);
  void ClearOldVisible();
  void PlayIdleAnim();
  void ClearAllUpgradeFX();

  std::string PathRoot;  // the folder of the two effects
  std::string EnemyDefeatFXPath, BuildingUpgradeDoneFXPath;
  engine::Ref<engine::SceneObject> FXParentRoot;
  engine::Ref<engine::Material> UnlockMat;
  Objects VisibleWorldPrefabs, OldVisiblePrefabs;  // the pieces, then the raccoons
  Enemies EnemyControllerList, OldEnemyControllerList;
  engine::Ref<engine::SceneObject> EnemyDefeatFX, BuildingUpgradeDoneFX, UpgradeEffect;
};

}  // namespace game
