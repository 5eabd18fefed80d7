#include "home/builder/builder_controller.h"

#include <cmath>

#include "data/assets/rz_resource_manager.h"
#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "home/builder/builder_manager.h"
#include "home/builder/rz_builder_data.h"
#include "home/builder/rz_builder_scene_camera_controller.h"
#include "home/builder/rz_builder_ui_controller.h"
#include "home/builder/rz_world_controller.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(BuilderController).MustBind();

namespace {

constexpr float kWorldSpacing = 300;
constexpr float kMoveIndexTime = 4;  // seconds after which a slide would go all the rest of its way in one frame
constexpr float kArrivalDistance = 2;
constexpr float kSecondsToButtons = 0.8f, kSecondsToButtonsAfterUnlock = 4;
constexpr float kRevealSeconds = 3;

Vec3 PlaceOfWorld(int worldIndex) { return {0, 0, kWorldSpacing * float(worldIndex)}; }

}  // namespace

void BuilderController::Describe(engine::Fields& f) {
  SceneController::Describe(f);
  f("WorldParent", WorldParent)("RZBuilderSceneCameraController", sceneCamera);
  f("skyBoxMesh", skyBoxMesh)("skyBoxMaterials", skyBoxMaterials);
}

void BuilderController::Init(RZBuilderUIController& screen) {
  screen_ = screen;
  // A popup's return builds the scene again, at whatever moment the popup came.
  CancelInvokes();
  IsMoveIndex = IsUpgradeUnlock = IsPlayEffect = false;
  sceneCamera->ResetAtOnce();  // the price buttons are placed through it
  for (const auto& world : std::exchange(WorldList, {})) {
    if (world) engine::Destroy(&world->Node());
  }

  for (int i = 0; i < Builder().WorldsCountMetaData(); ++i) WorldList.push_back(CreateWorldWithIndex(i));
  CurrentShowWorldIndexPreEnter = Builder().SelectedWorldIndex();
  WorldParent->SetLocalPosition(-PlaceOfWorld(CurrentShowWorldIndexPreEnter));
  ShowWorld(CurrentShowWorldIndexPreEnter);
  if (auto* world = CurShowWorldController()) world->RegisterAttractionsAction();
  Builder().OnCurvatureUpdate();
}

RZWorldController* BuilderController::CreateWorldWithIndex(int worldIndex) {
  const std::string path = Builder().Data->GetWorldPathByWorldIndex(worldIndex);
  const auto* original = RZResourceManager::Instance().Load<RZWorldController>(path);
  if (!original) return nullptr;
  RZWorldController& world = engine::Instantiate(*original, WorldParent.Get());
  world.Node().SetLocalPosition(PlaceOfWorld(worldIndex));
  world.Node().SetActive(false);
  return &world;
}

RZWorldController* BuilderController::CurShowWorldController() const {
  return CurrentShowWorldIndex < std::ssize(WorldList) ? WorldList[size_t(CurrentShowWorldIndex)].Get() : nullptr;
}

bool BuilderController::ShowsLockedWorld() const { return CurrentShowWorldIndex > Builder().CurrentWorldIndex(); }

void BuilderController::ShowWorld(int worldIndex) {
  CurrentShowWorldIndex = worldIndex;
  if (worldIndex < std::ssize(skyBoxMaterials)) skyBoxMesh->SetSharedMaterial(skyBoxMaterials[size_t(worldIndex)]);
  skyBoxMesh->SetValues({});
  if (auto* world = CurShowWorldController()) {
    world->Node().SetActive(true);
    world->SetWorldAttractionByWorldIndex(worldIndex);
  }
  CheckIfNeedLock();
}

void BuilderController::CheckIfNeedLock() {
  const RZWorldController* world = CurShowWorldController();
  if (!world || !world->NotReadyForBuild) return screen_->HideLockPage();
  screen_->LockPage();
  screen_->LockPageTextState(CurrentShowWorldIndex == Builder().CurrentWorldIndex());
}

void BuilderController::ResetSelectedIndexIfNeed() {
  if (Builder().SelectedWorldIndex() > Builder().CurrentWorldIndex())
    Builder().SetSelectedWorldIndex(CurrentShowWorldIndexPreEnter);
}

// --- sliding ---

void BuilderController::ClickMoveLeft() {
  if (IsMoveIndex || CurrentShowWorldIndex == 0) return;
  StartSlide(-1, kSecondsToButtons);
}

void BuilderController::ClickMoveRight(bool isUnlock) {
  if (IsMoveIndex || CurrentShowWorldIndex + 1 >= std::ssize(WorldList)) return;
  IsUpgradeUnlock = isUnlock;
  StartSlide(1, isUnlock ? kSecondsToButtonsAfterUnlock : kSecondsToButtons);
}

void BuilderController::StartSlide(int step, float secondsToButtons) {
  IsMoveIndex = true;
  CurMoveIndexTime = 0;
  screen_->HideLockWorldPageState();
  if (!ShowsLockedWorld()) screen_->RefreshUpgradeEixtAnimation();
  PreviewWorld = CurShowWorldController();
  if (PreviewWorld) PreviewWorld->UnREgisterAttractionsAction();
  previewSky_ = skyBoxMesh->SharedMaterial();
  ShowWorld(CurrentShowWorldIndex + step);
  ShowWay(0);
  if (!ShowsLockedWorld()) Builder().SetSelectedWorldIndex(CurrentShowWorldIndex);
  CancelInvoke(&BuilderController::RefreshUpgradeEnterAnimation);
  Invoke(&BuilderController::RefreshUpgradeEnterAnimation, secondsToButtons);
}

void BuilderController::OnUpdate() {
  if (!IsMoveIndex) return;
  CurMoveIndexTime += engine::Time::Delta();
  const Vec3 target = -PlaceOfWorld(CurrentShowWorldIndex), from = WorldParent->LocalPosition();
  // It would never quite reach the place that it goes to, so that is a little further on.
  const Vec3 beyond = target + Vec3(0, 0, std::copysign(kArrivalDistance, target.z - from.z));
  // As far in any frame rate as with 60 steps a second, so that the world is there before its buttons are.
  const float left = std::pow(1 - std::min(CurMoveIndexTime / kMoveIndexTime, 1.0f), engine::Time::Delta() * 60);
  const Vec3 place = engine::Lerp(beyond, from, left);
  const bool arrived = std::fabs(beyond.z - place.z) <= kArrivalDistance;
  WorldParent->SetLocalPosition(arrived ? target : place);
  ShowWay(arrived ? 1 : 1 - std::fabs(target.z - place.z) / kWorldSpacing);
  if (arrived) EndSlide();
}

// One sky turns into the other, and the buttons go with the world that they belong to.
void BuilderController::ShowWay(float done) {
  const engine::Material& sky = *skyBoxMesh->SharedMaterial();
  engine::ValueBlock colors;
  for (const char* name : {"_Top", "_Middle", "_Bottom", "_Halo", "_Clouds"})
    colors.SetVector(name, engine::Lerp(previewSky_->Vector(name), sky.Vector(name), done));
  skyBoxMesh->SetValues(colors);
  if (PreviewWorld) screen_->MoveUpgradeButtons(PreviewWorld->Node().Position());
}

void BuilderController::EndSlide() {
  IsMoveIndex = false;
  if (auto* world = CurShowWorldController()) world->RegisterAttractionsAction();
  if (PreviewWorld) {
    PreviewWorld->ClearCurrentWorldControllerPrefab();
    PreviewWorld->Node().SetActive(false);
  }
  const RZBuilderData& data = *Builder().Data;
  if (ShowsLockedWorld()) {
    screen_->ShowLockedWorld(data.GetWorldnameByIndex(CurrentShowWorldIndex),
                             data.GetWorldLockDescriptByIndex(CurrentShowWorldIndex));
  } else if (IsUpgradeUnlock && CurrentShowWorldIndex == Builder().CurrentWorldIndex()) {
    IsPlayEffect = true;
    screen_->SetFinishEffect(false);
    screen_->ShowUnlockedWorld(CurrentShowWorldIndex);
    screen_->PlayLockFlySound();
    Invoke(&BuilderController::EndReveal, kRevealSeconds);
  }
}

void BuilderController::EndReveal() {
  screen_->HideWorldFinished();
  IsPlayEffect = false;
}

void BuilderController::OnClickContinue() {
  if (!IsUpgradeUnlock || IsPlayEffect || IsMoveIndex) return;
  IsUpgradeUnlock = false;
  if (!ShowsLockedWorld()) CheckIfNeedLock();
  CancelInvoke(&BuilderController::RefreshUpgradeEnterAnimation);  // else it might come in the middle of a repair
  RefreshUpgradeEnterAnimation();
}

void BuilderController::RefreshUpgradeEnterAnimation() {
  if (Builder().isFirstWorldUnlock) {
    screen_->HideLockWorldPageState();
    return screen_->FirstWorldFinishGuide();
  }
  if (!ShowsLockedWorld()) {
    screen_->HideLockWorldPageState();
    screen_->RefreshUpgradeBtnPosition();
  }
  if (Settled) Settled();
}

}  // namespace game
