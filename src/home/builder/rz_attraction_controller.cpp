/*
 * Spawns an attraction's pieces and raccoons for one level, swaps them for those of the next level
 * in a timed show, and can hang them on an effect for a while. What stands is listed in
 * VisibleWorldPrefabs; the show moves that list to OldVisiblePrefabs, so that two levels can stand
 * together until the old one is destroyed. SetAttractionByLevel adds to what stands, so Clear must
 * come before it when a level is to be replaced without a show. The world's material has to be set
 * before pieces are spawned, since they get it at that moment.
 */
#include "home/builder/rz_attraction_controller.h"

#include <algorithm>

#include "data/assets/rz_resource_manager.h"
#include "engine/clips/animation_clip.h"
#include "engine/content/origins.h"
#include "engine/drawing/material.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "foundation/logging/bl_log.h"
#include "home/builder/builder_controller.h"
#include "home/builder/builder_manager.h"
#include "home/builder/builder_state.h"
#include "home/builder/rz_builder_data.h"
#include "home/builder/rz_builder_scene_camera_controller.h"
#include "home/builder/rz_builder_ui_controller.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

using engine::Ref;
using engine::SceneObject;
using engine::Vec3;

CLASS(RZAttractionController);

namespace {

constexpr const char* kTag = "RZAttractionController";

// An empty path means that nothing is wanted: the result is null and the resource manager isn't
// asked.
template <class T>
T* Load(std::string_view path) {
  return path.empty() ? nullptr : RZResourceManager::Instance().Load<T>(path);
}

// "town/levels#Wreck" loads "town/levels" and returns its child "Wreck". Without a '#' the mark is
// npos, so the whole path is loaded and its root returned. The result is the shared template,
// which must be instantiated before it is changed.
SceneObject* LoadPiece(std::string_view path) {
  const size_t mark = path.find('#');
  SceneObject* tree = Load<SceneObject>(path.substr(0, mark));
  return tree && mark != path.npos ? tree->Find(path.substr(mark + 1)) : tree;
}

// The lists hold raccoons as well as pieces, so an object without an RZBuilderAnimController is
// passed over.
template <class Call>
void ForEachPiece(const std::vector<Ref<SceneObject>>& objects, Call call) {
  for (const auto& object : objects) {
    if (auto* piece = object->Get<RZBuilderAnimController>()) call(*piece);
  }
}

// The clip is loaded once for all pieces. An empty path makes it null, and the pieces are still
// told to play.
void PlayOnPieces(const std::vector<Ref<SceneObject>>& objects, const std::string& clipPath) {
  auto* clip = Load<engine::AnimationClip>(clipPath);
  ForEachPiece(objects, [clip](RZBuilderAnimController& piece) {
    piece.SetUpgradeAnimClip(clip);
    piece.PlayUpgradeAnim();
  });
}

void DestroyAll(std::vector<Ref<SceneObject>>& objects) {
  // The list is emptied before the first object goes, so it never holds objects that are already
  // destroyed.
  for (const auto& object : std::exchange(objects, {})) engine::Destroy(object.Get());
}

// Pieces are named by paths, which nothing else would try before a player pays for them.
const bool piecesAreChecked = [] {
  // The initialiser runs at program start only to register this check. It resolves paths with
  // LoadPiece, just as spawning does, so a missing child after the '#' is reported too.
  engine::AddContentCheck([](const SceneObject& tree, const std::string& file) {
    for (const RZAttractionController* attraction : tree.GetAllBelow<RZAttractionController>()) {
      for (const RZAttractionLevel& level : attraction->Levels) {
        for (const std::string& path : level.RenderersPrefabs) {
          if (!LoadPiece(path))
            engine::ReportContent(*attraction, path, attraction->Name(), "there is no piece " + path, file);
        }
      }
    }
  });
  return true;
}();

}  // namespace

void RZAttractionLevel::Describe(engine::Fields& f) {
  f("Name", Name)("BuildersTransforms", BuildersTransforms)("RenderersPrefabs", RenderersPrefabs);
  f("BasicBuildingRenderer", BasicBuildingRenderer)("EnemyTransform", EnemyTransform)("EnemyInfo", EnemyInfo);
  f("EnemyDefeatFX", EnemyDefeatFX)("UpgradeFVXPosition", UpgradeFVXPosition);
  f("UpgradeBuildingLightFVXPosition", UpgradeBuildingLightFVXPosition);
  f("CharacterScale", CharacterScale)("CharacterRotate", CharacterRotate);
  f("UpgradingAnimationOutroPath", UpgradingAnimationOutroPath);
  f("UpgradingAnimationIntroPath", UpgradingAnimationIntroPath);
  f("UpgradedBuildersTransforms", UpgradedBuildersTransforms);
}

// UnlockMat and the lists of spawned objects are left out, because they are filled while the game
// runs.
void RZAttractionController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Levels", Levels)("PathRoot", PathRoot)("EnemyDefeatFXPath", EnemyDefeatFXPath);
  f("BuildingUpgradeDoneFXPath", BuildingUpgradeDoneFXPath)("FXParentRoot", FXParentRoot);
}

// --- what stands on the plot ---

void RZAttractionController::SetStateMaterial(engine::Material* unlocked) { UnlockMat = unlocked; }

// The public methods that take a level ask this first, so the private steps index Levels without
// another check.
bool RZAttractionController::HasLevel(int level) const {
  if (level >= 0 && level < std::ssize(Levels)) return true;
  BlLog::ErrorT(kTag, "不存在level:{0}", level);
  return false;
}

// Pieces must be spawned before raccoons: ResetAttractionUpgradePosition tells them apart by their
// place in the list.
void RZAttractionController::SetAttractionByLevel(int level) {
  if (!HasLevel(level)) return;
  SpawnPieces(level);
  PlayIdleAnim();
  SpawnEnemies(Levels[size_t(level)]);
}

// The raccoons' objects are in VisibleWorldPrefabs too, so their controllers need only be
// forgotten.
void RZAttractionController::Clear() {
  DestroyAll(VisibleWorldPrefabs);
  EnemyControllerList.clear();
}

// The copy sits exactly on its parent at scale 1 but keeps the template's rotation. Listing it
// here is what gets it destroyed later; when the template is missing, nothing is listed.
SceneObject* RZAttractionController::CreateBuildersPrefabsByPaths(const std::string& path, SceneObject* parent) {
  const SceneObject* original = LoadPiece(path);
  if (!original) return nullptr;
  SceneObject& piece = engine::Instantiate(*original, parent);
  piece.SetLocalPose(Vec3(0), piece.LocalRotation(), Vec3(1));
  VisibleWorldPrefabs.push_back(piece);
  return &piece;
}

// Piece i belongs to place i, so lists of unequal length spawn no pieces at all.
void RZAttractionController::SpawnPieces(int level) {
  const RZAttractionLevel& shown = Levels[size_t(level)];
  if (shown.RenderersPrefabs.size() != shown.BuildersTransforms.size())
    return BlLog::ErrorT(kTag, "RenderersPrefabs和BuildersTransforms数量不一致");
  for (size_t i = 0; i < shown.RenderersPrefabs.size(); ++i) {
    SceneObject* object = CreateBuildersPrefabsByPaths(shown.RenderersPrefabs[i], shown.BuildersTransforms[i].Get());
    auto* piece = object ? object->Get<RZBuilderAnimController>() : nullptr;
    if (!piece) continue;
    // Level 2 looks for its names in Levels[1]. Level 0 is excluded because LevelBefore(0) is
    // level 0 itself.
    if (level > 0 && std::ranges::count(LevelBefore(level).BasicBuildingRenderer, piece->Name()) > 0)
      piece->SetMat(UnlockMat.Get());
    piece->InitController();
  }
}

void RZAttractionController::SpawnEnemies(const RZAttractionLevel& level) {
  for (const RaccoonInfo& info : level.EnemyInfo) {
    SceneObject* object = CreateBuildersPrefabsByPaths(info.prefabName, level.EnemyTransform.Get());
    auto* enemy = object ? object->Get<RZBuilderEnemyController>() : nullptr;
    if (!enemy) continue;
    // Replaces the neutral pose that CreateBuildersPrefabsByPaths has just given.
    object->SetLocalPose(info.LocalPosition, engine::EulerRotation(info.LocalRotation), info.LocalScale);
    enemy->InitEnemy(info.IdleClip.Get(), info.DefeatClip.Get());
    enemy->SetEnemyState(false);
    EnemyControllerList.push_back(enemy);
  }
}

void RZAttractionController::PlayIdleAnim() {
  ForEachPiece(VisibleWorldPrefabs, [](RZBuilderAnimController& piece) { piece.PlayIdleAnim(); });
}

// --- the show ---

void RZAttractionController::UpgradeAttraction(int worldIndex, int attractionIndex, int level,
                                               engine::Delegate<void()> completion) {
  // Without such a level the completion runs at once, before this method returns, so that the
  // caller doesn't wait for a show that never starts.
  if (HasLevel(level))
    StartRoutine(PlayShow(worldIndex, attractionIndex, level, std::move(completion)));
  else
    completion();
}

// The level is the one being reached, while most of the staging comes from the level before it.
// The routine outlives the call, so it owns its completion; it also keeps a reference into Levels,
// which mustn't be resized while the show runs.
engine::Routine RZAttractionController::PlayShow(int worldIndex, int attractionIndex, int level,
                                                 engine::Delegate<void()> completion) {
  const Main& root = Main::Instance();
  const BuilderState& state = root.gameStateManager->StateOf<BuilderState>();
  const Ref<RZBuilderSceneCameraController> camera = state.builderController->sceneCamera;
  const RZAttractionData& data = root.builderManager->Data->GetAttractionData(worldIndex, attractionIndex);
  const RZAttractionLevel& before = LevelBefore(level);
  // Each wait ends a little late, with a frame. Counting from the start keeps that from adding up.
  const double start = engine::Time::Seconds();
  // If the wait for 3.5 ends at 3.52, the next one, for 3.8, lasts 0.28 seconds instead of 0.3.
  const auto until = [start](double seconds) {
    return engine::Seconds{float(start + seconds - engine::Time::Seconds())};
  };

  if (cast.PlayCharacterIntroAnim) cast.PlayCharacterIntroAnim(before);
  co_await until(3.5);
  // The repair to level 1 reads entry 0. Without an entry the camera stays where it is and the
  // show goes on at the same pace.
  if (const auto* zoom = data.GetCameraZoomDataByAttractionIndex(level - 1))
    camera->StartMoveCamera(zoom->TargetPoint, 0.3f);
  co_await until(3.8);
  if (cast.PlayCharacterBuildAnim) cast.PlayCharacterBuildAnim(before);
  co_await until(4.05);
  UpgradingSmokeVFX(before);
  co_await until(4.6);
  if (cast.SetCharacterReturnCameraPos) cast.SetCharacterReturnCameraPos();
  UpgradingAttraction(level);
  co_await until(5);
  // The old raccoons change state here and have 0.85 seconds until ClearOldVisible destroys them.
  for (const auto& enemy : OldEnemyControllerList) enemy->SetEnemyState(true);
  ShowVisibleRoot();
  co_await until(5.7);
  // The cloud is only hidden now; ClearAllUpgradeFX destroys it later. It is null when its
  // template wasn't found.
  if (EnemyDefeatFX) EnemyDefeatFX->SetActive(false);
  co_await until(5.75);
  UpgradeBuildingLightVFX(before);
  co_await until(5.85);
  ClearOldVisible();
  // The new pieces began their intro at 4.6, so it has had 1.25 seconds when the idle animation is
  // asked for.
  PlayIdleAnim();
  co_await until(6.85);
  ClearAllUpgradeFX();
  camera->ResetPosition();
  co_await until(7.85);
  state.screen->PlayScoreMoveEffect(attractionIndex, level - 1);
  co_await until(8.55);
  completion();
}

// A level's own cloud replaces the attraction's, but both names are looked up below PathRoot.
void RZAttractionController::UpgradingSmokeVFX(const RZAttractionLevel& before) {
  const std::string& name = before.EnemyDefeatFX.empty() ? EnemyDefeatFXPath : before.EnemyDefeatFX;
  if (const auto* smoke = Load<SceneObject>(PathRoot + name))
    EnemyDefeatFX = engine::Instantiate(*smoke, before.UpgradeFVXPosition, smoke->LocalRotation(), FXParentRoot.Get());
}

void RZAttractionController::UpgradeBuildingLightVFX(const RZAttractionLevel& before) {
  if (const auto* light = Load<SceneObject>(PathRoot + BuildingUpgradeDoneFXPath)) {
    BuildingUpgradeDoneFX =
        engine::Instantiate(*light, before.UpgradeBuildingLightFVXPosition, light->LocalRotation(), &Node());
  }
}

// The new pieces begin their clip unseen, behind the cloud, while the old ones play theirs.
void RZAttractionController::UpgradingAttraction(int level) {
  // Moving both lists away first gives SpawnPieces and SpawnEnemies empty ones to fill, so that
  // ClearOldVisible later destroys the old level alone.
  OldVisiblePrefabs = std::exchange(VisibleWorldPrefabs, {});
  OldEnemyControllerList = std::exchange(EnemyControllerList, {});
  // For a repair to level 2 the old pieces leave with the outro of Levels[1], and the new ones
  // come with the intro of Levels[2].
  PlayOnPieces(OldVisiblePrefabs, LevelBefore(level).UpgradingAnimationOutroPath);
  SpawnPieces(level);
  ForEachPiece(VisibleWorldPrefabs, [](RZBuilderAnimController& piece) { piece.HideMeahRoot(); });
  PlayOnPieces(VisibleWorldPrefabs, Levels[size_t(level)].UpgradingAnimationIntroPath);
  SpawnEnemies(Levels[size_t(level)]);
}

void RZAttractionController::ShowVisibleRoot() {
  ForEachPiece(VisibleWorldPrefabs, [](RZBuilderAnimController& piece) { piece.ShowMeshRoot(); });
  // The old pieces lose only their FVX root here; they stand among the new ones until
  // ClearOldVisible.
  ForEachPiece(OldVisiblePrefabs, [](RZBuilderAnimController& piece) { piece.SetFVXRootState(false); });
}

void RZAttractionController::ClearOldVisible() {
  DestroyAll(OldVisiblePrefabs);
  OldEnemyControllerList.clear();
}

void RZAttractionController::ClearAllUpgradeFX() {
  engine::Destroy(EnemyDefeatFX.Get());
  engine::Destroy(BuildingUpgradeDoneFX.Get());
}

// --- the effect that carries the pieces ---

void RZAttractionController::SetAttractionUpgradeEffectByLevel(int level) {
  const auto& effect = Main::Instance().builderManager->Data->UpgradeEffect;
  if (!HasLevel(level) || !effect || !Levels[size_t(level)].UpgradedBuildersTransforms) return;
  UpgradeEffect = engine::Instantiate(*effect, Levels[size_t(level)].UpgradedBuildersTransforms.Get());
  UpgradeEffect->SetLocalPose(Vec3(0), UpgradeEffect->LocalRotation(), Vec3(1));
  if (SceneObject* carrier = UpgradeEffect->Find("cuizi/a")) {
    // Raccoons are in this list as well, so they are carried along with the pieces.
    for (const auto& piece : VisibleWorldPrefabs) piece->SetParent(carrier);
  }
}

// Needs the level that the objects were spawned for. With 3 places and 5 objects, indices 0 to 2
// return to their places, while 3 and 4 are raccoons and go to EnemyTransform. Only pieces are put
// back to zero, since raccoons have positions of their own.
void RZAttractionController::ResetAttractionUpgradePosition(int level) {
  if (!HasLevel(level)) return;
  const RZAttractionLevel& shown = Levels[size_t(level)];
  for (size_t i = 0; i < VisibleWorldPrefabs.size(); ++i) {
    const bool isPiece = i < shown.BuildersTransforms.size();
    VisibleWorldPrefabs[i]->SetParent((isPiece ? shown.BuildersTransforms[i] : shown.EnemyTransform).Get());
    if (isPiece) VisibleWorldPrefabs[i]->SetLocalPosition(Vec3(0));
  }
}

// Call ResetAttractionUpgradePosition first if the pieces are to stay, because whatever still
// hangs on the effect is destroyed with it.
void RZAttractionController::ClearAttractionUpgradeEffect() {
  engine::Destroy(UpgradeEffect.Get());
  std::erase_if(VisibleWorldPrefabs, [](const auto& piece) { return !piece; });  // those that it still carried
}

}  // namespace game
