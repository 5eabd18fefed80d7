#include "home/hub/home_controller.h"

#include "data/assets/resource_manager.h"
#include "data/assets/rz_resource_manager.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "foundation/util/camera_utils.h"
#include "home/builder/builder_manager.h"
#include "home/builder/rz_builder_data.h"
#include "home/builder/rz_world_controller.h"
#include "home/hub/home_camera_controller.h"
#include "home/hub/home_ui_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "sequencing/bound_members.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

using engine::SceneObject;
using engine::Vec3;

CLASS(HomeController).MustBind();
BIND_MEMBERS(HomeController)
    .Field<&HomeController::IsTransitioning>("IsTransitioning")
    .Call<&HomeController::EnableHubUi>("EnableHubUi");

void HomeController::Describe(engine::Fields& f) {
  SceneController::Describe(f);
  f("RootTransform", RootTransform)("BossRootTransform", BossRootTransform)("CameraController", CameraController);
  f("AspectUtility", AspectUtility);
  f("WorldParent", WorldParent)("MidTransform", MidTransform)("LeftTransform", LeftTransform);
  f("RightTransform", RightTransform)("YunTransform", YunTransform)("YunLeftTransform", YunLeftTransform);
  f("YunRightTransform", YunRightTransform)("MoveIndexTime", MoveIndexTime);
}

void HomeController::OnAwake() { AspectUtility->OnAwake(); }

void HomeController::Init(HomeUIController& screen) {
  screen_ = screen;
  screen.ScrollBg->ShouldPlaySoundIFPress = false;
  screen.ScrollBg->RegisterDown(*gameStateManager, GameAction::ScrollDown);
  screen.ScrollBg->RegisterClick(*gameStateManager, GameAction::ScrollUp);
  screen.ScrollBg->RegisterCancel(GameAction::ScrollUp);  // the finger has reached a button
  RefreshWorld(Main::Instance().builderManager->SelectedWorldIndex());
}

void HomeController::OnEnter(bool bossPresent) {
  IsBossPresent = bossPresent;
  Main::Instance().characterManager->SelectedCharacter->mainCharacterAnimationController->SetBossPresent(bossPresent);
  IsTransitioning = false;
  IsActive = true;
  engine::Time::SetScale(1);
}

// --- worlds ---

SceneObject* HomeController::CreateWorldByIndex(int worldIndex, const SceneObject& slot) {
  const std::string path = Main::Instance().builderManager->Data->GetHomeWorldPathByWorldIndex(worldIndex);
  const auto* original = RZResourceManager::Instance().Load<SceneObject>(path);
  if (!original) return nullptr;
  SceneObject& model = engine::Instantiate(*original, slot.Position(), engine::kNoRotation, WorldParent.Get());
  if (auto* world = model.Get<RZWorldController>()) world->SetWorldAttractionByWorldIndex(worldIndex);
  return &model;
}

void HomeController::RefreshWorld(int worldIndex) {
  SelectedWorldIndex = worldIndex;
  engine::Destroy(NextShowWorld.Get());
  NextShowWorld = CreateWorldByIndex(worldIndex, *MidTransform);
  SwapWorlds();
}

void HomeController::StartMove(int step) {
  BuilderManager& builder = *Main::Instance().builderManager;
  const int target = SelectedWorldIndex + step;
  if (moveStep_ != 0 || target < 0 || target > builder.CurrentWorldIndex()) return;
  moveStep_ = step;
  swapped_ = false;
  CurMoveIndexTime = 0;
  SelectedWorldIndex = target;
  NextShowWorld = CreateWorldByIndex(target, step < 0 ? *RightTransform : *LeftTransform);
  YunTransform->SetLocalPosition((step < 0 ? YunRightTransform : YunLeftTransform)->LocalPosition());
  YunTransform->SetActive(true);
  builder.SetSelectedWorldIndex(target);
}

void HomeController::SwapWorlds() {
  swapped_ = true;
  engine::Destroy(CurShowWorld.Get());
  CurShowWorld = std::exchange(NextShowWorld, nullptr);
  if (CurShowWorld) CurShowWorld->SetLocalPosition(MidTransform->LocalPosition());
}

void HomeController::OnUpdate() {
  Main::Instance().characterManager->OnUpdate(engine::Time::Delta());
  if (moveStep_ == 0) return;
  CurMoveIndexTime += engine::Time::Delta();
  const float done = CurMoveIndexTime / MoveIndexTime;
  YunTransform->SetLocalPosition(engine::Lerp(YunLeftTransform->LocalPosition(), YunRightTransform->LocalPosition(),
                                              moveStep_ > 0 ? done : 1 - done));
  if (done >= 0.5f && !swapped_) SwapWorlds();
  if (done < 1) return;
  moveStep_ = 0;
  YunTransform->SetActive(false);
}

// --- the hero and the rest ---

void HomeController::RunIEUnloadUnusedResources() { Invoke(&HomeController::ForgetResources, 3); }

void HomeController::ForgetResources() {
  RZResourceManager::Instance().Destroy();
  ResourceManager::UnloadUnusedResources();
}

void HomeController::PauseHubHover(bool resetX) {
  if (resetX) RootTransform->SetLocalPosition(RootTransform->LocalPosition() * Vec3(0, 1, 1));
}

void HomeController::ParentCharacterAndSetPosition(FCCharacterController& hero) {
  hero.Node().SetParent(RootTransform.Get(), false);
  hero.Node().SetLocalPose(hero.Node().LocalPosition(), engine::EulerRotation({0, 180, 0}), Vec3(1));
  hero.SetCharacterActive(true);
}

void HomeController::SetCharacterController(CharacterInstance& character) {
  characterController = character.characterController;
  characterController->TryEnableSpecialItem(true);
}

void HomeController::EnableCamera(bool enabled) { CameraController->SetCameraEnabled(enabled); }

void HomeController::EnableHubUi(bool enabled) { screen_->EnableUi(enabled); }

SceneObject* HomeController::GetRoot() { return BossRootTransform.Get(); }

}  // namespace game
