#include "home/builder/rz_world_controller.h"

#include "engine/drawing/material.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "home/builder/builder_manager.h"
#include "home/builder/builder_state.h"
#include "home/builder/rz_attraction_controller.h"
#include "home/builder/rz_builder_data.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/game_time.h"
#include "runner/track/triggers/kite_controller.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

using engine::Vec3;

CLASS(RZWorldController);

namespace {

CharacterInstance* Mender() {
  return Main::Instance().gameStateManager->StateOf<BuilderState>().CurSceneCharacterInstance.Get();
}

}  // namespace

void RZWorldController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Attractions", Attractions)("UnlockMat", UnlockMat)("WorldCamRotate", WorldCamRotate)("CharacterPos", CharacterPos);
  f("NotReadyForBuild", NotReadyForBuild);
}

void RZWorldController::FrameTick() {
  if (!UpdateCustomTime) return;
  GameTime::Advance(engine::Time::Delta());
  Main::Instance().characterManager->OnUpdate(GameTime::DeltaTime());
}

void RZWorldController::SetWorldAttractionByWorldIndex(int worldIndex) {
  for (size_t i = 0; i < Attractions.size(); ++i) {
    const RZAttractionData& data = Main::Instance().builderManager->Data->GetAttractionData(worldIndex, int(i));
    Attractions[i]->SetStateMaterial(UnlockMat.Get());
    ShowLevel(worldIndex, data.AttractionIndex);
  }
}

void RZWorldController::ShowLevel(int worldIndex, int attractionIndex) {
  RZAttractionController& attraction = *Attractions.at(size_t(attractionIndex));
  attraction.Clear();
  attraction.SetAttractionByLevel(Main::Instance().builderManager->BuilderLogic->LevelOf(worldIndex, attractionIndex));
}

void RZWorldController::ClearCurrentWorldControllerPrefab() {
  for (const auto& attraction : Attractions) attraction->Clear();
}

void RZWorldController::RegisterAttractionsAction() {
  GameTime::Reset();
  UpdateCustomTime = true;
  for (const auto& attraction : Attractions) {
    attraction->cast = {{this, &RZWorldController::PlayCharacterIntroAnim},
                        {this, &RZWorldController::PlayCharacterBuildAnim},
                        {this, &RZWorldController::SetCharacterReturnCameraPos}};
  }
}

void RZWorldController::UnREgisterAttractionsAction() {
  UpdateCustomTime = false;
  for (const auto& attraction : Attractions) attraction->cast = {};
}

void RZWorldController::UpgradeAttractionByAttractionIndex(int worldIndex, int attractionIndex, int level,
                                                           engine::Delegate<void()> completion) {
  if (attractionIndex < 0 || attractionIndex >= std::ssize(Attractions)) return completion();
  Attractions[size_t(attractionIndex)]->UpgradeAttraction(worldIndex, attractionIndex, level, std::move(completion));
}

// --- the mender ---

void RZWorldController::PlayCharacterIntroAnim(const RZAttractionLevel& level) {
  CharacterInstance* mender = Mender();
  if (!mender) return;
  FCCharacterController& figure = *mender->characterController;
  figure.SetCharacterActive(true);
  figure.BuilderSetPos(level.UpgradeFVXPosition, level.CharacterScale, WorldCamRotate);  // her clip brings her there
  mender->InstantiateKiteBuilder();
  figure.PlayKiteCOntrollerUpgradeAnim();
  mender->mainCharacterAnimationController->SetBuilderAnimType(int(BuilderStatus::Intro));
}

void RZWorldController::PlayCharacterBuildAnim(const RZAttractionLevel& level) {
  CharacterInstance* mender = Mender();
  if (!mender) return;
  FCCharacterController& figure = *mender->characterController;
  if (figure.kiteController) figure.kiteController->EnableKite(false);
  figure.BuilderSetPos(level.UpgradeFVXPosition, level.CharacterScale, level.CharacterRotate);
  mender->mainCharacterAnimationController->SetBuilderAnimType(int(BuilderStatus::Building));
}

void RZWorldController::SetCharacterReturnCameraPos() {
  CharacterInstance* mender = Mender();
  if (!mender) return;
  FCCharacterController& figure = *mender->characterController;
  figure.BuilderSetPos(CharacterPos, Vec3(1), WorldCamRotate);
  figure.SetCharacterActive(false);
  figure.ClearRunnerEffectsFromVFXRoot();
}

}  // namespace game
